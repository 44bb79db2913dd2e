// Auto-battle: collects loot, casts skills for the role itself, and fights one enemy after the other.
#include "core/attribute_type.h"
#include "core/global_events.h"
#include "game/dig/api.h"
#include "game/guaji/guaji_ctrl.h"
#include "game/misc/api.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"
#include "game/skill/api.h"
#include "ui/boss/boss_field.h"

void GuajiCtrl::Update(double, double) {
  if (!Scene::Instance) return;
  if (!is_scene_loading_) orders_.Update();
  const bool rests = !is_scene_loading_ && IsIdle() && IsNotInAuto();
  if (!rests) idle_since_ = Status::NowTime;
  if (!rests && !Now().strikes_back) left_alone_since_ = Status::NowTime;
  if (is_scene_loading_) return;
  ForgetWhoIsGone();
  EndWhatIsOver();
  TellType();
  UpdateMove();
  UpdateTalk();
  if (UpdatePick() || UpdateDig()) return;
  UpdateProfAutoSkill();
  CancelIgnoredAttack();
  StrictCheckAtkOpt();
  UpdateAuto();
  UpdateHalfAuto();
}

// True while there is loot to collect: nothing else is done then.
bool GuajiCtrl::UpdatePick() {
  MainRole* role = Scene::Instance->GetMainRole();
  const bool wants = IsInAuto() || Now().picks;
  if (!wants || !IsFree() || IsOnWay() || AtkInfo_.atk_source == ATK_SOURCE::PLAYER) return false;
  auto* item = Scene::Instance->GetObj<FallItem>(SceneApi::SelectMinRemindFallItem());
  if (!item) return orders_.Now().picks = false;
  if (HasToWait(*item)) {
    if (IsQuesting()) item->Ignore();  // so that the next quest doesn't wait for it
    return false;
  }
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

// On a hunt, loot that is much farther away than the monster has to wait.
bool GuajiCtrl::HasToWait(const FallItem& item) const {
  constexpr int kBeside = 5;
  if (Now().monster_id <= 0 || Now().is_last || Now().picks) return false;
  const SceneObj* prey = SelectAtkTarget(Now().monster_id);
  const Tile at = Scene::Instance->GetMainRole()->GetLogicPos();
  return prey && Distance(at, item.GetLogicPos()) > Distance(at, prey->GetLogicPos()) + kBeside;
}

bool GuajiCtrl::IsCollecting() const { return Now().is_last || (IsInAuto() && SceneApi::CanPickFallItem()); }

bool GuajiCtrl::UpdateDig() { return IsInAuto() && IsIdle() && Dig::DigNext(); }

bool GuajiCtrl::IsAfterPrey() const {
  return IsInAuto() && IsHuntingForPlayer() && SelectAtkTarget(Now().monster_id);
}

bool GuajiCtrl::IsNear(const SceneObj& other) const {
  constexpr int kNear = 7;  // tiles, as far as skills reach
  return Distance(OwnRole()->GetLogicPos(), other.GetLogicPos()) <= kNear;
}

// Distant enemies are ignored in the last fight, and while a boss's corpse can be dug up, unless the player chose this one.
bool GuajiCtrl::Ignores(const SceneObj* foe) const {
  if (IsNear(*foe)) return false;
  return Now().is_last || (!IsHuntingForPlayer() && Dig::GetOffered());
}

SceneObj* GuajiCtrl::SelectNext() const {
  SceneObj* foe = Now().is_last ? GetTargetObj() : SelectAtkTarget(Now().monster_id);
  if (Now().is_last && (!foe || !Scene::Instance->IsEnemy(foe)))
    foe = Status::NowTime < ends_by_ ? FindStriker() : nullptr;
  return foe && Scene::Instance->IsEnemy(foe) && !Ignores(foe) ? foe : nullptr;
}

SceneObj* GuajiCtrl::FindStriker() const {
  constexpr int kReach = 2;
  SceneObj* next = SelectAtkTarget();
  const Tile at = Scene::Instance->GetMainRole()->GetLogicPos();
  return next && Distance(at, next->GetLogicPos()) <= kReach ? next : nullptr;
}

// Cancels the walk to an enemy that should be ignored since the boss has died.
void GuajiCtrl::CancelIgnoredAttack() {
  const SceneObj* foe = Scene::Instance->GetObjectByObjId(AtkInfo_.target_obj_id);
  if (!IsInAuto() || !foe || !AtkInfo_.walks || AtkInfo_.atk_source == ATK_SOURCE::PLAYER || !Ignores(foe))
    return;
  ClearAtkOperate();
  Scene::Instance->GetMainRole()->ClearPathInfo();
  Fire(ObjectEventType::BE_SELECT, nullptr, "select");
}

// Hunts only Now().monster_id, if set, until none has been seen for kHuntTime seconds.
void GuajiCtrl::UpdateAuto() {
  constexpr double kHuntTime = 5, kFindInterval = 5, kFalls = 1;
  const bool searches = IsInAuto() && IsFree() && !AtkInfo_.is_valid;
  if (!searches) hunt_end_time_ = 0;
  if (!searches || !IsIdle()) return;

  if (SceneObj* target = SelectNext()) {
    hunt_end_time_ = 0;
    if (target != GetTargetObj()) Fire(ObjectEventType::BE_SELECT, target, "select");
    DoAttackTarget(*target);
  } else if (Now().is_last) {
    const bool falls = SceneApi::CanPickFallItem() && Status::NowTime < ends_by_;
    if (!hunt_end_time_ || falls) hunt_end_time_ = Status::NowTime + kFalls;
    if (Status::NowTime > hunt_end_time_) SetGuajiType(GuajiType::None);
  } else if (Dig::GetOffered()) {
    hunt_end_time_ = 0;
  } else if (Now().monster_id > 0) {
    if (!hunt_end_time_) hunt_end_time_ = Status::NowTime + kHuntTime;
    if (Status::NowTime <= hunt_end_time_) return;
    if (BossField::IsForBosses(Scene::Instance->GetSceneId())) return EndHunt();  // killed by others
    orders_.Now().monster_id = 0;
  } else if (Status::NowTime >= nextFindTime_ && !IsCollecting()) {
    nextFindTime_ = Status::NowTime + kFindInterval;
    Misc::SendFindMonster(false);
  }
}

// In auto-battle: casts the skills for the role itself that help now.
void GuajiCtrl::UpdateProfAutoSkill() {
  if (!needAutoSkill_ || IsNotInAuto() || !IsIdle()) return;
  constexpr double kHurt = 0.7;  // share of its HP; potions begin below
  const MainRole& role = *Scene::Instance->GetMainRole();
  const bool is_hurt = double(role.GetHp()) < kHurt * double(role.GetMaxHp()),
             has_shield = role.HasBuffByType(GAME_ATTRIBUTE_TYPE::REDUCE_DAMAGE_POWER) ||
                          role.HasBuffByGroup(SkillApi::MAGIC_SHIELD_BUFFS),
             has_beast = std::ranges::any_of(Scene::Instance->GetMonsterList(), &Monster::IsMainRolePet);
  const std::pair<int, bool> skills[] = {{SkillApi::SKILL_ZHILIAO, is_hurt},
                                         {SkillApi::SKILL_MOFADUN, !has_shield},
                                         {SkillApi::SKILL_SHENGJIA, !has_shield},
                                         {SkillApi::SKILL_ZHAOHUAN, !has_beast}};
  for (const auto& [skill, helps] : skills)
    if (helps && SkillApi::GetSkillAuto(skill) && SkillApi::CanUseSkill(skill, false).can &&
        !role.IsAsked(skill))
      return DoAtkOperate(ATK_SOURCE::PROF_AUTO, skill, 0, 0);
}

PROVIDE(Guaji::SetNeedAutoSkill, GuajiCtrl::SetNeedAutoSkill);
PROVIDE(Guaji::IsCollecting, GuajiCtrl::IsCollecting);
