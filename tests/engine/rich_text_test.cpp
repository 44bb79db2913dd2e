/*
 * Checks how rich text breaks, aligns and cuts lines that mix text with nodes. Text and Node
 * append elements, a layout places them, and Box reads where a node ended up. Layout is deferred:
 * a test calls layoutNow, cutLines or the engine's posted work before it looks at positions.
 */
#include "engine/text/rich_text.h"

#include <gtest/gtest.h>

#include "engine/engine.h"
#include "engine/text/text.h"

namespace {

struct RichTextTest : testing::Test {
  Engine engine{{.gpu = false, .sound = false}};
  Ref<XRichText> rich = XRichText::create();

  void Text(const std::string& text, float size = 20) {
    rich->pushBackElement(XRichElementText::create(text, "", size));
  }
  Ref<XNode> Node(float width, float height) {
    auto node = Make<XNode>();
    node->setContentWH(width, height);
    rich->pushBackElement(XRichElementCustom::create(node));
    return node;
  }
  static Rect Box(XNode* node) {
    // Maps the node's own origin into the parent, which gives the lower left corner whatever the
    // anchor is.
    Point corner = node->getLocalTransform().Apply({0, 0});
    return {corner.x, corner.y, node->getContentSize().width, node->getContentSize().height};
  }
};

TEST_F(RichTextTest, NodesAreUnitsOfTheirLine) {
  rich->setContentWH(100, 100);
  rich->setVerticalSpace(5);
  Text("一二三");
  auto link = Node(50, 24), ground = Node(0, 0);
  Text("，四五六");
  auto icon = Node(30, 40);
  rich->layoutNow();
  // Characters are 20 wide, so 60 of 100 are taken and 50 don't fit. From the top, the lines are
  // 24, 24 and 40 high with gaps of 5, together 98. The second line thus starts at 100 - 24 - 5 -
  // 24 = 47, and its width of 50 + 20 + 20 gives the layout's 90.
  EXPECT_EQ(Box(link), (Rect{0, 47, 50, 24}));   // too wide for the rest of the first line
  EXPECT_EQ(Box(ground), (Rect{50, 47, 0, 0}));  // at the text that it stands behind
  EXPECT_EQ(Box(icon), (Rect{40, 2, 30, 40}));   // makes its line as high as itself
  EXPECT_EQ(rich->getLayoutSize(), (Size{90, 98}));
  EXPECT_EQ(rich->getContentSize(), (Size{100, 100}));
}

TEST_F(RichTextTest, SizedToItsContentItKeepsItsLines) {
  Text("攻击 1,240 - 1,860", 18);
  Text("\n暴击");
  rich->layoutNow();
  Size size = rich->getLayoutSize();
  // A width that is exactly the measured one must not break a line again through rounding.
  rich->setContentWH(size.width, size.height);
  rich->layoutNow();
  EXPECT_EQ(rich->getLayoutSize(), size);

  rich->setContentWH(40, 10);
  // Ignoring the size lifts the limit of 40, and the content size then follows the layout.
  rich->setIgnoreSize(true);
  rich->layoutNow();
  EXPECT_EQ(rich->getContentSize(), size);
}

TEST_F(RichTextTest, ContentHangsFromTheUpperEdgeOrIsCentred) {
  rich->setContentWH(200, 0);
  auto node = Node(40, 30);
  rich->layoutNow();
  // The height is 0, so the upper edge is at y = 0 and the node lies below it. Centred, it starts
  // at (200 - 40) / 2 = 80 and -30 / 2 = -15.
  EXPECT_EQ(Box(node), (Rect{0, -30, 40, 30}));
  rich->setHorizontalAlignment(HA_CENTER);
  rich->setVerticalAlignment(VA_CENTER);
  engine.RunPosted();  // also without layoutNow
  EXPECT_EQ(Box(node), (Rect{80, -15, 40, 30}));
}

TEST_F(RichTextTest, CutToNothingTheFirstLineStays) {
  rich->setContentWH(65, 100);
  Text("一二三四五六七八九十");
  rich->cutLines(1);
  const Size line = rich->getLayoutSize();
  rich->cutLines(0);
  EXPECT_EQ(rich->getLayoutSize(), line);
}

// A place in a chat line that is followed by an item.
TEST_F(RichTextTest, ACutLineKeepsANodeThatFits) {
  // One character and the first node take 120. The remaining 40 have room for the ellipsis but not
  // for the second node, which is taken out of the tree.
  rich->setContentWH(160, 100);
  Text("在");
  const auto place = Node(100, 20), item = Node(100, 20);
  rich->cutLines(1);
  EXPECT_EQ(rich->getString(), "在…");
  EXPECT_EQ(place->getParent(), rich.get());
  EXPECT_EQ(item->getParent(), nullptr);
}

TEST_F(RichTextTest, LinksStandOnTheBaselineOfLargerText) {
  auto link = XText::create("青衫客", "", 18);
  rich->pushBackElement(XRichElementCustom::create(link));
  Text("大", 40);
  rich->setIgnoreSize(true);
  rich->layoutNow();
  EXPECT_EQ(rich->getString(), "青衫客大");
  EXPECT_GT(Box(link).y, 0);
  // The smaller text is raised until both baselines meet, instead of sharing the lower edge.
  EXPECT_EQ(Box(link).y + link->getBaseline(), rich->getBaseline());
}

TEST_F(RichTextTest, NodesMayBeRemovedBeforeTheirElements) {
  auto first = Node(40, 30), second = Node(40, 30);
  // The element still refers to the node, but the layout must not reserve its width: the second
  // node starts at 0.
  first->removeFromParent();
  rich->layoutNow();
  EXPECT_EQ(Box(second).x, 0);
  rich->removeAllElements();
  rich->layoutNow();
  EXPECT_EQ(second->getParent(), nullptr);
  EXPECT_EQ(rich->getLayoutSize(), Size{});
}

}  // namespace
