// Quenching: each sword has a level of its own for it, and skills, which are activated one by one once that level and the stage of
// the sword's pieces are high enough.
#pragma once
#include "feature.h"
#include "game/sword/commands.h"
#include "ui/equip/upgrade_line.h"

class SwordQuenchCC : public BaseProtocol {
  SINGLETON(SwordQuenchCC)
  void Init() override;

  void SendQuench(int sword) { SendProto(SwordQuenchCmd::kQuench, sword); }
  void SendActivate(int sword, int skill) { SendProto(SwordQuenchCmd::kActivateSkill, sword, skill); }

  static Value GetCfg(int sword);
  static Value GetLvCfg(int sword, int level) { return GetCfg(sword)["allLev"][level]; }
  static Value GetSkillCfg(int sword) { return GetCfg(sword)["skillProp"]; }

  int GetLv(int sword) const { return list_[sword].lv; }
  bool IsDone(int sword, int skill) const { return list_[sword].flags[skill]; }
  bool CanActivate(int sword, int skill) const;  // false if it is active

 private:
  void RegisterAllProtocols() override;
  void OnChange();
  Upgrade GetNext(int sword) const;
  bool HasSkillToActivate(int sword) const;

  struct Quenched {
    int lv = 0;
    List<bool> flags;  // of its skills
  };
  List<Quenched> list_;
  Own<UpgradeLine> ups_;
};
