#include "game/guaji/guaji_ctrl.h"

#include "core/global_events.h"
#include "core/runner.h"
#include "game/guaji/api.h"
#include "game/role/role_data.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"
#include "ui/api.h"
#include "ui/render_unit.h"

MODULE(GuajiCtrl);

void GuajiCtrl::Init() {
  BaseController::Init();
  Bind(ObjectEventType::BE_SELECT, ON(OnBeSelect));
  Bind(ObjectEventType::OBJ_DEAD, ON(OnDead));
  Bind(SceneEventType::SCENE_LOADING_STATE_ENTER, ON(OnLeave));
  Bind(SceneEventType::SCENE_CHANGE_COMPLETE, [this] { is_scene_loading_ = false; });
  Runner::Instance->AddRunObj(this, 3, "GuajiCtrl");
}

void GuajiCtrl::SetGuajiType(GuajiType type) {
  if (type != GuajiType::None) rests_ = false;
  guaji_cache_.is_last = false;
  if (std::exchange(guaji_cache_.guaji_type, type) == type) return;
  if (type != GuajiType::Auto) guaji_cache_.monster_id = 0;
  Fire(OtherEventType::GUAJI_TYPE_CHANGE, type);
}

void GuajiCtrl::Rest() {
  SetGuajiType(GuajiType::None);
  if (MainRole* role = Scene::Instance ? Scene::Instance->GetMainRole() : nullptr) role->StopMove();
  rests_ = true;
}

void GuajiCtrl::Hunt(int monster_id) {
  is_for_scene_ = is_scene_loading_;
  guaji_cache_.monster_id = monster_id;
  SetGuajiType(GuajiType::Auto);
}

void GuajiCtrl::FightToEnd() {
  if (IsInAuto()) guaji_cache_.is_last = true;
}

void GuajiCtrl::OnDead(Character* who) {
  const auto* monster = dynamic_cast<Monster*>(who);
  const bool is_wanted = monster && monster->IsBoss() && IsHunting(monster->GetMonsterId()) && !IsQuesting();
  if (is_wanted && !Scene::Instance->GetFubenId()) FightToEnd();  // in a dungeon it clears all
}

void GuajiCtrl::ClearAllOperate(ClearGuajiCacheReason reason) {
  const bool changes = reason == ClearGuajiCacheReason::SceneChange;
  if (changes && (std::exchange(is_for_scene_, false) || std::exchange(move_cache_.flies, false) ||
                  move_cache_.cross_scene))
    return;
  later_ = {};
  const int talk_npc_id = reason == ClearGuajiCacheReason::PlayerOptMove ? 0 : move_cache_.talk_npc_id;
  const MoveEndType end_type = std::exchange(move_cache_, {.talk_npc_id = talk_npc_id}).end_type;
  pick_opting_ = false;
  if (AtkInfo_.atk_source != ATK_SOURCE::PLAYER) ClearAtkOperate();
  SetGuajiType(GuajiType::None);
  if (auto call = be_clear_callback) call(reason, end_type);
}

bool GuajiCtrl::IsFree() const {
  const MainRole* role = Scene::Instance->GetMainRole();
  return role && role->CanDoAtk() && !is_player_opting_;
}

bool GuajiCtrl::IsIdle() const {
  return IsFree() && !AtkInfo_.is_valid && !move_cache_.is_valid && !Scene::Instance->GetMainRole()->IsMove();
}

bool GuajiCtrl::StrikesBack(const SceneObj& attacker) const {
  constexpr double kPatience = 2;
  return Status::NowTime > idle_since_ + kPatience &&
         (attacker.GetType() == SceneObjType::Monster || SelectAtkTarget() == &attacker);
}

// --- who is selected ---

SceneObj* GuajiCtrl::GetTargetObj() const {
  return Scene::Instance->GetObjectByObjId(guaji_cache_.target_obj_id);
}

// A tap in the scene also says what to do with it.
void GuajiCtrl::OnBeSelect(SceneObj* obj, const std::string& how) {
  CancelSelect();
  if (!obj) return;
  guaji_cache_.target_obj_id = obj->GetObjId();
  guaji_cache_.saw_target = false;
  obj->OnClick();
  if (how != "scene") return;
  std::string why_not;
  const bool is_peaceful = SceneApi::IsSafe() && RoleData::Instance->GetAttr(OBJ_ATTR::ACTOR_PK_MODE) ==
                                                     GameEnum::ATTACK_MODE_PEACE;  // nobody wanted to strike
  if (Scene::Instance->IsEnemy(obj, &why_not)) {
    DropWay();
    SetGuajiType(GuajiType::HalfAuto);
  } else if (obj->GetType() != SceneObjType::Role || why_not.empty()) {
    OnSelectObj(*obj);
  } else if (!is_peaceful) {
    SysMsgApi::ErrorRemind(why_not);
  }
}

void GuajiCtrl::CancelSelect() {
  if (!guaji_cache_.target_obj_id) return;
  if (SceneObj* obj = GetTargetObj()) obj->CancelSelect();
  guaji_cache_.target_obj_id = 0;
}

// Whoever leaves somebody behind has done with them, unless the role is after them.
void GuajiCtrl::ForgetWhoIsGone() {
  const SceneObj* target = GetTargetObj();
  if (!target) return;
  const bool is_seen = RenderUnit::Instance->GetCoreScene()->GetViewRect().Contains(target->GetRealPos()),
             is_after = !IsNotInAuto() || AtkInfo_.is_valid;
  guaji_cache_.saw_target |= is_seen;
  if (guaji_cache_.saw_target && !is_seen && !is_after) Fire(ObjectEventType::BE_SELECT, nullptr, "close");
}

PROVIDE(Guaji::GetGuajiType, GuajiCtrl::GetGuajiType);
PROVIDE(Guaji::SetGuajiType, GuajiCtrl::SetGuajiType);
PROVIDE(Guaji::Rest, GuajiCtrl::Rest);
PROVIDE(Guaji::SetMoveEndType, GuajiCtrl::SetMoveEndType);
PROVIDE(Guaji::SetMoveTask, GuajiCtrl::SetMoveTask);
