// Hanging up: the role fights in a field while the player is away, and gets the awards afterwards.
#pragma once
#include "feature.h"
#include "game/boss/hang_up/commands.h"
#include "game/boss/hang_up/types.h"

class BossGuaJiCC : public BaseProtocol {
  SINGLETON(BossGuaJiCC)
  void Init() override;
  static Value GetCfg() { return Cfg("OfflineHangCfg"); }

  // --- the last report ---
  struct Report {
    bool hasProfit = false;  // not claimed yet
    int64_t killCount = 0, usePi = 0;
    double time = 0;               // seconds
    Value killProfit, backProfit;  // awards: of kills, and of equipment that was recycled
  };
  const Report& GetReport() const { return report_; }
  bool HasRemind() const { return report_.hasProfit && isOpen_; }
  void SendGetProfit() { SendProto(HangUpCmd::kClaim); }

  // --- hanging up ---
  bool IsOpen() const { return isOpen_; }
  int64_t GetFatigue() const { return currentPi_; }
  bool IsTired() const { return currentPi_ >= GetCfg()["maxFatigue"].Int(); }
  static Value GetShowList();                     // places
  static bool GetCondDone(const Value& needLev);  // the role may go there
  void SendQueryPi() { SendProto(HangUpCmd::kAskFatigue); }
  void Start(int scene_id);      // first tells the player if it works online only
  void SendStart(int scene_id);  // 0: stops
  bool IsHanging() const { return is_hanging_; }

 private:
  void RegisterAllProtocols() override;
  void OnState(bool hangs, int how);
  void TellThatItLeaves();
  void Fight();

  Report report_;
  Own<Alert> alert_;  // stays open when the window closes
  int64_t currentPi_ = 0;
  bool isOpen_ = true, is_hanging_ = false;
  bool starts_ = false;  // the player has asked to hang up offline
};
