/*
 * Throws one ball from the sender to a point short of the target, bursts it there and flies it
 * back. Callbacks chain the steps: DoAtk's flight ends in Arrive, which hands Return to its first
 * effect, and that flight ends in End. ball_ marks the object as busy until End clears it, so
 * DoAtk expects IsFree(). Both ends are weak and looked up again at each step.
 */
#include "game/ring/ring_scene_obj.h"

#include "core/global_func.h"
#include "engine/scene/game_scene.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"

namespace {
// The ball starts at kHand from the sender, and stops at kAbove from the target.
constexpr Point kHand{0, 100}, kAbove{250, 250};
constexpr float kSpeed = 1000, kLeast = 0.1f;

void Burst(int effect, Point at, Fn<void()> done = nullptr) {
  Scene::CreateOnceEffect(ResPath::GetEffectAnimPath(effect), at, GRQ_SCENE_OBJ_FIGHT_TEXT,
                          FrameTime::EffectFast, std::move(done));
}
}  // namespace

void RingSceneObj::Init() {
  Feature::Init();
  Bind(SceneEventType::SCENE_LOADING_STATE_ENTER, [this] { End(); });
}

void RingSceneObj::Delete() {
  End();
  Feature::Delete();
}

void RingSceneObj::DoAtk(SceneObj* sender, SceneObj* target) {
  constexpr int kMostStage = 10;
  if (!sender || !target) return;
  const int stage =
      GlobalFunc::GetStageStar(sender->GetAttr<int>(OBJ_ATTR::ACTOR_FLAME_RING_LEVEL), true).stage;
  if (!stage) return;
  sender_ = sender;
  target_ = target;
  const Point from = sender->GetRealPos() + kHand, at = target->GetRealPos();
  const bool is_right = at.x >= sender->GetRealPos().x;
  // With the sender at {300, 200} and the target at {800, 200}, the ball goes from {300, 300} to
  // {550, 450}: 292 units, or about 0.29 seconds.
  const Point to{at.x + (is_right ? -kAbove.x : kAbove.x), at.y + kAbove.y};
  fly_time_ = std::max(std::hypot(to.x - from.x, to.y - from.y) / kSpeed, kLeast);
  ball_ = RenderUnit::CreateAnimSprite(ResPath::GetFlameRingAnimPath(std::min(stage, kMostStage)));
  ball_->setPosition(from);
  ball_->setScale(0);
  RenderUnit::Instance->GetCoreScene()->addChildToRenderGroup(ball_, GRQ_SCENE_OBJ_FIGHT_TEXT);
  ball_->runAction(Sequence({Parallel({MoveTo(fly_time_, to), ScaleTo(fly_time_, 0.4f)}),
                             Call([this, to, is_right] { Arrive(to, is_right); })}));
}

void RingSceneObj::Arrive(Point at, bool is_right) {
  constexpr int kToRight = 147, kToLeft = 149, kExplosion = 148;
  constexpr double kFuse = 0.4;
  Burst(is_right ? kToRight : kToLeft, at, Tie([this] { Return(); }));
  AddDelayTimer(
      [this] {
        if (ball_ && target_.get()) Burst(kExplosion, target_.get()->GetRealPos() + kHand);
      },
      kFuse);
}

void RingSceneObj::Return() {
  if (!ball_) return;  // the scene has changed
  // Without a sender there is nowhere to fly, and only End makes this object free again.
  if (!sender_.get()) return End();
  const Point home = sender_.get()->GetRealPos() + kHand;
  ball_->runAction(
      Sequence({Parallel({MoveTo(fly_time_, home), ScaleTo(fly_time_, 0)}), Call([this] { End(); })}));
}

void RingSceneObj::End() {
  // Clearing ball_ first makes a second End do nothing.
  if (const Ref<AnimateSprite> ball = std::exchange(ball_, nullptr)) ball->removeFromParent();
}
