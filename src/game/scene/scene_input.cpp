/*
 * Turns touches and right clicks on the scene into skill casts, selections or walking. A press
 * stores its start time, and for touches also the finger and whether a widget covered the spot;
 * the release then decides by IsTap whether it counts. Tap tries an area skill, the object under
 * the finger, one that stood there a moment ago, and last the ground. For the third, Remember
 * records the positions of likely targets ten times a second in seen_.
 */
#include "game/scene/scene_input.h"

#include "core/game_math.h"
#include "core/global_events.h"
#include "core/status.h"
#include "engine/engine.h"
#include "engine/scene/presses.h"
#include "game/guaji/guaji_ctrl.h"
#include "game/mainui/api.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"
#include "ui/render_unit.h"

void SceneInput::Init() {
  BaseController::Init();
  using namespace LayerEventType;
  Bind(TOUCH_BEGAN, ON(OnTouchBegan));
  Bind(TOUCH_ENDED, ON(OnTouchEnded));
  Bind(TOUCH_CANCELLED, [this] { touch_id_.reset(); });
  Bind(MOUSE_RIGHT_DOWN, [this] { touch_began_time_ = Status::NowTime; });
  Bind(MOUSE_RIGHT_UP, ON(OnMouseRightUp));
  constexpr double kStep = 0.1;
  AddRunQuest(ON(Remember), kStep);
}

void SceneInput::OnTouchBegan(std::shared_ptr<Touch> touch) {
  // The first finger is followed until it lifts or is cancelled; further ones are ignored
  // meanwhile.
  if (touch_id_) return;
  touch_id_ = touch->getId();
  is_covered_ = Engine::Get<Presses>().IsCovered(touch->getLocation());
  touch_began_time_ = Status::NowTime;
}

void SceneInput::OnTouchEnded(std::shared_ptr<Touch> touch) {
  // An empty touch_id_ differs from any id, so a release without a followed press ends here too.
  if (touch_id_ != touch->getId()) return;
  touch_id_.reset();
  const Point at = touch->getLocation();
  if (IsTap() && Mainui::IsSceneTap(at.x, at.y)) Tap(RenderUnit::Instance->ScreenToWorld(at));
}

void SceneInput::OnMouseRightUp(std::shared_ptr<MouseEvent> mouse) {
  if (IsTap()) Walk(RenderUnit::Instance->ScreenToWorld(mouse->cursor));
}

bool SceneInput::IsTap() const {
  constexpr double kLong = 0.5;
  const Scene& scene = *Scene::Instance;
  // The main role is required here because Walk uses it without a test of its own.
  return Status::NowTime - touch_began_time_ <= kLong && scene.GetMainRole() && !scene.GetIsWatching() &&
         !Guaji::isPlayConnectAtk();
}

void SceneInput::Tap(Point world) {
  if (const int skill = Mainui::GetAreaSkillId(); skill > 0) {
    const Point tile = RenderUnit::WorldToLogic(world);
    Guaji::DoAtkOperate(ATK_SOURCE::PLAYER, skill, int(tile.x), int(tile.y));
  } else if (SceneObj* obj = GetClickObj(world)) {
    Fire(ObjectEventType::BE_SELECT, obj, "scene");
    auto* corpse = dynamic_cast<Monster*>(obj);
    if (corpse && corpse->GetDigPanel()) corpse->GetDigPanel()->OnClick();
  } else if (SceneObj* seen = FindSeen(world)) {
    Fire(ObjectEventType::BE_SELECT, seen, "scene");
  } else if (!is_covered_) {  // else the press was for a widget that has just appeared
    Walk(world);
  }
}

void SceneInput::Remember() {
  constexpr size_t kSnapshots = 5;  // 0.5 s: as long as a finger takes to come down
  Seen& seen = seen_.emplace_front();
  if (!Scene::Instance) return seen_.clear();
  // Positions are stored relative to the world point of the screen's origin, so they tell where
  // the object appeared on the screen, even after the camera has moved.
  for (const SceneObj* obj : Scene::Instance->GetObjList())
    if (IsAimedAt(*obj)) seen[obj->GetObjId()] = obj->GetRealPos() - RenderUnit::Instance->ScreenToWorld({});
  if (seen_.size() > kSnapshots) seen_.pop_back();
}

// Small monsters don't count: a tap beside them is meant for the ground.
bool SceneInput::IsAimedAt(const SceneObj& obj) {
  const auto* monster = dynamic_cast<const Monster*>(&obj);
  if (monster) return monster->IsBoss() && Scene::Instance->IsEnemy(monster);
  return obj.GetType() == SceneObjType::Npc || (obj.GetType() == SceneObjType::Role && !obj.IsMainRole());
}

// While the finger comes down, the role and its target move on: a tap also hits a target where it was a
// moment ago.
SceneObj* SceneInput::FindSeen(Point world) const {
  const Point at = world - RenderUnit::Instance->ScreenToWorld({});
  for (const Seen& seen : seen_)
    for (const auto& [id, stood] : seen) {
      SceneObj* obj = Scene::Instance->GetObjectByObjId(id);
      // The tap is shifted to where the object is now. If it stood at 300 on the screen, the tap
      // came at 310 and it is now at 900 in the world, the test is made at 910, 10 beside it as
      // the player saw it. The newest snapshot is tried first.
      if (obj && IsAimedAt(*obj) && obj->IsClick(obj->GetRealPos() + at - stood, true)) return obj;
    }
  return nullptr;
}

void SceneInput::AttackBossBehind(float x, float y) {
  // A current target that is an enemy is kept, so this doesn't pull the player off a fight.
  if (Scene::Instance->IsEnemy(GuajiCtrl::Instance->GetTargetObj())) return;
  auto* boss = dynamic_cast<Monster*>(GetClickObj(RenderUnit::Instance->ScreenToWorld({x, y})));
  if (boss && boss->IsBoss() && Scene::Instance->IsEnemy(boss))
    Fire(ObjectEventType::BE_SELECT, boss, "scene");
}

// The object in front; but NPCs come first, so that a crowd can't cover them, and hidden objects last.
SceneObj* SceneInput::GetClickObj(Point world) {
  constexpr int kFirst = 20000;
  SceneObj* clicked = nullptr;
  int best = -999999;
  for (SceneObj* obj : Scene::Instance->GetObjList()) {
    const bool exact = obj->GetType() != SceneObjType::Role;
    // A visible NPC gets 1, a hidden one or another visible object 0, other hidden ones -1. At
    // z-orders of 500 for an NPC, 3000 for a role and 3000 for a hidden role, the scores are
    // 20500, 3000 and -17000. This holds while z-orders differ by less than kFirst.
    const int rank = (obj->GetType() == SceneObjType::Npc) - !obj->GetModel()->IsVisible();
    const int score = obj->GetLocalZOrder() + rank * kFirst;
    // The score is compared first, which spares the hit test for objects that couldn't win. Of
    // equal scores the earlier object stays.
    if (score <= best || !obj->IsClick(world, exact)) continue;
    clicked = obj;
    best = score;
  }
  return clicked;
}

void SceneInput::Walk(Point world) {
  MainRole& role = *Scene::Instance->GetMainRole();
  if (!role.SetMoveReady()) return;
  const Point tile = RenderUnit::WorldToLogic(world);
  const Tile from = role.GetLogicPos();
  if (!role.DoMoveTowards({int(tile.x), int(tile.y)})) return;
  // The mark goes to the end of the path found, which needn't be the tile that was tapped.
  const Tile to = role.GetPathPosList().back();
  ShowTarget(to, std::hypot(to.x - from.x, to.y - from.y));
}

// The farther the tile, the longer the mark stays.
void SceneInput::ShowTarget(Tile tile, double distance) {
  constexpr int kMark = 47;
  // A step to a neighbouring tile in a straight line gets no mark. Beyond that, a distance of 3
  // gives a count of 1, and 10 gives 3.
  if (distance <= 1) return;
  Scene::CreateOnceEffect(ResPath::GetEffectUiNew(kMark), RenderUnit::LogicToWorld(tile), GRQ_SCENE_OBJ,
                          FrameTime::Effect, nullptr, int(std::ceil(distance / 4)));
}

PROVIDE(SceneApi::AttackBossBehind, SceneInput::AttackBossBehind);
