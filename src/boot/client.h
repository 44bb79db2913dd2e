// The running client, for the frame loop. A restart deletes it and makes a new one.
#pragma once
#include "boot/main_loader.h"
#include "core/main_prober.h"
#include "core/process.h"
#include "engine/base/guard.h"

class Client : public Object {
 public:
  struct Options {
    Platform platform = Platform::Linux;
    std::string init_url;  // instead of the one that the package or the last start names
    bool enter = false;    // into the game by itself
    std::string channel;   // instead of the package's; "dev" is for developers
  };
  explicit Client(Options options) : options_(std::move(options)) {}
  void Init() override;
  void Delete() override;

  void Update(double elapsed);
  void EnterBackground();
  void EnterForeground();
  void NetStateChanged(int state);
  void MemoryWarning();
  void GraphicsLost();

 private:
  void LoadGlobalConfig();
  void WatchStatusBar();
  void WatchNetwork();

  const Options options_;
  ErrorHook old_hook_;
  int net_state_ = 0;
  double next_look_ = 0;  // time of the next look at the network
  Own<MainProber> prober_;
  Own<MainLoader> loader_;
};
