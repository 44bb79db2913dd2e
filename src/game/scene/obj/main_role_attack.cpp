// Attacks of the player's own role, and the marks for aiming.
#include "core/game_math.h"
#include "core/global_events.h"
#include "core/status.h"
#include "engine/scene/actions.h"
#include "game/fight/api.h"
#include "game/guaji/api.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"
#include "game/skill/api.h"
#include "ui/xui.h"

// --- attacks ---

bool MainRole::CanDoAtk() const {
  return IsAtkEnd() && !IsRealDead() && !HasBuffByType(BUFF_TYPE::PARALYSIS);
}

// The wait counts from the moment the request was sent, not from the server's answer, so a slow
// answer doesn't delay the next attack.
bool MainRole::IsCanNextAtk() const { return Status::NowTime >= last_atk_req_time_ + GetBaseAtkTime(); }

// Its cooldown begins with the answer. Until then the server refuses it, and the role would strike the air.
bool MainRole::IsAsked(int skill_id) const {
  // How long a skill may stay unanswered: sent at 100, it blocks a repeat until 102 unless
  // ServerOnMainRolePerformSkill clears the id sooner. After that a lost answer no longer holds it
  // up. Plain attacks and skills without a cooldown don't count as asked.
  constexpr double kAnswers = 2;
  return skill_id > 0 && skill_id == cur_atk_data_.skill_id &&
         Status::NowTime < last_atk_req_time_ + kAnswers &&
         SkillApi::GetSkillLvCfg(skill_id, SkillApi::GetSkillLevel(skill_id))["cooldownTime"].Num() > 0;
}

bool MainRole::PerformSkill(int skill_id, int64_t target_obj_id, Tile at, int dir) {
  // Both checks come before anything is changed, so a false result leaves the role and its last
  // request as they were.
  if (!CanDoAtk() || !IsCanNextAtk() || IsAsked(skill_id)) return false;
  if (skill_id > 0 && !SkillApi::CanUseSkill(skill_id, false).can) return false;
  // Settled here so that the animation and the request use the same direction.
  if (dir < 0) dir = GetDirNumber();
  DoAttack(skill_id, SkillApi::GetSkillLevel(skill_id), 0, dir);  // once its step has ended
  // Must be filled before SentAttackReq, which reads the attack from here. It holds just the
  // latest attack.
  cur_atk_data_ = {skill_id, dir, target_obj_id, at};
  SentAttackReq();
  return true;
}

void MainRole::SentAttackReq() {
  last_atk_req_time_ = Status::NowTime;
  const auto& [skill_id, dir, target, at] = cur_atk_data_;
  if (skill_id > 0)
    FightApi::SendPerformSkillReq(skill_id, target, at.x, at.y, dir);
  else
    FightApi::SendNearAttackReq(target);
}

void MainRole::ServerOnMainRolePerformSkill(int skill_id, int dir) {
  // A walking role keeps the direction of its step, and a value beyond the eight directions leaves
  // the current one.
  if (dir <= GameMath::DirUpLeft && !IsMove()) SetDirNumber(dir);
  // Ends the wait in IsAsked. An answer to an earlier skill must not clear the record of a newer
  // one.
  if (skill_id == cur_atk_data_.skill_id) cur_atk_data_.skill_id = 0;
  if (SkillApi::isConnectSkillSub(skill_id)) Guaji::DoConnectAtkGoon(skill_id);
  SkillApi::OnUseSkill(skill_id);
  Fire(ObjectEventType::MAIN_ROLE_USE_SKILL, skill_id);
}

// --- targets of a charge ---

void MainRole::OnUserTouchSkillCallBack(int phase, int skill_id) {
  constexpr int kPressed = 1;
  // A press counts for the charge alone, while any other phase stores the id it brings, so 0 ends
  // the marking.
  if (phase != kPressed || skill_id == SkillApi::SKILL_CHONGZHUANG) touching_skill_id_ = skill_id;
}

bool MainRole::CheckObjIsInSkillArea(const SceneObj& obj, int skill_id) const {
  constexpr int kWay = 4;
  if (skill_id != SkillApi::SKILL_CHONGZHUANG) return false;
  // Starts at 1 and ends at 4: a target on the role's own tile or five steps ahead isn't hit.
  for (int steps = 1; steps <= kWay; ++steps) {
    const auto [x, y] = GameMath::GetPosByDirAndStep(GetLogicPos().x, GetLogicPos().y, GetDirNumber(), steps);
    if (obj.GetLogicPos() == Tile{x, y}) return true;
  }
  return false;
}

void MainRole::UpdateTouchingGuide() {
  constexpr uint32_t kRed = 0xFFFF0000;
  for (Role* role : Scene::Instance->GetRoleList()) {
    // Colours are set only on a change. After the button is released the skill id is 0, so nobody
    // is hit and the marked roles get their colour back here.
    const bool is_hit = CheckObjIsInSkillArea(*role, touching_skill_id_) && Scene::Instance->IsEnemy(role),
               was_hit = touched_roles_.contains(role->GetObjId());
    if (is_hit == was_hit) continue;
    role->SetModelColor(is_hit ? kRed : role->GetAttr<uint32_t>(OBJ_ATTR::CREATURE_COLOR));
    is_hit ? void(touched_roles_.insert(role->GetObjId())) : void(touched_roles_.erase(role->GetObjId()));
  }
  // Roles that have left are no longer in the list above, so their ids are dropped here. Otherwise
  // one that returned with the same id would pass for red already and stay unmarked.
  std::erase_if(touched_roles_, [](int64_t id) { return !Scene::Instance->GetObjectByObjId(id); });
}

// --- effects that outlast the scene ---

static bool IsLasting(EffectType type) {
  return type == EffectType::FootContinue || type == EffectType::Continue;
}

void MainRole::AddEffect(int effect_id, EffectType type, double remain_time, std::optional<Point> at) {
  Role::AddEffect(effect_id, type, remain_time, at);
  // An effect without a remaining time, which is the default, is shown but not kept.
  if (!IsLasting(type) || remain_time <= 0) return;
  EffectEntry entry;
  entry.effect_id = effect_id;
  entry.effect_type = type;
  entry.remain_time = remain_time;
  GetVo().effect_list.push_back(entry);
}

void MainRole::RemoveEffect(int effect_id, EffectType type) {
  Role::RemoveEffect(effect_id, type);
  auto& kept = GetVo().effect_list;
  auto found = std::ranges::find_if(kept, [=](const EffectEntry& entry) {
    return entry.effect_id == effect_id && entry.effect_type == type;
  });
  if (IsLasting(type) && found != kept.end()) kept.erase(found);
}

static MainRole* OwnRole() { return Scene::Instance ? Scene::Instance->GetMainRole() : nullptr; }
static void SetCollectting(bool on) {
  if (MainRole* role = OwnRole()) role->SetCollectting(on);
}
static void OnUserTouchSkillCallBack(int phase, int skill) {
  if (MainRole* role = OwnRole()) role->OnUserTouchSkillCallBack(phase, skill);
}
PROVIDE(SceneApi::SetCollectting, SetCollectting);
PROVIDE(SceneApi::OnUserTouchSkillCallBack, OnUserTouchSkillCallBack);
