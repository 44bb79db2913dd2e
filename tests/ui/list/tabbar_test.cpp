// Radio groups and strips of tabs, pressed by touches.
#include "core/util.h"
#include "engine/scene/presses.h"
#include "engine/scene/touch.h"
#include "tests/game.h"
#include "ui/list/scroll_tabbar.h"
#include "ui/render_unit.h"
#include "ui/xui.h"

namespace {

struct TabbarTest : testing::Test {
  Game g;
  Node top = RenderUnit::Instance->AddUi(XUI::CreateLayout(600, 300, 1200, 600));
  std::string told;
  // Shared by the strips as their callback, so told lists the indices in the order in which they
  // were chosen.
  std::function<void(int)> tell = [this](int index) { told += std::to_string(index) + " "; };
  std::string Told() { return std::exchange(told, ""); }

  template <class Strip>
  static std::string Pressed(const Strip& strip) {
    std::string pressed;
    // Tabs count from 1, and the null after the last one ends the loop.
    for (int i = 1; TabbarBtn* tab = strip.GetToggleButton(i); ++i)
      pressed += tab->isTogglePressed() ? "x" : "-";
    return pressed;
  }
  // Adds x and y because one of them is 0 in a strip that starts at 0, 0, so the same function
  // serves rows and columns. Hidden tabs are left out.
  static std::string Places(const Tabbar& strip) {
    std::vector<float> places;
    for (int i = 1; Node tab = strip.GetToggle(i); ++i)
      if (tab.IsVisible()) places.push_back(tab.GetPosition().x + tab.GetPosition().y);
    return Join(places, " ");
  }
};

TEST_F(TabbarTest, TellsWhichTabIsPressed) {
  auto tabs = New<Tabbar>();
  tabs->CreateWithNameList(top, 100, 300, tell, {"甲", "乙", "丙"});
  tabs->SetClickItemValidFunc([](int index) { return index != 3; });
  // The first tab is pressed from the start, but that isn't told, as the record below shows.
  EXPECT_EQ(Pressed(*tabs), "x--");
  g.Click(tabs->GetToggle(2));
  // The tab is pressed already, so this tells nothing. The click on tab 3 is refused by the
  // function above.
  g.Click(tabs->GetToggle(2));
  g.Click(tabs->GetToggle(3));
  EXPECT_EQ(Pressed(*tabs) + Told(), "-x-2 ");
  // Choosing by code isn't subject to that function. Index 9 doesn't exist and changes nothing.
  tabs->SelectIndex(3);
  tabs->SelectIndex(9);
  EXPECT_EQ(Pressed(*tabs) + Told(), "--x3 ");

  tabs->SetNameList({"子", "丑"});  // the pressed tab is removed
  // The strip falls back to its first tab and tells it. Without tabs, below, it tells 0.
  EXPECT_EQ(Pressed(*tabs) + Told(), "x-1 ");
  tabs->SetNameList({});
  EXPECT_EQ(Told(), "0 ");
  // A default of 0 means that new tabs come up with none pressed.
  tabs->SetDefaultIndex(0);
  tabs->SetNameList({"子", "丑", "寅"});
  EXPECT_EQ(Pressed(*tabs), "---");
  EXPECT_EQ(tabs->GetToggleButton(3)->GetText()->getString(), "寅");
}

TEST_F(TabbarTest, StandsInARowOrAColumn) {
  struct Tab : TabbarBtn {
    Size GetViewSize() override { return {100, 60}; }
  };
  auto tabs = New<Tabbar>();
  tabs->SetRender(ClassOf<Tab>());
  tabs->CreateWithNameList(top, 0, 0, nullptr, {"甲", "乙", "丙"}, true);
  // A column grows downwards: the first tab is at its own height, -60, and the next ones follow at
  // 60 + 8. When tab 2 is hidden, tab 3 moves up into its place.
  EXPECT_EQ(Places(*tabs), "-60 -128 -196");
  tabs->SetToggleVisible(2, false);
  EXPECT_EQ(Places(*tabs), "-60 -128");

  auto row = New<Tabbar>();
  row->SetRender(ClassOf<Tab>());
  row->CreateWithPathList(top, 0, 0, nullptr, {"a.png", "b.png", "c.png", "d.png"});
  row->SetSpaceInterval(30);
  // The step is the width plus the interval, 100 + 30.
  EXPECT_EQ(Places(*row), "0 130 260 390");
}

TEST_F(TabbarTest, ScrollsWithoutPressing) {
  auto tabs = New<ScrollTabbar>();
  Node scroll = top.Add(XUI::CreateScrollView(600, 300, 300, 60, ScrollDir::Horizontal));
  tabs->CreateWithNameList(scroll, 0, 0, tell, {"甲", "乙", "丙", "丁", "戊"});
  g.Advance(0.1);
  auto& router = Engine::Get<TouchRouter>();
  const Point there = scroll.As()->convertToWorldSpace({200, 30});
  Engine::Get<Presses>().Wait();
  router.Handle(XuiTouchEventType::Began, 0, there);
  // Drags to the left in several moves, starting on a tab. That must scroll the strip and not
  // count as a press when the finger lifts.
  for (float x : {20, 60, 120}) router.Handle(XuiTouchEventType::Moved, 0, there - Point{x, 0});
  router.Handle(XuiTouchEventType::Ended, 0, there - Point{120, 0});
  EXPECT_EQ(Told(), "");
  EXPECT_LT(scroll.As<XScrollView>()->getInnerPosition().x, -50);
  // Back to the start, so that the click on tab 2 meets it in view. A plain click must still work
  // after a drag.
  scroll.As<XScrollView>()->jumpToLeft();
  g.Click(tabs->GetToggle(2));
  EXPECT_EQ(Told(), "2 ");
}

TEST_F(TabbarTest, FollowsTheRecordsOfWindows) {
  ViewKey hot("Shop#Prop"), vip("Shop#ZS");
  // Written into the window's record before the strip is made. The strip takes the title from
  // there, and also whether the tab shows.
  vip->v_open_cond = "CondId1";
  hot->remind_group_name = "ShopTabbar";
  g.Cond("CondId1", false);
  auto page = New<Panel>();
  auto tabs = page->CreateTabbar(top, 100, 300, {hot, vip}, tell);
  EXPECT_EQ(tabs->GetToggleButton(2)->GetText()->getString(), "钻石");
  EXPECT_FALSE(tabs->GetToggleVisible(2));
  g.Cond("CondId1", true);
  g.Advance(0.1);
  EXPECT_TRUE(tabs->GetToggleVisible(2));

  struct Shop : Feature {
    void Init() override {
      Feature::Init();
      RegistRemind("ShopRemind", {"ShopTabbar"});
      RegisterCheckRemind([] { return true; }, "ShopRemind");
      // Comes after both registrations, since it runs the check and passes the result on to the
      // group. Tab 1 has a dot because its record names "ShopTabbar"; tab 2 names no group.
      DoRemind("ShopRemind");
    }
  };
  auto shop = New<Shop>();
  g.Advance(1);
  EXPECT_TRUE(tabs->GetToggle(1).HasRemindFlag());
  EXPECT_FALSE(tabs->GetToggle(2).HasRemindFlag());
}

TEST_F(TabbarTest, APressGoesToTheTabThatWasJustThere) {
  ViewKey hot("Shop#Prop"), vip("Shop#ZS");
  vip->v_open_cond = "CondId1";
  g.Cond("CondId1", true);
  auto page = New<Panel>();
  auto tabs = page->CreateTabbar(top, 100, 300, {vip, hot, hot, hot}, tell);
  g.Advance(1);
  // Drops what making the strip may have told.
  Told();
  g.Cond("CondId1", false);
  g.Advance(0.1);
  // With the first tab gone, tab 4 has just moved to where tab 3 was. A tap this soon is meant for
  // tab 3; a second later the same place counts as tab 4.
  g.Tap(tabs->GetToggle(4));
  EXPECT_EQ(Told(), "3 ");
  g.Advance(1);
  g.Click(tabs->GetToggle(4));
  EXPECT_EQ(Told(), "4 ");
}

TEST_F(TabbarTest, GroupsTogglesOfALayout) {
  std::vector<Node> toggles;
  for (float x : {100, 200}) toggles.push_back(top.Add(XUI::CreateToggleButton(x, 50, 50, 50, "a.png")));
  auto radio = New<RadioButton>();
  radio->SetSelectCallback(tell);
  radio->SetToggleList(toggles);
  g.Click(toggles[1]);
  // A refused toggle must not stay pressed either, although the touch itself reached it.
  radio->SetSelectValidFunc([](int) { return false; });
  g.Click(toggles[0]);
  EXPECT_EQ(Told(), "2 ");
  EXPECT_FALSE(toggles[0].As<XButton>()->isTogglePressed());
  radio->SetSelectValidFunc(nullptr);
  // The chosen toggle moves from 2 to 1 and stays chosen. Clicking it then tells nothing, so the
  // text below is just the index.
  radio->DelToggle(1);
  g.Click(toggles[1]);
  EXPECT_EQ(Told() + std::to_string(radio->GetSelectIndex()), "1");
}

}  // namespace
