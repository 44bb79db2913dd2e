/*
 * Runs a flight and a timer side by side: the action moves and turns the image while the timer
 * changes its faces.
 */
#include "ui/widget/dice.h"

#include "engine/scene/actions.h"
#include "ui/res_path.h"

void Dice::Show(int face) { image_.SetImage(ResPath::GetGodEquipComing("shz_dice_" + std::to_string(face))); }

void Dice::Lie(int face) {
  // A timer left running would change the face again. A throw cut short this way doesn't call its
  // `done`.
  CancelQuest(timer_);
  image_.StopAllActions().SetPosition(place_).SetRotation(0);
  Show(face);
}

void Dice::Throw(int face, std::function<void()> done) {
  constexpr float kFlight = 0.6f, kFall = 0.22f, kHeight = 200, kTurn = 360;
  constexpr int kFaces = 15;
  constexpr double kInterval = 0.08;
  Lie(1);
  image_.RunAction(
      Sequence({Parallel({MoveBy(kFlight, {0, kHeight}, Ease::Out), RotateBy(kFlight, kTurn)}),
                Parallel({Sequence({MoveBy(kFall, {0, -kHeight}, Ease::In), JumpBy(kFall, {}, kHeight / 4),
                                    JumpBy(kFall / 2, {}, kHeight / 16)}),
                          RotateBy(kFlight, kTurn)})}));
  timer_ = AddRunQuest(
      [this, face, done = std::move(done), shown = 0]() mutable {
        // Fifteen random faces, then the real one at the sixteenth tick, after about 1.28 seconds;
        // the flight takes 1.2.
        if (++shown <= kFaces) return Show(rand() % 6 + 1);
        CancelQuest(timer_);
        Show(face);
        if (const auto call = std::move(done)) call();
      },
      kInterval);
}
