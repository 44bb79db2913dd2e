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
  // Its lower left corner at (x, y) of the parent.
  Ref<XWidget> Place(const std::string& name, XNode* parent, Rect at, int z = 0) {
    auto widget = Make<XWidget>();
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
  EXPECT_EQ(Tap({120, 120}), "button0 button2 buttonC ");
  EXPECT_EQ(Tap({300, 300}), "root0 root2 rootC ") << "the layer behind closes the window";
  EXPECT_EQ(Tap({50, 50}), "closer0 closer2 closerC ");

  auto above = Place("above", root, {10, 10, 50, 50});
  auto under = Place("under", root, {10, 10, 50, 50}, -1);
  EXPECT_EQ(Tap({120, 120}), "above0 above2 aboveC ");
  button->resetLocalZOrder(0);
  button->setOpacity(0);
  EXPECT_EQ(Tap({120, 120}), "button0 button2 buttonC ") << "unseen, but there";
  button->setVisible(false);
  above->setEnabled(false);
  EXPECT_EQ(Tap({120, 120}), "root0 root2 rootC ") << "under its parent's own picture";
  root->setTouchEnabled(false);
  EXPECT_EQ(Tap({120, 120}), "under0 under2 underC ");
  under->setScale(0);
  EXPECT_EQ(Tap({120, 120}), "closer0 closer2 closerC ");
  Place("top", scene.getRenderGroup(GRQ_UI_UP), {0, 0, 1000, 700});
  EXPECT_EQ(Tap({120, 120}), "top0 top2 topC ");
}

TEST_F(SceneTest, ChildrenAreTouchedOutsideTheirParentUnlessItClipsThem) {
  struct Window : XWidget {
    bool ClipsTouches() const override { return true; }
  };
  auto point = Place("point", Ui(), {100, 100, 0, 0});
  Place("child", point, {50, 50, 20, 20});
  EXPECT_EQ(Tap({160, 160}), "child0 child2 childC ");
  auto window = Make<Window>();
  window->setPosition(500, 500);
  window->setContentWH(100, 100);
  Ui()->addChild(window);
  auto inside = Place("inside", window, {0, 0, 300, 300});
  EXPECT_EQ(Tap({540, 540}), "inside0 inside2 insideC ");
  EXPECT_EQ(Tap({580, 580}), "");
}

TEST_F(SceneTest, WhoeverClaimsATouchGetsItToTheEnd) {
  auto left = Place("left", Ui(), {0, 0, 100, 100});
  auto right = Place("right", Ui(), {100, 0, 100, 100});
  auto layer = XLayer::create();
  Ui()->addChild(layer);
  layer->addTouchListener(127, [&](const Touch& touch, XuiTouchEventType kind) {
    told += "stage" + std::to_string(touch.getId()) + ":" + std::to_string(int(kind)) + " ";
    return true;
  });
  router.Handle(Began, 1, {50, 50});
  router.Handle(Began, 2, {500, 500});
  router.Handle(Began, 3, {60, 60});  // a second finger on the same widget
  router.Handle(Moved, 2, {50, 50});
  router.Handle(Moved, 1, {150, 50});
  router.Handle(Moved, 3, {150, 50});
  router.Handle(Ended, 3, {50, 50});
  router.Handle(Ended, 1, {150, 50});
  router.Handle(Ended, 2, {50, 50});
  router.Handle(Ended, 2, {50, 50});
  EXPECT_EQ(told, "left0 stage2:0 stage2:1 left1 left2 stage2:2 ");

  told.clear();
  router.Handle(Began, 1, {50, 50});
  router.Handle(Began, 2, {500, 500});
  router.CancelAll();
  router.Handle(Ended, 1, {50, 50});
  EXPECT_EQ(told, "left0 stage2:0 left3 stage2:3 ");

  told.clear();
  router.Handle(Began, 1, {50, 50});
  left->setVisible(false);
  router.Handle(Ended, 1, {50, 50});
  EXPECT_EQ(told, "left0 left3 ") << "clicked though hidden";
  layer->removeFromParent();
  EXPECT_EQ(Tap({500, 500}), "");
}

TEST_F(SceneTest, AClickCountsOnlyForWhatHasStoodThereForAMoment) {
  auto pass = [](float seconds) { Engine::Get<Scheduler>().Update(seconds); };
  auto ground = XLayer::create();
  Ui()->addChild(ground);
  ground->addTouchListener(127, [&](const Touch&, XuiTouchEventType kind) {
    told += "ground" + std::to_string(int(kind)) + " ";
    return true;
  });
  auto buy = Place("buy", Ui(), {0, 0, 100, 100});
  EXPECT_EQ(Tap({50, 50}), "buy0 buy2 buyC ");
  EXPECT_EQ(TapAtOnce({50, 50}), "buy0 buy2 buyC ") << "the same again";

  auto dearer = Place("dearer", Ui(), {0, 0, 100, 100});
  EXPECT_EQ(TapAtOnce({50, 50}), "dearer0 dearer3 ");
  EXPECT_EQ(TapAtOnce({90, 90}), "dearer0 dearer2 dearerC ") << "somewhere else the player has looked";
  dearer->setVisible(false);
  buy->setVisible(false);
  EXPECT_EQ(TapAtOnce({85, 85}), "ground0 ground3 ") << "the ground behind a window that closes";
  pass(0.4f);
  EXPECT_EQ(TapAtOnce({90, 90}), "ground0 ground3 ");
  pass(0.2f);
  EXPECT_EQ(TapAtOnce({90, 90}), "ground0 ground2 ");

  buy->setVisible(true);
  router.Handle(Began, 1, {90, 90});
  router.Handle(Moved, 1, {90, 30});
  told.clear();
  router.Handle(Ended, 1, {90, 30});
  EXPECT_EQ(told, "buy2 buyC ") << "drags go on";

  Tap({50, 50});
  auto row = Place("row", Ui(), {300, 0, 100, 100});
  Engine::Get<Presses>().RenewIn(*Ui(), *buy);
  EXPECT_EQ(TapAtOnce({50, 50}), "buy0 buy2 buyC ") << "it was chosen itself";
  Engine::Get<Presses>().RenewIn(*row, *row);
  EXPECT_EQ(TapAtOnce({50, 50}), "buy0 buy2 buyC ") << "in another window";
  Engine::Get<Presses>().RenewIn(*Ui(), *row);
  EXPECT_EQ(TapAtOnce({50, 50}), "buy0 buy3 ") << "it buys the other row now";

  for (int i = 0; i < 3; ++i) pass(0.8f), TapAtOnce({50, 50});
  buy->setVisible(false);
  pass(0.8f);
  EXPECT_EQ(TapAtOnce({50, 50}), "ground0 ground3 ") << "who presses at a beat presses once more";
  pass(0.8f);
  EXPECT_EQ(TapAtOnce({50, 50}), "ground0 ground2 ");
}

TEST_F(SceneTest, WhatComesOrGoesByItselfTakesNoPressForAMoment) {
  auto pass = [](float seconds) { Engine::Get<Scheduler>().Update(seconds); };
  Presses& presses = Engine::Get<Presses>();
  auto play = Place("play", Ui(), {0, 0, 1000, 700});
  Tap({900, 600});
  pass(2);

  auto question = Place("question", Ui(), {100, 100, 400, 400});
  auto yes = Place("yes", question, {10, 10, 50, 50});
  presses.RenewOn(*question);
  EXPECT_EQ(TapAtOnce({120, 120}), "yes0 yes3 ") << "nobody has read it";
  EXPECT_EQ(TapAtOnce({50, 50}), "play0 play2 playC ") << "beside it";
  pass(0.6f);
  EXPECT_EQ(TapAtOnce({120, 120}), "yes0 yes2 yesC ");

  pass(2);
  question->setVisible(false);
  presses.RenewOn(*question);
  EXPECT_EQ(TapAtOnce({300, 300}), "play0 play3 ") << "it was meant for the question";
  EXPECT_FALSE(question->isVisible());
  pass(0.6f);
  EXPECT_EQ(TapAtOnce({300, 300}), "play0 play2 playC ");

  question->setVisible(true);
  presses.RenewOn(*question);
  EXPECT_TRUE(presses.IsReady(*yes)) << "rows that change keep their looks";
  question->setOpacity(0);
  presses.Introduce(*question);
  pass(2);
  EXPECT_FALSE(presses.IsReady(*yes)) << "nobody has seen it";
  question->setOpacity(255);
  pass(0.4f);
  EXPECT_FALSE(presses.IsReady(*yes));
  EXPECT_EQ(TapAtOnce({120, 120}), "yes0 yes3 ");
  pass(0.2f);
  EXPECT_TRUE(presses.IsReady(*yes));
  EXPECT_EQ(TapAtOnce({120, 120}), "yes0 yes2 yesC ");

  pass(2);
  auto skill = Place("skill", play, {120, 120, 80, 80});
  presses.Introduce(*question);
  pass(0.3f);
  EXPECT_EQ(TapAtOnce({190, 190}), "skill0 skill2 skillC ") << "nobody can hold back so quickly";
  pass(0.25f);
  EXPECT_EQ(TapAtOnce({130, 130}), "yes0 yes2 yesC ");
  skill->removeFromParent();

  pass(2);
  presses.RenewOn(*question);
  question->removeFromParent();
  question = nullptr;
  yes = nullptr;
  EXPECT_EQ(TapAtOnce({120, 600}), "play0 play2 playC ") << "it has ended";
}

TEST_F(SceneTest, NobodyBuysSomethingDearerByADoubleTap) {
  auto pass = [](float seconds) { Engine::Get<Scheduler>().Update(seconds); };
  Presses& presses = Engine::Get<Presses>();
  auto buy = Place("buy", Ui(), {0, 0, 100, 100});
  for (auto [price, sold] : {std::pair{10, false}, {20, false}, {20, true}}) {
    pass(2);
    TapAtOnce({50, 50});
    pass(0.1f);
    presses.TellPaid(price);
    EXPECT_EQ(TapAtOnce({50, 50}), sold ? "buy0 buy2 buyC " : "buy0 buy3 ") << price;
  }
  pass(2);
  router.Handle(Began, 1, {50, 50});
  presses.TellPaid(30);
  told.clear();
  router.Handle(Ended, 1, {50, 50});
  EXPECT_EQ(told, "buy2 buyC ") << "that was for something else";
}

TEST_F(SceneTest, ADragOnAChildOfAScrollViewScrollsAndATapClicks) {
  auto view = XScrollView::create();
  view->setAnchorPoint(0, 0);
  view->setContentWH(200, 200);
  view->setInnerSize(200, 1000);
  Ui()->addChild(view);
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
  EXPECT_EQ(told.substr(told.size() - 7), "child3 ");
  EXPECT_GT(view->getInnerPosition().y, -400);
  EXPECT_EQ(Tap({100, 100}), "") << "stops the fling and clicks nothing";

  told.clear();
  child->setKeepsTouch(true);
  for (auto kind : {Began, Moved, Ended}) router.Handle(kind, 1, {100, kind == Began ? 50.f : 150.f});
  EXPECT_EQ(told, "child0 child1 child2 childC ");
}

TEST_F(SceneTest, TouchCallbacksMayChangeEverything) {
  auto first = Place("first", Ui(), {0, 0, 100, 100});
  first->addTouchEventListener([&](XWidget* self, XuiTouchEventType kind, const Touch&) {
    told += std::to_string(int(kind));
    if (kind != Began) return;
    Ref<XNode> held = self;  // picked up, to be dragged above all else
    self->removeFromParent(false);
    scene.addChildToRenderGroup(held, GRQ_UI_UP);
  });
  router.Handle(Began, 1, {50, 50});
  router.Handle(Moved, 1, {500, 50});
  router.Handle(Ended, 1, {500, 50});
  EXPECT_EQ(told, "012");

  Weak<XWidget> gone = first.get();
  first->addClickEventListener([&](XWidget*) {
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
  input.Key(kBackKey, KeyEventType::Pressed);
  Ui()->addChild(layer);
  Place("button", Ui(), {0, 0, 100, 100});
  input.Mouse(MouseEventType::Down, {500, 50}, 1);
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
  EXPECT_EQ(scene.GetViewRect(), (Rect{2000 - 345.5, 1000 - 192, 691, 384}));
  Point seen = scene.worldToScreen({2010, 1010});
  EXPECT_EQ(seen, (Point{711, 404}));
  EXPECT_EQ(scene.screenToWorld(seen), (Point{2010, 1010}));
  EXPECT_EQ(Tap(seen), "monster0 monster2 monsterC ");
  EXPECT_EQ(Tap({25, 25}), "button0 button2 buttonC ");
  auto late = scene.getRenderGroup(GRQ_SHADOW);
  EXPECT_EQ(late->convertToWorldSpace({2010, 1010}), seen);
}

}  // namespace
