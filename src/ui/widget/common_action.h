// Small animations for the nodes of windows. Each can be started repeatedly: the node always begins at its
// original place.
#pragma once
#include "ui/node.h"

namespace CommonAction {

void SetHome(Node node, Point at);  // moves the node there, where the following animations begin

// --- for ever ---
void ShowJumpAction(Node node, float height = 4, float period = 2);
void ShowMoveAction(Node node, Point offset = {8, -3}, float time = 2);  // there and back
void ShowRemindBlinkAction(Node node);

// --- once ---
using Done = Fn<void()>;
// Ends at the original place after so many moves or seconds, whichever comes first. The default duration is a
// second for each move.
struct Shake {
  std::optional<double> duration;
  int strength = 5, moves = 15;
  double frequency = 0;  // seconds between two moves
};
void ShowShakeAction(Node node, const Shake& shake = {}, Done done = nullptr);

}  // namespace CommonAction
