/*
 * Throws random touches, keys, frames and tree changes at the scene, to find callbacks that break
 * a traversal under way. Nodes get handlers that call Act, which may remove, move, hide or add
 * nodes, or send further touches, and so run more handlers. Apart from the silent refusal of
 * cycles, little is asserted: a run passes by not crashing or hanging. The random numbers come
 * from a fixed seed per round, so a failure can be repeated.
 */
#include <gtest/gtest.h>

#include <random>

#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/render/renderer.h"
#include "engine/scene/game_scene.h"
#include "engine/scene/input.h"
#include "engine/scene/scheduler.h"
#include "engine/widgets/bars.h"
#include "engine/widgets/list_view.h"
#include "engine/widgets/shapes.h"

namespace {

// Nodes whose handlers and listeners change any other nodes, while the tree is traversed.
struct Chaos {
  std::mt19937 random;
  int depth = 0;
  // Weak, because nodes may die at any moment and this list must not keep them alive.
  std::vector<Weak<XNode>> all;
  Engine engine{{.gpu = false, .sound = false}};
  GameScene& scene = Engine::Get<GameScene>();
  TouchRouter& router = Engine::Get<TouchRouter>();

  explicit Chaos(unsigned seed) : random(seed) {}
  int Roll(int count) { return int(random() % unsigned(count)); }
  Point Anywhere() { return {float(Roll(300)), float(Roll(300))}; }
  XNode* Any() {
    XNode* found = all.empty() ? nullptr : all[size_t(Roll(int(all.size())))].get();
    // Falls back to the interface group for an empty list or a dead node, so callers can use the
    // result unchecked.
    return found ? found : scene.getRenderGroup(GRQ_UI);
  }
  // Kinds and fingers are drawn independently, so a touch may end without having begun, or begin
  // twice.
  void Touch() { router.Handle(XuiTouchEventType(Roll(4)), Roll(3), Anywhere()); }

  void Add(Ref<XNode> node) {
    // Listed before it is added, since adding may already run its handler.
    all.push_back(node.get());
    node->registerScriptHandler([this](NodeEvent) { Act(5); });
    Any()->addChild(node, Roll(5) - 1);
  }
  void AddWidget() {
    const int kind = Roll(4);
    Ref<XWidget> widget = Make<XWidget>();
    if (kind == 0) widget = XListView::create();
    if (kind == 1) widget = XSlider::create("ball", "progress", "bar");
    const Point size = Anywhere();
    widget->setContentWH(size.x, size.y);
    widget->setPosition(Anywhere());
    widget->setTouchEnabled(true);
    widget->addClickEventListener([this](XWidget*) { Act(1); });
    widget->addTouchEventListener([this](XWidget*, XuiTouchEventType, const ::Touch&) { Act(3); });
    Add(widget);
    // The widget is in the tree already when it is handed to the clipping node.
    if (kind == 2) Add(XClippingNode::create(widget));
  }
  void AddLayer() {
    auto layer = XLayer::create();
    layer->addTouchListener(Roll(5),
                            [this](const ::Touch&, XuiTouchEventType) { return Act(1), Roll(2) == 0; });
    layer->addKeyListener([this](int, KeyEventType) { Act(1); });
    Add(layer);
  }

  void Act(int one_in) {
    // Roll(one_in) is 0 once in one_in times, so Act(1) goes on each time and Act(5) about every
    // fifth. The depth limit ends chains of handlers that call Act again.
    if (Roll(one_in) || depth > 6) return;
    ++depth;
    switch (Roll(9)) {
      case 0: Any()->removeFromParent(Roll(2)); break;
      // Both nodes are random, so a node may be offered to itself or to its own descendant.
      case 1: Any()->addChild(Ref<XNode>(Any())); break;
      case 2: Any()->removeAllChildren(); break;
      case 3: Any()->setVisible(Roll(2)); break;
      case 4: router.CancelAll(); break;
      case 5: Touch(); break;
      case 6: AddLayer(); break;
      default: AddWidget();
    }
    --depth;
  }
};

TEST(SceneStress, CallbacksMayDoAnythingToTheTree) {
  auto sink = SetLogSink([](const std::string&, bool) {});  // cycles are refused
  for (unsigned seed = 0; seed < 100; ++seed) {
    Chaos chaos(seed);
    for (int i = 0; i < 15; ++i) chaos.AddWidget();
    for (int i = 0; i < 200; ++i) {
      chaos.Touch();
      Engine::Get<Input>().Key(kBackKey, KeyEventType::Pressed);
      Engine::Get<Scheduler>().Update(1 / 60.f);
      chaos.engine.RunPosted();
      Renderer renderer;
      renderer.Begin({300, 300}, 1);
      chaos.scene.Visit(renderer, {}, {}, DrawMode::Normal);
      // Keeps the tree from growing without bound over the 200 steps.
      if (chaos.all.size() > 300) chaos.scene.getRenderGroup(GRQ_UI)->removeAllChildren(), chaos.all.clear();
    }
  }
  SetLogSink(sink);
}

}  // namespace
