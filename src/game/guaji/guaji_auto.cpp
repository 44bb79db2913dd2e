// What the role does while the player looks on: it picks up what lies there, keeps its shield and its beast, and
// strikes one enemy after the other.
#include "core/game_math.h"
#include "core/global_events.h"
#include "game/dig/api.h"
#include "game/guaji/guaji_ctrl.h"
#include "game/misc/api.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"
#include "game/skill/api.h"

void GuajiCtrl::Update(double, double) {
  if (!Scene::Instance || is_scene_loading_) return;
  ForgetWhoIsGone();
  UpdateMove();
  if (UpdatePick() || UpdateDig()) return;
  UpdateProfAutoSkill();
  StrictCheckAtkOpt();
  UpdateAuto();
  UpdateHalfAuto();
}

// True while something waits to be picked up: nothing else is done then.
bool GuajiCtrl::UpdatePick() {
  MainRole* role = Scene::Instance->GetMainRole();
  const bool wants = IsInAuto() || IsInTargetMonster() || pick_opting_;
  if (!wants || !IsFree() || move_cache_.is_valid || AtkInfo_.atk_source == ATK_SOURCE::PLAYER) return false;
  auto* item = Scene::Instance->GetObj<FallItem>(SceneApi::SelectMinRemindFallItem());
  if (!item) return pick_opting_ = false;
  ClearAtkOperate();
  const Tile at = item->GetLogicPos();
  const auto& path = role->GetPathPosList();
  if (role->GetServerPos() == at)
    SceneApi::ScenePickItem(item->GetObjId());
  else if (!(role->IsMove() && !path.empty() && path.back() == at) && role->CanDoMove() &&
           !role->DoMoveByPos(at))
    item->Ignore();
  return true;
}

bool GuajiCtrl::IsCollecting() const {
  return (IsInAuto() || IsInTargetMonster()) && SceneApi::CanPickFallItem();
}

bool GuajiCtrl::UpdateDig() { return IsInAuto() && IsIdle() && Dig::DigNext(); }

// The next foe may be far away from a boss that has fallen: the player has a moment to see that one can dig there.
bool GuajiCtrl::StaysAtCorpse(const SceneObj* target) {
  constexpr double kLook = 4;
  constexpr int kNear = 5;
  const Tile at = Scene::Instance->GetMainRole()->GetLogicPos(),
             there = target ? target->GetLogicPos() : Tile();
  if (target && GameMath::GetDistance(at.x, at.y, there.x, there.y) <= kNear * kNear) return false;
  const int64_t corpse = Dig::GetOffered();
  if (corpse && std::exchange(stays_at_, corpse) != corpse) stays_until_ = Status::NowTime + kLook;
  return corpse && Status::NowTime < stays_until_;
}

// A quest may want one kind only: until none of it has been seen for a while.
void GuajiCtrl::UpdateAuto() {
  constexpr double kPatience = 5, kFindInterval = 5;
  const bool searches = (IsInAuto() || IsInTargetMonster()) && IsFree() && !AtkInfo_.is_valid;
  if (!searches) hunt_end_time_ = 0;
  if (!searches || !IsIdle()) return;

  SceneObj* target = SelectAtkTarget(guaji_cache_.monster_id);
  if (StaysAtCorpse(target)) return;
  if (target) {
    hunt_end_time_ = 0;
    if (target != GetTargetObj()) Fire(ObjectEventType::BE_SELECT, target, "select");
    DoAttackTarget(*target);
  } else if (guaji_cache_.monster_id > 0) {
    if (!hunt_end_time_) hunt_end_time_ = Status::NowTime + kPatience;
    if (Status::NowTime > hunt_end_time_) guaji_cache_.monster_id = 0;
  } else if (Status::NowTime >= nextFindTime_ && !IsCollecting()) {
    nextFindTime_ = Status::NowTime + kFindInterval;
    Misc::SendFindMonster(false);
  }
}

// The mage's shield, and the Taoist's beast while there is none. Who doesn't fight needs neither.
void GuajiCtrl::UpdateProfAutoSkill() {
  if (!needAutoSkill_ || IsNotInAuto() || !IsIdle()) return;
  auto cast = [this](int skill) {
    if (!SkillApi::GetSkillAuto(skill) || !SkillApi::CanUseSkill(skill, false).can) return;
    DoAtkOperate(ATK_SOURCE::PROF_AUTO, skill, 0, 0);
  };
  cast(SkillApi::SKILL_MOFADUN);
  if (AtkInfo_.is_valid) return;
  for (const Monster* monster : Scene::Instance->GetMonsterList())
    if (monster->IsMainRolePet()) return;
  cast(SkillApi::SKILL_ZHAOHUAN);
}

PROVIDE(Guaji::SetOptingPick, GuajiCtrl::SetOptingPick);
PROVIDE(Guaji::SetNeedAutoSkill, GuajiCtrl::SetNeedAutoSkill);
PROVIDE(Guaji::IsCollecting, GuajiCtrl::IsCollecting);
