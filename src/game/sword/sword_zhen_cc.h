// The formation of all swords: one level for all of them, of ten stars a stage. At some levels it has a skill.
#pragma once
#include "feature.h"
#include "game/sword/commands.h"
#include "ui/equip/suit.h"
#include "ui/equip/upgrade_line.h"

class SwordZhenCC : public BaseProtocol {
  SINGLETON(SwordZhenCC)
  void Init() override;

  void SendUp() { SendProto(SwordFormationCmd::kRaise); }

  int GetLv() const { return lv_; }
  int GetSkillLv() const;  // 0: none yet
  static Value GetLvCfg(int level) { return Cfg("SupremeJianZhenCfg")["allLev"][level]; }
  static int GetSkillStage(int skill);  // stage of the formation for this skill level
  SuitRow GetSkill(int skill) const;    // empty name: no such level

 private:
  void RegisterAllProtocols() override;
  void OnChange(int level);
  Upgrade GetNext() const;

  int lv_ = 0;
  Own<UpgradeLine> ups_;
};
