// Which objects of the scene are drawn: by the player's settings, and fewer at low frame rates. The number of other roles is limited.
#pragma once
#include <bitset>
#include <unordered_set>

#include "game/scene/obj/monster.h"
#include "game/scene/obj/role.h"
#include "game/setting/api.h"
#include "ui/base_controller.h"

class SceneDisplay : public BaseController {
  SINGLETON(SceneDisplay)
  void Init() override;

  // --- hidden parts ---
  bool IsPingbiTitle() const { return Hides(SETTING_TYPE::CLOSE_TITLE); }
  bool IsPingbiWing() const { return Hides(SETTING_TYPE::SHIELD_WING); }
  bool IsPingbiFootprint() const { return Hides(SETTING_TYPE::SHIELD_FOOTPRINT); }
  bool IsPingbiOffice() const { return IsSlow(); }
  bool IsPingbiFengShen() const { return IsSlow(); }
  bool IsPingbiRingAtk() const { return IsSlow(); }
  bool IsDefaultDisplay() const { return IsSet(SETTING_TYPE::DEFAULT_DISPLAY) || fps_now_ < 1; }
  double GetFps() const { return fps_now_; }

  // For staged scenes: shows or hides a character with all its parts.
  static void SetRoleVisibleForce(Character& character, bool visible);
  void SetAllCharVisible(bool visible);  // except the player's own role; true: by the settings

 private:
  bool IsSet(SETTING_TYPE type) const { return settings_[size_t(type)]; }
  bool IsSlow() const { return fps_now_ < 45; }
  bool Hides(SETTING_TYPE type) const { return IsSet(type) || IsSlow(); }

  void OnObjCreate(SceneObj* obj);
  void OnSysSettingChange(SETTING_TYPE type, bool on);
  void OnFpsShieldChange(bool on);
  void ShowAttackers();
  void OnFpsCallback(double fps);

  void Refresh(SETTING_TYPE type);
  void RefreshRole(Role& role);
  void RefreshRoles();
  void RefreshMainRole(Role& role);
  void RefreshRetinue(bool (Monster::*is_it)() const, SETTING_TYPE type);
  void RefreshMonster(Monster& monster);
  void ShowNewMonster(Monster& monster);
  bool IsNeedPingBiRole(const Role& role) const;
  void SetRoleVisible(Role& role, bool visible);
  void AddToAppearLimitList(Role& role);
  void RemoveFromAppearLimitList(SceneObj* obj);
  enum Rank { Target, Attacker, TeamMate, GuildMember, Other };
  static Rank RankOf(const Role& role);
  int CountShown() const;
  void LimitRoles();

  static constexpr int kMostRoles = 100, kFewestRoles = 10, kMostRetinue = 20;
  std::bitset<32> settings_;
  double fps_now_ = 60;
  bool shows_less_ = false;  // since the frame rate fell, until it is well above the limit again
  int attackers_timer_ = 0;
  bool fps_shield_ = true;                              // fewer objects at low frame rates
  std::unordered_set<int64_t> limit_appear_role_list_;  // players beyond the limit
  int max_appear_role_count_ = kMostRoles;
};
