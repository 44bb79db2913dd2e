/*
 * Starts animations that can be repeated without drifting. Jumping and moving nodes keep their
 * original place in a field of the node itself and return to it before each start; shaking keeps
 * its own centre and moves by the update callback instead of actions.
 */
#include "ui/widget/common_action.h"

#include "core/game_math.h"
#include "core/process.h"

namespace CommonAction {

namespace {

// Moves the node back to its place before the first of these animations.
XNode* BeginAtHome(const Node& node) {
  XNode* moved = node.As();
  if (!moved) return nullptr;
  // Ends all actions of the node, others than these too, before it is put back.
  moved->stopAllActions();
  auto& home = moved->Field<std::optional<Point>>("tempos");
  if (!home) home = moved->getPosition();
  moved->setPosition(*home);
  return moved;
}

}  // namespace

void SetHome(Node node, Point at) {
  node.SetPosition(at.x, at.y);
  if (XNode* moved = node.As()) moved->Field<std::optional<Point>>("tempos") = at;
}

void ShowJumpAction(Node node, float height, float period) {
  if (XNode* jumper = BeginAtHome(node)) jumper->runAction(RepeatForever(JumpBy(period, {}, height)));
}

void ShowMoveAction(Node node, Point offset, float time) {
  // The second half undoes the first, so one round takes twice `time`.
  if (XNode* mover = BeginAtHome(node))
    mover->runAction(RepeatForever(Sequence({MoveBy(time, offset), MoveBy(time, offset * -1)})));
}

void ShowRemindBlinkAction(Node node) {
  node.RunAction(RepeatForever(Sequence({FadeTo(0.3f, 255), FadeTo(0.7f, 0)})));
}

void ShowShakeAction(Node node, const Shake& shake, Done done) {
  XNode* shaken = node.As();
  if (!shaken) return;
  struct Running {
    Point centre;
    bool on = false;
  };
  auto& running = shaken->Field<Running>("shake_data");
  if (!running.on) running.centre = shaken->getPosition();  // else it restarts around the same place
  running.on = true;
  const double end_time = NOW_TIME + shake.duration.value_or(shake.moves);
  shaken->scheduleUpdate([=, step = 0, last = 0.0](float) mutable {
    // With a frequency of 0 the node moves at each update.
    if (NOW_TIME - last <= shake.frequency) return;
    last = NOW_TIME;
    // Fetched anew, because the capture by value would hold a copy, and changes to that wouldn't
    // reach the node.
    auto& running = shaken->Field<Running>("shake_data");
    if (++step <= shake.moves && NOW_TIME <= end_time) {
      auto offset = [&] { return float(GameMath::Rand(-shake.strength, shake.strength)); };
      return shaken->setPosition(running.centre + Point{offset(), offset()});
    }
    shaken->setPosition(running.centre);
    running.on = false;
    // Precedes done(), which may start another shake that this would otherwise stop.
    shaken->unschedule();
    done();
  });
}

}  // namespace CommonAction
