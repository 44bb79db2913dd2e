/*
 * Tests what becomes of presses on a button or box while the server has not yet answered the
 * request of an earlier click. Game plays the server: with is_slow set it holds its answers back,
 * and clearing it lets them through. A press in that time is kept for later or ignored, depending
 * on whether the button has a ClickWhileHeld function. The tests tap or hold, let time pass and
 * count the clicks that were carried out.
 */
#include "ui/node.h"

#include "engine/scene/touch.h"
#include "engine/widgets/button.h"
#include "engine/widgets/check_box.h"
#include "net/messages/system_7.h"
#include "tests/game.h"
#include "ui/render_unit.h"

namespace {

// A button that raises the chosen piece, for a stone each time.
struct RaisingButton : testing::Test {
  Game g;
  Own<Feature> page = New<Feature>();
  Node button = RenderUnit::Instance->AddUi(XButton::create());
  int chosen = 1, stones = 100;
  std::string raised;

  void SetUp() override {
    button.SetContentWH(100, 40).SetPosition(300, 300);
    button.AddClickEventListener(page->Tie([this] {
      raised += std::to_string(chosen);
      --stones;
      // This request is what the next presses wait for while the server is slow.
      CSEquipInsetInfoReq().EncodeAndSend();
    }));
    // Tells what a press would act on. Waiting presses and the repeats of a held button go on
    // while the value stays the same; another piece, or 0 when the stones are used up, ends them.
    button.ClickWhileHeld(page->Tie([this] { return stones > 0 ? chosen : 0; }));
    g.Advance(1);
  }
  void Tap(int times, double apart) {
    for (int i = 0; i < times; ++i) g.Tap(button), g.Advance(apart);
  }
  // The pieces raised since the last call, once the server has handled all requests.
  std::string TakeRaised() {
    // The second after this lets the answers arrive and the waiting presses run before the result
    // is taken.
    g.is_slow = false;
    g.Advance(1);
    return std::exchange(raised, "");
  }
};

TEST_F(RaisingButton, LosesNoPressWhileTheServerIsSlow) {
  g.is_slow = true;
  Tap(4, 0.25);
  EXPECT_EQ(raised, "1");
  Tap(2, 0.1);  // accidental double taps
  // One click ran at once and three waited. Of the two quick taps one counts, which makes five.
  EXPECT_EQ(TakeRaised(), "11111");

  g.is_slow = true;
  Tap(4, 0.25);
  // One click has already run, and the two stones left serve two of the three that wait.
  stones = 2;
  EXPECT_EQ(TakeRaised(), "111") << "there are no more stones";
}

TEST_F(RaisingButton, RaisesNothingElseInstead) {
  // Things that happen between a press and its turn. The presses that wait are then dropped and
  // not applied to the new state.
  const std::pair<const char*, std::function<void()>> cases[] = {
      {"another piece", [this] { chosen = 2; }},
      {"the window has closed", [this] { button.SetVisible(false); }},
  };
  for (const auto& [what, happens] : cases) {
    g.is_slow = true;
    Tap(3, 0.25);
    happens();
    // The length is compared because `chosen` stays 2 in the second case.
    EXPECT_EQ(TakeRaised().size(), 1u) << what;
    button.SetVisible(true);
    // Showing the button again must not bring the dropped presses back.
    g.Advance(1);
    EXPECT_EQ(raised, "") << what;
  }
}

TEST_F(RaisingButton, GoesOnWhileItIsHeld) {
  auto touch = [this](XuiTouchEventType kind) {
    // The middle of a button of 100 by 40.
    Engine::Get<TouchRouter>().Handle(kind, 0, button.As()->convertToWorldSpace({50, 20}));
  };
  touch(XuiTouchEventType::Began);
  // Holding does nothing at first; the four clicks fall into the second that follows.
  g.Advance(0.7);
  EXPECT_EQ(raised, "");
  g.Advance(1);
  EXPECT_EQ(raised, "1111");
  chosen = 2;
  g.Advance(1);
  touch(XuiTouchEventType::Ended);
  // Still the same four: the repeats stopped when the piece changed, and letting go added none.
  EXPECT_EQ(TakeRaised(), "1111") << "its end is no press";
}

// Such as a draw for fifty keys: its prizes have only just appeared.
TEST(Button, IgnoresAPressJustAfterALateAnswer) {
  Game g;
  const Own<Feature> page = New<Feature>();
  const Node button = RenderUnit::Instance->AddUi(XButton::create());
  int draws = 0;
  button.SetContentWH(100, 40).SetPosition(300, 300).AddClickEventListener(page->Tie([&] {
    ++draws;
    CSEquipInsetInfoReq().EncodeAndSend();
  }));
  g.Advance(1);
  g.is_slow = true;
  g.Tap(button), g.Advance(0.8);
  g.is_slow = false;
  g.Advance(0.1);
  // The answer came within the last 0.1 seconds after a wait of 0.8, so this tap was meant for the
  // old picture and is ignored. Half a second later presses count again.
  g.Tap(button), g.Advance(0.5);
  EXPECT_EQ(draws, 1);
  g.Tap(button), g.Advance(0.3);
  g.Tap(button);
  EXPECT_EQ(draws, 3) << "in time";
}

TEST(Button, AnIgnoredPressLeavesItsBoxTicked) {
  Game g;
  const Own<Feature> page = New<Feature>();
  const Node box = RenderUnit::Instance->AddUi(XCheckBox::create("box.png", "", "", "mark.png"));
  box.SetContentWH(40, 40).SetPosition(300, 300).AddClickEventListener(
      page->Tie([] { CSEquipInsetInfoReq().EncodeAndSend(); }));
  g.Advance(1);
  g.is_slow = true;
  g.Tap(box), g.Advance(0.3);
  // This box has no ClickWhileHeld function, so the second press is dropped and not kept. It must
  // not untick the box either, or the box would show a choice that was not carried out.
  g.Tap(box), g.Advance(0.3);
  g.is_slow = false;
  EXPECT_TRUE(box.As<XCheckBox>()->isSelected());
}

}  // namespace
