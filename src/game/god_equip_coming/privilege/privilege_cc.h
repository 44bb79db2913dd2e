// Bosses for the noble, fought alone in a dungeon, each kind so many times.
#pragma once
#include "feature.h"
#include "game/god_equip_coming/commands.h"

class GodEquipPrivilegeCC : public BaseProtocol {
  SINGLETON(GodEquipPrivilegeCC)
  static inline const Event<> EventList{"GodEquipPrivilegeCC.EventList"};
  void Init() override;

  static Value GetCfg() { return Cfg("PrivilegeBossCfg"); }
  static Value GetActCfg();     // of the period; nothing: there is none
  static Value GetShowLayer();  // rows that the page shows: three, and what nobility of one more level opens
  static Value GetCombineCfg(const Value& row) { return CombineRow(row["combineslist"]); }
  static Value GetMonster(const Value& row);
  static int GetKindAt(int scene_id);  // of the boss who stands there; 0: none

  int GetLeftTimes(int kind) const;
  bool IsActive(int kind) const;   // the role is noble enough
  bool IsByQuest(int kind) const;  // or a task lets it in
  void SendChallenge(int kind) { SendProto(GodDomainCmd::kFightAlone, kind); }

 private:
  void RegisterAllProtocols() override;
  List<int> list_;  // fights that are used
};
