// Which widget a press goes to.
#include "engine/scene/presses.h"

#include <gtest/gtest.h>

#include "engine/engine.h"
#include "engine/scene/game_scene.h"
#include "engine/scene/scheduler.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scroll_view.h"

using enum XuiTouchEventType;

// The engine must stay the first member, as the references below it are taken from it in the order
// of declaration.
struct PressTest : testing::Test {
  Engine engine{{.gpu = false, .sound = false}};
  GameScene& scene = Engine::Get<GameScene>();
  TouchRouter& router = Engine::Get<TouchRouter>();
  Presses& presses = Engine::Get<Presses>();
  std::string told;

  // With the anchor at the corner, the rectangle is the widget's place in its parent's
  // coordinates. It takes touches but has no click listener, so a press that ends on it leaves
  // told empty.
  Ref<XWidget> PlaceGround(XNode* parent, Rect at, int z = 0, Ref<XWidget> widget = Make<XWidget>()) {
    widget->setAnchorPoint(0, 0);
    widget->setPosition(at.x, at.y);
    widget->setContentWH(at.width, at.height);
    widget->setTouchEnabled(true);
    parent->addChild(widget, z);
    return widget;
  }
  // A listener that a test adds later takes the place of this one: a tap then writes the name
  // once, or not at all.
  Ref<XWidget> Place(const std::string& name, XNode* parent, Rect at, int z = 0) {
    auto widget = PlaceGround(parent, at, z);
    widget->addClickEventListener([this, name](XWidget*) { told += name + " "; });
    return widget;
  }
  // Steps of 0.05 s, so Pass(0.2) makes four and Pass(0) none. The 0.001 keeps a rounding error
  // from adding a step.
  void Pass(double seconds) {
    for (; seconds > 0.001; seconds -= 0.05) Engine::Get<Scheduler>().Update(0.05f);
  }
  // Returns the names of the widgets that were clicked, or an empty string if the press was
  // ignored or met one without a name. No time passes between down and up, nor between two taps
  // without a Pass.
  std::string Tap(Point at) {
    told.clear();
    router.Handle(Began, 1, at);
    router.Handle(Ended, 1, at);
    return told;
  }
  XNode* Ui() { return scene.getRenderGroup(GRQ_UI); }
};

TEST_F(PressTest, GoesToTheWidgetThatACardHasJustCovered) {
  auto buy = Place("buy", Ui(), {0, 0, 100, 100});
  Pass(2);
  auto card = Place("card", Ui(), {0, 0, 200, 200});
  Pass(0.2);
  // After 0.2 s the player can't have seen the card, so his press is for what was there before. At
  // 1.2 s it is for the card.
  EXPECT_EQ(Tap({50, 50}), "buy ");
  Pass(1);
  EXPECT_EQ(Tap({50, 50}), "card ");
}

TEST_F(PressTest, IsIgnoredIfItsWidgetHasJustGone) {
  auto buy = Place("buy", Ui(), {0, 0, 100, 100});
  auto card = Place("card", Ui(), {0, 0, 200, 200});
  Pass(4);
  card->setVisible(false);
  Pass(0.2);
  // The press was meant for the card, which can't take it any more, and buy must not get it
  // instead. At 0.8 s after the change it is buy's.
  EXPECT_EQ(Tap({50, 50}), "");
  Pass(0.6);
  EXPECT_EQ(Tap({50, 50}), "buy ");
}

// Three presses at the old place, as on a tab that moves away: the finger doesn't follow.
TEST_F(PressTest, FollowsAWidgetThatHasMoved) {
  auto gone = Place("gone", Ui(), {300, 0, 100, 100}), tab = Place("tab", Ui(), {400, 0, 100, 100}),
       next = Place("next", Ui(), {500, 0, 100, 100});
  Pass(1);
  gone->setVisible(false);
  tab->setPosition(300, 0);
  next->setPosition(400, 0);
  // The third press comes 0.6 s after the move, and 450 has belonged to next since then, but tab
  // still gets it.
  for (int i = 0; i < 3; ++i) {
    Pass(0.2);
    EXPECT_EQ(Tap({450, 50}), "tab ") << i;
  }
  Pass(0.2);
  EXPECT_EQ(Tap({350, 50}), "tab ") << "who looks finds it there, too";
  Pass(0.6);
  EXPECT_EQ(Tap({450, 50}), "next ");
}

TEST_F(PressTest, FollowsAWidgetThatMovesUntilTheFingerLifts) {
  auto board = Place("board", Ui(), {300, 0, 100, 100}), button = Place("button", Ui(), {0, 0, 250, 100}, -1);
  Pass(1);
  router.Handle(Began, 1, {310, 50});
  board->setPosition(200, 0);
  Pass(0.1);
  // The board now ends at 300 and the finger is still at 310. The click counts all the same, since
  // the press began on the board.
  router.Handle(Ended, 1, {310, 50});
  EXPECT_EQ(told, "board ");
}

TEST_F(PressTest, FollowsAButtonThatMovesWithTheScene) {
  auto potion = Place("potion", Ui(), {300, 0, 100, 100}), dig = Place("dig", Ui(), {0, 0, 100, 100});
  // This field marks a widget that the scene carries along. At 225 there was nothing before, so
  // dig gets the press at its new place. At 350 it has slid in front of the potion, and there the
  // press remains the potion's.
  dig->Field<bool>("moves") = true;
  Pass(1);
  dig->setPosition(150, 0);
  Pass(0.2);
  EXPECT_EQ(Tap({225, 50}), "dig ");
  Pass(0.2);
  dig->setPosition(300, 0);
  Pass(0.2);
  EXPECT_EQ(Tap({350, 50}), "potion ");
}

TEST_F(PressTest, GoesAtOnceToWhatThePlayerHasOpened) {
  auto buy = Place("buy", Ui(), {0, 0, 100, 100});
  Ref<XWidget> window, yes;
  buy->addClickEventListener([&](XWidget*) {
    told += "buy ";
    window = Place("window", Ui(), {0, 0, 600, 600});
    yes = Place("yes", window, {0, 0, 100, 100});
  });
  Pass(1);
  EXPECT_EQ(Tap({50, 50}), "buy ");
  Pass(0.1);
  // The window came from the player's own press, so its button is ready after 0.1 s, where a card
  // that comes by itself has to wait. The spot he has just tapped is the exception and stays dead
  // for a while.
  EXPECT_TRUE(presses.IsReady(*yes));
  EXPECT_EQ(Tap({50, 50}), "") << "a double tap buys nothing else";
  EXPECT_EQ(Tap({300, 300}), "window ") << "elsewhere he has looked";
  Pass(1);
  EXPECT_EQ(Tap({50, 50}), "yes ");
}

TEST_F(PressTest, GoesToNothingThatHasAppearedBetweenTwoPresses) {
  auto skill = Place("skill", Ui(), {0, 0, 100, 100}), other = Place("other", Ui(), {100, 0, 100, 100});
  Pass(1);
  EXPECT_EQ(Tap({50, 50}), "skill ");
  Pass(0.2);
  auto card = Place("card", Ui(), {0, 0, 400, 400}), close = Place("close", card, {0, 0, 10, 10});
  EXPECT_EQ(Tap({50, 50}), "skill ");
  Pass(0.2);
  EXPECT_EQ(Tap({150, 50}), "other ") << "nobody has read it yet, whoever presses on beside it";
  EXPECT_EQ(Tap({50, 50}), "skill ");
  Pass(0.2);
  // The card has been there for 0.4 s, which is too short, and 0.6 s is enough. The presses in
  // between don't put that off.
  EXPECT_FALSE(presses.IsReady(*close));
  Pass(0.2);
  EXPECT_TRUE(presses.IsReady(*close));
  EXPECT_EQ(Tap({150, 50}), "card ");
}

TEST_F(PressTest, GoesToADialogThatHasCoveredTheTappedWidget) {
  auto potion = Place("potion", Ui(), {0, 0, 100, 100});
  Pass(1);
  auto answer = Place("answer", Ui(), {0, 0, 100, 100});
  Pass(0.3);
  EXPECT_EQ(Tap({50, 50}), "potion ");
  // At 0.6 s a repeated press goes to what has covered its widget. If the widget has merely moved
  // away, as in FollowsAWidgetThatHasMoved, it still follows at that time.
  Pass(0.3);
  EXPECT_EQ(Tap({50, 50}), "answer ") << "he can see it now";
  EXPECT_TRUE(presses.IsTappingOn()) << "but he needn't have read it, so it agrees to nothing";
}

// The server's answer closes the window late, and the player has pressed again before he sees that.
TEST_F(PressTest, ARepeatedPressDoesNotReachWhatWasBehindTheWindow) {
  auto skill = Place("skill", Ui(), {0, 0, 100, 100});
  auto dialog = PlaceGround(Ui(), {0, 0, 400, 400});
  auto answer = Place("answer", dialog, {0, 0, 100, 100});
  Pass(1);
  EXPECT_EQ(Tap({50, 50}), "answer ");
  Pass(0.3);
  dialog->setVisible(false);
  Pass(0.3);
  // 0.6 s have passed since the last press, but only 0.3 s since the window went. The time since
  // the change counts, so skill has to wait.
  EXPECT_EQ(Tap({50, 50}), "");
  Pass(0.6);
  EXPECT_EQ(Tap({50, 50}), "skill ");
}

// A press elsewhere doesn't change what the next one is for.
TEST_F(PressTest, DoesNotDependOnPressesElsewhere) {
  auto behind = Place("behind", Ui(), {0, 0, 100, 100}), card = Place("card", Ui(), {0, 0, 100, 100}),
       skill = Place("skill", Ui(), {300, 0, 100, 100});
  Pass(1);
  card->setVisible(false);
  Pass(0.1);
  EXPECT_EQ(Tap({350, 50}), "skill ");
  Pass(0.1);
  EXPECT_EQ(Tap({50, 50}), "");
}

// An icon that has gone leaves its place to the next one, just after a press has opened the menu.
TEST_F(PressTest, GoesToNoIconThatHasJustMovedUpInAMenu) {
  auto more = Place("more", Ui(), {0, 0, 50, 50});
  Ref<XWidget> menu, first, second;
  more->addClickEventListener([&](XWidget*) { menu = PlaceGround(Ui(), {100, 100, 400, 400}); });
  Pass(1);
  Tap({25, 25});
  Pass(0.1);
  first = Place("first", menu, {0, 0, 100, 100});
  second = Place("second", menu, {100, 0, 100, 100});
  Pass(0.2);
  first->setVisible(false);
  second->setPosition(0, 0);
  Pass(0.1);
  // The menu starts at 100, so first was at 100 to 200 and second at 200 to 300. Both presses are
  // judged by that older picture: 150 meant first, which has gone, and 250 meant second, although
  // it now lies elsewhere.
  EXPECT_EQ(Tap({150, 150}), "");
  EXPECT_EQ(Tap({250, 150}), "second ");
}

TEST_F(PressTest, GoesToTheSameWidgetInARhythm) {
  auto buy = Place("buy", Ui(), {0, 0, 100, 100}), behind = Place("behind", Ui(), {0, 0, 100, 100}, -1);
  Pass(1);
  // The taps are 0.8 s apart. Neither this rhythm nor the ignored press prolongs the wait: 0.6 s
  // after buy has gone, the press is for what is behind it.
  for (int i = 0; i < 3; ++i) Tap({50, 50}), Pass(0.8);
  buy->setVisible(false);
  Pass(0.3);
  EXPECT_EQ(Tap({50, 50}), "");
  Pass(0.3);
  EXPECT_EQ(Tap({50, 50}), "behind ");
}

TEST_F(PressTest, GoesToARowThatIsFilledLate) {
  auto list = Place("list", Ui(), {0, 0, 400, 400});
  Pass(1);
  auto row = Place("row", list, {0, 0, 400, 100});
  // The row is brand new, but it lies in a list that the player has long seen and covers nothing
  // else, so it gets the press without any wait.
  EXPECT_EQ(Tap({50, 50}), "row ");
  Pass(1);
  row->setPosition(0, 100);
  EXPECT_EQ(Tap({50, 50}), "row ") << "it has moved up";
}

TEST_F(PressTest, GoesToTheRowThatThePlayerHasScrolledThere) {
  auto list = Make<XScrollView>(ScrollDir::Vertical);
  PlaceGround(Ui(), {0, 0, 100, 100}, 0, list);
  list->setInnerSize(100, 400);
  for (int i = 0; i < 4; ++i) Place(std::to_string(i), list, {0, float(i) * 100, 100, 100});
  Pass(1);
  // One row of four fits into the view. The test compares names only, so it doesn't depend on
  // which row is shown first or which way the wheel turns.
  const std::string before = Tap({50, 50});
  Pass(1);
  EXPECT_TRUE(list->Wheel({0, 1}));
  Pass(0.25);
  // A row that moves by itself would be followed to its new place. Here the player has scrolled,
  // so the press is for the row that he now sees there, and it is the same one a second later.
  const std::string after = Tap({50, 50});
  EXPECT_NE(after, before);
  Pass(1);
  EXPECT_EQ(Tap({50, 50}), after);
}

TEST_F(PressTest, IsIgnoredIfTheButtonsLabelHasChanged) {
  auto button = XButton::create();
  Ui()->addChild(button);
  button->setContentWH(100, 100);
  button->setTouchEnabled(true);
  button->addClickEventListener([&](XWidget*) { told += button->getTitleLabel()->getString() + " "; });
  button->setTitleText("wake 3");
  Pass(1);
  // Only the number differs, so a countdown doesn't block its button. Another word does, for the
  // first moments.
  button->setTitleText("wake 2");
  EXPECT_EQ(Tap({10, 10}), "wake 2 ");
  Pass(1);
  button->setTitleText("raise");
  EXPECT_EQ(Tap({10, 10}), "");
  Pass(0.6);
  EXPECT_EQ(Tap({10, 10}), "raise ");
  Pass(1);
  router.Handle(Began, 1, {10, 10});
  // The text changes between down and up, so the click is dropped even though the finger was on
  // the right button.
  button->setTitleText("end");
  told.clear();
  router.Handle(Ended, 1, {10, 10});
  EXPECT_EQ(told, "") << "under the finger";
}

// A row whose widget stays while its data changes. getMeaning tells what the row stands for at the
// moment, so that a press can be matched to the data instead of the widget.
struct AwardRow : XWidget, Meaning {
  std::string award;
  std::string getMeaning() const override { return award; }
};

// Claimed rows are sorted to the end of a list, which writes the others into the rows above.
TEST_F(PressTest, FollowsTheDataOfARowToAnotherRow) {
  auto window = PlaceGround(Ui(), {0, 0, 300, 300});
  auto list = PlaceGround(window.get(), {0, 0, 100, 300}),
       other = PlaceGround(window.get(), {200, 0, 100, 300});
  std::vector<AwardRow*> rows;
  for (int i = 0; i < 4; ++i) {
    auto row = Make<AwardRow>();
    rows.push_back(row.get());
    // Rows 0 to 2 are in list at y 200, 100 and 0, and row 3 is alone in other. The vector holds
    // plain pointers, as the parents keep the rows alive.
    PlaceGround((i < 3 ? list : other).get(), {0, 200 - 100.f * float(i % 3), 100, 100}, 0, row);
    row->addClickEventListener([this, row = row.get()](XWidget*) { told += row->award + " "; });
  }
  // Rows beyond the end of the given awards keep what they had.
  const auto show = [&](const std::vector<std::string>& awards) {
    for (size_t i = 0; i < awards.size(); ++i) rows[i]->award = awards[i];
  };
  // The data changes either at the moment of the press or 0.2 s later, and the result must be the
  // same.
  for (double answers : {0., 0.2}) {  // seconds
    show({"a", "b", "c"});
    Pass(1);
    EXPECT_EQ(Tap({50, 250}), "a ");
    Pass(answers);
    show({"b", "c", "a claimed"});
    Pass(0.3);
    // At y 150 is row 1, which showed b until 0.3 s ago and now shows c. The award b has moved to
    // row 0, so row 0 is clicked.
    EXPECT_EQ(Tap({50, 150}), "b ") << answers;
  }
  Pass(1);
  show({"b", "b", "c"});
  // The row at y 50 had shown "a claimed", and no row has that now.
  EXPECT_EQ(Tap({50, 50}), "") << "its award is no longer there";
  Pass(1);
  show({"c", "c", "b"});
  // It had shown c, which is now in rows 0 and 1, so the choice would be a guess.
  EXPECT_EQ(Tap({50, 50}), "") << "two look the same";
  Pass(1);
  show({"c", "c", "", "b"});
  // It had shown b, which only row 3 has now, and a press doesn't leave its list.
  EXPECT_EQ(Tap({50, 50}), "") << "it is in another list";

  Pass(1);
  show({"a", "b", "c"});
  Pass(1);
  show({"b", "c"});
  // The row at y 50 had shown c, which row 1 has taken over. The pressed row itself no longer
  // exists, and its pointer isn't used after this.
  rows[2]->removeFromParent();
  EXPECT_EQ(Tap({50, 50}), "c ") << "the list has become shorter";
}

// Its panel is no longer a widget that can be pressed, so no snapshot has that any more.
TEST_F(PressTest, IsIgnoredIfItsLabelAndItsPanelHaveChanged) {
  auto panel = PlaceGround(Ui(), {0, 0, 200, 200});
  auto buy = Place("buy", panel, {0, 0, 100, 100});
  Pass(1);
  // A new tag counts as a change of what the button shows.
  buy->setTag(7);
  panel->setTouchEnabled(false);
  Pass(0.2);
  EXPECT_EQ(Tap({50, 50}), "");
  Pass(0.6);
  EXPECT_EQ(Tap({50, 50}), "buy ");
}

// The widget becomes visible some time after it was added.
TEST_F(PressTest, GoesAtOnceToAnExpectedWidget) {
  for (bool is_expected : {false, true}) {
    Pass(2);
    auto board = Make<XNode>();
    Ui()->addChild(board);
    board->setOpacity(0);
    auto dig = Place("dig", board, {0, 0, 100, 100});
    // The call is made while the widget can't be seen, and it must still hold when the board
    // appears 0.2 s later. Without it, a press 0.1 s after that meets nothing.
    if (is_expected) presses.Expect(*dig);
    Pass(0.2);
    board->setOpacity(255);
    Pass(0.1);
    EXPECT_EQ(Tap({50, 50}), is_expected ? "dig " : "");
    board->removeFromParent();
  }
}

TEST_F(PressTest, GoesToWhatWasBehindAWindowThatThePlayerHasClosed) {
  for (const auto& [name, at] : {std::pair("icon", Rect{0, 0, 100, 100}),
                                 {"other", {100, 0, 100, 100}},
                                 {"buy", {300, 300, 100, 100}}}) {
    auto row = Make<AwardRow>();
    row->award = name;
    PlaceGround(Ui(), at, 0, row);
    row->addClickEventListener([this, name](XWidget*) { told += std::string(name) + " "; });
  }
  auto window = PlaceGround(Ui(), {0, 0, 400, 400});
  auto cross = Place("cross", window, {300, 300, 100, 100}), buy = Place("buy", window, {0, 0, 200, 100});
  Pass(1);
  EXPECT_EQ(Tap({350, 350}), "cross ");
  Pass(0.3);  // the closing animation
  window->setVisible(false);
  Pass(0.1);
  // The point is 40 away from the first press in both directions but still where the cross was, so
  // it counts as a second press on the cross and doesn't reach buy behind it.
  EXPECT_EQ(Tap({310, 390}), "") << "a slip of the finger";
  // The player has closed the window himself and expects what is behind it, so no wait is needed.
  // But the window's own buy was at 50 as well, hence the doubt.
  EXPECT_EQ(Tap({50, 50}), "icon ");
  EXPECT_TRUE(presses.IsDoubtful()) << "perhaps he meant the window's button, so it takes no money";
  EXPECT_EQ(Tap({150, 50}), "other ");
}

TEST_F(PressTest, MayBuyAtOnceAfterOneBesideATip) {
  auto buy = Place("buy", Ui(), {0, 0, 100, 100}), tip = Place("tip", Ui(), {0, 0, 400, 400});
  tip->Field<bool>("harmless") = true;
  tip->addClickEventListener([tip = tip.get()](XWidget*) { tip->setVisible(false); });
  Pass(1);
  Tap({300, 300});
  Pass(0.3);
  // The tip was closed by a press at 300, far from buy, so this one can't be a repeated press for
  // the tip. IsDoubtfulForASecondAfterOneThatHasClosedATip shows the other case.
  EXPECT_EQ(Tap({50, 50}), "buy ");
  EXPECT_FALSE(presses.IsDoubtful());
}

// Players don't aim at a background: a press at that moment is for what was around the window, or in front of
// it.
TEST_F(PressTest, IsNeverForTheBackgroundOfAWindow) {
  auto icon = Place("icon", Ui(), {0, 0, 100, 100});
  auto loading = PlaceGround(Ui(), {0, 0, 400, 400});
  Pass(1);
  auto card = Place("card", Ui(), {0, 0, 100, 100});
  // The card is too new to get the press, and loading, which was there before, has no listener.
  EXPECT_EQ(Tap({50, 50}), "") << "nothing is pressed through the window";
  card->removeFromParent();
  Pass(1);
  loading->setVisible(false);
  Pass(0.1);
  // loading has only just gone, yet the place isn't dead, as it is after the card in
  // IsIgnoredIfItsWidgetHasJustGone.
  EXPECT_EQ(Tap({50, 50}), "icon ");
}

// A tab may show what the player knows, and what he wants there; a draw brings something new.
TEST_F(PressTest, IsDoubtfulRightAfterAChangeUnlessATabWasPressed) {
  auto window = Place("window", Ui(), {0, 0, 600, 600});
  auto others = Place("others", window, {0, 0, 100, 100}), goods = Place("goods", window, {200, 0, 100, 100});
  // Adds to the tag, so goods differs from before in both rounds. The change comes from the
  // player's press, so the next one isn't ignored, as it would be if goods had changed by itself,
  // but it is doubtful unless the pressed widget is harmless.
  others->addClickEventListener([&](XWidget*) { goods->setTag(goods->getTag() + 7); });
  for (bool is_tab : {false, true}) {
    others->Field<bool>("harmless") = is_tab;
    Pass(1);
    Tap({50, 50});
    Pass(0.2);
    EXPECT_EQ(Tap({250, 50}), "goods ");
    EXPECT_EQ(presses.IsDoubtful(), !is_tab);
    Pass(0.6);
    EXPECT_FALSE(presses.IsDoubtful());
  }
}

// The window that a press has opened gets its goods a moment later.
TEST_F(PressTest, IsMeantForWhatANewWindowShowsLate) {
  auto icon = Place("icon", Ui(), {300, 300, 100, 100});
  Pass(1);
  Tap({350, 350});
  auto window = PlaceGround(Ui(), {0, 0, 200, 200});
  Pass(0.3);
  auto goods = Place("goods", window, {0, 0, 100, 100});
  Pass(0.4);
  // goods is only 0.4 s old, but the window around it was opened by the player's press 0.7 s ago,
  // so he has been waiting for it.
  EXPECT_EQ(Tap({50, 50}), "goods ");
  EXPECT_FALSE(presses.IsDoubtful());
}

// Who taps on may have opened a window whose button lies under his finger.
TEST_F(PressTest, ANewWindowIsNoticedElsewhereOrAfterAPause) {
  auto icon = Place("icon", Ui(), {0, 0, 100, 100});
  Pass(1);
  Tap({50, 50});
  auto window = PlaceGround(Ui(), {0, 0, 600, 600});
  auto buy = Place("buy", window, {0, 0, 100, 100}), other = Place("other", window, {200, 0, 100, 100});
  // The tap comes first, because HasNoticedWindow speaks of the latest press, and one that reached
  // nothing must not count.
  const auto notices = [&](double pause, Point at) {
    Pass(pause);
    return !Tap(at).empty() && presses.HasNoticedWindow();
  };
  EXPECT_FALSE(notices(0.6, {50, 50}));
  EXPECT_FALSE(notices(0.9, {60, 50}));
  EXPECT_TRUE(notices(0.2, {250, 50}));
  EXPECT_TRUE(notices(1.1, {50, 50}));
}

TEST_F(PressTest, IsDoubtfulForASecondAfterAnIgnoredOne) {
  auto window = Place("window", Ui(), {0, 0, 600, 600});
  auto goods = Place("goods", window, {200, 0, 100, 100});
  Pass(1);
  goods->setTag(7);
  Pass(0.4);
  EXPECT_EQ(Tap({250, 50}), "");
  // Counted from the ignored press, these come after 0.3, 0.6, 0.9 and 1.2 s, so only the last is
  // past the second. Presses that get through don't start it anew.
  for (bool is_doubtful : {true, true, true, false}) {
    Pass(0.3);
    EXPECT_EQ(Tap({250, 50}), "goods ");
    EXPECT_EQ(presses.IsDoubtful(), is_doubtful);
    EXPECT_TRUE(presses.IsTappingOn()) << "a question needs a pause";
  }
}

// The first press closes a tip that covers the button, and the next ones may still be for the tip.
TEST_F(PressTest, IsDoubtfulForASecondAfterOneThatHasClosedATip) {
  auto window = Place("window", Ui(), {0, 0, 600, 600});
  auto buy = Place("buy", window, {0, 0, 100, 100}), tip = PlaceGround(Ui(), {0, 0, 600, 600});
  tip->Field<bool>("harmless") = true;
  tip->addClickEventListener([tip = tip.get()](XWidget*) { tip->setVisible(false); });
  Pass(1);
  Tap({50, 50});
  Pass(0.4);
  EXPECT_EQ(Tap({50, 50}), "");
  // These come 0.4, 0.8 and 1.2 s after the ignored press. They reach buy from the first one on,
  // but count as meant for it only at the third.
  for (bool is_doubtful : {true, true, false}) {
    Pass(0.4);
    EXPECT_EQ(Tap({50, 50}), "buy ");
    EXPECT_EQ(presses.IsDoubtful(), is_doubtful);
  }
}

TEST_F(PressTest, IsDoubtfulForWhatAppearsLongAfterATab) {
  auto window = PlaceGround(Ui(), {0, 0, 600, 600});
  auto tab = Place("tab", window, {0, 0, 100, 100});
  tab->Field<bool>("harmless") = true;
  Pass(1);
  Tap({50, 50});
  // A tab excuses only what appears soon after it. buy gets its press at once, being in a known
  // window, but the tab of 3 s ago no longer takes away the doubt.
  Pass(3);
  auto buy = Place("buy", window, {200, 0, 100, 100});
  Pass(0.1);
  EXPECT_EQ(Tap({250, 50}), "buy ");
  EXPECT_TRUE(presses.IsDoubtful());
}

// One window after the other is closed, but nothing is bought behind them.
TEST_F(PressTest, GoesToTheCrossBehindAClosedWindow) {
  Place("buy", Ui(), {300, 300, 50, 50});
  std::vector<Ref<XWidget>> crosses;
  for (const char* name : {"lower", "upper"}) {
    auto window = PlaceGround(Ui(), {0, 0, 400, 400});
    crosses.push_back(Place(name, window, {300, 300, 50, 50}));
    crosses.back()->Field<bool>("harmless") = true;
    // The plain pointer lasts, because the scene holds the window after the loop's own reference
    // has gone.
    crosses.back()->addClickEventListener([this, name, window = window.get()](XWidget*) {
      told += std::string(name) + " ";
      window->setVisible(false);
    });
    Pass(1);
  }
  EXPECT_EQ(Tap({310, 310}), "upper ");
  Pass(0.15);
  EXPECT_EQ(Tap({310, 310}), "") << "a double tap";
  Pass(0.15);
  // 0.3 s after the upper cross, the lower one may be pressed, as it is marked harmless. The same
  // pause doesn't do for buy, which lies in the same place and isn't.
  EXPECT_EQ(Tap({310, 310}), "lower ");
  Pass(0.3);
  EXPECT_EQ(Tap({310, 310}), "");
}

TEST_F(PressTest, IsIgnoredHoweverFarTheFingerSlides) {
  auto buy = Place("buy", Ui(), {0, 0, 100, 100}), card = Place("card", Ui(), {0, 0, 200, 200});
  Pass(4);
  card->setVisible(false);
  Pass(0.2);
  router.Handle(Began, 1, {30, 50});
  // The finger slides by 28 between down and up. The ignored press must not become one for buy by
  // that.
  router.Handle(Ended, 1, {58, 50});
  EXPECT_EQ(told, "");
}

// Texts replace their links, and pages their pictures, whenever the bag changes.
TEST_F(PressTest, GoesToAWidgetThatWasMadeAnew) {
  auto page = PlaceGround(Ui(), {0, 0, 400, 400});
  auto link = Place("link", page, {0, 0, 100, 30});
  for (double wait : {0.05, 0.2, 0.4}) {
    Pass(2);
    link->removeFromParent();
    // The new link has the place, the size and the parent of the old one, so it passes for it:
    // neither the wait for new widgets nor the doubt after a change applies.
    link = Place("link", page, {0, 0, 100, 30});
    Pass(wait);
    EXPECT_EQ(Tap({50, 15}), "link ") << wait;
    EXPECT_FALSE(presses.IsDoubtful());
  }
  router.Handle(Began, 1, {50, 15});
  link->removeFromParent();
  link = Place("link", page, {0, 0, 100, 30});
  // The taps above have left the name in told.
  told.clear();
  router.Handle(Ended, 1, {50, 15});
  EXPECT_EQ(told, "link ") << "under the finger";
}

TEST_F(PressTest, ScrollsAListWhoseRowIsReplacedUnderTheFinger) {
  auto list = Make<XScrollView>(ScrollDir::Vertical);
  PlaceGround(Ui(), {0, 0, 100, 200}, 0, list);
  list->setInnerSize(100, 600);
  auto row = Place("row", list, {0, 400, 100, 200});
  Pass(1);
  const float before = list->getInnerPosition().y;
  router.Handle(Began, 1, {50, 20});
  row->removeFromParent();
  row = Place("row", list, {0, 400, 100, 200});
  // The finger goes from 20 to 170. The row that it went down on is gone, so the drag must find
  // its way to the list without it, and at least 50 of the 150 must arrive.
  for (float y = 30; y < 180; y += 10) {
    router.Handle(Moved, 1, {50, y});
    Pass(0.05);
  }
  EXPECT_GT(list->getInnerPosition().y, before + 50);
}

TEST_F(PressTest, IsIgnoredInAnotherWindowThatLooksTheSame) {
  auto open = [this](const std::string& name) {
    auto window = PlaceGround(Ui(), {0, 0, 400, 400});
    Place(name, window, {0, 0, 100, 30});
    return window.get();
  };
  XWidget* window = open("first");
  Pass(2);
  window->removeFromParent();
  open("second");  // it may have the address of the first one
  Pass(0.2);
  // Here the parent is new as well, so the likeness of place and size doesn't help, unlike in
  // GoesToAWidgetThatWasMadeAnew.
  EXPECT_EQ(Tap({50, 15}), "");
}

TEST_F(PressTest, ScrollingLeavesNothingDoubtful) {
  auto list = Make<XScrollView>(ScrollDir::Vertical);
  PlaceGround(Ui(), {0, 0, 100, 300}, 0, list);
  list->setInnerSize(100, 600);
  for (int i = 0; i < 6; ++i) Place(std::to_string(i), list, {0, float(i) * 100, 100, 100});
  Pass(1);
  EXPECT_TRUE(list->Wheel({0, 1}));
  Pass(0.4);
  Tap({50, 150});
  // Other rows have come under the finger 0.4 s ago, but by the player's own scrolling, which
  // doesn't count as a change.
  EXPECT_FALSE(presses.IsDoubtful());
}
