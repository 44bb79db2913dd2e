// Records the player's voice while a button is held, for 8 seconds at most, and uploads it to the voice server. The chat only transmits the
// file name.
#pragma once
#include "ui/feature.h"
#include "ui/media/audio_manager.h"
#include "ui/node.h"

class RecordComp : public Feature {
 public:
  void Delete() override;

  void Start();
  // `send`: false drops the recording. Otherwise the callback set at that time gets the file name once the file is on the server.
  void Finish(bool send);
  void SetSendCallBack(std::function<void(const std::string& file)> call) { send_ = std::move(call); }
  RecordState GetState() const { return record_state_; }

 private:
  void ShowState();
  void Upload(const std::string& path);

  std::function<void(const std::string& file)> send_;
  RecordState record_state_ = RecordState::Free;
  double start_time_ = 0;
  int count_down_ = 0;
  Node state_view_;
};

namespace ChatRecord {
// sound_<time>_<role>_<tenths of a second>.amr. Other names, which a player could send, get neither a URL nor a path.
bool IsSoundName(const std::string& file);
int GetDuration(const std::string& file);  // in tenths of a second
std::string GetUrlSoundPath(const std::string& file);
std::string GetCacheSoundPath(const std::string& file);
}  // namespace ChatRecord
