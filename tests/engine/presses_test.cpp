// Who is meant by a press.
#include "engine/scene/presses.h"

#include <gtest/gtest.h>

#include "engine/engine.h"
#include "engine/scene/game_scene.h"
#include "engine/scene/input.h"
#include "engine/scene/scheduler.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"

using enum XuiTouchEventType;
struct PressTest : testing::Test {
  Engine engine{{.gpu = false, .sound = false}};
  GameScene& scene = Engine::Get<GameScene>();
  TouchRouter& router = Engine::Get<TouchRouter>();
  std::string told;
  Ref<XWidget> Place(const std::string& name, XNode* parent, Rect at, int z = 0) {
    auto widget = Make<XWidget>();
    widget->setAnchorPoint(0, 0);
    widget->setPosition(at.x, at.y);
    widget->setContentWH(at.width, at.height);
    widget->setTouchEnabled(true);
    widget->addClickEventListener([this, name](XWidget*) { told += name + " "; });
    parent->addChild(widget, z);
    return widget;
  }
  void Pass(double s) {
    for (; s > 0.001; s -= 0.05) Engine::Get<Scheduler>().Update(0.05f);
  }
  std::string Tap(Point at) {
    told.clear();
    router.Handle(Began, 1, at);
    router.Handle(Ended, 1, at);
    return told;
  }
  XNode* Ui() { return scene.getRenderGroup(GRQ_UI); }
};
TEST_F(PressTest, OneRuleForAll) {
  auto buy = Place("buy", Ui(), {0, 0, 100, 100});
  auto tab1 = Place("tab1", Ui(), {300, 0, 100, 100}), tab2 = Place("tab2", Ui(), {400, 0, 100, 100});
  Pass(2);
  EXPECT_EQ(Tap({50, 50}), "buy ");
  EXPECT_EQ(Tap({50, 50}), "buy ") << "the same again";
  Pass(4);
  auto card = Place("card", Ui(), {0, 0, 200, 200});
  Pass(0.2);
  EXPECT_EQ(Tap({50, 50}), "buy ") << "came over it unasked (FindCovered)";
  Pass(4);
  EXPECT_EQ(Tap({50, 50}), "card ");
  Pass(4);
  card->setVisible(false);
  Pass(0.2);
  EXPECT_EQ(Tap({150, 150}), "") << "gone unasked (RenewOn)";
  EXPECT_EQ(Tap({50, 50}), "") << "what was behind it isn't meant";
  Pass(4);
  EXPECT_EQ(Tap({50, 50}), "buy ");
  Pass(4);
  tab1->setVisible(false);
  tab2->setPosition(300, 0);
  Pass(0.2);
  EXPECT_EQ(Tap({450, 50}), "tab2 ") << "moved away under the finger (Tabbar::FindMeant, the dig board)";
  Pass(4);
  // The player's own press opens something: it is meant at once, but not where he has just pressed.
  Ref<XWidget> window, yes;
  buy->addClickEventListener([&](XWidget*) {
    told += "buy ";
    window = Place("window", Ui(), {0, 0, 600, 600});
    yes = Place("yes", window, {0, 0, 100, 100});
  });
  EXPECT_EQ(Tap({50, 50}), "buy ");
  Pass(0.1);
  EXPECT_EQ(Tap({50, 50}), "") << "a double tap buys nothing else";
  EXPECT_EQ(Tap({300, 300}), "window ") << "elsewhere he has looked";
  Pass(1);
  EXPECT_EQ(Tap({50, 50}), "yes ");
}
TEST_F(PressTest, WhatComesBetweenTwoPressesTakesNeither) {
  auto skill = Place("skill", Ui(), {0, 0, 100, 100}), other = Place("other", Ui(), {100, 0, 100, 100});
  Pass(1);
  EXPECT_EQ(Tap({50, 50}), "skill ");
  Pass(0.2);
  auto card = Place("card", Ui(), {0, 0, 400, 400});
  EXPECT_EQ(Tap({50, 50}), "skill ");
  Pass(0.2);
  EXPECT_EQ(Tap({150, 50}), "other ") << "nobody has read it yet, whoever presses on beside it";
  EXPECT_EQ(Tap({50, 50}), "skill ");
  Pass(0.2);
  auto close = Place("close", card, {0, 0, 10, 10});
  EXPECT_FALSE(Engine::Get<Presses>().IsReady(*close));
  Pass(0.2);
  EXPECT_TRUE(Engine::Get<Presses>().IsReady(*close));
  EXPECT_EQ(Tap({150, 50}), "card ");
}
TEST_F(PressTest, WhoPressesAtABeatPressesOnceMore) {
  auto buy = Place("buy", Ui(), {0, 0, 100, 100}), behind = Place("behind", Ui(), {0, 0, 100, 100}, -1);
  Pass(1);
  for (int i = 0; i < 3; ++i) Tap({50, 50}), Pass(0.8);
  buy->setVisible(false);
  Pass(0.3);
  EXPECT_EQ(Tap({50, 50}), "");
  Pass(0.3);
  EXPECT_EQ(Tap({50, 50}), "behind ");
}
TEST_F(PressTest, WhatStandsOnSomethingOldIsMeantAtOnce) {
  auto list = Place("list", Ui(), {0, 0, 400, 400});
  Pass(1);
  auto row = Place("row", list, {0, 0, 400, 100});
  EXPECT_EQ(Tap({50, 50}), "row ") << "nobody aims at the list";
  Pass(1);
  row->setPosition(0, 100);
  EXPECT_EQ(Tap({50, 50}), "row ") << "it has moved up";
}
TEST_F(PressTest, OtherWordsAreAnotherButton) {
  auto button = XButton::create();
  Ui()->addChild(button);
  button->setContentWH(100, 100);
  button->setTouchEnabled(true);
  button->addClickEventListener([&](XWidget*) { told += button->getTitleLabel()->getString() + " "; });
  button->setTitleText("wake 3");
  Pass(1);
  button->setTitleText("wake 2");
  EXPECT_EQ(Tap({10, 10}), "wake 2 ");
  Pass(1);
  button->setTitleText("raise");
  EXPECT_EQ(Tap({10, 10}), "");
  Pass(0.6);
  EXPECT_EQ(Tap({10, 10}), "raise ");
}
TEST_F(PressTest, WhatEverybodyWaitsForIsMeantAtOnce) {
  Pass(1);
  auto dig = Place("dig", Ui(), {0, 0, 100, 100});
  EXPECT_EQ(Tap({50, 50}), "");
  Pass(2);
  dig->setVisible(false);
  Pass(1);
  dig->setVisible(true);
  Engine::Get<Presses>().Ask(*dig);
  Pass(0.1);
  EXPECT_EQ(Tap({50, 50}), "dig ");
}
TEST_F(PressTest, AWindowMayTakeItsTimeToClose) {
  auto icon = Place("icon", Ui(), {0, 0, 100, 100});
  auto window = Place("window", Ui(), {0, 0, 400, 400}), cross = Place("cross", window, {300, 300, 100, 100});
  Pass(1);
  EXPECT_EQ(Tap({350, 350}), "cross ");
  Pass(0.3);
  window->setVisible(false);
  Pass(0.1);
  EXPECT_EQ(Tap({50, 50}), "icon ");
  EXPECT_EQ(Tap({350, 350}), "") << "a double tap on the cross";
}
