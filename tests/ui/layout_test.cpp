/*
 * Turns small table texts into widgets and compares the result with what the table asked for. A
 * text goes through ReadTables to GeneratorUI, which builds at once, or to AsyncGeneratorUI, which
 * builds during later calls of Update. Both hang the nodes under a root and enter the named ones
 * in a Panel, where the tests look them up. Mistakes in a table don't stop a test: they end up as
 * text in Game's faults, which is compared literally.
 */
#include "ui/layout.h"

#include "core/process.h"
#include "core/table_reader.h"
#include "engine/base/clock.h"
#include "engine/engine.h"
#include "engine/render/pictures.h"
#include "engine/widgets/layout.h"
#include "tests/game.h"
#include "ui/render_unit.h"

namespace {

// Game is declared first, so it exists before the panel and the root are made and goes after them.
struct LayoutTest : testing::Test {
  Game g;
  Own<Panel> panel = New<Panel>();
  Ref<XLayout> root = XLayout::create(800, 600);
  LayoutTest() { HandleRenderUnit->AddUi(root); }

  // The 5 is the z-order of the topmost node.
  Node Build(const char* part) { return XUI::GeneratorUI(ReadTables(part, "test"), root, 5, panel); }
};

TEST_F(LayoutTest, PutsEachKindWhereItsPointIs) {
  Node top = Build(R"({t = "layout", n = "layer", x = 10, y = 100, w = 50, h = 20,
    {t = "text", n = "lab", x = 10, y = 20, w = 40, h = 18, txt = "甲"},
    {t = "ph", n = "phItem", x = 25, y = 10, w = 8, h = 6, {t = "text", n = "labInside"}},
    {t = "btn", n = "btn", x = 95, y = 6, pn = "res/xui/common_btn/ty_btn_80x36.png", txt = "乙", r = 1, g = 2, b = 3},
    {t = "layout", x = 0, y = 0, w = 9, h = 9, {t = "img9", n = "imgDeep", x = 1, y = 1, w = 7, h = 7, p = "a.png"}}})");
  // A layout's point is its lower left corner, but its position is its centre: 10 + 50 / 2 = 35
  // and 100 + 20 / 2 = 110.
  EXPECT_EQ(top.GetPosition(), (Point{35, 110}));
  EXPECT_EQ(top.As()->getLocalZOrder(), 5);
  // A text's point is its upper left corner, so its lower edge is at 20 - 18 = 2.
  EXPECT_EQ(panel->N("lab").As()->getBounds(), (Rect{10, 2, 40, 18}));
  EXPECT_EQ(panel->N("btn").GetText(), "乙");
  EXPECT_EQ(panel->N("btn").As()->getLocalZOrder(), 3);  // its position in the list
  EXPECT_EQ(top["imgDeep"], panel->N("imgDeep"));
  // The children of a placeholder are not built. They stay in its table, counted from 1, for
  // whoever fills the place later.
  const Placeholder& place = panel->Ph("phItem");
  EXPECT_TRUE(place.x == 25 && place.w == 8 && place.parent == top &&
              place.part[1]["n"].Str() == "labInside");
  EXPECT_FALSE(panel->Has("labInside"));
  // Asking for an unknown name with N is a fault, reported once however often it is repeated. The
  // Has above reports nothing.
  panel->N("labInside").SetText("");
  panel->N("labInside").SetText("");
  EXPECT_EQ(g.Faults(), "[Error] Panel has no labInside\n");
}

TEST_F(LayoutTest, AnUnknownKindEndsItsLevel) {
  // "odd" is unknown, so its child and its later sibling "after" are dropped, while the level
  // above goes on with "two".
  Node top = Build(R"({t = "layout", w = 9, h = 9,
    {t = "layout", n = "one", {t = "hologram", n = "odd", {t = "text", n = "inside"}}, {t = "text", n = "after"}},
    {t = "text", n = "two"}})");
  EXPECT_TRUE(top && panel->Has("one") && panel->Has("two"));
  EXPECT_FALSE(panel->Has("inside") || panel->Has("after"));
  EXPECT_FALSE(Build(R"({t = "hologram"})"));
  EXPECT_EQ(g.Faults(),
            "[Error] XUI:CreateControl node nil type:hologram name:odd\n"
            "[Error] XUI:CreateControl node nil type:hologram name:nil\n");
}

// Counts the nodes that each frame makes.
TEST_F(LayoutTest, SpreadsLargeTreesOverFrames) {
  double clock = 1;
  // The clock reads a local variable, so the old one has to be back before the test returns. Time
  // stands still unless the test moves it.
  auto old_clock = SetHighPrecisionClock([&] { return clock; });
  StartFrame(0.0035);
  Value part = ReadTables(R"({t = "layout", w = 9, h = 9})", "test");
  // Gives 44 named texts in a layout without a name, so a whole tree adds 44 names.
  for (int i = 1; i < 45; ++i) part.Push({{"t", "text"}, {"n", "lab" + std::to_string(i)}});
  std::vector<Node> done;
  auto finish = panel->Tie([&](Node top) { done.push_back(top); });
  auto made = [&] { return panel->node_t_list.size(); };
  XUI::AsyncGeneratorUI(part, root, 0, panel, finish);
  XUI::AsyncGeneratorUI(part, root, 0, panel, finish, false);
  XUI::Update();
  EXPECT_EQ(made(), 29);
  XUI::Update();
  EXPECT_EQ(made(), 44);
  ASSERT_EQ(done.size(), 1);
  EXPECT_TRUE(done[0].IsVisible());

  // Both trees use the same names, so the count has to start from nothing to show the progress of
  // the second.
  panel->node_t_list.clear();
  clock += 0.01;  // the frame has no time left
  XUI::Update();
  XUI::Update();
  EXPECT_EQ(made(), 1);
  // Ends the build that is still under way: no more nodes come, and its callback isn't called.
  XUI::cancelAsyncByKey(panel);
  XUI::Update();
  EXPECT_EQ(made(), 1);
  EXPECT_EQ(done.size(), 1);
  SetHighPrecisionClock(old_clock);
}

// Painting a large one would take the time of a whole frame.
TEST(Layout, WorkersPaintTheFrameOfAnEditBox) {
  Game g{{}, true};
  int painted = 0;  // by the main thread
  auto& pictures = Engine::Get<Pictures>();
  // The comma makes this two steps: add 1 if the path is box.png, then return an empty image.
  pictures.SetPainter([&](const std::string& path, Size) { return painted += path == "box.png", Image(); });
  // The planner returns a job that makes the image later. That job may run on a worker, whereas
  // the painter above counts the work of the main thread.
  pictures.SetPlanner([](const std::string&, Size) { return [] { return Image{1, 1, {9, 9, 9, 255}}; }; });
  Own<Panel> panel = New<Panel>();
  Ref<XLayout> root = XLayout::create(800, 600);
  HandleRenderUnit->AddUi(root);
  const Value part =
      ReadTables(R"({t = "layout", {t = "edit", n = "edit", w = 500, h = 250, p = "box.png"}})", "test");
  XUI::AsyncGeneratorUI(part, root, 0, panel, panel->Tie([](Node) {}));
  EXPECT_TRUE(g.Until([&] { return panel->Has("edit"); }));
  EXPECT_EQ(painted, 0);
}

TEST_F(LayoutTest, NodesMayGoAtAnyTime) {
  Build(
      R"({t = "layout", n = "layer", w = 9, h = 9, {t = "btn", n = "btn", pn = "a.png"}, {t = "img", n = "img"}})");
  Node button = panel->N("btn"), image = panel->N("img");
  // Switching the dot off and on again must not add a second one: the button keeps two children,
  // the dot and its title.
  button.SetRemindFlag(true, -5, -5).SetRemindFlag(false).SetRemindFlag(true);
  EXPECT_TRUE(button.HasRemindFlag());
  EXPECT_EQ(button.As()->getChildren().size(), 2);  // with its title
  int clicks = 0;
  panel->Click("btn", [&] { ++clicks; });
  button.Click();
  // Comes with no time after the first click and isn't counted. The one after 0.2 seconds is,
  // which makes two.
  button.Click();
  g.Advance(0.2);
  button.Click();
  EXPECT_EQ(clicks, 2);
  image.SetText("x").SetText("x");
  EXPECT_EQ(g.Faults(), "[Error] XImage img has no text\n");
  // Destroys the nodes while button and image still refer to them. The handles turn false, and the
  // calls that follow must do nothing, even when chained.
  root->removeAllChildren();
  button.SetText("x").SetRemindFlag(true).AddClickGuide(true).Remove();
  button.Click();
  EXPECT_FALSE(button || image);
}

}  // namespace
