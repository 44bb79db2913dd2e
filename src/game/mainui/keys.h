// Keyboard controls: W, A, S and D walk, the space bar and digits press the buttons of the skill bar, and Z
// switches auto-battle.
#pragma once
#include "feature.h"

class MainuiKeys : public Feature {
 public:
  void Init() override;

 private:
  void OnKey(int code, KeyEventType kind);
  void Steer(int dir, bool pressed);
  std::vector<int> held_;  // directions, the newest first
};
