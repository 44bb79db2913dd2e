#include "game/mainui/keys.h"

#include "core/game_math.h"
#include "engine/scene/input.h"
#include "game/clientcmd/api.h"
#include "game/mainui/api.h"
#include "game/mainui/mainui_skill_bar.h"
#include "ui/render_unit.h"

void MainuiKeys::Init() {
  Feature::Init();
  if (!IS_IOS_OR_ANDROID) Bind(LayerEventType::KEYBOARD_RELEASED, ON(OnKey));
}

void MainuiKeys::OnKey(int code, KeyEventType kind) {
  const bool pressed = kind == KeyEventType::Pressed;
  // Keys don't control the role while the command line is open. A release always counts, or the key would stay held.
  if (pressed && ClientCmdApi::IsTyping()) return;
  switch (code) {
    case 'W': return Steer(GameMath::DirUp, pressed);
    case 'A': return Steer(GameMath::DirLeft, pressed);
    case 'S': return Steer(GameMath::DirDown, pressed);
    case 'D': return Steer(GameMath::DirRight, pressed);
  }
  if (!pressed) return;
  if (code == 'Z') Mainui::OnClickAutoFight();
  if (code == ' ') MainuiSkillBar::UsePlace(0);
  if (code >= '0' && code <= '8') MainuiSkillBar::UsePlace(code - '0');
}

// Two adjacent keys steer diagonally; of two opposite ones the newer counts.
void MainuiKeys::Steer(int dir, bool pressed) {
  std::erase(held_, dir);
  if (pressed) held_.insert(held_.begin(), dir);
  if (held_.empty()) return Mainui::SimulateJoystickMove(-1);
  int way = held_[0];
  if (held_.size() > 1) {
    const int turn = (held_[1] - way + 8) % 8;  // 2: clockwise by a right angle
    if (turn == 2 || turn == 6) way = (way + (turn == 2 ? 1 : 7)) % 8;
  }
  Mainui::SimulateJoystickMove(way);
}
