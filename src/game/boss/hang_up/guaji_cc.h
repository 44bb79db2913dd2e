// Hanging up: the role goes on fighting in a field while the player is away, and brings home what it has earned.
#pragma once
#include "feature.h"
#include "game/boss/hang_up/commands.h"

class BossGuaJiCC : public BaseProtocol {
  SINGLETON(BossGuaJiCC)
  void Init() override;
  static Value GetCfg() { return Cfg("OfflineHangCfg"); }

  // --- the last report ---
  struct Report {
    bool hasProfit = false;  // which the player hasn't claimed yet
    int64_t killCount = 0, usePi = 0;
    double time = 0;               // seconds
    Value killProfit, backProfit;  // awards: of kills, and of equipment that was recycled
  };
  const Report& GetReport() const { return report_; }
  bool HasRemind() const { return report_.hasProfit && isOpen_; }
  void SendGetProfit() { SendProto(HangUpCmd::kClaim); }

  // --- a new one ---
  bool IsOpen() const { return isOpen_; }
  int64_t GetFatigue() const { return currentPi_; }
  bool IsTired() const { return currentPi_ >= GetCfg()["maxFatigue"].Int(); }
  static Value GetShowList();                     // places
  static bool GetCondDone(const Value& needLev);  // the role may go there
  void SendQueryPi() { SendProto(HangUpCmd::kAskFatigue); }
  void Start(int scene_id);      // says first whether the role can be left there
  void SendStart(int scene_id);  // 0: it ends
  bool IsHanging() const { return is_hanging_; }

 private:
  void RegisterAllProtocols() override;
  void OnState(bool hangs, int how);
  void Fight();

  Report report_;
  Own<Alert> alert_;  // outlives the window that it follows
  int64_t currentPi_ = 0;
  bool isOpen_ = true, is_hanging_ = false;
};
