/*
 * Holds the client's copy of the levels of the god weapons and their skills, and describes the
 * next step of each as an Upgrade. The server's messages fill list_, then OnChange passes the news
 * to both upgrade lines, which build their offers through GetUpgrade and GetSkillUp. Their send
 * callbacks only ask the server: list_ stays as it is until the answer arrives. OnChange uses both
 * lines, so Init has to make them before a message or a change of activeness is handled.
 */
#include "game/active/god_weapon_cc.h"

#include "core/config_manager.h"
#include "game/active/active_cc.h"
#include "game/active/api.h"
#include "game/bag/api.h"
#include "game/popup/api.h"
#include "game/role/api.h"
#include "ui/view_manager.h"

static std::string GetName(int weapon) { return Language("Active")["Tip14"][weapon].Str(); }

void GodWeaponCC::RegisterAllProtocols() {
  RegisterProtocol(GodWeaponCmd::kAll, [this](const List<GodWeaponCmd::Weapon>& all) {
    // The message replaces everything, so a weapon that a shorter list lacks falls back to 0,
    // asleep.
    list_ = {};
    // Positions in the message count from 1, as the weapons do, so slot 0 of list_ stays unused.
    // IsWeapon drops surplus entries, which would lie beyond the array.
    for (int weapon = 1; weapon <= int(all.Count()); ++weapon)
      if (IsWeapon(weapon)) list_[size_t(weapon)] = {all[weapon].level, all[weapon].skill};
    OnChange();
  });
  // Both answers carry a weapon and its new level and differ only in the field that they set, so
  // one handler serves both.
  for (const auto& [command, field] :
       {std::pair{GodWeaponCmd::kRaised, &Weapon::lv}, {GodWeaponCmd::kTaught, &Weapon::skillLv}})
    RegisterProtocol(command, [this, field = field](int weapon, int level) {
      if (IsWeapon(weapon)) list_[size_t(weapon)].*field = level;
      OnChange();
    });
}

void GodWeaponCC::Init() {
  BaseProtocol::Init();
  ups_ = New<UpgradeLine>(
      UpgradeLine::Config{.count = WeaponCount,
                          .next = [this](int weapon) { return std::vector{GetUpgrade(weapon)}; },
                          .send = [this](const Upgrade& up, bool) { SendUpgrade(up.slot); },
                          .name = &GetName,
                          .views = {"Active#GodWeapon"},
                          .remind = "GodWeaponUpgrade",
                          .raises = true});
  skills_ = New<UpgradeLine>(
      UpgradeLine::Config{.count = WeaponCount,
                          .next = [this](int weapon) { return std::vector{GetSkillUp(weapon)}; },
                          .send =
                              [this](const Upgrade& up, bool) {
                                SendSkill(up.slot);
                                CloseViewByDef("GWSkill");
                              },
                          .name = &GetName,
                          .views = {"GWSkill"},
                          .remind = "GodWeaponUpgrade"});
  // Activeness is what levels after the first are measured by, so a change of it can make a raise
  // possible without any message about weapons.
  OnRoleAttr({OBJ_ATTR::ACTOR_ACTIVE}, ON(OnChange));
}

void GodWeaponCC::OnChange() {
  ups_->OnChange();
  skills_->OnChange();
}

Value GodWeaponCC::GetCfg(int weapon) { return IsWeapon(weapon) ? GodWeapons::GetCfg(weapon) : Value(); }

// Level 1 takes the weapon's item, all others only a minimum of activeness, which isn't spent.
Upgrade GodWeaponCC::GetUpgrade(int weapon) const {
  const Value cfg = GetCfg(weapon), levels = cfg["allLev"];
  const int level = GetVo(weapon).lv;
  // Empty at the highest level. The Upgrade then keeps the current attributes but gets neither a
  // price nor next ones.
  const Value next = levels[level + 1];
  Upgrade up{.slot = weapon, .level = level + 1, .name = GetName(weapon)};
  // A sleeping weapon has no attributes of its own yet, so those of level 1 are shown.
  up.attrs = level ? levels[level]["props"] : next["props"];
  // The weapon's page also gets its dot for a skill that can be raised, even if the weapon itself
  // can't.
  up.always_dot = GetSkillUp(weapon).CanDo();
  if (!level) {
    up.way = cfg["link"]["way"];
    up.price = {{"type", 0}, {"id", cfg["activeItemId"]}, {"count", 1}};
  } else if (next) {
    up.next_attrs = next["props"];
    up.price = Value::List(
        {{{"name", L("Active.Points")}, {"have", ActiveCC::GetPoints()}, {"count", next["needValue"]}}});
  }
  return up;
}

Upgrade GodWeaponCC::GetSkillUp(int weapon) const {
  const Value cfg = GetCfg(weapon);
  const auto [level, skill] = GetVo(weapon);
  const Value next = cfg["skills"][skill + 1];
  Upgrade up{.slot = weapon, .level = skill + 1, .name = cfg["skillName"].Str()};
  if (!next) return up;
  up.price = {{"type", 0}, {"id", next["needItem"]}, {"count", next["needCount"]}};
  // The config counts levels as players see them. A weapon at level 1 is shown as 0, so a skill
  // that needs 1 is lacking until the stored level is 2.
  if (GodWeapons::GetShownLevel(level) < next["needLevel"].Int())
    up.lack = L("Active.Tip8", {next["needLevel"], skill + 1});
  return up;
}

PROVIDE(Active::GetActive, GodWeaponCC::GetActive);
PROVIDE(PopupApi::GetGodWeaponCfg, GodWeaponCC::GetCfg);
