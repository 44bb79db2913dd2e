// Small controls and the drop-down list, pressed by touches.
#include "engine/scene/touch.h"
#include "tests/game.h"
#include "ui/list/combo_box.h"
#include "ui/list/small_controls.h"
#include "ui/render_unit.h"
#include "ui/xui.h"

namespace {

struct ControlsTest : testing::Test {
  Game g;
  Node top = RenderUnit::Instance->AddUi(XUI::CreateLayout(600, 300, 1200, 600));
  std::string told;
  std::string Told() { return std::exchange(told, ""); }
};

TEST_F(ControlsTest, CheckBoxAsksBeforeItChanges) {
  auto box = New<CheckBoxView>(300.f, 300.f, top);
  box->SetString("自动拾取");
  box->SetCallBack([&](bool on) { told += on ? "on " : "off "; });
  auto press = [&](size_t part) {
    g.Click(Node(box->GetView()->getChildren()[part]));
    g.Advance(0.3);
  };
  constexpr size_t kBox = 0, kLabel = 1;
  press(kBox);
  press(kLabel);
  press(kLabel);
  box->SetCheckCallBack([](bool on) { return on; });
  press(kBox);
  EXPECT_EQ(Told(), "on off on ");
  EXPECT_TRUE(box->GetSelect());
}

TEST_F(ControlsTest, SwitchTurnsOver) {
  auto turn = New<SlideSwitchView>(300.f, 300.f, top);
  turn->SetCallBack([&] { told += turn->isLeft() ? "left " : "right "; });
  for (int i = 0; i < 2; ++i, g.Advance(0.3)) g.Click(Node(turn->GetView()->getChildren()[0]));
  EXPECT_EQ(Told(), "right left ");
}

TEST_F(ControlsTest, ArrowsScrollByWholeViews) {
  Node scroll = top.Add(XUI::CreateScrollView(300, 300, 400, 100, ScrollDir::Horizontal));
  Node left = top.Add(XUI::CreateButton(50, 300, 0, 0, "a.png")),
       right = top.Add(XUI::CreateButton(550, 300, 0, 0, "a.png"));
  scroll.As<XScrollView>()->setInnerSize(1000, 100);
  auto arrows = New<ScrollView>();
  arrows->SetScrollView(scroll, left, right, 4, 10);
  auto press = [&](Node button) {
    button.Click();
    g.Advance(0.5);
    told += std::to_string(int(-scroll.As<XScrollView>()->getInnerPosition().x)) +
            (left.IsVisible() ? "<" : "") + (right.IsVisible() ? "> " : " ");
  };
  press({});
  press(right);
  press(right);
  press(left);
  EXPECT_EQ(Told(), "0> 408<> 600< 192<> ");
  arrows->SetTotalNum(3);
  EXPECT_FALSE(left.IsVisible() || right.IsVisible());
}

// Which draws its entries as they come into view.
TEST_F(ControlsTest, ArrowsLeaveAListItsOwnWork) {
  Node left = top.Add(XUI::CreateButton(50, 300, 0, 0, "a.png")),
       right = top.Add(XUI::CreateButton(550, 300, 0, 0, "a.png"));
  auto list = New<ListView>();
  top.Add(list->CreateView({.x = 300,
                            .y = 300,
                            .width = 400,
                            .height = 100,
                            .direction = ScrollDir::Horizontal,
                            .itemRender = ClassOf<BaseRender>(),
                            .ui_config = {{"w", 100}, {"h", 100}}}));
  auto arrows = New<ScrollView>();
  arrows->SetScrollView(list->GetView(), left, right, 4, 30);
  list->SetDataList(std::vector<int>(30, 1));
  g.Advance(0.1);
  EXPECT_FALSE(list->GetItemAt(16)->IsUiCreated());
  for (int i = 0; i < 3; ++i, g.Advance(0.5)) right.Click();
  EXPECT_TRUE(list->GetItemAt(16)->IsUiCreated());
  EXPECT_TRUE(left.IsVisible());
}

TEST_F(ControlsTest, DropDownListTellsWhatIsChosen) {
  auto combo = New<ComboBox>();
  auto open = [&](int count, std::optional<Point> at) {
    Value entries = Value::NewTable();
    for (int i = 1; i <= count; ++i) entries.Push({{"label", std::to_string(i) + "级"}, {"value", i * 10}});
    combo->SetDataAndOpen(
        entries,
        [this](int index, const Value& entry) {
          told += std::to_string(index) + "=" + entry["value"].Str() + " ";
        },
        at);
    g.Advance(0.1);
  };
  auto box = [&] { return Node(combo->GetRootNode()); };
  auto press = [&](int row) { g.Click(g.Row(box().As()->getChildren()[1], row)); };
  open(3, Point{500, 100});
  EXPECT_EQ(box().GetPosition(), (Point{500, 100}));
  EXPECT_EQ(box().GetContentSize().height, 185);
  press(2);
  EXPECT_FALSE(combo->IsOpen());
  combo->desSetData = false;
  open(3, Point{500, 100});
  open(10, Point{500, 600});  // doesn't fit above the point
  EXPECT_EQ(box().GetPosition(), (Point{500, (768 - 430) / 2.f}));
  press(10);
  EXPECT_EQ(Told(), "2=20 1=10 ");

  open(3, {});
  auto& router = Engine::Get<TouchRouter>();
  router.Handle(XuiTouchEventType::Began, 0, {10, 10});
  router.Handle(XuiTouchEventType::Ended, 0, {10, 10});
  EXPECT_FALSE(combo->IsOpen());
  EXPECT_EQ(Told(), "");
}

}  // namespace
