#include "game/guaji/guaji_ctrl.h"

#include "core/global_events.h"
#include "core/process.h"
#include "core/runner.h"
#include "engine/engine.h"
#include "engine/scene/presses.h"
#include "game/dig/api.h"
#include "game/guaji/api.h"
#include "game/quest/api.h"
#include "game/role/role_data.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"
#include "net/game_net.h"
#include "ui/api.h"
#include "ui/boss/boss_field.h"
#include "ui/render_unit.h"

MODULE(GuajiCtrl);

// Process cache: after a lost link the client restarts, and auto-battle goes on if the same role arrives in the same scene. A hunt
// goes on for the same monster, as others may cost tickets, or be players.
static const char* const kFights = "AUTO_BATTLE";
static std::string GetFighter() {
  return std::to_string(RoleData::Instance->GetRoleID()) + " " + std::to_string(SceneApi::GetSceneId()) + " ";
}

void GuajiCtrl::Init() {
  BaseController::Init();
  Bind(ObjectEventType::BE_SELECT, ON(OnBeSelect));
  Bind(ObjectEventType::OBJ_DEAD, ON(OnDead));
  Bind(SceneEventType::SCENE_LOADING_STATE_ENTER, ON(OnLeave));
  Bind(SceneEventType::SCENE_CHANGE_COMPLETE, [this] {
    is_scene_loading_ = false;
    const std::string order = GetCache(kFights), fighter = GetFighter();
    SetCache(kFights, "");
    const MainRole* role = OwnRole();
    const bool is_beaten = !role || role->IsRealDead() || role->IsInSafeArea();
    if (is_beaten || !order.starts_with(fighter)) return;
    Hunt(std::atoi(order.c_str() + fighter.size()));
    ResumeQuestWhen(Quest::NextChange());
  });
  Bind(LoginEventType::GAME_SERVER_DISCONNECTED, [this](const std::string& reason) {
    const Errand& goal = orders_.Goal();
    const bool fights = goal.fights == GuajiType::Auto && !goal.way && !goal.quest && !goal.is_last;
    if (fights && reason == GameNet::DISCONNECT_REASON_NORMAL)
      SetCache(kFights, GetFighter() + std::to_string(goal.monster_id));
  });
  Runner::Instance->AddRunObj(this, 3, "GuajiCtrl");
}

MainRole* GuajiCtrl::OwnRole() { return Scene::Instance ? Scene::Instance->GetMainRole() : nullptr; }

// --- orders ---

bool GuajiCtrl::Begin(Errand goal) {
  MainRole* role = OwnRole();
  if (goal.way && (!role || role->IsRealDead() || !CanGet(*goal.way))) return false;
  if (goal.way || AtkInfo_.atk_source != ATK_SOURCE::PLAYER) ClearAtkOperate();
  orders_.Begin(std::move(goal));
  if (role) role->StandStill();
  TellType();
  UpdateMove();
  return true;
}

void GuajiCtrl::First(Errand errand) {
  if (errand.way && !CanGet(*errand.way)) return;
  if (AtkInfo_.atk_source != ATK_SOURCE::PLAYER) ClearAtkOperate();
  orders_.First(std::move(errand));
  if (MainRole* role = OwnRole()) role->StandStill();
  TellType();
  UpdateMove();
}

void GuajiCtrl::Pause(std::function<bool()> lasts) { First({.lasts = std::move(lasts)}); }

bool GuajiCtrl::MayStrikeOn() const {
  const SceneObj* next = SelectAtkTarget();
  return Status::NowTime < struck_at_ + kLeadsOn && next && IsNear(*next);
}

void GuajiCtrl::SetPlayerOptState(bool on) {
  if (!std::exchange(is_player_opting_, on) && on) Fire(Guaji::EventSteer);
}

// Afterwards the role collects the loot, unless it was self-defence. If it was walking, it also waits for the player to dig or attack
// again. In auto-battle that happens anyway.
void GuajiCtrl::StrikeFirst(bool back) {
  if (IsInHalfAuto()) {
    orders_.Now().strikes_back &= back;
    return;
  }
  const bool stays = IsOnWay(), was_in_auto = IsInAuto();
  const auto lasts = [=, this, falls_until = 0.0]() mutable {
    constexpr double kFalls = 1;
    if (IsInHalfAuto()) falls_until = Status::NowTime + kFalls;
    const auto* loot = Scene::Instance->GetObj<FallItem>(SceneApi::SelectMinRemindFallItem());
    const bool wants = !was_in_auto && !Now().strikes_back, lies = wants && loot && (stays || IsNear(*loot));
    orders_.Now().picks = lies && !IsInHalfAuto();
    if (IsInHalfAuto() || lies || (wants && Status::NowTime < falls_until)) return true;
    return stays && (Dig::GetOffered() || !Engine::Get<Presses>().IsIdle() || MayStrikeOn());
  };
  First({.lasts = lasts, .strikes_back = back, .fights = GuajiType::HalfAuto});
}

void GuajiCtrl::Hunt(int monster_id, int quest) {
  Begin({.quest = quest, .fights = GuajiType::Auto, .monster_id = monster_id});
}

void GuajiCtrl::Stop(double auto_pause) {
  const Errand& goal = orders_.Goal();
  Begin({.auto_pause = auto_pause, .until = goal.until, .next = goal.next});
}
void GuajiCtrl::ClearAllOperate() { Stop(orders_.Goal().auto_pause); }
void GuajiCtrl::TurnOff() { Stop(kForGood); }

// Also ends auto-battle, which the player has to switch on again.
void GuajiCtrl::Steer() {
  if (!is_player_opting_) Fire(Guaji::EventSteer);
  ClearAllOperate();
  PauseAutoOrders();
}

// After a step or an attack by hand, automatic orders wait for kLeadsOn seconds, except in dungeons.
void GuajiCtrl::PauseAutoOrders() {
  const bool leads_it = !IsOnErrand() && !IsOnWay() && IsNotInAuto();
  if (!leads_it || Scene::Instance->GetFubenId() > 0) return;
  orders_.Goal().auto_pause = std::max(orders_.Goal().auto_pause, kLeadsOn);
  left_alone_since_ = Status::NowTime;
}

void GuajiCtrl::ResumeQuestWhen(std::function<bool()> is_over, std::function<void()> next) {
  orders_.Goal().until = std::move(is_over);
  orders_.Goal().next = std::move(next);
}

// False again once the role has been idle for kMoment seconds.
bool GuajiCtrl::IsBesideQuest() const {
  constexpr double kMoment = 5;
  return orders_.Goal().until && !IsLeftAlone(kMoment);
}

void GuajiCtrl::EndWhatIsOver() {
  Errand& goal = orders_.Goal();
  if (IsOnErrand() || !goal.until || !goal.until()) return;
  goal.until = nullptr;
  const std::function<void()> next = std::exchange(goal.next, nullptr);
  const bool walks = goal.way && !goal.way->flies;  // there is no fight to end
  walks ? ClearAllOperate() : FightToEnd();
  next ? next() : Quest::CheckAutoQuest();
}

// Errands stay.
void GuajiCtrl::SetGuajiType(GuajiType type) {
  Errand& goal = orders_.Goal();
  if (type != GuajiType::None) goal.auto_pause = 0;
  if (type != GuajiType::Auto) goal.monster_id = 0;
  goal.fights = type;
  goal.is_last = false;
  TellType();
}

// Resets the search time, as the last fight searches for a shorter time than a hunt.
void GuajiCtrl::FightToEnd() {
  constexpr double kMost = 4;
  Errand& goal = orders_.Goal();
  const bool fights = goal.fights == GuajiType::Auto && !goal.way;
  if (fights && !std::exchange(goal.is_last, true)) hunt_end_time_ = 0, ends_by_ = Status::NowTime + kMost;
}

void GuajiCtrl::OnDead(Character* who) {
  if (who == GetTargetObj()) won_at_ = Status::NowTime;
  if (who == GetTargetObj() && IsInHalfAuto() && !Now().strikes_back) struck_at_ = Status::NowTime;
  const auto* monster = dynamic_cast<Monster*>(who);
  const bool is_wanted = monster && monster->IsBoss() && GetPrey() == monster->GetMonsterId(),
             clears_all = Scene::Instance->GetFubenId() > 0 ||
                          (IsQuesting() && !BossField::IsForBosses(Scene::Instance->GetSceneId()));
  if (is_wanted && !clears_all) EndHunt();
}

// The chosen boss has fallen. Auto-battle goes on with the other bosses there, unless a kill costs an item or one of a few tries a day:
// then the player chooses each boss himself. Without other bosses the role would attack players.
void GuajiCtrl::EndHunt() {
  const int scene_id = Scene::Instance->GetSceneId();
  const BossField* field = BossField::AtScene(scene_id);
  const bool has_others =
                 field ? field->GetSceneBosses(scene_id).Count() > 1 : BossField::IsForBosses(scene_id),
             costs = field && (field->GetConfig().has_daily_limit ||
                               (field->GetConfig().item_cost && !field->GetConfig().is_ticket));
  if (!has_others || costs) return FightToEnd();
  orders_.Goal().monster_id = orders_.Goal().quest = 0;
}

void GuajiCtrl::TellType() {
  const GuajiType type = GetGuajiType();
  if (std::exchange(told_, type) != type) Fire(OtherEventType::GUAJI_TYPE_CHANGE, type);
}

bool GuajiCtrl::IsFree() const {
  const MainRole* role = Scene::Instance->GetMainRole();
  return role && role->CanDoAtk() && !is_player_opting_;
}

bool GuajiCtrl::IsIdle() const {
  return IsFree() && !AtkInfo_.is_valid && !IsOnWay() && !Scene::Instance->GetMainRole()->IsMove();
}

bool GuajiCtrl::HasStood(double seconds) const { return Status::NowTime > idle_since_ + seconds; }
bool GuajiCtrl::IsLeftAlone(double seconds) const { return Status::NowTime > left_alone_since_ + seconds; }

// --- selection ---

SceneObj* GuajiCtrl::GetTargetObj() const { return Scene::Instance->GetObjectByObjId(target_obj_id_); }

// A tap in the scene (`how` is "scene") also attacks, talks to or picks up the object.
void GuajiCtrl::OnBeSelect(SceneObj* obj, const std::string& how) {
  CancelSelect();
  if (!obj) return;
  target_obj_id_ = obj->GetObjId();
  saw_target_ = false;
  obj->OnClick();
  if (how != "scene") return;
  std::string why_not;
  const bool is_peaceful = SceneApi::IsSafe() && RoleData::Instance->GetAttr(OBJ_ATTR::ACTOR_PK_MODE) ==
                                                     GameEnum::ATTACK_MODE_PEACE;  // so it was no attack
  if (Scene::Instance->IsEnemy(obj, &why_not)) {
    PauseAutoOrders();
    StrikeFirst();
  } else if (obj->GetType() != SceneObjType::Role || why_not.empty()) {
    OnSelectObj(*obj);
  } else if (!is_peaceful) {
    SysMsgApi::ErrorRemind(why_not);
  }
}

void GuajiCtrl::CancelSelect() {
  if (!target_obj_id_) return;
  if (SceneObj* obj = GetTargetObj()) obj->CancelSelect();
  target_obj_id_ = 0;
}

// Deselects a target that has left the screen, unless the role is attacking it.
void GuajiCtrl::ForgetWhoIsGone() {
  const SceneObj* target = GetTargetObj();
  if (!target) return;
  const bool is_seen = RenderUnit::Instance->GetCoreScene()->GetViewRect().Contains(target->GetRealPos()),
             is_after = !IsNotInAuto() || AtkInfo_.is_valid;
  saw_target_ |= is_seen;
  if (saw_target_ && !is_seen && !is_after) Fire(ObjectEventType::BE_SELECT, nullptr, "close");
}

PROVIDE(Guaji::GetGuajiType, GuajiCtrl::GetGuajiType);
PROVIDE(Guaji::SetGuajiType, GuajiCtrl::SetGuajiType);
PROVIDE(Guaji::TurnOff, GuajiCtrl::TurnOff);
PROVIDE(Guaji::Pause, GuajiCtrl::Pause);
PROVIDE(Guaji::ResumeQuestWhen, GuajiCtrl::ResumeQuestWhen);
