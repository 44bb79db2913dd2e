/*
 * Checks who receives touches, mouse and keys in the scene, and how the camera maps the world to
 * the screen. Place builds widgets with listeners that write to told, so one string shows both the
 * receivers and their order. Touches go straight to TouchRouter and keys and mouse to Input,
 * without a window. Expected strings use the number of the event kind: 0 began, 1 moved, 2 ended,
 * 3 canceled, and C for a click.
 */
#include <gtest/gtest.h>

#include "engine/engine.h"
#include "engine/scene/game_scene.h"
#include "engine/scene/input.h"
#include "engine/scene/presses.h"
#include "engine/scene/scheduler.h"
#include "engine/widgets/scroll_view.h"

namespace {

using enum XuiTouchEventType;

struct SceneTest : testing::Test {
  Engine engine{{.gpu = false, .sound = false}};
  GameScene& scene = Engine::Get<GameScene>();
  TouchRouter& router = Engine::Get<TouchRouter>();
  std::string told;  // name and kind of each touch event, "C" for clicks

  void Listen(XWidget* widget, const std::string& name) {
    widget->setTouchEnabled(true);
    widget->addTouchEventListener([this, name](XWidget*, XuiTouchEventType kind, const Touch&) {
      told += name + std::to_string(int(kind)) + " ";
    });
    widget->addClickEventListener([this, name](XWidget*) { told += name + "C "; });
  }
  // Puts the widget's lower left corner at (x, y) of the parent.
  Ref<XWidget> Place(const std::string& name, XNode* parent, Rect at, int z = 0) {
    auto widget = Make<XWidget>();
    // With the anchor at the lower left, the position is the corner and test coordinates can be
    // added up from parent to child.
    widget->setAnchorPoint(0, 0);
    widget->setPosition(at.x, at.y);
    widget->setContentWH(at.width, at.height);
    parent->addChild(widget, z);
    Listen(widget, name);
    return widget;
  }
  std::string Tap(Point at) {
    Engine::Get<Presses>().Wait();
    return TapAtOnce(at);
  }
  std::string TapAtOnce(Point at) {
    // Starts from an empty record, so the result holds this tap alone.
    told.clear();
    router.Handle(Began, 1, at);
    router.Handle(Ended, 1, at);
    return told;
  }
  XNode* Ui() { return scene.getRenderGroup(GRQ_UI); }
};

TEST_F(SceneTest, ATouchGoesToWhatIsDrawnOnTopAndCanBeTouched) {
  auto closer = Place("closer", Ui(), {0, 0, 1000, 700});
  auto root = Place("root", closer, {100, 100, 400, 400});
  auto button = Place("button", root, {10, 10, 50, 50});
  // The root starts at 100 and the button 10 further, so the button covers 110 to 160 in both
  // directions.
  EXPECT_EQ(Tap({120, 120}), "button0 button2 buttonC ");
  EXPECT_EQ(Tap({300, 300}), "root0 root2 rootC ") << "the layer behind closes the window";
  EXPECT_EQ(Tap({50, 50}), "closer0 closer2 closerC ");

  auto above = Place("above", root, {10, 10, 50, 50});
  // A negative order puts it behind the picture of its own parent, so it is reached only once the
  // root no longer takes touches.
  auto under = Place("under", root, {10, 10, 50, 50}, -1);
  EXPECT_EQ(Tap({120, 120}), "above0 above2 aboveC ");
  // Setting the same order again still moves the button in front of siblings of that order.
  button->resetLocalZOrder(0);
  button->setOpacity(0);
  EXPECT_EQ(Tap({120, 120}), "button0 button2 buttonC ") << "unseen, but there";
  button->setVisible(false);
  // Hidden and disabled widgets let the touch through to what is behind them.
  above->setEnabled(false);
  EXPECT_EQ(Tap({120, 120}), "root0 root2 rootC ") << "under its parent's own picture";
  root->setTouchEnabled(false);
  EXPECT_EQ(Tap({120, 120}), "under0 under2 underC ");
  // Scaled to nothing it covers no point, so the touch falls to the widget behind the whole
  // window.
  under->setScale(0);
  EXPECT_EQ(Tap({120, 120}), "closer0 closer2 closerC ");
  Place("top", scene.getRenderGroup(GRQ_UI_UP), {0, 0, 1000, 700});
  EXPECT_EQ(Tap({120, 120}), "top0 top2 topC ");
}

TEST_F(SceneTest, ChildrenAreTouchedOutsideTheirParentUnlessItClipsThem) {
  struct Window : XWidget {
    bool ClipsTouches() const override { return true; }
  };
  // A parent without any size still passes touches on to a child that lies at 150 to 170.
  auto point = Place("point", Ui(), {100, 100, 0, 0});
  Place("child", point, {50, 50, 20, 20});
  EXPECT_EQ(Tap({160, 160}), "child0 child2 childC ");
  auto window = Make<Window>();
  window->setPosition(500, 500);
  window->setContentWH(100, 100);
  Ui()->addChild(window);
  auto inside = Place("inside", window, {0, 0, 300, 300});
  EXPECT_EQ(Tap({540, 540}), "inside0 inside2 insideC ");
  // The window is centred on (500, 500) and ends at 550. The child goes on beyond that, but the
  // part that is cut off must not be touched.
  EXPECT_EQ(Tap({580, 580}), "");
}

TEST_F(SceneTest, TheWidgetThatClaimsATouchGetsItToTheEnd) {
  auto left = Place("left", Ui(), {0, 0, 100, 100});
  auto right = Place("right", Ui(), {100, 0, 100, 100});
  auto layer = XLayer::create();
  Ui()->addChild(layer);
  // Hears the second finger, which begins where there is no widget.
  layer->addTouchListener(127, [&](const Touch& touch, XuiTouchEventType kind) {
    told += "stage" + std::to_string(touch.getId()) + ":" + std::to_string(int(kind)) + " ";
    return true;
  });
  router.Handle(Began, 1, {50, 50});
  router.Handle(Began, 2, {500, 500});
  // The first finger holds this widget, so the second one on it is dropped until it lifts: none of
  // its events are recorded.
  router.Handle(Began, 3, {60, 60});  // a second finger on the same widget
  router.Handle(Moved, 2, {50, 50});
  router.Handle(Moved, 1, {150, 50});
  router.Handle(Moved, 3, {150, 50});
  router.Handle(Ended, 3, {50, 50});
  // Lifted outside the widget, so it gets its end but no click. The widget on the right never
  // hears of a touch that began elsewhere.
  router.Handle(Ended, 1, {150, 50});
  router.Handle(Ended, 2, {50, 50});
  router.Handle(Ended, 2, {50, 50});
  EXPECT_EQ(told, "left0 stage2:0 stage2:1 left1 left2 stage2:2 ");

  told.clear();
  router.Handle(Began, 1, {50, 50});
  router.Handle(Began, 2, {500, 500});
  // Both holders are told of the cancel, and the later lift of the finger reaches nobody.
  router.CancelAll();
  router.Handle(Ended, 1, {50, 50});
  EXPECT_EQ(told, "left0 stage2:0 left3 stage2:3 ");

  told.clear();
  router.Handle(Began, 1, {50, 50});
  // Hiding a held widget turns the end of its touch into a cancel, so no click follows.
  left->setVisible(false);
  router.Handle(Ended, 1, {50, 50});
  EXPECT_EQ(told, "left0 left3 ") << "clicked though hidden";
  layer->removeFromParent();
  EXPECT_EQ(Tap({500, 500}), "");
}

TEST_F(SceneTest, ADragOnAChildOfAScrollViewScrollsAndATapClicks) {
  auto view = XScrollView::create();
  view->setAnchorPoint(0, 0);
  view->setContentWH(200, 200);
  view->setInnerSize(200, 1000);
  Ui()->addChild(view);
  // Shifted by -400, the child at 400 lies exactly over the view.
  view->setInnerPosition({0, -400});
  auto child = Place("child", view, {0, 400, 200, 200});
  EXPECT_EQ(Tap({100, 100}), "child0 child2 childC ");

  told.clear();
  router.Handle(Began, 1, {100, 100});
  for (float y = 100; y <= 160; y += 5) {
    router.Handle(Moved, 1, {100, y});
    Engine::Get<Scheduler>().Update(1 / 60.f);
  }
  router.Handle(Ended, 1, {100, 160});
  // The last thing the child hears is the cancel, sent when the view takes the finger over for
  // scrolling.
  EXPECT_EQ(told.substr(told.size() - 7), "child3 ");
  EXPECT_GT(view->getInnerPosition().y, -400);
  EXPECT_EQ(Tap({100, 100}), "") << "stops the fling and clicks nothing";

  told.clear();
  // Now the child keeps the finger although it moves by 100, and even gets its click.
  child->setKeepsTouch(true);
  for (auto kind : {Began, Moved, Ended}) router.Handle(kind, 1, {100, kind == Began ? 50.f : 150.f});
  EXPECT_EQ(told, "child0 child1 child2 childC ");
}

TEST_F(SceneTest, TouchCallbacksMayChangeEverything) {
  auto first = Place("first", Ui(), {0, 0, 100, 100});
  // Replaces the listener that Place has set, so told holds bare numbers here.
  first->addTouchEventListener([&](XWidget* self, XuiTouchEventType kind, const Touch&) {
    told += std::to_string(int(kind));
    if (kind != Began) return;
    Ref<XNode> held = self;  // picked up, to be dragged above all else
    // Passing false leaves out the cleanup, so the widget keeps its listeners in its new place.
    // The touch stays with it across the move.
    self->removeFromParent(false);
    scene.addChildToRenderGroup(held, GRQ_UI_UP);
  });
  router.Handle(Began, 1, {50, 50});
  router.Handle(Moved, 1, {500, 50});
  router.Handle(Ended, 1, {500, 50});
  EXPECT_EQ(told, "012");

  Weak<XWidget> gone = first.get();
  first->addClickEventListener([&](XWidget*) {
    // Drops the outside reference and then the tree's, while the click is still being delivered.
    // The widget has to live until its listener returns, and must be gone afterwards.
    first = nullptr;
    scene.getRenderGroup(GRQ_UI_UP)->removeAllChildren();
    router.CancelAll();
  });
  first->addTouchEventListener(nullptr);
  Tap({50, 50});
  EXPECT_FALSE(gone);
}

TEST_F(SceneTest, LayersHearInputWhileTheyAreInTheScene) {
  auto layer = XLayer::create();
  layer->addKeyListener([&](int code, KeyEventType kind) {
    told += std::to_string(code) + (kind == KeyEventType::Pressed ? "down " : "up ");
    if (kind == KeyEventType::Released) layer->removeFromParent();
  });
  layer->addMouseListener([&](const MouseEvent& event, MouseEventType kind) {
    told += std::to_string(event.getMouseButton()) + (kind == MouseEventType::Down ? "pressed " : "free ");
  });
  auto& input = Engine::Get<Input>();
  // The layer isn't in the scene yet, so this press leaves no trace.
  input.Key(kBackKey, KeyEventType::Pressed);
  Ui()->addChild(layer);
  Place("button", Ui(), {0, 0, 100, 100});
  input.Mouse(MouseEventType::Down, {500, 50}, 1);
  // A release follows its press: this one is heard although it is over the button. The next press
  // belongs to the button, so its release is not heard even over empty ground.
  input.Mouse(MouseEventType::Up, {50, 50}, 1);
  input.Mouse(MouseEventType::Down, {50, 50}, 1);
  input.Mouse(MouseEventType::Up, {500, 50}, 1);
  input.Key(kBackKey, KeyEventType::Pressed);
  input.Key(kBackKey, KeyEventType::Released);
  input.Key(kBackKey, KeyEventType::Pressed);
  EXPECT_EQ(told, "1pressed 1free 6down 6up ");
}

TEST_F(SceneTest, TheWorldFollowsTheCameraAndTheInterfaceStays) {
  auto monster = Place("monster", scene.getRenderGroup(GRQ_SCENE_OBJ), {2000, 1000, 64, 48});
  Place("button", Ui(), {0, 0, 50, 50});
  scene.SetViewRect({0, 0, 1382, 768});
  EXPECT_EQ(scene.GetViewRect(), (Rect{0, 0, 1382, 768}));
  scene.SetCamera({2000, 1000}, 2);
  // Zoom 2 halves the view to 691 by 384 around the camera, so its corner is (1654.5, 808).
  EXPECT_EQ(scene.GetViewRect(), (Rect{2000 - 345.5, 1000 - 192, 691, 384}));
  Point seen = scene.worldToScreen({2010, 1010});
  // From that corner, (2010 - 1654.5) * 2 = 711 and (1010 - 808) * 2 = 404.
  EXPECT_EQ(seen, (Point{711, 404}));
  EXPECT_EQ(scene.screenToWorld(seen), (Point{2010, 1010}));
  EXPECT_EQ(Tap(seen), "monster0 monster2 monsterC ");
  EXPECT_EQ(Tap({25, 25}), "button0 button2 buttonC ");
  // A group that is first asked for here, after the camera was set, must follow the camera as
  // well.
  auto late = scene.getRenderGroup(GRQ_SHADOW);
  EXPECT_EQ(late->convertToWorldSpace({2010, 1010}), seen);
}

}  // namespace
