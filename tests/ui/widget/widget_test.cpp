// Small widgets of windows, on a layout.
#include "core/process.h"
#include "core/table_reader.h"
#include "core/util.h"
#include "engine/widgets/image.h"
#include "engine/widgets/scroll_view.h"
#include "game/chongzhi/api.h"
#include "game/role/api.h"
#include "tests/game.h"
#include "ui/item/item_cell.h"
#include "ui/layout.h"
#include "ui/render_unit.h"
#include "ui/widget/attr_view.h"
#include "ui/widget/cell_group.h"
#include "ui/widget/common_action.h"
#include "ui/widget/model_animate.h"
#include "ui/widget/number_bar.h"
#include "ui/widget/progress_bar.h"
#include "ui/widget/stage_place.h"
#include "ui/widget/timer_txt_control.h"
#include "ui/widget/title.h"
#include "ui/widget/ui_instance_mgr.h"
#include "ui/window/legible.h"
#include "ui/xui.h"

namespace {

// The tests reckon with these positions, so moving a node changes the numbers they expect. phPos1
// and phPos2 lie 30 and 40 apart, which makes 50 along the straight line, and imgArrow at 300, 300
// is the middle of a circle of cells.
const char* const kLayout = R"({t = "layout", n = "layTop", x = 0, y = 0, w = 400, h = 400,
  {t = "ph", n = "phNum", x = 200, y = 300, w = 100, h = 40},
  {t = "ph", n = "phAttr", x = 200, y = 200, w = 300, h = 100},
  {t = "ph", n = "phPos1", x = 100, y = 100}, {t = "ph", n = "phPos2", x = 130, y = 140},
  {t = "ph", n = "phCell", w = 40, h = 40, {t = "text", n = "labName", x = 0, y = 30}},
  {t = "ph", n = "phLine", w = 10, h = 4},
  {t = "prog9", n = "progExp", x = 200, y = 30, w = 300, h = 20, progress = "res/xui/common_bar/prog_gold.png"},
  {t = "img", n = "imgArrow", x = 300, y = 300, p = "res/xui/common1/ty_star.png"},
  {t = "text", n = "labTime", x = 0, y = 50}})";

struct Page : Panel {
  void Init() override {
    Panel::Init();
    // Passing this as the last argument is what lets the tests reach the nodes by name through
    // page->N. The nodes hang directly in the node of RenderUnit, beside whatever else is put
    // there.
    XUI::GeneratorUI(ReadTables(kLayout, "layout"), RenderUnit::Instance->GetUiNode(), 0, this);
  }
};

struct SmallWidgets : testing::Test {
  Game g;
  // Declared after g, so it is built once the game is there and destroyed before the game goes.
  // Swapping the two lines would turn that round.
  Own<Page> page = New<Page>();
};

// A page may use the stage of the page around it, which opens at the same time.
TEST_F(SmallWidgets, LightsNoStageThatThePlayerHasLeft) {
  const Node window = RenderUnit::Instance->AddUi(XLayout::create(400, 400));
  // The two pages are siblings: the picture of the stage is in one and the prize in the other, so
  // the stage has to be looked for outside the prize's own parents.
  const Node around = window.Add(XLayout::create(400, 400)), page = window.Add(XLayout::create(400, 400));
  around.Add(XUI::CreateImageViewScale9(200, 200, 400, 400, "res/xui/common_panel2/ty_stage.png"));
  const Node prize = page.Add(XUI::CreateLayout(200, 200, 80, 80));
  // Being hidden alone does not rule a stage out, since the page around may just not have appeared
  // yet. Only together with the field "left" does it count as gone.
  around.SetVisible(false);
  EXPECT_TRUE(StagePlace(prize.As()));
  around.As()->Field<bool>("left") = true;
  EXPECT_FALSE(StagePlace(prize.As())) << "its moon would shine there for nobody";
  // The test does not clear "left" itself: that the page is shown again is enough for its stage to
  // count.
  around.SetVisible(true);
  EXPECT_TRUE(StagePlace(prize.As()));
  const StagePlace stage(prize.As());
  // The moon becomes a child of the page that has the stage, not of the prize's page, so Darken
  // has to take it away from there.
  stage.Light({-40, -40, 80, 80});
  EXPECT_TRUE(around.As()->getChildByName("moon"));
  stage.Darken();
  EXPECT_FALSE(around.As()->getChildByName("moon")) << "nobody stands there any more";
  const Node list = page.Add(XScrollView::create());
  EXPECT_FALSE(StagePlace(list.Add(XUI::CreateLayout(0, 0, 80, 80)).As())) << "it lies in a list";
  // The window was added to RenderUnit directly and is no part of page, so the test removes it
  // itself.
  window.Remove();
}

// Covers the splitting of a number into names of pictures, then the width and place of the
// finished row.
TEST_F(SmallWidgets, NumbersOfPictures) {
  struct Bar : NumberBar {
    using NumberBar::NumberToList;
  };
  Bar bar;
  // Joins the names with spaces, so that -37 reads "minus 3 7": the sign is a picture of its own
  // and comes first.
  auto names = [&](const Value& number) { return Join(bar.NumberToList(number), " "); };
  EXPECT_EQ(names(0), "0");
  EXPECT_EQ(names(-37), "minus 3 7");
  // The fraction is cut off, not rounded, but the sign survives it: -0.5 becomes 0 with a minus.
  EXPECT_EQ(names(-0.5), "minus 0");
  EXPECT_EQ(names(1234.9), "1 2 3 4");
  // Eighteen digits are more than a double can hold exactly, so the number must stay an integer
  // all the way or its last digits would change.
  EXPECT_EQ(names(123456789012345678), "1 2 3 4 5 6 7 8 9 0 1 2 3 4 5 6 7 8");
  // 1e21 has 22 digits. The answer is bounded at 20 pictures, here all zeros.
  EXPECT_EQ(names(1e21), "0 0 0 0 0 0 0 0 0 0 0 0 0 0 0 0 0 0 0 0");

  const std::string root = ResPath::GetCommonNum2("ty_zl_num_");
  auto num = page->CreateNumText("phNum", root, -7);
  num->SetNumber(1);
  const float one = num->GetNumberBar().GetContentSize().width;
  num->SetGravity(NumberBarGravity::Center);
  num->SetNumber(111);
  // Three digits have two gaps of -7 between them, hence 14 less than three single widths.
  EXPECT_EQ(num->GetNumberBar().GetContentSize().width, 3 * one - 14);
  // Half of the 100 that phNum is wide, so the row is centred on the placeholder and does not
  // start at its left edge.
  EXPECT_EQ(num->GetNumberBar().GetPosition().x, 50);
}

TEST_F(SmallWidgets, BarsMoveToTheirPercentage) {
  auto bar = page->CreateProgressBar("progExp", 1, 20);
  std::string told;
  bar->SetCompleteCallback([&] { told += Value(bar->GetCurPercent()).Str() + " "; });
  // Runs the bar until the callback has added to told and gives the time in tenths. One step is
  // 0.01 seconds, and 47 to 56 steps count as 5, which forgives a few steps of rounding. The limit
  // of 1000 steps ends the loop if the callback stays out.
  auto lasts = [&](float percent, bool no_wrap = false) {  // tenths of a second
    const size_t before = told.size();
    bar->SetPercent(percent, true, no_wrap);
    int steps = 0;
    for (; told.size() == before && steps < 1000; ++steps) g.Advance(0.01);
    return (steps + 3) / 10;
  };
  // The bar starts at 20 and needs one second for 100 points, so the 50 points up to 70 take half
  // a second.
  EXPECT_EQ(lasts(70), 5);
  // A lower target is reached by filling up first: 30 points to 100 and then 30 from 0, together
  // 60.
  EXPECT_EQ(lasts(30), 6);  // past the end
  EXPECT_EQ(lasts(70), 4);
  // With no_wrap the bar runs back the 40 points instead of going round.
  EXPECT_EQ(lasts(30, true), 4);
  EXPECT_EQ(lasts(30.8f), 0);
  // From 30.8 it is 69.2 points to the end, about seven tenths. The bar must then show 0 and not
  // stay full, which the check after told makes sure of.
  EXPECT_EQ(lasts(0), 7);
  // 30.8f is a float, so widened to a double and printed with 14 digits it is no longer a plain
  // 30.8.
  EXPECT_EQ(told, "70 30 70 30 30.799999237061 0 ");
  EXPECT_EQ(page->N("progExp").GetPercent(), 0);

  bar->SetTailEffect(3, 1, true);
  // The effect is taken to be the newest child of the bar, so this must be read right after
  // SetTailEffect, before anything else is added.
  const Node tail = page->N("progExp").As()->getChildren().back().get();
  bar->SetPercent(90);
  g.Advance(0.1);
  EXPECT_TRUE(tail.IsVisible());
  bar->SetPercent(50, false);  // stops the animation
  g.Advance(1);
  EXPECT_EQ(page->N("progExp").GetPercent(), 50);
  EXPECT_FALSE(tail.IsVisible());
  // Zero by zero is NaN, which compares false with everything; the bar has to end at 0 instead of
  // running on.
  bar->SetPercent(0.0f / 0.0f);
  g.Advance(1);
  EXPECT_EQ(bar->GetCurPercent(), 0);
}

TEST_F(SmallWidgets, AttributesAsTables) {
  // Stands in for the game's own formatting with plain names and numbers, so the expected texts
  // depend only on the views.
  g.Stub(RoleApi::FormatRoleAttrStr, [](const Value& attrs, bool) {
    Value rows = Value::NewTable();
    for (const Value& attr : attrs)
      rows.Push({{"type", attr["type"]},
                 {"type_r", attr["type"].Int() == 1 ? Value(2) : Value()},
                 {"type_str", "属性" + attr["type"].Str()},
                 {"value_str", attr["value"].Str()}});
    return rows;
  });
  auto attrs = [](std::initializer_list<std::pair<int, int>> list) {
    Value rows = Value::NewTable();
    for (auto [type, value] : list) rows.Push({{"type", type}, {"value", value}});
    return rows;
  };
  auto texts = [](AttrViewBase& view) {
    std::string all;
    // Visits the whole tree in the order of the children. Only a text's own flag is asked, so
    // texts below a hidden parent are still listed.
    std::function<void(XNode*)> read = [&](XNode* node) {
      if (auto* text = dynamic_cast<XTextWidget*>(node); text && text->isVisible())
        all += text->getString() + "|";
      for (const auto& child : node->getChildren()) read(child);
    };
    read(view.GetView());
    return all;
  };
  const Value now = attrs({{1, 120}, {3, 300}}), gain = attrs({{2, 50}});

  auto list = page->CreateAttrView1("phAttr");
  list->SetData(now, gain, Value::List({"更多"}));
  // This view pairs gains with rows by position: the 50 of attribute 2 stands beside attribute 1,
  // the first row.
  EXPECT_EQ(texts(*list), "属性1|120|50|属性3|300|更多|");
  auto columns = page->CreateAttrView1("layTop");
  columns->SetSpecialName({{3, "对天下所有首领的伤害加成"}});
  columns->SetData(now);
  g.Advance(1);
  // The long name has to fit into its column without running over the value next to it.
  EXPECT_EQ(FindIllegible(*columns->GetView()), std::vector<std::string>());
  EXPECT_EQ(texts(*columns), "属性1|120|对天下所有首领的伤害加成|300|");
  auto next = page->CreateAttrView("layTop");
  next->SetData(now, now);
  EXPECT_EQ(texts(*next), "属性1|120|属性3|300|");
  next->SetData(now, attrs({{1, 150}, {3, 300}}));
  // The other view pairs by type and shows the difference, 150 - 120 = 30. Attribute 3 is 300 in
  // both lists and gets no third text.
  EXPECT_EQ(texts(*next), "属性1|120|30|属性3|300|");
  // With true the second list holds the gains themselves, so 50 is shown as it is and not as 50 -
  // 300.
  next->SetData(now, attrs({{3, 50}}), true);
  EXPECT_EQ(texts(*next), "属性1|120|属性3|300|50|");
  next->SetData({}, gain);
  // An attribute that is only in the second list still gets a row, counted from 0.
  EXPECT_EQ(texts(*next), "属性2|0|50|");
  next->SetDefTitleText("没有属性");
  next->SetData({});
  EXPECT_EQ(texts(*next), "没有属性|");
}

TEST_F(SmallWidgets, TextsThatFollowTheTime) {
  page->TimerTxt("labTime", [](int tick) { return std::to_string(tick); });
  g.Advance(2.5);
  EXPECT_EQ(page->N("labTime").GetText(), "2");
  int calls = 0;
  auto* timer = page->TimerTxt("labTime", [&] { return "再" + std::to_string(++calls); });  // replaces it
  g.Advance(1.5);
  // The timer calls at its start and then once a second, so 1.5 seconds make two calls.
  EXPECT_EQ(page->N("labTime").GetText(), "再2");
  timer->StartTime(false);
  g.Advance(5);
  EXPECT_EQ(calls, 2);
}

TEST_F(SmallWidgets, CellsInGroups) {
  struct Line : BaseRender {
    void SetDistance(float length) { SetContentSize(length, 4); }
  };
  auto cells = page->CreateCellGroup<BaseRender>(2, "phCell");
  // The cell at index 1 takes its place from phPos2: placeholders count from 1, the vector from 0.
  EXPECT_EQ(cells[1]->GetView()->getPosition(), (Point{130, 140}));
  auto lines = page->CreateStarLine<Line>(cells, "phLine");
  ASSERT_EQ(lines.size(), 1u);
  // Halfway up the right edge of a line that is 50 long and 4 high. It meets the second cell only
  // if the line has both the right length and the right turn.
  const Point end = lines[0]->GetView()->convertToWorldSpace({50, 2});
  EXPECT_NEAR(end.x, 130, 0.01);
  EXPECT_NEAR(end.y, 140, 0.01);
  auto circle = page->CreateCircleCellGroup<BaseRender>("imgArrow", 100, 8, "phCell");
  // Eight cells stand 45 degrees apart, clockwise from the top: index 0 is 100 above imgArrow and
  // index 2 is 100 to its right.
  EXPECT_NEAR(circle[0]->GetView()->getPosition().y, 400, 0.01);
  EXPECT_NEAR(circle[2]->GetView()->getPosition().x, 400, 0.01);
  EXPECT_EQ(circle[7]->GetIndex(), 8);
}

TEST_F(SmallWidgets, OneMoneyBarForAllWindows) {
  g.Role(OBJ_ATTR::ACTOR_DIAMOND, 5000);
  g.Role(OBJ_ATTR::ACTOR_COIN_L, 15000);
  MoneyBar& bar = UiInstanceMgr::Instance->GetMoneyBar();
  std::string shown;
  auto set_visible = [&](bool visible) {
    bar.SetVisible(visible);
    shown += std::to_string(bar.GetView()->isVisible());
  };
  // The bar counts those who want it: after two calls with true the first false leaves it visible
  // and the second hides it. The false at the very start must not count below zero, or the true
  // after it would show nothing.
  for (bool visible : {false, true, true, false, false, true}) set_visible(visible);
  EXPECT_EQ(shown, "011101");
  EXPECT_EQ(bar.N("labZS").GetText(), "5000");
  EXPECT_EQ(bar.N("labCoin").GetText(), "1.5万");
  g.Role(OBJ_ATTR::ACTOR_BIND_DIAMOND, 1);
  // labZS is the sum of both kinds of diamonds, and it follows a change while the bar exists.
  EXPECT_EQ(bar.N("labZS").GetText(), "5001");
  bool asked = false;
  g.Stub(Chongzhi::GoToRechargeView, [&](bool, const std::string&, bool offers) { asked = !offers; });
  g.Click(bar.N("btnAddZS"));
  EXPECT_TRUE(asked);

  ChongzhiUseToken = true;  // one more currency, in two rows
  g.Role(OBJ_ATTR::ACTOR_TOKEN, 88888888);
  // A new bar is made because the shared one was built while the switch was still off.
  auto with_tokens = page->New<MoneyBar>();
  with_tokens->SetVisible(true);
  EXPECT_EQ(with_tokens->N("labToken").GetText(), "88888888");
  auto width = [&](const char* purse) { return with_tokens->N(purse).GetContentSize().width; };
  EXPECT_EQ(width("grpToken"), width("grpYB"));
  EXPECT_GT(width("grpToken"), width("grpCoin"));
  // The switch is global and outlives this test, so it has to be put back for the next ones.
  ChongzhiUseToken = false;
}

TEST_F(SmallWidgets, AnimationsComeBackToTheirPlace) {
  Node node = page->N("imgArrow");
  const Point home = node.GetPosition();
  int ended = 0;
  CommonAction::ShowShakeAction(node, {}, page->Tie([&] { ++ended; }));
  g.Advance(0.1);
  // Starts while the first shake has the node off its place. The node must still return to home,
  // and the first callback must never come, or ended would be 11.
  CommonAction::ShowShakeAction(node, {}, page->Tie([&] { ended += 10; }));
  g.Advance(0.1);
  EXPECT_NE(node.GetPosition(), home);
  g.Advance(0.5);
  EXPECT_EQ(node.GetPosition(), home);
  EXPECT_EQ(ended, 10);
  for (int i = 0; i < 3; ++i) {
    CommonAction::ShowMoveAction(node, {100, 0});
    g.Advance(1);
  }
  // A move leaves the node 50 to the right after one second. If each started from where the last
  // one stopped, three would add up to 150.
  EXPECT_NEAR(node.GetPosition().x, home.x + 50, 0.1);
}

TEST_F(SmallWidgets, GainsFlyToTheirPlace) {
  auto cell = page->CreateItemCell("phPos1");
  cell->SetData(1);
  // The flying icons share their parent with the page, and only their z order tells them apart.
  auto flying = [] {
    std::vector<Node> nodes;
    for (const auto& node : RenderUnit::Instance->GetUiNode()->getChildren())
      if (node->getLocalZOrder() == COMMON_CONSTS::ZORDER_SYSTEM_EFFECT) nodes.push_back(node);
    return nodes;
  };
  std::string told;
  auto say = [&](const char* word) { return page->Tie([&told, word] { told += word; }); };
  struct Knower : Feature {
    using Feature::FlyItem;
  };
  Knower::FlyItem(1, cell, say("item "));
  ASSERT_EQ(flying().size(), 1u);
  Node item = flying()[0];
  g.Advance(0.79);
  EXPECT_LT((item.GetPosition() - Point{100, 100}).Length(), 100);
  g.Advance(0.1);
  EXPECT_EQ(told, "item ");
  EXPECT_FALSE(flying().empty()) << "until the slot shows it";
  g.Advance(0.5);
  EXPECT_TRUE(flying().empty());
  // Without a target nothing flies, but the callback still comes, and before FlyItem returns.
  Knower::FlyItem(1, nullptr, say("at once "));
  EXPECT_EQ(told, "item at once ");

  // fast is over after 0.1 seconds, slow after 0.5 + 0.8 = 1.3. So one is left at 1.25 and none at
  // 1.35, and the callback comes once for both together.
  RenderUnit::FlyRecord fast{.x = 0, .y = 0, .time = 0.1f}, slow{.x = 0, .y = 0, .time = 0.8f, .delay = 0.5f};
  RenderUnit::flyToTarget({slow, fast}, RenderUnit::Fly_Target_Center, say("first "));
  g.Advance(1.25);
  EXPECT_EQ(flying().size(), 1u);
  g.Advance(0.1);
  RenderUnit::flyEffect(page->N("labTime"), page->N("imgArrow"), 43, 1, say("sparks "));
  RenderUnit::flyIconToBag(cell);
  g.Advance(1.25);
  EXPECT_EQ(flying().size(), 1u);
  g.Advance(0.1);
  EXPECT_TRUE(flying().empty());
  EXPECT_EQ(told, "item at once first sparks ");
}

TEST_F(SmallWidgets, ModelsAndTitles) {
  std::string asked;
  // Notes each picture that the model asks for, which shows when it loads and when it keeps what
  // it has.
  auto path = [&](int id, std::string_view action, int direction) -> ResPath::Anim {
    asked += std::to_string(id) + std::string(action) + std::to_string(direction) + " ";
    return ResPath::GetMonsterAnimPath(id, action, direction);
  };
  auto model = New<ModelAnimate>(path, page->N("layTop"), GameMath::DirLeft);
  model->Show(5);
  model->SetAnimStatus("run");
  model->Show(5);
  model->Show(6);
  model->TurnRight();
  model->Show(0);
  // Neither the new action nor showing 5 again loads anything: "run" is kept and first used for 6.
  // Turning loads the same model once more, and id 0 asks for nothing.
  EXPECT_EQ(asked, "5stand2 6run2 6run1 ");
  EXPECT_EQ(model->GetAnimNode()->getPosition(), (Point{200, 200}));

  auto title = New<Title>();
  std::string counts;
  for (int id : {12, 12, 13, 0}) {
    title->SetTitleId(id);
    counts += std::to_string(title->GetView()->getChildren().size());
  }
  // A new title takes the place of the old one instead of joining it, and id 0 leaves the view
  // empty and hidden.
  EXPECT_EQ(counts, "1110");
  EXPECT_FALSE(title->GetView()->isVisible());
}

}  // namespace
