// Star rows, scrolling texts, the light of lotteries, doors.
#include "core/status.h"
#include "game/tip/api.h"
#include "tests/game.h"
#include "ui/item/item_cell.h"
#include "ui/render_unit.h"
#include "ui/widget/horse_lamp.h"
#include "ui/widget/roll_txt_view.h"
#include "ui/widget/small_door.h"
#include "ui/widget/star_view.h"
#include "ui/xui.h"

namespace {

struct WidgetTest : testing::Test {
  Game g;
  Node root = RenderUnit::Instance->AddUi(XUI::CreateLayout(400, 300, 400, 300));
  Placeholder At(float width = 200) { return {.x = 200, .y = 150, .w = width, .h = 30, .parent = root}; }
};

// The stars of a row: * is lit, 2 in the second colour, h half, - off.
std::string Row(const StarRow& stars) {
  std::string row;
  // Goes by the images in the order of the children and passes over what isn't visible.
  for (const auto& child : stars.GetView().As()->getChildren()) {
    auto* image = dynamic_cast<XImage*>(child.get());
    const std::string path = image ? image->getPath() : "";
    if (!image || !image->isVisible()) continue;
    row += path.ends_with("star_slot.png") ? "-"
           : path.ends_with("star_6.png")  ? "2"
           : path.ends_with("half.png")    ? "h"
                                           : "*";
  }
  return row;
}

TEST_F(WidgetTest, StarsShowTheCount) {
  auto stars = New<StarView>(At(), 5);
  // The half star is a child after the slots, so 3.5 reads as ***--h, and 12 stops at 5 stars.
  const std::pair<double, const char*> cases[] = {{0, "-----"}, {3, "***--"}, {3.5, "***--h"}, {12, "*****"}};
  for (auto [count, row] : cases) {
    stars->SetStarCount(count);
    EXPECT_EQ(Row(*stars), row) << count;
  }
  stars->SetEmptyRes("");
  stars->SetStarCount(2);
  EXPECT_EQ(Row(*stars), "**");

  auto colors = New<StarView2>(At(), 5);
  // From the sixth on, stars are lit again in the second colour: 7 is 5 and 2 more, 22***; 11
  // stops at 10.
  const std::pair<int, const char*> layers[] = {
      {0, "-----"}, {3, "***--"}, {5, "*****"}, {7, "22***"}, {11, "22222"}};
  for (auto [count, row] : layers) {
    colors->SetStarCount(count);
    EXPECT_EQ(Row(*colors), row) << count;
  }
}

TEST_F(WidgetTest, ALongTextMovesToAndFro) {
  auto text = New<RollTxtView>(At(60));
  text->SetText("短");
  // Taken once, so the widget has to keep this node when its text changes.
  auto& rich = *text->GetView().As()->getChildren()[0]->getChildren()[0];
  g.Advance(1);
  EXPECT_EQ(rich.getPosition().x, 0);
  text->SetText("这一行文字比它的地方长得多");
  g.Advance(3);
  const float end = rich.getPosition().x;
  EXPECT_LT(end, -50);
  g.Advance(3);
  // The text is on its way back: with end at -60, it has to be right of -30.
  EXPECT_GT(rich.getPosition().x, end / 2);

  int shown = 0;
  g.Stub(TipApi::OpenItem, [&](const ItemPtr& item, EquipTip::FromView) { shown = int(item->item_id); });
  text->SetItem({{"type", 0}, {"id", 276}, {"count", 5}});
  text->GetView().Click();
  EXPECT_EQ(shown, 276);
}

TEST_F(WidgetTest, ALongTextOfALabelMovesToAndFro) {
  const Node label = root.Add(XUI::CreateText(100, 100, 60, 24, HA_LEFT, "")).SetAnchorPoint(0, 1);
  auto show = [&](const char* text) {
    // Called again with the same text, it must go on from where it is and not start from the
    // beginning.
    RollText(label.SetText(text));
    g.Advance(1);
    return label.As()->convertToWorldSpace({0, 0}).x;
  };
  const float home = show("短");
  const float moved = show("这一行文字比它的地方长得多");
  EXPECT_LT(moved, home);
  EXPECT_LT(show("这一行文字比它的地方长得多"), moved) << "it goes on";
  EXPECT_EQ(show("短"), home);
}

TEST_F(WidgetTest, TheLightStopsAtThePrize) {
  std::vector<Node> cells;
  for (int i = 0; i < 10; ++i) cells.push_back(root.Add(XUI::CreateLayout(float(i), 0, 10, 10)));
  int won = 0;
  auto lamp = New<HorseLamp>(
      root, cells, [&](int cell) { won = cell; }, HorseLamp::InOrder);
  lamp->StartRun(3);
  g.Advance(1.3);
  // The run takes between 1.3 and 1.6 seconds, and the prize is told only at its end.
  EXPECT_EQ(won, 0);
  g.Advance(0.3);
  EXPECT_EQ(won, 3);
  EXPECT_FALSE(lamp->IsRunning());
  auto random = New<HorseLamp>(root, cells, [&](int cell) { won = cell; });
  random->StartRun(7);
  g.Advance(1.1);
  // Still the prize of the first lamp: this one has not arrived.
  EXPECT_EQ(won, 3);
  random->Stop();
  g.Advance(2);
  EXPECT_EQ(won, 3) << "it was stopped";
  // With true there is no run and the callback comes at once.
  random->StartRun(5, true);
  EXPECT_EQ(won, 5);
  // least is a time at which the light must still be running; 5 seconds later it must have
  // arrived.
  for (const auto& [way, least] : {std::pair(HorseLamp::Trail, 1.6), std::pair(HorseLamp::LongTrail, 3.3)}) {
    won = 0;
    auto race = New<HorseLamp>(
        root, cells, [&](int cell) { won = cell; }, way);
    race->StartRun(4);
    g.Advance(least);
    EXPECT_EQ(won, 0) << way;
    g.Advance(5);
    EXPECT_EQ(won, 4) << way;
  }
  auto slow = New<HorseLamp>(
      root, cells, [&](int cell) { won = cell; }, HorseLamp::LongTrail);
  slow->StartRun(5);
  for (int frame = 0; frame < 60; ++frame) {
    // NowTime gets 0.15 seconds a frame on top of g's step, so 60 frames cover 9 seconds and more.
    // The run has to go by time and not by frames.
    Status::NowTime += 0.15;
    g.Advance(0.01);
  }
  EXPECT_EQ(won, 5) << "on a slow machine, too";
}

TEST_F(WidgetTest, DoorsOpenOnce) {
  auto door = New<SmallDoor>(Point{200, 150}, Size{400, 300});
  // Opening a door that is not there does nothing.
  door->Open();
  EXPECT_FALSE(door->IsShown());
  door->Close(root);
  EXPECT_TRUE(door->IsShown());
  door->Open();
  // Opening takes a moment; then the door can be closed again.
  g.Advance(1);
  EXPECT_FALSE(door->IsShown());
  door->Close(root);
  EXPECT_TRUE(door->IsShown());
}

}  // namespace
