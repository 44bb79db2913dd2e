/*
 * Turns the player's settings and the measured frame rate into what is drawn of roles, monsters
 * and dropped items. Setting events land in settings_, and Refresh hands the change to the kinds
 * of objects it concerns. Frame rate samples move max_appear_role_count_; LimitRoles then ranks
 * the roles and keeps the ids of those beyond it in limit_appear_role_list_. That list outranks
 * the settings: RefreshRole skips a listed role, so an id has to leave the list before its role
 * can be refreshed. Targets and attackers rank highest, which is why selection and strikes also
 * lead to LimitRoles.
 */
#include "game/scene/scene_display.h"

#include "core/fps_sample_util.h"
#include "core/global_events.h"
#include "game/fight/api.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"
#include "game/setting/api.h"
#include "game/skill/api.h"

using enum SETTING_TYPE;

void SceneDisplay::Init() {
  BaseController::Init();
  Bind(SceneEventType::SCENE_LOADING_STATE_ENTER, [this] { limit_appear_role_list_.clear(); });
  Bind(ObjectEventType::OBJ_CREATE, ON(OnObjCreate));
  Bind(ObjectEventType::OBJ_DELETE, ON(RemoveFromAppearLimitList));
  Bind(SettingEventType::SYSTEM_SETTING_CHANGE, ON(OnSysSettingChange));
  Bind(ObjectEventType::MAIN_ROLE_BE_ATTACK, ON(ShowAttackers));
  Bind(ObjectEventType::BE_SELECT, [this] { AddDelayTimer(ON(LimitRoles), 0); });  // once it is selected
  Bind(SceneEventType::SCENE_FPS_SHIELD, ON(OnFpsShieldChange));
  FpsSampleUtil::Instance->SetFpsCallback(Tie(ON(OnFpsCallback)));
}

// --- objects come and go ---

void SceneDisplay::OnObjCreate(SceneObj* obj) {
  if (obj->GetType() == SceneObjType::Monster) return ShowNewMonster(static_cast<Monster&>(*obj));
  if (auto* item = dynamic_cast<FallItem*>(obj)) return item->SetNameLayerVisible(!IsSet(SHIELD_FALL_NAME));
  auto* role = dynamic_cast<Role*>(obj);
  if (!role) return;
  // A new role goes straight to the list if the limit is exceeded and it ranks as Other. Team
  // mates, guild members and attackers are shown even then; the next LimitRoles makes room for
  // them by hiding lower ranks.
  if (role->IsMainRole())
    RefreshMainRole(*role);
  else if (fps_shield_ && CountShown() > max_appear_role_count_ && RankOf(*role) == Other)
    AddToAppearLimitList(*role);
  else
    RefreshRole(*role);
}

void SceneDisplay::RemoveFromAppearLimitList(SceneObj* obj) {
  // erase returns 0 for an id that isn't listed, so the deletion of such an object fires nothing.
  // Otherwise listeners learn whether some role is still held back.
  if (limit_appear_role_list_.erase(obj->GetObjId()))
    Fire(SceneEventType::SCENE_HAS_FPS_SHIELD, !limit_appear_role_list_.empty());
}

// --- settings ---

void SceneDisplay::OnSysSettingChange(SETTING_TYPE type, bool on) {
  // The bitset's operator[] has no range check, so types from 32 on are dropped here. The bit is
  // stored before Refresh, which reads it back.
  if (size_t(type) >= settings_.size()) return;
  settings_[size_t(type)] = on;
  Refresh(type);
}

void SceneDisplay::Refresh(SETTING_TYPE type) {
  Scene& scene = *Scene::Instance;
  switch (type) {
    case SHIELD_WING:
      // Monsters take the wing setting directly; the fall through then passes it to the roles.
      for (Monster* monster : scene.GetMonsterList()) monster->SetIsPingbiChibang(IsSet(type));
      [[fallthrough]];
    case SHIELD_OTHERS:
    case SHIELD_SAME_CAMP:
    case CLOSE_TITLE:
    case DEFAULT_DISPLAY:
      if (Role* own = scene.GetMainRole()) RefreshMainRole(*own);
      RefreshRoles();
      break;
    case SHIELD_HERO: return RefreshRetinue(&Monster::IsHero, type);
    case SHIELD_PET: return RefreshRetinue(&Monster::IsPet, type);
    case SHIELD_MONSTER:
    case LITTLE_SHENSHOU:
      for (Monster* monster : scene.GetMonsterList()) RefreshMonster(*monster);
      break;
    case SIMPLE_ROLE_NAME:
      if (Role* own = scene.GetMainRole()) own->UpdateNameBoard();
      return scene.RefreshRoleName();
    case SHIELD_FALL_NAME:
      for (FallItem* item : scene.GetFallItemList()) item->SetNameLayerVisible(!IsSet(type));
      break;
    default: break;
  }
}

// If the setting allows it, shows the player's own heroes or pets, and the first kMostRetinue of all.
void SceneDisplay::RefreshRetinue(bool (Monster::*is_it)() const, SETTING_TYPE type) {
  int count = 0;
  for (Monster* monster : Scene::Instance->GetMonsterList()) {
    if (!(monster->*is_it)()) continue;
    // The count rises for the player's own ones too, as ++count comes first. With 25 pets in the
    // list, the first 20 are shown, and of the last five just the player's own. Hides(type)
    // overrules both, so a frame rate below 45 hides the own pet as well.
    const bool within_limit = ++count <= kMostRetinue || monster->IsMainRoleRetinue();
    monster->GetModel()->SetVisible(!Hides(type) && within_limit);
  }
}

void SceneDisplay::RefreshMonster(Monster& monster) {
  constexpr float kLittle = 0.66f;
  monster.SetIsPingbiChibang(IsSet(SHIELD_WING));
  if (monster.IsPet()) monster.SetScale(IsSet(LITTLE_SHENSHOU) ? kLittle : 1);
  // Pets and heroes are left to RefreshRetinue and ShowNewMonster. For the rest, a single
  // exception is enough to stay visible while SHIELD_MONSTER is set.
  if (!monster.IsPet() && !monster.IsHero())
    monster.GetModel()->SetVisible(!IsSet(SHIELD_MONSTER) || monster.IsCampBiaoche() ||
                                   !monster.CanPingbi() || !monster.IsRealMonster());
}

// Changes only the new monster, as a feature may have hidden others. The player's own hero and pet are always
// shown at first.
void SceneDisplay::ShowNewMonster(Monster& monster) {
  RefreshMonster(monster);
  for (auto [is_it, type] : {std::pair{&Monster::IsPet, SHIELD_PET}, {&Monster::IsHero, SHIELD_HERO}}) {
    if (!(monster.*is_it)()) continue;
    const auto all = Scene::Instance->GetMonsterList();
    const auto count = std::ranges::count_if(all, [is_it = is_it](Monster* one) { return (one->*is_it)(); });
    // Pets and heroes of others must pass both the setting and the limit. Each kind is counted by
    // itself, so pets don't use up the places of heroes.
    monster.GetModel()->SetVisible(monster.IsMainRoleRetinue() || (!IsSet(type) && count <= kMostRetinue));
  }
}

// --- players ---

// The frame rate doesn't change the player's own role.
void SceneDisplay::RefreshMainRole(Role& role) {
  role.SetIsPingbiChibang(IsSet(SHIELD_WING));
  role.SetTitleLayerVisible(!IsSet(CLOSE_TITLE));
}

void SceneDisplay::RefreshRole(Role& role) {
  if (!limit_appear_role_list_.contains(role.GetObjId())) SetRoleVisible(role, !IsNeedPingBiRole(role));
}

void SceneDisplay::RefreshRoles() {
  for (Role* role : Scene::Instance->GetRoleList()) RefreshRole(*role);
}

// Shows hidden roles while they attack the player.
void SceneDisplay::ShowAttackers() {
  constexpr double kAfterLastStrike = 2.5;
  // The limit comes first: an attacker moves up in rank and can leave the list, and RefreshRoles
  // passes over roles that are still on it.
  LimitRoles();
  if (!IsSet(SHIELD_OTHERS) && !IsSet(SHIELD_SAME_CAMP)) return;
  RefreshRoles();
  // Each strike restarts the wait. When it runs out, roles that GetIsAttackMeNow no longer reports
  // are hidden by the settings again.
  CancelQuest(attackers_timer_);
  attackers_timer_ = AddDelayTimer(ON(RefreshRoles), kAfterLastStrike);
}

bool SceneDisplay::IsNeedPingBiRole(const Role& role) const {
  if (role.GetObjId() < 0) return false;  // created by the client itself
  // Tested before the settings, so that the player can see who strikes, even with SHIELD_OTHERS
  // set.
  if (SkillApi::GetIsAttackMeNow(role.GetObjId())) return false;
  return IsSet(SHIELD_OTHERS) || (IsSet(SHIELD_SAME_CAMP) && Scene::Instance->IsGuildMember(role));
}

// A hidden role keeps its shadow and its name, and if a setting hides it also its HP bar.
void SceneDisplay::SetRoleVisible(Role& role, bool visible) {
  role.GetModel()->SetVisible(visible);
  role.SetIsPingbiChibang(IsPingbiWing());
  role.SetIsDefaultDisplay(IsDefaultDisplay());
  role.SetTitleLayerVisible(!IsPingbiTitle());
  role.SetOfficeLayerVisible(visible);
  role.SetSideLayerVisible(visible);
  // This asks the list and not `visible`, so callers must change the list before the call, as
  // AddToAppearLimitList does.
  role.SetHpBoardVisible(!limit_appear_role_list_.contains(role.GetObjId()));
  role.UpdateShadow();
}

void SceneDisplay::SetRoleVisibleForce(Character& character, bool visible) {
  character.GetModel()->SetVisible(visible);
  character.SetNameLayerVisible(visible);
  character.SetHpBoardVisible(visible);
  auto* role = dynamic_cast<Role*>(&character);
  if (role) {
    role->SetTitleLayerVisible(visible);
    role->SetOfficeLayerVisible(visible);
    role->SetSideLayerVisible(visible);
  }
  // A shown role leaves its shadow to UpdateShadow; for other characters, and for a role being
  // hidden, it is set directly.
  if (role && visible)
    role->UpdateShadow();
  else
    character.SetShadowVisible(visible);
}

void SceneDisplay::SetAllCharVisible(bool visible) {
  Scene& scene = *Scene::Instance;
  for (Npc* npc : scene.GetNpcList()) SetRoleVisibleForce(*npc, visible);
  for (Role* role : scene.GetRoleList()) SetRoleVisibleForce(*role, visible);
  for (Monster* monster : scene.GetMonsterList()) SetRoleVisibleForce(*monster, visible);
  if (!visible) return;
  // The loops above have shown everything, so the settings are applied anew. As RefreshRole skips
  // listed roles, they would stay visible without the last loop.
  for (SETTING_TYPE type : {SHIELD_OTHERS, SHIELD_MONSTER, SHIELD_HERO, SHIELD_PET}) Refresh(type);
  for (int64_t id : limit_appear_role_list_)
    if (Role* role = scene.GetObj<Role>(id)) SetRoleVisible(*role, false);
}

// --- the number of shown roles, by the frame rate ---

void SceneDisplay::AddToAppearLimitList(Role& role) {
  limit_appear_role_list_.insert(role.GetObjId());
  SetRoleVisible(role, false);
  Fire(SceneEventType::SCENE_HAS_FPS_SHIELD, true);
}

int SceneDisplay::CountShown() const {
  // Roles that a setting hides still count as shown, since the list alone is subtracted.
  return Scene::Instance->GetRoleCount() - int(limit_appear_role_list_.size());
}

SceneDisplay::Rank SceneDisplay::RankOf(const Role& role) {
  const int64_t team = RoleData::Instance->GetAttr(OBJ_ATTR::ACTOR_TEAM_ID);
  if (role.is_select) return Target;
  if (SkillApi::GetIsAttackMeNow(role.GetObjId())) return Attacker;
  // Without the first test, two roles with team id 0 would count as team mates.
  if (team && role.GetAttr(OBJ_ATTR::ACTOR_TEAM_ID) == team) return TeamMate;
  return Scene::Instance->IsGuildMember(role) ? GuildMember : Other;
}

// Shows as many roles as the limit allows, by their rank. Of equal ones, those that are shown already stay.
void SceneDisplay::LimitRoles() {
  // With nobody held back and the number within the limit, ranking couldn't change anything.
  if (!fps_shield_ || (limit_appear_role_list_.empty() && CountShown() <= max_appear_role_count_)) return;
  struct Entry {
    Role* role;
    Rank rank;
    bool is_hidden;
  };
  // Whether a role is hidden is noted up front, as the last loop changes the list.
  std::vector<Entry> entries;
  for (Role* role : Scene::Instance->GetRoleList())
    entries.push_back({role, RankOf(*role), limit_appear_role_list_.contains(role->GetObjId())});
  std::ranges::stable_sort(entries, {},
                           [](const Entry& entry) { return std::pair(entry.rank, entry.is_hidden); });
  // Suppose the limit is 10, ten strangers are shown and two are held back, one of which attacks.
  // It sorts first and appears, nine of the shown ones take places 2 to 10, the tenth is now
  // eleventh and hides, and the other stays hidden.
  int count = 0;
  for (const Entry& entry : entries) {
    const bool hides = ++count > max_appear_role_count_;
    if (hides == entry.is_hidden) continue;
    if (hides) {
      AddToAppearLimitList(*entry.role);
    } else {
      RemoveFromAppearLimitList(entry.role);
      RefreshRole(*entry.role);
    }
  }
}

void SceneDisplay::OnFpsCallback(double fps) {
  constexpr double kFine = 30, kSlow = 45, kMargin = 5;
  constexpr int kMore = 10;  // roles that come back each time
  constexpr int kRoom = 25;  // free places that this takes, or roles would come and go with the frame rate
  // With the shield off, lower rates count as 31, so the limit can't fall; IsSlow still holds at
  // 31.
  if (!fps_shield_) fps = std::max(fps, kFine + 1);
  const bool were_plain = IsDefaultDisplay();
  const double before = std::exchange(fps_now_, fps);
  // Each frame per second below 30 costs ten places: 100 roles at 30, 50 at 25, and the minimum of
  // 10 from 21 down.
  const int most = int(kMostRoles * (1 - (kFine - fps) / 10));  // more than kMostRoles above kFine
  const int now = max_appear_role_count_ + (most >= max_appear_role_count_ + kRoom ? kMore : 0);
  // The limit falls at once but climbs in steps. From 50, a rate of 27 gives 70, short of 75, so
  // it stays; 28 gives 80 and raises it to 60. It remains within 10 to 100, so the bounds of the
  // clamp can't cross.
  max_appear_role_count_ = std::clamp(most, kFewestRoles, std::min(now, kMostRoles));
  LimitRoles();
  FightApi::UpdateMaxPlayEffect(fps);
  // The two thresholds differ to avoid needless refreshes: after a fall below 45, a climb to 47
  // refreshes nothing here, and 50 brings titles, heroes and pets back as far as the settings
  // allow.
  const bool got_slow = before >= kSlow && fps < kSlow, got_fast = shows_less_ && fps >= kSlow + kMargin;
  if (got_slow || got_fast) {
    shows_less_ = got_slow;
    for (SETTING_TYPE type : {CLOSE_TITLE, SHIELD_HERO, SHIELD_PET}) Refresh(type);
  }
  if (IsDefaultDisplay() != were_plain) Refresh(DEFAULT_DISPLAY);
}

void SceneDisplay::OnFpsShieldChange(bool on) {
  fps_shield_ = on;
  // 31 gives a value of 110, so the limit doesn't fall. The flag is set before, so when it is off
  // LimitRoles returns at once and leaves the list to the loop below.
  OnFpsCallback(31);
  if (on) return;
  // The list is emptied before the loop, or SetRoleVisible would keep the HP bars hidden.
  for (int64_t id : std::exchange(limit_appear_role_list_, {}))
    if (Role* role = Scene::Instance->GetObj<Role>(id)) SetRoleVisible(*role, true);
  Fire(SceneEventType::SCENE_HAS_FPS_SHIELD, false);
}

PROVIDE(SceneApi::fps_now, SceneDisplay::GetFps);
PROVIDE(SceneApi::IsPingbiOffice, SceneDisplay::IsPingbiOffice);
PROVIDE(SceneApi::IsPingbiFengShen, SceneDisplay::IsPingbiFengShen);
PROVIDE(SceneApi::IsPingbiRingAtk, SceneDisplay::IsPingbiRingAtk);
static void HideOrShow(Object* who, bool visible) {
  if (auto* character = dynamic_cast<Character*>(who)) SceneDisplay::SetRoleVisibleForce(*character, visible);
}
PROVIDE(SceneApi::SetRoleVisibleForce, HideOrShow);
PROVIDE(SceneApi::SetAllCharVisible, SceneDisplay::SetAllCharVisible);
static void SetMainRoleMarksVisible(bool visible) {
  if (MainRole* role = Scene::Instance ? Scene::Instance->GetMainRole() : nullptr)
    role->SetSideLayerVisible(visible);
}
PROVIDE(SceneApi::SetMainRoleMarksVisible, SetMainRoleMarksVisible);
