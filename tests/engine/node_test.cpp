/*
 * Checks the tree of nodes: drawing order, coordinates, and what adding and removing does to a
 * node's scheduled work and its handler. The nodes are driven by hand through Scheduler::Update,
 * and events are counted or collected in locals that the handlers capture by reference.
 */
#include "engine/scene/node.h"

#include <gtest/gtest.h>

#include "engine/engine.h"
#include "engine/scene/game_scene.h"
#include "engine/scene/scheduler.h"

namespace {

struct NodeTest : testing::Test {
  Engine engine{{.gpu = false, .sound = false}};
};

TEST_F(NodeTest, ChildrenDrawByZThenArrival) {
  auto parent = Make<XNode>();
  std::string order;
  for (auto [name, z] : {std::pair{"a", 1}, {"b", 0}, {"c", 1}, {"d", 0}}) {
    auto child = Make<XNode>();
    child->setName(name);
    parent->addChild(child, z);
  }
  auto read = [&] {
    std::string all;
    for (auto& child : parent->getChildren()) all += child->getName();
    return all;
  };
  // By z first: b and d have 0, a and c have 1, and equals keep the order in which they came.
  // Setting b's z again, even to the same value, makes it the latest of its equals, so d then
  // precedes it.
  EXPECT_EQ(read(), "bdac");
  parent->getChildByName("b")->resetLocalZOrder(0);
  EXPECT_EQ(read(), "dbac");
}

TEST_F(NodeTest, WorldAndNodeSpaceAgreeUnderRotationAndScale) {
  auto parent = Make<XNode>(), child = Make<XNode>();
  parent->setContentWH(100, 50);
  parent->setPosition(200, 100);
  parent->setRotation(90);  // clockwise: up becomes right
  parent->setScale(2);
  parent->addChild(child);
  child->setPosition(50, 25);  // the middle of the parent, which is its anchor
  // The child sits at the parent's anchor, which is at (200, 100). The offset (0, 10) becomes (0,
  // 20) by the scale and (20, 0) by the rotation, which gives (220, 100).
  Point world = child->convertToWorldSpace({0, 10});
  EXPECT_NEAR(world.x, 220, 1e-3);
  EXPECT_NEAR(world.y, 100, 1e-3);
  EXPECT_NEAR(child->convertToNodeSpace(world).y, 10, 1e-3);
}

TEST_F(NodeTest, RemovalStopsWorkUnlessItIsForAnotherParent) {
  auto parent = Make<XNode>(), child = Make<XNode>(), other = Make<XNode>();
  int steps = 0, cleanups = 0;
  parent->addChild(child);
  child->scheduleUpdate([&](float) { ++steps; });
  child->registerScriptHandler([&](NodeEvent event) { cleanups += event == NodeEvent::Cleanup; });
  auto& scheduler = Engine::Get<Scheduler>();
  scheduler.Update(0.1f);
  // Adding to another parent without removing first is a move: the update goes on and no Cleanup
  // is sent.
  other->addChild(child);
  scheduler.Update(0.1f);
  EXPECT_EQ(steps, 2);
  EXPECT_EQ(cleanups, 0);
  other->removeAllChildren();
  scheduler.Update(0.1f);
  EXPECT_EQ(steps, 2);
  EXPECT_EQ(cleanups, 1);
}

TEST_F(NodeTest, HandlersMayMoveNodesWhileTheyAreRemoved) {
  Engine::Get<GameScene>().addChild(Make<XNode>(), 0, 7);
  XNode* parent = Engine::Get<GameScene>().getChildByTag(7);
  auto stays = Make<XNode>(), moves = Make<XNode>(), other = Make<XNode>();
  std::vector<NodeEvent> told;
  stays->registerScriptHandler([&](NodeEvent event) {
    if (event == NodeEvent::Exit) parent->addChild(stays);
  });
  moves->registerScriptHandler([&](NodeEvent event) {
    told.push_back(event);
    if (event == NodeEvent::Exit) other->addChild(moves);
  });
  parent->addChild(stays);
  parent->addChild(moves);
  parent->removeAllChildren();
  EXPECT_EQ(parent->getChildren().size(), 1u);
  EXPECT_EQ(moves->getParent(), other);
  // No Cleanup, as moves has found a new parent during its Exit, and no second Enter, as other is
  // not in the scene.
  EXPECT_EQ(told, (std::vector{NodeEvent::Enter, NodeEvent::Exit}));
  moves->addChild(other);  // a cycle, which is refused
  EXPECT_EQ(other->getParent(), nullptr);
  // stays is still in the scene, which outlives the locals that the handlers refer to.
  stays->unregisterScriptHandler();
  moves->unregisterScriptHandler();
}

}  // namespace
