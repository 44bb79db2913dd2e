#include "ui/widget/common_action.h"

#include "core/game_math.h"
#include "core/process.h"

namespace CommonAction {

namespace {

constexpr float BOX_JUMP_TIME = 0.8f, BOX_SCALE_BIG = 2, BOX_JUMP_HEIGHT = 160;
constexpr float BOX_SCALE_BIG_TIME = 0.5f, BOX_SCALE_SMALL_TIME = 0.2f;

// Puts it back to where it stood when the first such action began.
XNode* BeginAtHome(const Node& node) {
  XNode* moved = node.As();
  if (!moved) return nullptr;
  moved->stopAllActions();
  auto& home = moved->Field<std::optional<Point>>("tempos");
  if (!home) home = moved->getPosition();
  moved->setPosition(*home);
  return moved;
}

}  // namespace

void ShowJumpAction(Node node, float height, float period) {
  if (XNode* jumper = BeginAtHome(node)) jumper->runAction(RepeatForever(JumpBy(period, {}, height)));
}

void ShowScaleAction(Node node, float scale) {
  if (!node) return;
  auto& home = node.As()->Field<std::optional<float>>("temScale");
  if (!home) home = node.As()->getScaleX();
  node.StopAllActions().SetScale(*home).RunAction(
      RepeatForever(Sequence({ScaleTo(BOX_SCALE_BIG_TIME, scale), ScaleTo(BOX_SCALE_BIG_TIME, *home)})));
}

void ShowMoveAction(Node node, Point offset, float time) {
  if (XNode* mover = BeginAtHome(node))
    mover->runAction(RepeatForever(Sequence({MoveBy(time, offset), MoveBy(time, offset * -1)})));
}

void ShowMoveAction2(Node node, Point from, Point to, float time) {
  node.StopAllActions().SetPosition(from).RunAction(RepeatForever(Sequence({MoveTo(time, to), Place(from)})));
}

void ShowRemindBlinkAction(Node node) {
  node.RunAction(RepeatForever(Sequence({FadeTo(0.3f, 255), FadeTo(0.7f, 0)})));
}

void ShowFlipCardAction(Node front, Node back, float time, Done done) {
  auto turn = [time](Ref<XAction> change) {
    return Parallel({ScaleTo(time, -0.999f, 0.999f), Sequence({Wait(time / 2), std::move(change)})});
  };
  front.RunAction(turn(Hide()));
  back.RunAction(Sequence({turn(Show()), Call([done] { done(); })}));
}

void ShowBoxJumpAction(Node node, Done done) {
  XNode* box = BeginAtHome(node);
  if (!box) return;
  box->runAction(Sequence(
      {Parallel({JumpBy(BOX_JUMP_TIME, {}, BOX_JUMP_HEIGHT),
                 Sequence({ScaleTo(BOX_SCALE_BIG_TIME, BOX_SCALE_BIG), ScaleTo(BOX_SCALE_SMALL_TIME, 1)})}),
       Wait(0.1f), Call([done] { done(); })}));
}

void ShowShakeAction(Node node, const Shake& shake, Done done) {
  XNode* shaken = node.As();
  if (!shaken) return;
  struct Running {
    Point centre;
    bool on = false;
  };
  auto& running = shaken->Field<Running>("shake_data");
  if (!running.on) running.centre = shaken->getPosition();  // else it begins anew about the same place
  running.on = true;
  const double end_time = NOW_TIME + shake.duration.value_or(shake.moves);
  shaken->scheduleUpdate([=, step = 0, last = 0.0](float) mutable {
    if (NOW_TIME - last <= shake.frequency) return;
    last = NOW_TIME;
    auto& running = shaken->Field<Running>("shake_data");
    if (++step <= shake.moves && NOW_TIME <= end_time) {
      auto offset = [&] { return float(GameMath::Rand(-shake.strength, shake.strength)); };
      return shaken->setPosition(running.centre + Point{offset(), offset()});
    }
    shaken->setPosition(running.centre);
    running.on = false;
    shaken->unschedule();
    done();
  });
}

}  // namespace CommonAction
