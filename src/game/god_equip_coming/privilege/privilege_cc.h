// Personal bosses for roles with nobility, in dungeons. Each kind can be fought a number of times a day.
#pragma once
#include "feature.h"
#include "game/god_equip_coming/commands.h"

class GodEquipPrivilegeCC : public BaseProtocol {
  SINGLETON(GodEquipPrivilegeCC)
  static inline const Event<> EventList{"GodEquipPrivilegeCC.EventList"};
  void Init() override;

  static Value GetCfg() { return Cfg("PrivilegeBossCfg"); }
  static Value GetActCfg();     // of the period; nil: there is none
  static Value GetShowLayer();  // rows on the page: three, and those up to the next level of nobility
  static Value GetCombineCfg(const Value& row) { return CombineRow(row["combineslist"]); }
  static Value GetMonster(const Value& row);  // nil: none after so many merges
  static int GetKindAt(int scene_id);         // of the boss in that scene; 0: none

  int GetLeftTimes(int kind) const;
  bool IsActive(int kind) const;   // the role is noble enough
  bool IsByQuest(int kind) const;  // not noble enough, but let in by a quest
  void SendChallenge(int kind) { SendProto(GodDomainCmd::kFightAlone, kind); }

 private:
  void RegisterAllProtocols() override;
  List<int> list_;  // fights that are used
};
