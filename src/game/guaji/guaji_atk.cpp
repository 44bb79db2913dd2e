// Attacks: chooses the target, walks into range and strikes.
#include "core/global_events.h"
#include "game/dig/api.h"
#include "game/guaji/guaji_ctrl.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"
#include "game/skill/api.h"
#include "ui/api.h"

// Turns requests to attack into one pending order, AtkInfo_, and carries it out. DoAtkOperate,
// DoAttackTarget and DoConnectAtkGoon write the order, each replacing the one before.
// StrictCheckAtkOpt then drops it, walks nearer through GoNear or strikes, depending on what
// Reaches says. Update calls it again and again, so an order may stay pending over many updates
// until it is struck or cleared.
static bool Reaches(int skill_id, Tile from, Tile to, const SceneObj* target) {
  const SkillApi::Reach reach = SkillApi::GetSkillDisConds(skill_id);
  const bool is_monster = target && target->GetType() == SceneObjType::Monster;
  // Diagonal steps count as one, so an offset of 3, 2 is a distance of 3. Monsters have a range of
  // their own if mon_rect_range is set.
  const int x = std::abs(to.x - from.x), y = std::abs(to.y - from.y), distance = std::max(x, y),
            range = is_monster && reach.mon_rect_range ? reach.mon_rect_range : reach.rect_range,
            line = reach.eight_dir_line_range;
  if (reach.isNone || !distance) return true;
  const bool on_line = !x || !y || x == y;
  return (!range || distance <= range) && (!line || (on_line && distance <= line));
}

// --- orders ---

// The target died just as the player pressed: he didn't mean the next enemy if that one is far away, or if the role would leave a corpse that
// can be dug up.
bool GuajiCtrl::IsTooLateFor(const SceneObj& next, int skill_id) const {
  constexpr double kSees = 2, kSeesCorpse = 4;
  // OnDead sets won_at_ when the selected target dies. While a corpse is on offer the wait is
  // longer, and even a near enemy is refused if the skill would need a walk.
  if (!Dig::GetOffered()) return Status::NowTime < won_at_ + kSees && !IsNear(next);
  return Status::NowTime < won_at_ + kSeesCorpse &&
         !Reaches(skill_id, OwnRole()->GetServerPos(), next.GetLogicPos(), &next);
}

// A refused request returns before AtkInfo_ is written, so an order that is already pending goes
// on.
void GuajiCtrl::DoAtkOperate(ATK_SOURCE source, int skill_id, int x, int y) {
  const MainRole* role = OwnRole();
  if (!role || role->IsRealDead()) return;
  SkillApi::Use use{.can = true};
  if (SkillApi::isConnectSkill(skill_id)) {
    const std::vector<int> strikes = SkillApi::GetConnectSkillSubSort();
    use = SkillApi::CanUseConnectSkill();
    // From here on a combo is its first strike; later ones come through DoConnectAtkGoon.
    skill_id = strikes.empty() ? 0 : strikes.front();
  }
  // Skipped if the combo was refused, which keeps its reason in use.why. A plain attack, skill 0,
  // needs no check.
  if (use.can && skill_id > 0) use = SkillApi::CanUseSkill(skill_id, true);
  if (!use.can) {
    if (source == ATK_SOURCE::PLAYER && !use.why.empty()) SysMsgApi::ErrorRemind(use.why);
    return;
  }

  AtkOrder order{.is_valid = true, .atk_source = source, .skill_id = skill_id, .at = {x, y}};
  if (!x && !y) {
    order.at = role->GetServerPos();
    SceneObj* target = GetTargetObj();
    const bool is_role = target && target->GetType() == SceneObjType::Role;
    std::string why_not;
    // The selected object is kept if it is an enemy. Otherwise why_not holds the reason, which is
    // shown only if no other enemy is found.
    if (!Scene::Instance->IsEnemy(target, &why_not)) target = SelectAtkTarget();
    const bool needs_foe = !SkillApi::GetSkillDisConds(skill_id).isNone;
    if (needs_foe && !target && is_role && source == ATK_SOURCE::PLAYER && !why_not.empty())
      return SysMsgApi::ErrorRemind(why_not);
    // Applies only to a newly chosen target; one that was already selected is attacked however far
    // away it is.
    if (needs_foe && target && target != GetTargetObj() &&
        (source == ATK_SOURCE::PLAYER ? IsTooLateFor(*target, skill_id) : Ignores(target)))
      return;
    if (target && needs_foe) {
      if (target != GetTargetObj()) Fire(ObjectEventType::BE_SELECT, target, "select");
      order.target_obj_id = target->GetObjId();
    }
  }
  const bool is_at_ground = x || y;
  if (source == ATK_SOURCE::PLAYER && (order.target_obj_id || is_at_ground)) {
    struck_at_ = Status::NowTime;
    Scene::Instance->GetMainRole()->ClearPathInfo();
    const auto* monster = Scene::Instance->GetObj<Monster>(order.target_obj_id);
    // With no monster_id set, each target counts as prey. Attacking prey ends the walk to the
    // hunt, while other attacks leave the errand's goal alone.
    const bool is_prey = Now().fights == GuajiType::Auto && !Now().npc_id &&
                         (!Now().monster_id || (monster && monster->GetMonsterId() == Now().monster_id));
    // The walk resumes once this order is no longer valid.
    if (IsOnWay() && is_at_ground)
      First({.lasts = [this] { return AtkInfo_.is_valid; }});
    else if (IsOnWay() && is_prey)
      Arrive();
    else
      PauseAutoOrders();
    if (!is_at_ground && !IsInAuto()) StrikeFirst();  // goes on attacking that target
  }
  AtkInfo_ = order;
  StrictCheckAtkOpt();
}

// With the strongest skill that reaches the target from here, else with the one that needs the shortest walk. The skills don't have to wait
// for the global cooldown: with a plain attack the role would walk up to the target.
void GuajiCtrl::DoAttackTarget(const SceneObj& target) {
  const Tile from = OwnRole()->GetServerPos();
  int skill_id = 0, distance = 0;
  for (const Value& skill : SkillApi::GetActSkillList()) {
    const int id = int(skill["skill_id"].Int());
    const SkillApi::Use use = SkillApi::CanUseSkill(id, true);
    if (!SkillApi::GetSkillAuto(id) || !use.can || OwnRole()->IsAsked(id)) continue;
    if (SkillApi::GetSkillDisConds(id).isNone) continue;  // not an attack
    const bool reaches = Reaches(id, from, target.GetLogicPos(), &target);
    // Out of reach, the longest distance wins: after a skill with 4, one with 3 is skipped and one
    // with 6 replaces it. If none qualifies, skill 0 remains, the plain attack.
    if (!reaches && use.distance <= distance) continue;
    skill_id = id;
    distance = use.distance;
    // The first skill in the list that reaches wins, so the order of the list decides.
    if (reaches) break;
  }
  // No tile is stored, because StrictCheckAtkOpt reads the target's current one each time.
  AtkInfo_ = {.is_valid = true, .skill_id = skill_id, .target_obj_id = target.GetObjId()};
  StrictCheckAtkOpt();
}

SceneObj* GuajiCtrl::SelectAtkTarget(int monster_id) const {
  const MainRole* role = OwnRole();
  if (!role) return nullptr;
  std::vector<Monster*> monsters = Scene::Instance->GetMonsterList();
  auto find = [role](const auto& list) {
    return Scene::Instance->SelectObjHelper(list, role->GetServerPos(), COMMON_CONSTS::SELECT_OBJ_DISTANCE,
                                            Scene::SelectType::Enemy);
  };
  // Also true if there are no monsters at all. Roles are then the targets, unless a certain
  // monster is wanted.
  const bool is_arena =
      std::ranges::none_of(monsters, [](const Monster* monster) { return monster->CanClick(); });
  if (is_arena && !monster_id) return find(Scene::Instance->GetRoleList());
  // An enemy without a path may come to the role itself.
  const auto can_get_to = [this, role](const Monster& monster) {
    // GoNear notes here until when an enemy is to be left out. One within reach of a plain attack
    // is still allowed, as it needs no walk.
    const auto found = unreachable_.find(monster.GetObjId());
    return found == unreachable_.end() || found->second <= Status::NowTime ||
           Reaches(0, role->GetServerPos(), monster.GetLogicPos(), &monster);
  };
  std::erase_if(monsters, [&](const Monster* monster) {
    return !monster->CanClick() || (monster_id > 0 && monster->GetMonsterId() != monster_id) ||
           !can_get_to(*monster);
  });
  return find(monsters);
}

// Being idle means that the last order is done, so this strikes again until the target is no
// longer an enemy.
void GuajiCtrl::UpdateHalfAuto() {
  if (!IsInHalfAuto() || !IsIdle()) return;
  const SceneObj* target = GetTargetObj();
  if (Scene::Instance->IsEnemy(target))
    DoAttackTarget(*target);
  else
    EndHalfAuto();
}

// Ends only the fighting. The errand's own `lasts` may still hold the role there for loot.
void GuajiCtrl::EndHalfAuto() {
  orders_.Now().fights = GuajiType::None;
  TellType();
}

// --- carrying them out ---

void GuajiCtrl::StrictCheckAtkOpt() {
  MainRole* role = OwnRole();
  if (!AtkInfo_.is_valid || !role) return;
  const auto* target = Scene::Instance->GetObj<Character>(AtkInfo_.target_obj_id);
  // An id of 0 means an attack on a tile, which can't be gone.
  const bool is_gone = AtkInfo_.target_obj_id && (!target || target->IsRealDead());
  if (is_gone || role->IsRealDead()) return ClearAtkOperate();
  // The order stays valid and is tried again at a later update, after the current strike.
  if (!role->IsAtkEnd()) return;

  const Tile from = role->GetServerPos(), at = target ? target->GetLogicPos() : AtkInfo_.at;
  if (!Reaches(AtkInfo_.skill_id, from, at, target)) return GoNear(at);
  // Stops only a walk that this order began.
  if (std::exchange(AtkInfo_.walks, false)) role->ClearPathInfo();
  const int dir = from == at ? -1 : GameMath::GetDirectionNumber(at.x - from.x, at.y - from.y);
  // Also over if the skill can't be used any more, or the order would block the role for good. A
  // plain attack is retried until it succeeds.
  const bool is_over = role->PerformSkill(AtkInfo_.skill_id, AtkInfo_.target_obj_id, at, dir) ||
                       (AtkInfo_.skill_id > 0 && !SkillApi::CanUseSkill(AtkInfo_.skill_id, true).can);
  if (is_over) ClearAtkOperate();
}

// A gate stands on a blocked tile, so the path leads to the tile before it.
static Tile FindPlaceFor(Tile at, Tile from) {
  if (!SceneApi::IsBlock(at.x, at.y)) return at;
  // Counted from the blocked tile towards the role: for a gate at 10, 10 and a role at 14, 10 that
  // is 11, 10.
  const int dir = GameMath::GetDirectionNumber(from.x - at.x, from.y - at.y);
  const auto [x, y] = GameMath::GetPosByDirAndStep(at.x, at.y, dir, 1);
  return {x, y};
}

void GuajiCtrl::GoNear(Tile at) {
  MainRole* role = OwnRole();
  at = FindPlaceFor(at, role->GetServerPos());
  const auto& path = role->GetPathPosList();
  // The path still ends where this order sent the role. If the target has moved since, the code
  // below sends the role to the new tile.
  const bool on_way = AtkInfo_.walks && !path.empty() && path.back() == AtkInfo_.way;
  if (on_way && AtkInfo_.way == at) return;
  if (AtkInfo_.walks && !on_way && role->IsMove()) return ClearAtkOperate();  // the player steers elsewhere
  if (!role->CanDoMove()) return;
  AtkInfo_.walks = true;
  AtkInfo_.way = at;
  if (role->DoMoveByPos(at)) return;
  const auto* target = Scene::Instance->GetObj<Character>(AtkInfo_.target_obj_id);
  if (target && target->IsMove()) return;  // it may be crossing a blocked corner
  constexpr double kTriesAgain = 10;
  std::erase_if(unreachable_, [](const auto& entry) { return entry.second <= Status::NowTime; });
  // SelectAtkTarget leaves this enemy out for 10 seconds; otherwise it would choose the same one
  // again at once.
  unreachable_[AtkInfo_.target_obj_id] = Status::NowTime + kTriesAgain;
  ClearAtkOperate();
  if (IsInHalfAuto()) EndHalfAuto();
  // The last fight prefers the selected target, so it has to be deselected to let SelectNext look
  // for another.
  if (Now().is_last) Fire(ObjectEventType::BE_SELECT, nullptr, "select");
}

// --- combos: one strike after the other ---

bool GuajiCtrl::isPlayConnectAtk() const { return Status::NowTime < connectEndTime_; }

void GuajiCtrl::DoConnectAtkTime() {
  if (const MainRole* role = OwnRole()) connectEndTime_ = Status::NowTime + role->GetBaseAtkTime();
}

void GuajiCtrl::DoConnectAtkGoon(int skill_id) {
  const std::vector<int> strikes = SkillApi::GetConnectSkillSubSort();
  const auto done = std::ranges::find(strikes, skill_id);
  // With strikes 1, 2, 3, a confirmed 1 leads to 2, while 3 or an unknown skill ends the combo.
  if (done == strikes.end() || done + 1 == strikes.end()) return;
  const SceneObj* target = GetTargetObj();
  // Only stored here; StrictCheckAtkOpt performs it at an update once the previous strike has
  // ended. Without a target it is aimed at the role's own tile.
  AtkInfo_ = {.is_valid = true,
              .atk_source = ATK_SOURCE::PLAYER,
              .skill_id = *(done + 1),
              .target_obj_id = target ? target->GetObjId() : 0,
              .at = OwnRole()->GetServerPos()};
}

PROVIDE(Guaji::DoAtkOperate, GuajiCtrl::DoAtkOperate);
PROVIDE(Guaji::isPlayConnectAtk, GuajiCtrl::isPlayConnectAtk);
PROVIDE(Guaji::DoConnectAtkTime, GuajiCtrl::DoConnectAtkTime);
PROVIDE(Guaji::DoConnectAtkGoon, GuajiCtrl::DoConnectAtkGoon);
