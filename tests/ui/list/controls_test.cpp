// The switch and the drop-down list, pressed by touches.
#include "engine/scene/touch.h"
#include "tests/game.h"
#include "ui/list/combo_box.h"
#include "ui/list/slide_switch.h"
#include "ui/render_unit.h"
#include "ui/xui.h"

namespace {

struct ControlsTest : testing::Test {
  Game g;
  Node top = RenderUnit::Instance->AddUi(XUI::CreateLayout(600, 300, 1200, 600));
  std::string told;
  std::string Told() { return std::exchange(told, ""); }
};

TEST_F(ControlsTest, SwitchTurnsOver) {
  // The switch starts on the left, as the first touch reports "right".
  auto turn = New<SlideSwitchView>(300.f, 300.f, top);
  turn->SetCallBack([&] { told += turn->isLeft() ? "left " : "right "; });
  // The pause is part of the loop's step, so one turn is over before the next touch.
  for (int i = 0; i < 2; ++i, g.Advance(0.3)) g.Click(Node(turn->GetView()->getChildren()[0]));
  EXPECT_EQ(Told(), "right left ");
}

TEST_F(ControlsTest, DropDownListReportsTheChosenEntry) {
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
  // A row adds 35 to a fixed 80: 3 * 35 + 80 = 185, and ten rows make 430.
  EXPECT_EQ(box().GetContentSize().height, 185);
  press(2);
  EXPECT_FALSE(combo->IsOpen());
  combo->desSetData = false;
  open(3, Point{500, 100});
  // Opens while the list of three is still open and replaces it. From 600 it would reach 1030,
  // beyond the screen's 768, so it is centred vertically and keeps its x.
  open(10, Point{500, 600});  // doesn't fit above the point
  EXPECT_EQ(box().GetPosition(), (Point{500, (768 - 430) / 2.f}));
  // With desSetData off, the last of the ten rows reports entry 1.
  press(10);
  EXPECT_EQ(Told(), "2=20 1=10 ");

  // Without a point the list chooses its own place. A touch outside it, here at the corner, closes
  // it and reports nothing.
  open(3, {});
  auto& router = Engine::Get<TouchRouter>();
  router.Handle(XuiTouchEventType::Began, 0, {10, 10});
  router.Handle(XuiTouchEventType::Ended, 0, {10, 10});
  EXPECT_FALSE(combo->IsOpen());
  EXPECT_EQ(Told(), "");
}

}  // namespace
