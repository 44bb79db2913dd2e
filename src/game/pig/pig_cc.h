// The pig dungeon: visits left today, and the experience from the current run.
#pragma once
#include "game/feature.h"
#include "game/pig/commands.h"
#include "game/pig/types.h"

class PigCC : public BaseProtocol {
  SINGLETON(PigCC)
  static inline const Event<> EventPigExp{"PigCC.EventPigExp"};
  int pigTimes = 0;  // visits that are left today
  int64_t pigExp = 0, lostExp = 0;
  int bo = 0;               // the current wave
  bool isQuestEnd = false;  // the quest that leads to the pigs is over

  void Init() override;
  static Value GetCfg() { return Cfg("ExpPigCfg"); }
  static bool GetIsPigFb(int fuben_id) { return GetCfg()["nFbId"].Int() == fuben_id; }
  static bool GetIsQuestState();
  static int GetCallNeed() { return int(GetCfg()[GetIsQuestState() ? "nQuestSkillYb" : "needYb"].Int()); }
  static bool MayEnter();
  bool CanShowQuest() const;

  static PigGrade GetLayerCfg() { return PigGrade::Of(RoleData::Instance->GetRoleLevel()); }

  void SendEnterReq() { SendProto(PigCmd::kEnter); }
  void SendCallReq(int64_t monster) { SendProto(PigCmd::kThunder, monster); }
  void SendGetAwardReq(PigCmd::Claim kind) { SendProto(PigCmd::kClaim, kind); }

 private:
  void RegisterAllProtocols() override;
  void OnInfo(int left, bool opens, bool quest_ended);
  void OnRun(int64_t gained, int64_t lost, int state, int wave);
};
