/*
 * Drives an on-screen joystick with fingers, keys and the right mouse button, and checks what its
 * callback gets. The fixture turns each call into text such as "B30,0 ": a letter for the event,
 * then the rounded way. Told() hands the text over and empties it, so each check covers the calls
 * since the one before.
 */
#include "ui/input/any_joystick.h"

#include "core/global_events.h"
#include "tests/game.h"
#include "ui/render_unit.h"

namespace {

struct JoystickTest : testing::Test {
  Game g;
  Own<AnyJoystick> stick = New<AnyJoystick>();
  std::string told;

  JoystickTest() {
    // The joystick is 190 wide.
    stick->Create(ResPath::GetMainui("joystick_bg"), ResPath::GetMainui("joystick_ball"), 150, 160);
    RenderUnit::Instance->AddUi(stick->GetView());
    stick->SetCallback([this](JoystickEvent event, Point way) {
      // The event's number picks the letter, 0 for B, 1 for U and 2 for E, so it has to stay
      // within 0 to 2.
      told += "BUE"[int(event)] + std::to_string(std::lround(way.x)) + "," +
              std::to_string(std::lround(way.y)) + " ";
    });
  }
  void Finger(XuiTouchEventType kind, Point at, int id = 0) {
    Engine::Get<TouchRouter>().Handle(kind, id, at);
  }
  std::string Told() { return std::exchange(told, ""); }
  Point Place() { return stick->GetView()->getPosition(); }
  static constexpr auto Began = XuiTouchEventType::Began, Moved = XuiTouchEventType::Moved,
                        Ended = XuiTouchEventType::Ended;
};

TEST_F(JoystickTest, ComesUpUnderTheFinger) {
  Finger(Began, {300, 200});
  // One pixel is too little for a drag, so nothing is told until the finger is 30 away.
  Finger(Moved, {301, 200});
  EXPECT_EQ(Told(), "");
  EXPECT_EQ(stick->GetView()->getOpacity(), 0);
  Finger(Moved, {330, 200});
  EXPECT_EQ(Told(), "B30,0 ");
  EXPECT_TRUE(stick->IsMoving());
  EXPECT_EQ(Place(), (Point{300, 200}));
  EXPECT_EQ(stick->GetView()->getOpacity(), 255);
  Finger(Began, {100, 100}, 1);
  Finger(Moved, {100, 300}, 1);
  // The finger is 300 from where it began, but the way is cut to 95, half of the stick's width.
  Finger(Moved, {300, 500});
  g.Advance(0.1);  // held still, it keeps calling
  EXPECT_EQ(Told(), "U0,95 U0,95 U0,95 ");
  Finger(Ended, {300, 500});
  EXPECT_EQ(Told(), "E0,95 ");
  g.Advance(1);
  EXPECT_EQ(Told(), "");
  EXPECT_FALSE(stick->IsMoving());
  EXPECT_EQ(Place(), (Point{150, 160}));
}

TEST_F(JoystickTest, LeavesOtherTouchesAlone) {
  Finger(Began, {600, 200});
  Finger(Moved, {500, 200});
  Finger(Ended, {500, 200});
  Finger(Began, {200, 200});  // a tap
  Finger(Ended, {200, 200});
  EXPECT_EQ(Told(), "");
  EXPECT_EQ(stick->GetView()->getOpacity(), 255);
  EXPECT_EQ(stick->GetRang(), (Rect{55, 65, 190, 190}));
}

TEST_F(JoystickTest, KeysHoldItInADirection) {
  // An end without a begin tells nothing. The two begins and 1/30 s then make two calls in all,
  // with no B before them.
  stick->SimulateEnd();
  stick->SimulateBegan(1);
  stick->SimulateBegan(1);
  g.Advance(1 / 30.);
  EXPECT_EQ(Told(), "U40,40 U40,40 ");
  Finger(Began, {200, 200});  // a tap doesn't stop it
  Finger(Ended, {200, 200});
  g.Advance(1 / 30.);
  EXPECT_EQ(Told(), "U40,40 ");
  stick->SimulateEnd();
  stick->SimulateEnd();
  EXPECT_EQ(Told(), "E0,0 ");
}

TEST_F(JoystickTest, KeysTakeItFromTheFinger) {
  Finger(Began, {300, 200});
  Finger(Moved, {400, 200});
  // The key puts the stick back in its own place, and the rest of the finger's touch, its end
  // included, no longer counts.
  stick->SimulateBegan(0);
  EXPECT_EQ(Place(), (Point{150, 160}));
  Told();
  Finger(Moved, {400, 300});
  Finger(Ended, {400, 300});
  g.Advance(1 / 30.);
  EXPECT_EQ(Told(), "U0,40 ");
  stick->SimulateEnd();
  EXPECT_EQ(Told(), "E0,0 ");
}

TEST_F(JoystickTest, TheRightButtonDrivesIt) {
  auto mouse = [](const auto& event, Point at) {
    Object::Fire(event, std::make_shared<MouseEvent>(MouseEvent{at, 1}));
  };
  mouse(LayerEventType::MOUSE_MOVED, {500, 500});
  mouse(LayerEventType::MOUSE_RIGHT_DOWN, {900, 500});
  // Eight pixels are still no drag. The way is measured from the press at 900,500, far from the
  // stick, which stays where it is.
  mouse(LayerEventType::MOUSE_MOVED, {908, 500});
  EXPECT_EQ(Told(), "");
  mouse(LayerEventType::MOUSE_MOVED, {900, 450});
  mouse(LayerEventType::MOUSE_RIGHT_UP, {900, 450});
  EXPECT_EQ(Told(), "B0,-50 E0,-50 ");
  EXPECT_EQ(Place(), (Point{150, 160}));
}

}  // namespace
