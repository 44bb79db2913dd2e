/*
 * Checks scroll views, lists and page views: positions, drags, flings, nesting, layout and events.
 * Send passes touches to the router, and Frames advances the scheduler by hand, so speeds and
 * durations are exact and no real time passes. Swipe alternates the two, since a fling depends on
 * movement per frame. Views are placed in the interface group and stay there, and a later view
 * covers earlier ones. Many expectations use the inner position, which is view size minus inner
 * size at the top or right end and 0 at the bottom or left.
 */
#include <gtest/gtest.h>

#include "engine/engine.h"
#include "engine/scene/game_scene.h"
#include "engine/scene/input.h"
#include "engine/scene/presses.h"
#include "engine/scene/scheduler.h"
#include "engine/widgets/page_view.h"
#include "tests/engine/counting_canvas.h"

namespace {

using enum XuiTouchEventType;

struct ScrollTest : testing::Test {
  Engine engine{{.gpu = false, .sound = false}};
  XNode* ui = Engine::Get<GameScene>().getRenderGroup(GRQ_UI);

  static void Frames(int count, float elapsed = 1 / 60.0f) {
    while (count--) Engine::Get<Scheduler>().Update(elapsed);
  }
  static void Send(XuiTouchEventType kind, Point at) {
    // Waits before each new touch, so that an earlier one in the same test doesn't influence it.
    if (kind == Began) Engine::Get<Presses>().Wait();
    Engine::Get<TouchRouter>().Handle(kind, 7, at);
  }
  static void Tap(Point at) {
    Send(Began, at);
    Frames(1);
    Send(Ended, at);
  }
  // Moves a finger evenly, one move a frame.
  static void Swipe(Point from, Point to, int frames, bool lift = true) {
    // The distance per frame, (to - from) / frames, sets the speed. Without lift the finger stays
    // down, and the caller has to end or cancel the touch.
    Send(Began, from);
    for (int i = 1; i <= frames; ++i) {
      Send(Moved, from + (to - from) * (float(i) / float(frames)));
      Frames(1);
    }
    if (lift) Send(Ended, to);
  }
  // In the lower left corner of the screen, above earlier views.
  template <class View>
  Ref<View> Place(ScrollDir direction, float width, float height) {
    auto view = View::create(direction);
    view->setAnchorPoint(0, 0);
    view->setContentWH(width, height);
    ui->addChild(view);
    return view;
  }
  static Ref<XNode> Box(float width, float height) {
    auto box = Make<XNode>();
    box->setContentWH(width, height);
    return box;
  }
};

TEST_F(ScrollTest, InnerPositionIsNegativeAtTopAndRight) {
  auto view = Place<XScrollView>(ScrollDir::Both, 300, 200);
  view->setInnerSize(1000, 100);  // raised to the view's height
  EXPECT_EQ(view->getInnerSize(), (Size{1000, 200}));
  view->setInnerSize(1000, 800);
  EXPECT_EQ(view->getInnerPosition(), (Point{0, -600}));  // a new view shows its upper left
  view->jumpToRight();
  view->jumpToBottom();
  // The far right is 300 - 1000 = -700, and the bottom is 0.
  EXPECT_EQ(view->getInnerPosition(), (Point{-700, 0}));
  view->jumpToPercentHorizontal(10);
  view->jumpToPercentVertical(25);
  // Percentages count from the left and from the top: -700 * 0.1 = -70, and -600 + 600 * 0.25 =
  // -450.
  EXPECT_EQ(view->getInnerPosition(), (Point{-70, -450}));
  view->setInnerPosition({5, -2000});
  // Values beyond the ends are pulled back into -700 to 0 and -600 to 0.
  EXPECT_EQ(view->getInnerPosition(), (Point{0, -600}));
  // A percentage that is no number must not end up in the position, where it would spoil later
  // sums.
  view->jumpToPercentVertical(std::nanf(""));
  EXPECT_EQ(view->getInnerPosition().y, 0);
  // Without this rule a position outside is accepted, and no later frame pulls it back.
  view->setKeepInside(false);
  view->setInnerPosition({40, 30});
  Frames(10);
  EXPECT_EQ(view->getInnerPosition(), (Point{40, 30}));
}

TEST_F(ScrollTest, TheVisiblePlaceSurvivesNewSizes) {
  auto view = Place<XScrollView>(ScrollDir::Vertical, 100, 200);
  view->setInnerSize(100, 1000);
  view->setInnerPosition({0, -700});  // 100 below the top
  view->setInnerSize(100, 1500);
  // The distance from the top is kept: the new top is 200 - 1500 = -1300, and 100 below it is
  // -1200. With a view of 300 the top is -1200, which gives -1100.
  EXPECT_EQ(view->getInnerPosition().y, -1200);
  view->setContentWH(100, 300);
  EXPECT_EQ(view->getInnerPosition().y, -1100);
  view->setInnerSize(100, 400);  // too short to show that place: the top
  EXPECT_EQ(view->getInnerPosition().y, -100);
}

TEST_F(ScrollTest, TimedScrollRunsEvenlyAndTellsItsListener) {
  auto view = Place<XScrollView>(ScrollDir::Horizontal, 100, 100);
  view->setInnerSize(1100, 100);
  // Lets the new view settle, so that the count taken next is that of a view at rest.
  Frames(2);
  const auto before = Engine::Get<Scheduler>().Count();
  std::string events;
  view->addScrollEventListener([&](XScrollView* sender, ScrollEvent event) {
    events += std::to_string(int(event)) + ":" + std::to_string(int(sender->getInnerPosition().x)) + " ";
  });
  view->scrollToPercentHorizontal(40, 0.4f);
  EXPECT_EQ(events, "");  // never inside the call
  Frames(5, 0.1f);
  // 40 percent of 1000 are 400 in 0.4 seconds, so a frame of 0.1 moves 100. Event 2 is a movement
  // and 5 the end, which comes once, after the last movement.
  EXPECT_EQ(events, "2:-100 2:-200 2:-300 2:-400 5:-400 ");
  Frames(5);
  EXPECT_EQ(Engine::Get<Scheduler>().Count(), before);  // a view at rest costs nothing
}

TEST_F(ScrollTest, ADragFollowsTheFingerAndFlies) {
  auto view = Place<XScrollView>(ScrollDir::Vertical, 100, 200);
  view->setInnerSize(100, 5000);
  int clicks = 0;
  view->addClickEventListener([&](XWidget*) { ++clicks; });
  Swipe({50, 50}, {58, 58}, 3);
  EXPECT_EQ(clicks, 1);  // a tap may tremble
  // The view is still at its top, 200 - 5000, so the trembling didn't scroll it.
  EXPECT_EQ(view->getInnerPosition().y, -4800);

  Swipe({50, 50}, {60, 150}, 10, false);  // upwards, ten points a frame
  const float dragged = view->getInnerPosition().y;
  EXPECT_NEAR(dragged, -4700, 21);  // without the distance until it became a drag
  // The sideways part of the swipe is ignored in a vertical view.
  EXPECT_EQ(view->getInnerPosition().x, 0);
  Send(Ended, {60, 150});
  Frames(10);
  const float after_10 = view->getInnerPosition().y;
  Frames(600);
  const float rest = view->getInnerPosition().y;
  // The fling goes on for a while and slows down: more than 50 in ten frames, more than 50 after
  // that, but less than 600 in total.
  EXPECT_GT(after_10, dragged + 50);
  EXPECT_GT(rest, after_10 + 50);
  EXPECT_LT(rest, dragged + 600);
  EXPECT_EQ(clicks, 1);

  Swipe({50, 50}, {50, 150}, 10, false);
  // The pause must wipe out the speed of the swipe, or letting go would start a fling.
  Frames(30);  // holds still before letting go
  Send(Ended, {50, 150});
  const float held = view->getInnerPosition().y;
  Frames(60);
  EXPECT_NEAR(view->getInnerPosition().y, held, 1);

  Swipe({50, 50}, {50, 150}, 5);
  Frames(3);
  Tap({50, 50});  // a finger stops the fling, and that is no click
  // The catching tap leaves the view where it is, so this place must hold for the next 60 frames.
  const float caught = view->getInnerPosition().y;
  Frames(60);
  EXPECT_EQ(view->getInnerPosition().y, caught);
  EXPECT_EQ(clicks, 1);
}

TEST_F(ScrollTest, EndsHoldOrBounce) {
  for (bool bounce : {false, true}) {
    SCOPED_TRACE(bounce);
    auto view = Place<XScrollView>(ScrollDir::Horizontal, 200, 100);
    view->setInnerSize(300, 100);
    view->setBounce(bounce);
    Swipe({20, 50}, {120, 50}, 5, false);  // pulls the left end into the view
    // The finger pulls by 100 from the left end at 0. Without bounce the view stays there. With
    // bounce it gives way by more than 20, but by no more than half the finger's path.
    EXPECT_EQ(view->getInnerPosition().x > 20, bounce);
    EXPECT_LE(view->getInnerPosition().x, 50);
    // A cancel lets go as well: the view returns to its end.
    Send(Canceled, {120, 50});
    Frames(60);
    EXPECT_EQ(view->getInnerPosition().x, 0);

    float furthest = 0;
    Swipe({180, 50}, {20, 50}, 3);  // flies against the right end
    for (int i = 0; i < 120; ++i) {
      Frames(1);
      furthest = std::min(furthest, view->getInnerPosition().x);
    }
    // The right end is at 200 - 300 = -100. Only a bouncing view flies past it, and it comes back
    // to exactly -100.
    EXPECT_EQ(furthest < -100, bounce);
    EXPECT_GT(furthest, -400);
    EXPECT_EQ(view->getInnerPosition().x, -100);
  }
}

// Rows of a list hold lists of item cells, some of which are buttons.
TEST_F(ScrollTest, AViewInsideAnotherTakesItsOwnDirection) {
  for (bool button : {false, true}) {
    SCOPED_TRACE(button);
    auto outer = Place<XListView>(ScrollDir::Vertical, 300, 300);
    auto inner = Place<XListView>(ScrollDir::Horizontal, 300, 100);
    // Moves the inner list out of the interface group into the outer list, where it is the top
    // row.
    outer->pushBackItem(inner);
    std::string told;
    for (int i = 0; i < 20; ++i) {
      outer->pushBackItem(Box(300, 100));
      auto cell = Make<XWidget>();
      cell->setContentWH(100, 100);
      cell->setTouchEnabled(button);
      cell->addTouchEventListener([&](XWidget*, XuiTouchEventType kind, const Touch&) {
        if (kind != Moved) told += std::to_string(int(kind));
      });
      cell->addClickEventListener([&](XWidget*) { told += "C"; });
      inner->pushBackItem(cell);
    }
    Frames(2);
    // Inside the top row, which covers y from 200 to 300, so both views could take the finger.
    const Point from{150, 250};
    // How far the inner and the outer view have moved, by a swipe that later changes its direction.
    auto drag = [&](Point by, Point then) {
      outer->jumpToTop();
      inner->jumpToLeft();
      told.clear();
      const float top = outer->getInnerPosition().y;
      Swipe(from, from + by, 10, false);
      // A sharp turn after the direction was chosen. The other view must not take over, so its
      // part of the result stays 0.
      Send(Moved, from + by + then);
      Send(Canceled, from + by + then);
      return Point{-inner->getInnerPosition().x, outer->getInnerPosition().y - top};
    };
    // The first 15 points decide that this is a drag and are not scrolled: 100 - 15 = 85.
    EXPECT_EQ(drag({20, 100}, {-90, 0}), (Point{0, 85}));
    // A button hears the beginning and then a cancel, as the finger now belongs to a view. A cell
    // that isn't touchable hears nothing.
    EXPECT_EQ(told, button ? "03" : "");
    EXPECT_EQ(drag({-100, 20}, {0, 90}), (Point{85, 0}));
    EXPECT_EQ(told, button ? "03" : "");
    outer->jumpToTop();
    inner->jumpToLeft();
    told.clear();
    Tap(from);
    EXPECT_EQ(told, button ? "02C" : "");
  }
}

TEST_F(ScrollTest, AtItsEndAViewLeavesTheDragToItsParent) {
  auto outer = Place<XListView>(ScrollDir::Vertical, 100, 200);
  auto inner = Place<XListView>(ScrollDir::Vertical, 100, 100);
  for (int i = 0; i < 3; ++i) inner->pushBackItem(Box(100, 50));
  outer->pushBackItem(inner);
  for (int i = 0; i < 3; ++i) outer->pushBackItem(Box(100, 100));
  Frames(2);
  auto drag = [&](float from, float to) {  // how far the inner and the outer view have moved
    const Point before{inner->getInnerPosition().y, outer->getInnerPosition().y};
    Swipe({50, from}, {50, to}, 10, false);
    // The pause takes the speed out of the swipe, so no fling adds to the measured distance.
    Frames(30);
    Send(Ended, {50, to});
    return Point{inner->getInnerPosition().y, outer->getInnerPosition().y} - before;
  };
  // The inner view can move by 150 - 100 = 50. A swipe of 60 loses 15 at the start and moves 45,
  // which leaves 5.
  EXPECT_EQ(drag(120, 180), (Point{45, 0}));
  // The drag belongs to the inner view, so what it can't use after the last 5 is lost. Only the
  // next drag, which begins at the end, goes to the outer view.
  EXPECT_EQ(drag(120, 180), (Point{5, 0}));
  EXPECT_EQ(drag(120, 180), (Point{0, 45}));
  // Back in the other direction the inner view has room again, and it comes first.
  EXPECT_EQ(drag(180, 120), (Point{-45, 0}));
}

TEST_F(ScrollTest, TheMouseWheelScrolls) {
  auto list = Place<XListView>(ScrollDir::Vertical, 100, 200);
  auto pages = Place<XPageView>(ScrollDir::Horizontal, 100, 50);
  for (int i = 0; i < 3; ++i) pages->pushBackPage(Box(100, 50));
  list->pushBackItem(pages);
  for (int i = 0; i < 3; ++i) list->pushBackItem(Box(100, 100));
  Frames(2);
  auto turn = [&](float notches) {
    Engine::Get<Input>().Wheel({50, 190}, notches);
    Frames(20);
    return std::to_string(std::lround(list->getInnerPosition().y)) + " " +
           std::to_string(std::lround(pages->getPlace()));
  };
  // The range is 200 - 350 = -150 to 0, and a notch moves 100. The steps are cut off at the ends:
  // -50 + 200 stops at 0, and -100 - 100 at -150.
  EXPECT_EQ(turn(-1), "-50 0");  // the list first, also over the pages
  EXPECT_EQ(turn(-2), "0 0");
  EXPECT_EQ(turn(1), "-100 0");
  EXPECT_EQ(turn(1), "-150 0");
  // A list that can't be touched doesn't take the wheel either, so it reaches the pages, which
  // turn by one.
  list->setTouchEnabled(false);
  EXPECT_EQ(turn(-1), "-150 1");
}

TEST_F(ScrollTest, DrawsOnlyVisibleItems) {
  struct Patch : XNode {
    explicit Patch(float height) { setContentWH(100, height); }
    // One fill for each patch, so the canvas counts the items that were drawn.
    void Draw(Canvas& canvas) override { canvas.Fill({}, {}); }
  };
  auto list = Place<XListView>(ScrollDir::Vertical, 100, 500);
  for (int i = 0; i < 100; ++i) list->pushBackItem(Make<Patch>(100));
  auto drawn = [&] {
    CountingCanvas canvas;
    list->Visit(canvas, {}, {}, DrawMode::Normal);
    EXPECT_EQ(canvas.clips, 0);
    return canvas.drawn;
  };
  EXPECT_EQ(drawn(), 8);  // a bar beside them, too
  list->setBarVisible(false);
  // Five items of 100 fill the view of 500, and one neighbour is drawn in addition. The two fills
  // more in the case before belong to the bar.
  EXPECT_EQ(drawn(), 6);  // and the one whose shadow may reach in
  list->jumpToBottom();
  EXPECT_EQ(drawn(), 6);
  // An item far above unfolds something that hangs down into the view.
  Ref<XNode> fold = Make<XNode>(), hanging = Make<Patch>(100);
  list->getItem(50)->addChild(fold);
  fold->addChild(hanging);
  EXPECT_EQ(drawn(), 6);
  // At the bottom of the list, item 50 lies about 4900 above the lower edge. 4600 lower is inside
  // the view, so the item and the patch hanging from it are drawn. What is skipped must therefore
  // depend on descendants too, not on the item's own box.
  hanging->setPosition(0, -4600);
  EXPECT_EQ(drawn(), 8);
  // Half a turn makes the patch stand up instead of hanging down, out of the view again.
  fold->setRotation(180);
  EXPECT_EQ(drawn(), 6);
}

TEST_F(ScrollTest, ARemovedViewGoesOnAfterItsReturn) {
  auto view = Place<XListView>(ScrollDir::Vertical, 100, 100);
  int refreshed = 0;
  view->addListEventListener([&](XListView*, XuiListEventType, int) { ++refreshed; });
  view->pushBackItem(Box(10, 500));
  view->removeFromParent();
  Frames(2);
  // Outside the scene the pending layout waits. It is neither lost nor reported before the view is
  // back.
  EXPECT_EQ(refreshed, 0);
  ui->addChild(view);
  Frames(2);
  EXPECT_EQ(refreshed, 1);

  view->setBounce(true);
  Swipe({50, 50}, {50, 10}, 2, false);
  view->removeFromParent();  // with a finger on it, pulled over its end
  ui->addChild(view);
  // The return ends the drag and brings the view to its end at 100 - 500 = -400, not to the place
  // it was pulled to.
  EXPECT_EQ(view->getInnerPosition().y, -400);
  Send(Ended, {50, 10});
  // The old finger must leave nothing behind that would keep a new drag from working.
  Swipe({50, 50}, {50, 90}, 4);
  EXPECT_GT(view->getInnerPosition().y, -400);
}

TEST_F(ScrollTest, ItemsStandInOrderWithMarginIntervalAndGravity) {
  struct Row {
    const char* name;
    ScrollDir direction;
    ListViewGravity gravity;
    float margin, interval;
    Size inner;
    Point first, last;  // their centres
  };
  // Along the list, the inner size is twice the margin, the items and the intervals: 5 + 300 + 20
  // + 5 = 330 for "spaced". "short" adds up to 110 and is raised to the view's 200, with its items
  // starting at the top. A gravity that belongs to the other direction centres the items, as in
  // the last row.
  for (auto& row : std::vector<Row>{
           {"plain",
            ScrollDir::Vertical,
            ListViewGravity::CenterHorizontal,
            0,
            0,
            {200, 300},
            {100, 250},
            {100, 50}},
           {"spaced", ScrollDir::Vertical, ListViewGravity::Left, 5, 10, {200, 330}, {20, 275}, {20, 55}},
           {"overlapping",
            ScrollDir::Vertical,
            ListViewGravity::Right,
            0,
            -50,
            {200, 200},
            {180, 150},
            {180, 50}},
           {"short", ScrollDir::Vertical, ListViewGravity::Top, 0, -95, {200, 200}, {100, 150}, {100, 140}},
           {"across", ScrollDir::Horizontal, ListViewGravity::Top, 30, 40, {260, 200}, {50, 150}, {210, 150}},
           {"across", ScrollDir::Horizontal, ListViewGravity::Bottom, 0, 40, {200, 200}, {20, 50}, {180, 50}},
           {"across",
            ScrollDir::Horizontal,
            ListViewGravity::Left,
            0,
            0,
            {200, 200},
            {20, 100},
            {100, 100}}}) {
    SCOPED_TRACE(row.name);
    auto list = Place<XListView>(row.direction, 200, 200);
    list->setGravity(row.gravity);
    list->setMargin(row.margin);
    list->setItemsInterval(row.interval);
    for (int i = 0; i < 3; ++i) list->pushBackItem(Box(40, 100));
    // The layout has to place the box and not the anchor. This item's position is its corner, so
    // half its size is added below to get the centre.
    list->getItem(2)->setAnchorPoint(0, 0);
    list->layoutNow();
    EXPECT_EQ(list->getInnerSize(), row.inner);
    EXPECT_EQ(list->getItem(0)->getPosition(), row.first);
    EXPECT_EQ(list->getItem(2)->getPosition() + (Point{20, 50}), row.last);
  }
}

TEST_F(ScrollTest, RefreshFollowsEveryLayoutAndMayJump) {
  auto list = Place<XListView>(ScrollDir::Vertical, 100, 200);
  int refreshed = 0;
  list->addListEventListener([&](XListView* sender, XuiListEventType event, int index) {
    EXPECT_EQ(event, XuiListEventType::Refresh);
    EXPECT_EQ(index, -1);
    ++refreshed;
    sender->jumpToBottom();
    if (refreshed == 1) sender->pushBackItem(Box(100, 50));  // asks for the next layout, not for a recursion
  });
  for (int i = 0; i < 10; ++i) list->pushBackItem(Box(100, 50));
  // Lays out at once but leaves the listener to the next frame, so a caller isn't interrupted by
  // its own listener.
  list->layoutNow();
  EXPECT_EQ(refreshed, 0);
  Frames(1);
  EXPECT_EQ(refreshed, 1);
  Frames(1);
  EXPECT_EQ(refreshed, 2);
  EXPECT_EQ(list->getInnerPosition().y, 0);
  // The item added by the listener is in the second layout: 11 * 50 = 550.
  EXPECT_EQ(list->getInnerSize().height, 550);
  Frames(5);
  EXPECT_EQ(refreshed, 2);
  list->setMargin(0);  // also without changes: after new data a list jumps again
  Frames(2);
  EXPECT_EQ(refreshed, 3);
}

TEST_F(ScrollTest, ItemsComeGoAndMove) {
  auto list = Place<XListView>(ScrollDir::Vertical, 100, 100);
  auto order = [&] {
    std::string all;
    for (int i = 0; i < list->getItemCount(); ++i) all += list->getItem(i)->getName();
    return all;
  };
  auto item = [](const char* name) {
    auto box = Box(100, 50);
    box->setName(name);
    return box;
  };
  list->pushBackItem(item("b"));
  list->insertItem(item("a"), 0);
  // An index past the end appends.
  list->insertItem(item("d"), 99);
  list->insertItem(item("c"), 2);
  EXPECT_EQ(order(), "abcd");

  Ref<XNode> first = list->getItem(0);
  int cleanups = 0;
  // Counts cleanups, because moving an item inside the list or taking it out with false must not
  // end its handlers.
  first->registerScriptHandler([&](NodeEvent event) { cleanups += event == NodeEvent::Cleanup; });
  list->removeItem(0, false);
  list->pushBackItem(first);
  EXPECT_EQ(order(), "bcda");
  // The item leaves its old place before the index is applied, so "bcda" becomes "bacd".
  list->insertItem(first, 1);  // moves it
  EXPECT_EQ(order(), "bacd");
  EXPECT_EQ(cleanups, 0);

  // Removing an item through the node itself takes it out of the list as well. Indices outside the
  // list are ignored, and asking for one gives null.
  list->getItem(2)->removeFromParent();
  list->removeItem(7);
  list->removeItem(-1);
  EXPECT_EQ(order(), "bad");
  EXPECT_EQ(list->getItem(3), nullptr);
  list->layoutNow();
  EXPECT_EQ(list->getItem(2)->getPosition().y, 25);
  list->removeAllItems();
  EXPECT_EQ(list->getItemCount(), 0);
  // Even an empty list is never smaller inside than its view.
  EXPECT_EQ(list->getInnerSize().height, 100);
}

// As a full chat log does with its oldest message.
TEST_F(ScrollTest, TheListDoesNotFollowAnItemThatMovesToItsEnd) {
  auto list = Place<XListView>(ScrollDir::Vertical, 100, 300);
  for (int i = 0; i < 5; ++i) list->pushBackItem(Box(100, 100));
  list->setInnerPosition({0, -150});  // half of the first item is visible
  Ref<XNode> first = list->getItem(0);
  list->removeItem(0, false);
  list->pushBackItem(first);
  // The top is 300 - 500 = -200. Following the moved item would have taken the view to the bottom
  // instead.
  EXPECT_EQ(list->getInnerPosition().y, -200);
}

TEST_F(ScrollTest, ATapChoosesTheItemOnTop) {
  auto list = Place<XListView>(ScrollDir::Horizontal, 400, 100);
  // Items start every 50 and are 100 wide, so neighbours overlap by half and a point can lie on
  // two of them.
  list->setItemsInterval(-50);
  for (int i = 0; i < 10; ++i) list->pushBackItem(Box(100, 100));
  list->getItem(1)->setLocalZOrder(1);  // covers both neighbours
  Frames(2);
  std::string events;
  list->addListEventListener([&](XListView*, XuiListEventType event, int index) {
    events += std::to_string(int(event)) + ":" + std::to_string(index) + " ";
  });
  // Compares and empties the record in one step, so each check sees the events since the last one.
  auto expect = [&](const char* wanted) { EXPECT_EQ(std::exchange(events, ""), wanted); };
  // A movement of 3 is still a tap. Event 0 is the beginning, 2 the end and 3 a cancel, each with
  // the item's index.
  Swipe({25, 50}, {28, 50}, 1);
  expect("0:0 2:0 ");
  Tap({75, 50});
  expect("0:1 2:1 ");
  Tap({125, 50});
  expect("0:1 2:1 ");
  Swipe({175, 50}, {100, 50}, 5);
  // The point lies on items 2 and 3, and of two with equal order the later one is on top.
  expect("0:3 3:3 ");  // turned into a drag
  Frames(200);
  list->jumpToLeft();
  Frames(2);
  Swipe({25, 50}, {25, 150}, 2);  // can't drag that way, but leaves the item
  expect("0:0 3:0 ");

  Send(Began, {25, 50});
  list->removeItem(0);
  Send(Ended, {25, 50});
  // The item is gone before the finger lifts, so no end is reported, nor one for the item that
  // moved into its index.
  expect("0:0 ");
}

TEST_F(ScrollTest, AListenerMayDeleteTheList) {
  for (auto deadly : {XuiListEventType::Refresh, XuiListEventType::Began, XuiListEventType::Ended}) {
    SCOPED_TRACE(int(deadly));
    // A weak reference, so the tree is the owner and the listener's removal really destroys the
    // list, in the middle of its own callback.
    Weak<XListView> list = Place<XListView>(ScrollDir::Vertical, 100, 100).get();
    list->pushBackItem(Box(100, 50));
    list->addListEventListener([&](XListView*, XuiListEventType event, int) {
      if (event == deadly) ui->removeAllChildren();
    });
    Frames(1);
    Tap({50, 75});
    EXPECT_FALSE(list);
  }
}

TEST_F(ScrollTest, ASwipeTurnsOnePageAndReportsIt) {
  for (auto direction : {ScrollDir::Horizontal, ScrollDir::Vertical}) {
    SCOPED_TRACE(int(direction));
    const bool across = direction == ScrollDir::Horizontal;
    auto view = Place<XPageView>(direction, 300, 300);
    for (int i = 0; i < 4; ++i) view->pushBackPage(Box(300, 300));
    std::vector<int> pages;
    view->addPageEventListener([&](XPageView*, int page) { pages.push_back(page); });
    // To the next page the finger goes left or up.
    auto swipe = [&](float way, int frames) {
      // A positive way leads to the next page. The finger goes left when pages lie side by side
      // and up when they are stacked.
      Swipe({150, 150}, across ? Point{150 - way, 150} : Point{150, 150 + way}, frames);
      Frames(30);
      // Hands over the reported pages and empties the record for the next swipe.
      return std::exchange(pages, {});
    };
    Frames(2);
    EXPECT_EQ(pages, std::vector<int>{});
    // 60 of 300 turn the page at 15 points a frame but not at 1. At a slow pace it takes a longer
    // way, as 200 does.
    EXPECT_EQ(swipe(60, 4), std::vector{1});        // short and quick
    EXPECT_EQ(swipe(60, 60), std::vector<int>{});   // short and slow
    EXPECT_EQ(swipe(-200, 60), std::vector{0});     // far and slow
    EXPECT_EQ(swipe(-200, 4), std::vector<int>{});  // nothing before the first
    // The finger goes as far as three pages.
    EXPECT_EQ(swipe(900, 4), std::vector{1});       // never two at once
    view->scrollToPage(3);
    Tap({150, 150});  // a tap doesn't stop the page
    Frames(30);
    view->jumpToPage(2);
    // There is no page 9, so the request is ignored and the view stays on page 2.
    view->scrollToPage(9);
    Frames(30);
    EXPECT_EQ(pages, (std::vector{3, 2}));
    // Page 2 lies 600 from the start: -600 sideways. From the top of the stack, 300 - 1200 = -900,
    // it is -900 + 600 = -300.
    EXPECT_EQ(view->getInnerPosition(), across ? (Point{-600, 0}) : (Point{0, -300}));
    // The jump is overtaken before a frame runs, so page 3 isn't reported again. Removing the last
    // page while the view moves away must not disturb the way to page 0.
    view->jumpToPage(3);
    view->scrollToPage(0);
    view->removeLastPage();
    Frames(30);
    EXPECT_EQ(pages, (std::vector{3, 2, 0}));
    EXPECT_EQ(view->getPageCount(), 3);
    EXPECT_EQ(view->getPage(3), nullptr);
  }
}

}  // namespace
