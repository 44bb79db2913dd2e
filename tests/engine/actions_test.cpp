/*
 * Plays actions on a node and moves the scheduler on by hand, so that the results depend on the
 * given frames and not on the real clock. Run starts an action on the fixture's node and feeds it
 * the frames; the tests then look at the node, often after further updates. They compare values on
 * the way and at the end, the shape of easing curves, and the use of time left over in a frame.
 * The later ones let calls remove the node, replace the actions or throw while an action is
 * running.
 */
#include "engine/scene/actions.h"

#include <gtest/gtest.h>

#include "engine/base/guard.h"
#include "engine/engine.h"
#include "engine/scene/node.h"

namespace {

struct ActionsTest : testing::Test {
  Engine engine{{.gpu = false, .sound = false}};
  Ref<XNode> node = Make<XNode>();

  void Run(Ref<XAction> action, std::initializer_list<float> frames) {
    node->runAction(std::move(action));
    for (float elapsed : frames) Engine::Get<Scheduler>().Update(elapsed);
  }
};

TEST_F(ActionsTest, EachChangesWhatItNames) {
  // All seven values are compared at once as text, so an action that also touches a value it
  // doesn't name fails too.
  auto look = [this] {
    return testing::PrintToString(
        std::vector<float>{node->getPosition().x, node->getPosition().y, node->getScaleX(), node->getScaleY(),
                           node->getRotation(), float(node->getOpacity()), float(node->isVisible())});
  };
  struct Row {
    const char* name;
    Ref<XAction> action;  // lasts a second
    const char *half, *end;
  };
  // Every row starts at 10,20 with scale 2, rotation 90 and opacity 200. BezierTo at half its time
  // is at x = (10 + 3 * 10 + 3 * 90 + 90) / 8 = 50 and y = (20 + 3 * 100 + 3 * 100 + 20) / 8 = 80.
  for (auto& row : std::vector<Row>{
           {"MoveTo", MoveTo(1, {30, 40}), "{ 20, 30, 2, 2, 90, 200, 1 }", "{ 30, 40, 2, 2, 90, 200, 1 }"},
           {"MoveBy", MoveBy(1, {30, 40}), "{ 25, 40, 2, 2, 90, 200, 1 }", "{ 40, 60, 2, 2, 90, 200, 1 }"},
           {"BezierTo", BezierTo(1, {10, 100}, {90, 100}, {90, 20}), "{ 50, 80, 2, 2, 90, 200, 1 }",
            "{ 90, 20, 2, 2, 90, 200, 1 }"},
           {"JumpBy", JumpBy(1, {40, 0}, 80), "{ 30, 100, 2, 2, 90, 200, 1 }",
            "{ 50, 20, 2, 2, 90, 200, 1 }"},
           {"ScaleTo", ScaleTo(1, 4), "{ 10, 20, 3, 3, 90, 200, 1 }", "{ 10, 20, 4, 4, 90, 200, 1 }"},
           {"ScaleTo x y", ScaleTo(1, -2, 2), "{ 10, 20, 0, 2, 90, 200, 1 }",
            "{ 10, 20, -2, 2, 90, 200, 1 }"},
           {"FadeTo", FadeTo(1, 0), "{ 10, 20, 2, 2, 90, 100, 1 }", "{ 10, 20, 2, 2, 90, 0, 1 }"},
           {"RotateBy", RotateBy(1, -180), "{ 10, 20, 2, 2, 0, 200, 1 }", "{ 10, 20, 2, 2, -90, 200, 1 }"},
           {"Place", Sequence({Wait(1), Place({1, 2})}), "{ 10, 20, 2, 2, 90, 200, 1 }",
            "{ 1, 2, 2, 2, 90, 200, 1 }"},
           {"Hide", Sequence({Wait(1), Hide()}), "{ 10, 20, 2, 2, 90, 200, 1 }",
            "{ 10, 20, 2, 2, 90, 200, 0 }"},
           {"Show", Sequence({Hide(), Wait(1), Show()}), "{ 10, 20, 2, 2, 90, 200, 0 }",
            "{ 10, 20, 2, 2, 90, 200, 1 }"}}) {
    SCOPED_TRACE(row.name);
    node = Make<XNode>();
    node->setPosition(10, 20);
    node->setScale(2);
    node->setRotation(90);
    node->setOpacity(200);
    Run(row.action, {0.5f});
    EXPECT_EQ(look(), row.half);
    // 1.2 s in all, more than the action lasts: it has to stop exactly at its end, and leave
    // nothing in the scheduler.
    Engine::Get<Scheduler>().Update(0.7f);
    EXPECT_EQ(look(), row.end);
    EXPECT_EQ(Engine::Get<Scheduler>().Count(), 0);
  }
}

TEST_F(ActionsTest, EasesRunFromStartToEndWithTheirOwnShape) {
  struct Row {
    const char* name;
    EaseCurve ease;
    float early, late;  // at a quarter and at three quarters
  };
  // The samples of In fit t * t, so 0.75 gives 0.5625; those of Out fit 1 - (1 - t) * (1 - t), so
  // 0.25 gives 0.4375.
  for (auto& row : std::vector<Row>{{"In", Ease::In, 0.0625f, 0.5625f},
                                    {"Out", Ease::Out, 0.4375f, 0.9375f},
                                    {"SineInOut", Ease::SineInOut, 0.1464f, 0.8536f},
                                    {"ExponentialIn", Ease::ExponentialIn, 0.0055f, 0.1768f},
                                    {"BackIn", Ease::BackIn, -0.0641f, 0.1828f},      // first draws back
                                    {"BackOut", Ease::BackOut, 0.8172f, 1.0641f}}) {  // overshoots
    SCOPED_TRACE(row.name);
    EXPECT_NEAR(row.ease(0), 0, 1e-5);
    EXPECT_NEAR(row.ease(0.25f), row.early, 1e-4);
    EXPECT_NEAR(row.ease(0.75f), row.late, 1e-4);
    EXPECT_NEAR(row.ease(1), 1, 1e-5);
    // The steepest part, the end of ExponentialIn, climbs about 0.007 in a step, so the limit of
    // 0.012 leaves room for slopes but not for jumps.
    for (float t = 0; t < 1; t += 0.001f)
      ASSERT_NEAR(row.ease(t), row.ease(t + 0.001f), 0.012f) << "a leap at " << t;
  }
}

TEST_F(ActionsTest, TimeLeftOverGoesToTheNextStep) {
  std::vector<int> calls;
  Run(Sequence({Wait(0.1f), Call([&] { calls.push_back(1); }), MoveBy(1, {100, 0}),
                Parallel({Wait(0.1f), MoveBy(0.2f, {0, 10})}), Call([&] { calls.push_back(2); }),
                MoveBy(1, {100, 0})}),
      {0.6f});
  // Of the 0.6 s, 0.1 go to the wait and none to the call, so the move gets 0.5 s.
  EXPECT_NEAR(node->getPosition().x, 50, 1e-3);
  EXPECT_EQ(calls, std::vector{1});
  Engine::Get<Scheduler>().Update(1);  // 1.6 s: 0.5 to go, 0.2 together, 0.3 of the last
  EXPECT_EQ(calls, (std::vector{1, 2}));
  // 100 from the first move and 0.3 * 100 from the last. Parallel takes the 0.2 s of its longer
  // part, not the 0.1 s of the wait.
  EXPECT_NEAR(node->getPosition().x, 130, 1e-3);
}

TEST_F(ActionsTest, EndlessActionsNeitherDriftNorHang) {
  node->setPosition(0.1f, 333.3f);
  node->runAction(RepeatForever(RotateBy(0.7f, 360)));
  // A loop that repeats it until the frame's time is used up would never return.
  node->runAction(RepeatForever(Call([] {})));  // takes no time at all
  Run(RepeatForever(Sequence({MoveBy(0.3f, {80.7f, -3}), MoveBy(0.3f, {-80.7f, 3})})), {});
  // 1/64 is exact in binary, so the test's own clock adds no error.
  for (int frame = 0; frame < 600'000; ++frame) Engine::Get<Scheduler>().Update(1 / 64.0f);  // 9,375 s
  // Below 1 the node is on its way out, above 1 on its way back. As 0.6f is a little more than
  // 0.6, 9,375 s fall just short of 15,625 rounds, and the phase is close to 2.
  float phase = std::fmod(9375.0f, 0.6f) / 0.3f;
  EXPECT_NEAR(node->getPosition().x, 0.1f + 80.7f * (phase < 1 ? phase : 2 - phase), 0.05);
  // Without wrapping, the angle would be near 4.8 million degrees, where floats are half a degree
  // apart.
  EXPECT_LE(std::fabs(node->getRotation()), 360);

  node->stopAllActions();
  node->setPosition(0, 0);
  Run(RepeatForever(MoveBy(1, {10, 0})), {0.5f});
  node->setPosition(100, 50);  // moved by other code: the action goes on from there
  Engine::Get<Scheduler>().Update(1);
  EXPECT_EQ(node->getPosition(), (Point{110, 50}));
}

TEST_F(ActionsTest, RepeatCountsExactly) {
  int calls = 0;
  Run(Sequence({Repeat(3, Sequence({Wait(0.1f), Call([&] { ++calls; })})), Place({5, 5})}), {0.25f});
  EXPECT_EQ(calls, 2);
  Engine::Get<Scheduler>().Update(10);
  EXPECT_EQ(calls, 3);
  EXPECT_EQ(node->getPosition(), (Point{5, 5}));
}

TEST_F(ActionsTest, ACallMayEndEverything) {
  auto parent = Make<XNode>();
  parent->addChild(node);
  int later = 0;
  // A Ref in the call would keep the node alive through its own action, and it wouldn't be
  // destroyed while that runs.
  XNode* raw = node;
  Ref<XAction> action =
      Parallel({Sequence({Wait(0.1f), Call([raw] { raw->removeFromParent(); }), Call([&] { ++later; })}),
                Sequence({Wait(0.2f), Call([&] { ++later; })})});
  node->runAction(std::move(action));
  node = nullptr;  // the parent holds the last reference
  // One frame covers both waits, so both later calls would be due in the same update that removes
  // the node.
  Engine::Get<Scheduler>().Update(1);
  EXPECT_TRUE(parent->getChildren().empty());
  EXPECT_EQ(later, 0);
  EXPECT_EQ(Engine::Get<Scheduler>().Count(), 0);

  node = Make<XNode>();
  Run(Sequence({Call([this] {
                  // This ends the sequence that is making the call: its second call must not
                  // follow, while the new move has to survive and run to its end.
                  node->stopAllActions();
                  node->runAction(MoveBy(1, {10, 0}));
                }),
                Call([&] { ++later; })}),
      {0.1f, 1});
  EXPECT_EQ(later, 0);
  EXPECT_EQ(node->getPosition().x, 10);
}

TEST_F(ActionsTest, AFailingCallEndsOnlyItself) {
  std::vector<std::string> errors;
  auto old = SetErrorHook([&](const std::string& message) { errors.push_back(message); });
  Run(Sequence({Call([] { throw std::runtime_error("no such row"); }), Place({5, 5})}), {0.1f});
  // Running no action is allowed, and the further frames show that the error is reported once.
  Run(nullptr, {0.1f, 0.1f});
  // The hook refers to the local list, so it must not outlive this test.
  SetErrorHook(old);
  EXPECT_EQ(errors, std::vector<std::string>{"no such row"});
  EXPECT_EQ(node->getPosition(), (Point{5, 5}));
}

}  // namespace
