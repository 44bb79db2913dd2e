// The seven god weapons. An item awakens each, activeness raises its level, and materials its skill. Levels count from 1, but are shown
// from 0.
#pragma once
#include "feature.h"
#include "game/active/commands.h"
#include "game/active/types.h"
#include "ui/equip/upgrade_line.h"

class GodWeaponCC : public BaseProtocol {
  SINGLETON(GodWeaponCC)
  static constexpr int WeaponCount = GodWeapons::kCount;
  void Init() override;

  void SendUpgrade(int weapon) { SendProto(GodWeaponCmd::kRaise, weapon); }
  void SendSkill(int weapon) { SendProto(GodWeaponCmd::kTeach, weapon); }

  struct Weapon {
    int lv = 0, skillLv = 0;  // 0: asleep, not learnt
  };
  const Weapon& GetVo(int weapon) const { return list_[size_t(weapon)]; }
  bool GetActive(int weapon) const { return IsWeapon(weapon) && GetVo(weapon).lv; }
  bool HasRemind(int weapon) const { return ups_->CanDo(weapon) || HasSkillRemind(weapon); }
  bool HasSkillRemind(int weapon) const { return skills_->CanDo(weapon); }

  static bool IsWeapon(int weapon) { return weapon >= 1 && weapon <= WeaponCount; }
  static Value GetCfg(int weapon);

 private:
  void RegisterAllProtocols() override;
  Upgrade GetUpgrade(int weapon) const;
  Upgrade GetSkillUp(int weapon) const;
  void OnChange();

  std::array<Weapon, WeaponCount + 1> list_;
  Own<UpgradeLine> ups_, skills_;
};
