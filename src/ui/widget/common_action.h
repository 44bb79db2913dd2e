// Small animations that windows put on their nodes. Each can be started again: the node keeps the place and
// the scale that it had at first, and nothing adds up.
#pragma once
#include "ui/node.h"

namespace CommonAction {

void SetHome(Node node, Point at);  // puts it there, where the following ones begin

// --- for ever ---
void ShowJumpAction(Node node, float height = 4, float period = 2);
void ShowMoveAction(Node node, Point offset = {8, -3}, float time = 2);  // there and back
void ShowRemindBlinkAction(Node node);

// --- once ---
using Done = Fn<void()>;
// Ends after so many moves or seconds, whichever comes first, at the place where it began. Without a duration
// it has a second for each move.
struct Shake {
  std::optional<double> duration;
  int strength = 5, moves = 15;
  double frequency = 0;  // seconds between two moves
};
void ShowShakeAction(Node node, const Shake& shake = {}, Done done = nullptr);

}  // namespace CommonAction
