// Windows with tabs, pressed and closed as players do.
#include "game/mainui/api.h"
#include "tests/game.h"
#include "tests/ui/sample_data.h"
#include "ui/render_unit.h"
#include "ui/runtime/game_cond_mgr.h"
#include "ui/view_manager.h"
#include "ui/widget/ui_instance_mgr.h"
#include "ui/window/act_window.h"
#include "ui/window/navigation_bar.h"
#include "ui/window/sub_act_view.h"
#include "ui/window/sub_tab_view.h"

namespace {

struct TestPage : SubView {
  void InitSkin() override { config_tab = {{"pages_ui_cfg", 1}}; }
};
VIEW("test/tabs/page", TestPage);

// left is a plain field, so a test can set the remaining time by hand; it does not run down by
// itself.
struct TestActPage : SubActView {
  double left = 3725;
  int asked = 0;
  void InitSkin() override { config_tab = {{"pages_ui_cfg", 2}}; }
  double GetLastTime() const override { return left; }
};
VIEW("test/tabs/act_page", TestActPage);

// A page that has tabs of its own: it is the second tab of the window and holds two inner pages.
struct TestTabPage : SubTabView {
  void InitTabbarData() override { InitPagesDef({"Boss#WildBoss#Gold", "Boss#WildBoss#Wild"}); }
  using SubTabView::tabbar;
};
VIEW("test/tabs/tab_page", TestTabPage);

// The using lines only open protected members to the tests; the window behaves like its base class
// with three pages.
struct TestBoss : BigWindow {
  void InitTabbarData() override { InitPagesDef({"Boss#VIPBoss", "Boss#WildBoss", "Boss#XianYu"}); }
  using BigWindow::condType;
  using BigWindow::config_tab;
  using BigWindow::HideMidSkin;
  using BigWindow::InsertSkinTo;
  using BigWindow::showMoneyBar;
  using BigWindow::tabbar;
  using BigWindow::UpdateTabbarVisible;
};
VIEW("test/tabs/boss", TestBoss);

struct TabbedWindow : testing::Test {
  Game g;
  ViewDef *boss = ViewKey("Boss"), *vip = ViewKey("Boss#VIPBoss"), *wild = ViewKey("Boss#WildBoss"),
          *land = ViewKey("Boss#XianYu"), *gold = ViewKey("Boss#WildBoss#Gold");
  // The sample tree of windows comes first, then the small views are bound to its entries. Two
  // page classes serve several entries, so a test tells pages apart by their ViewDef and not by
  // their class.
  TabbedWindow() {
    AddSampleData();
    for (auto [view, def] : {std::pair("boss", "Boss"),
                             {"page", "Boss#VIPBoss"},
                             {"tab_page", "Boss#WildBoss"},
                             {"page", "Boss#XianYu"},
                             {"act_page", "Boss#WildBoss#Gold"},
                             {"act_page", "Boss#WildBoss#Wild"}})
      Feature::AddRequire(std::string("test/tabs/") + view, def);
  }
  // Needs the window's object, so a test must open Boss or call GetViewOnRequireList before. The
  // cast holds only while Boss is bound to TestBoss.
  TestBoss& Window() { return static_cast<TestBoss&>(*boss->view_obj); }
  // Tabs from the top: "[a]" is marked, "-" is hidden.
  std::string Tabs() {
    // Tabs count from 1. A hidden tab gives "-" even if it is pressed, so a string such as
    // "-[野外首领]仙域" shows the choice and the gaps at once.
    std::string shown;
    for (int i = 1; i <= Window().tabbar->GetCount(); ++i) {
      const std::string name = Window().tabbar->GetToggleButton(i)->GetText()->getString();
      shown += !Window().tabbar->GetToggleVisible(i)                    ? "-"
               : Window().tabbar->GetToggleButton(i)->isTogglePressed() ? "[" + name + "]"
                                                                        : name;
    }
    return shown;
  }
};

TEST_F(TabbedWindow, ShowsThePageOfTheChosenTab) {
  g.Open("Boss");
  EXPECT_EQ(Tabs(), "[贵宾首领]野外首领仙域");
  EXPECT_TRUE(vip->open);
  g.Click(ViewManager::Instance->GetUiNode(boss, "tabbar3"));
  EXPECT_EQ(Tabs(), "贵宾首领野外首领[仙域]");
  EXPECT_TRUE(land->open && !vip->open);

  g.Click("btn_close_window");
  EXPECT_FALSE(boss->open);
  // Opening a page by its name opens the window around it and marks its tab. As the page has tabs
  // itself, its first inner page opens too.
  g.Open("Boss#WildBoss");
  EXPECT_EQ(Tabs(), "贵宾首领[野外首领]仙域");
  EXPECT_TRUE(gold->open && !vip->open);  // the first inner page
}

TEST_F(TabbedWindow, FollowsConditions) {
  // Only the second tab has no condition here, so it is the one left to turn to when the first is
  // hidden. The window may follow CondId4 because some of its tabs have conditions.
  vip->v_open_cond = "CondId1";
  land->v_open_cond = "CondId2";
  boss->v_open_cond = "CondId4";
  g.Cond("CondId1", true);
  g.Cond("CondId2", false);
  g.Cond("CondId4", true);
  g.Open("Boss");
  EXPECT_EQ(Tabs(), "[贵宾首领]野外首领-");
  g.Cond("CondId2", true);
  g.Cond("CondId1", false);
  // Changes of conditions are not taken up at once but a moment later, hence the short advance
  // after each of them.
  g.Advance(0.1);
  EXPECT_EQ(Tabs(), "-[野外首领]仙域");
  EXPECT_TRUE(wild->open);
  g.Cond("CondId4", false);
  g.Advance(0.1);
  EXPECT_FALSE(boss->open);
  g.Cond("CondId1", true);  // nothing opens by itself
  g.Advance(0.1);
  EXPECT_FALSE(boss->open);
}

// Only windows without tabs, or with a tab that has a condition, follow their own one.
TEST_F(TabbedWindow, StaysOpenIfNoTabHasACondition) {
  for (ViewDef* page : {vip, wild, land}) page->v_open_cond = "";
  boss->v_open_cond = "CondId4";
  g.Cond("CondId4", true);
  g.Open("Boss");
  g.Cond("CondId4", false);
  g.Advance(1);
  EXPECT_TRUE(boss->open);
}

TEST_F(TabbedWindow, KeepsTabsThatAreToStay) {
  // Both tabs fail the same condition. The third has its own condType of 1 and is hidden, while
  // the first has none and takes the 2 of the window, which keeps it visible. It is still not
  // chosen at opening, because its condition fails.
  vip->v_open_cond = land->v_open_cond = "CondId1";
  land->condType = 1;
  g.Cond("CondId1", false);
  // Makes the window's object without opening it, so that condType can be set before the tabs are
  // worked out.
  ViewManager::Instance->GetViewOnRequireList(boss);
  Window().condType = 2;
  g.Open("Boss");
  EXPECT_EQ(Tabs(), "贵宾首领[野外首领]-");
  Window().condType = 1;
  // Setting the field tells nobody, so the tabs have to be worked out again by hand.
  Window().UpdateTabbarVisible();
  EXPECT_EQ(Tabs(), "-[野外首领]-");
}

TEST_F(TabbedWindow, FliesToItsButton) {
  auto icon = XLayout::create(80, 80);
  g.Stub(Mainui::HasView, true);
  // The stub hands out a plain pointer, and icon keeps the node alive until the test ends.
  g.Stub(Mainui::GetVisibleIcon, [&](const std::string&) { return icon.get(); });
  g.Open("Boss");
  XNode* root = Window().GetRootNode();
  const Point there = root->getPosition();
  Window().CloseHelper();
  g.Advance(0.2);
  // A second press during the flight must not begin it anew: the window is still open after 0.2
  // seconds, so the flight takes longer than that, and one started again now would not be over at
  // 0.4.
  Window().CloseHelper();
  EXPECT_TRUE(boss->open && root->getScaleX() < 1);
  g.Advance(0.2);
  EXPECT_FALSE(boss->open);

  g.Open("Boss");
  // The flight has moved and shrunk the root, which is used again, so opening has to undo both.
  EXPECT_EQ(root->getPosition(), there);
  Window().CloseHelper();
  g.Advance(0.1);
  Feature::CloseViewByDef("Boss");
  g.Open("Boss");  // before it has arrived
  // Long enough for the old flight to have ended. If its end still closed the window or went on
  // moving it, this would show.
  g.Advance(1);
  EXPECT_TRUE(boss->open && root->getScaleX() == 1 && root->getPosition() == there);
  Window().CloseHelper();
  g.Advance(0.1);
  g.Open("Boss");  // the same, without having been closed
  g.Advance(1);
  EXPECT_TRUE(boss->open && root->getScaleX() == 1 && root->getPosition() == there);
}

// The window stays hidden until all of it is loaded, and then takes presses at once.
TEST_F(TabbedWindow, AppearsWhole) {
  XNode* money = UiInstanceMgr::Instance->GetMoneyBar().GetView();
  ViewManager::Instance->GetViewOnRequireList(boss);
  Window().showMoneyBar = true;
  // Returns while the window is still loading, which lets the loop below look at the frames in
  // between.
  Feature::OpenViewByDef("Boss");
  auto* screen = static_cast<XLayout*>(Window().GetRealRootNode());
  auto shows = [&](const char* node) { return Window().Has(node) && Window().N(node).As()->isShown(); };
  // A dark background with an opacity of 0 is not seen, so both values are needed.
  auto is_dark = [&] { return screen->getOpacity() && screen->getBackGroundColorOpacity() == 180; };
  auto& router = Engine::Get<TouchRouter>();
  int frames = 0;
  // Until the close button shows, nothing else may show either: not the frame, the money bar or
  // the dark background. The presses in the corner must not disturb the loading. The limit of 1000
  // frames, 20 seconds, ends the loop if the window never comes.
  for (; !shows("btn_close_window") && frames < 1000; ++frames) {
    ASSERT_FALSE(shows("imgFrame") || money->isVisible() || is_dark());
    router.Handle(XuiTouchEventType::Began, 0, {5, 5});  // as the second half of a double click
    router.Handle(XuiTouchEventType::Ended, 0, {5, 5});
    g.Advance(0.02);
  }
  // Had it all been there in the first frame, the loop would have checked nothing.
  EXPECT_GT(frames, 1);
  EXPECT_TRUE(shows("imgFrame") && money->isVisible() && is_dark());
  EXPECT_TRUE(Window().GetRootNode()->getChildByTag(9527));
  g.Click(Window().N("btn_close_window"));
  EXPECT_FALSE(boss->open);
}

TEST_F(TabbedWindow, StandsInTheMiddle) {
  auto middle = [&] {
    // Takes the middle of the frame's lower edge on the screen, so 0 means centred and a negative
    // number means to the left.
    const XNode& frame = *Window().N("imgFrame").As();
    return frame.convertToWorldSpace({frame.getContentSize().width / 2, 0}).x - GlobalData::screen_w / 2;
  };
  g.Open("Boss");
  // Frame and tabs are centred together, which moves the frame 55 to the left.
  EXPECT_EQ(middle(), -55);  // with its tabs
  Feature::CloseViewByDef("Boss");
  // Done while the window is closed, since its place is worked out when it opens.
  Window().tabbar->SetVisible(false);
  g.Open("Boss");
  EXPECT_EQ(middle(), 0);
  Feature::CloseViewByDef("Boss");
  Window().SetRootNodeOffPos({30, 0});
  g.Open("Boss");
  // An offset set by hand replaces the centring: had the window still centred itself, this would
  // be 0 as before.
  EXPECT_EQ(middle(), -5);  // where it was put
}

struct TestHalfBuilt : BigWindow {
  void InitTabbarData() override { InitPagesDef({"Boss#VIPBoss", "Boss#Nowhere", "Boss#XianYu"}); }
  using BigWindow::tabbar;
};
VIEW("test/tabs/half_built", TestHalfBuilt);

TEST_F(TabbedWindow, LeavesOutPagesThatAreNotBuilt) {
  Feature::AddRequire("test/tabs/half_built", "Boss");
  // No view is registered under this name, so the page is known to the tree but cannot be built.
  // It is left out silently, while Boss#Nowhere, which the tree lacks, is reported as an error.
  // Only the third page gets a tab and opens.
  Feature::AddRequire("test/tabs/one_day", "Boss#VIPBoss");
  g.Open("Boss");
  EXPECT_EQ(static_cast<TestHalfBuilt&>(*boss->view_obj).tabbar->GetCount(), 1);
  EXPECT_TRUE(land->open);
  EXPECT_EQ(g.Faults(), "[Error] the tree of windows has no\tBoss#Nowhere\n");
}

TEST_F(TabbedWindow, IgnoresAPageThatWasLeftBeforeItWasLoaded) {
  wild->title = "js_title";
  g.Open("Boss#VIPBoss");
  Feature::OpenViewByDef("Boss#WildBoss");
  // Asked for in the same frame, so the page before it is left while it is still loading.
  Feature::OpenViewByDef("Boss#XianYu");
  g.Advance(1);
  auto& page = static_cast<TestTabPage&>(*wild->view_obj);
  // The page did finish loading, otherwise the checks after this would prove nothing. Its strip of
  // tabs must stay hidden and its title must not replace the window's.
  ASSERT_TRUE(page.tabbar);
  EXPECT_FALSE(page.tabbar->GetView()->isVisible());
  auto* title = dynamic_cast<XImage*>(Window().GetRootNode()->getChildByTag(9527));
  EXPECT_EQ(title->getPath(), "res/xui/ui_title/首领.png");
  g.Open("Boss#WildBoss");
  EXPECT_TRUE(page.tabbar->GetView()->isVisible());
}

TEST_F(TabbedWindow, ShowsTheMoneyBar) {
  XNode* money = UiInstanceMgr::Instance->GetMoneyBar().GetView();
  ViewManager::Instance->GetViewOnRequireList(boss);
  Window().showMoneyBar = true;
  // Closes the window once in the ordinary way and once by Release. The shared bar counts those
  // who show it, so each way has to give back exactly what the opening took, or the bar would stay
  // visible.
  for (int i = 0; i < 2; ++i) {
    g.Open("Boss");
    EXPECT_TRUE(money->isVisible());
    i == 0 ? Feature::CloseViewByDef("Boss") : Window().Release();
    EXPECT_FALSE(money->isVisible());
  }
}

TEST_F(TabbedWindow, HasTheTitleOfItsPage) {
  auto title = [&] { return Window().GetRootNode()->getChildByTag(9527); };
  auto picture = [&] { return dynamic_cast<XImage*>(title())->getPath(); };
  // Only the third page has a title of its own. The window's title must come back when that page
  // is left.
  land->top_title = "js_title";
  g.Open("Boss");
  EXPECT_EQ(picture(), "res/xui/ui_title/首领.png");
  g.Open("Boss#XianYu");
  EXPECT_EQ(picture(), "res/xui/ui_title/js_title.png");
  g.Open("Boss#VIPBoss");
  EXPECT_EQ(picture(), "res/xui/ui_title/首领.png");
}

TEST_F(TabbedWindow, HoldsPagesWithTabs) {
  g.Open("Boss#WildBoss#Wild");
  auto& page = static_cast<TestTabPage&>(*wild->view_obj);
  EXPECT_EQ(page.tabbar->GetCurSelectIndex(), 2);
  // 3725 seconds are 3600 + 2 * 60 + 5.
  EXPECT_EQ(g.Text("richTime"), "活动时间：1小时2分5秒");
  auto& event = static_cast<TestActPage&>(*ViewManager::GetView("Boss#WildBoss#Wild"));
  event.left -= 1;
  g.Advance(1);
  EXPECT_EQ(g.Text("richTime"), "活动时间：1小时2分4秒");

  // The strip of inner tabs belongs to the second page and has to go and come with it.
  Node strip = page.tabbar->GetView();
  g.Open("Boss#VIPBoss");
  EXPECT_FALSE(strip.IsVisible());
  g.Open("Boss#WildBoss");
  EXPECT_TRUE(strip.IsVisible() && gold->open);

  // With its condition failing, the first inner page is passed over for the second, and the player
  // is not told that anything is closed.
  gold->v_open_cond = "CondId1";  // then the first page is another
  g.Cond("CondId1", false);
  Feature::CloseViewByDef("Boss");
  g.Open("Boss#WildBoss");
  EXPECT_TRUE(ViewKey("Boss#WildBoss#Wild")->open);
  EXPECT_EQ(g.Notices(), "");
  // Makes the first inner page available again, so that the last check on gold is not met merely
  // by its condition.
  gold->v_open_cond = "";

  Window().Release();
  Feature::OpenViewByDef("Boss#WildBoss");
  // The close has to win over the loading still under way: a second later neither the window nor
  // its inner page may have opened.
  Feature::CloseViewByDef("Boss");  // before its nodes are there
  g.Advance(1);
  EXPECT_FALSE(boss->open || gold->open);
}

TEST_F(TabbedWindow, TakesLayoutsIntoItsFrame) {
  ViewManager::Instance->GetViewOnRequireList(boss);
  Window().HideMidSkin();
  Window().InsertSkinTo({"pages_ui_cfg", 1});
  Window().InsertSkinTo({"pages_ui_cfg", 2}, 1);
  std::string parts;
  for (auto& skin : Window().config_tab) parts += skin.layout + std::to_string(skin.number) + " ";
  // HideMidSkin has taken out number 2 of the frame's three layouts. Without a position a layout
  // goes between the two that are left; positions count from 1, so the other one comes first of
  // all.
  EXPECT_EQ(parts, "pages_ui_cfg2 common_win2_cfg1 pages_ui_cfg1 common_win2_cfg3 ");
}

// Has one tab for each child of its entry in the tree and opens with the last one. OnTabChange
// only notes the index, so no page is needed for the tabs.
struct TestEvents : ActWindow {
  void InitTabbarData() override {
    // The tree goes on owning the entries; the group only points to them.
    for (auto& def : view_def->child_group) tabbar_group.push_back(def.get());
    tabbarOnScroll = true;
    SetAddBtn(true);
  }
  int GetDefaultSelect() override { return int(tabbar_group.size()); }
  void OnTabChange(int index) override { chosen = index; }
  using ActWindow::tabbar;
  using ActWindow::tabbarScroll;
  int chosen = 0;
};
VIEW("test/tabs/events", TestEvents);

TEST_F(TabbedWindow, ScrollsToTheChosenTab) {
  // Otherwise tabs with failing conditions would be hidden, and the strip could be too short to
  // scroll.
  GameCondMgr::Instance->IgnoreCond = true;
  Feature::AddRequire("test/tabs/events", "OpenServer");
  g.Open("OpenServer");
  auto& window = static_cast<TestEvents&>(*ViewManager::GetView("OpenServer"));
  const int last = window.tabbar->GetCount();
  EXPECT_EQ(window.chosen, last);
  EXPECT_EQ(window.tabbarScroll->getInnerPosition().y, 0);  // its bottom
  // Leaves the chosen tab out of sight, so that the press on the button has something to do.
  window.tabbarScroll->jumpToTop();
  g.Advance(0.1);
  g.Press(Node(window.GetRootNode())["btnMoreTabs"]);
  EXPECT_EQ(window.tabbarScroll->getInnerPosition().y, 0);
  // Hiding a tab lays the strip out again, which must not make it jump.
  window.tabbar->SetToggleVisible(1, false);
  EXPECT_EQ(window.tabbarScroll->getInnerPosition().y, 0);
  g.Click(window.tabbar->GetToggle(last - 1));
  EXPECT_EQ(window.chosen, last - 1);
}

TEST_F(TabbedWindow, CarriesTabsForOtherWindows) {
  Feature::AddRequire("test/tabs/events", "Shop");
  g.Open("Boss");
  auto bar = New<NavigationBar>(&Window());
  bar->SetStyle({.x = 100, .y = 200, .vertical = false});
  // The first entry is a page of the window that carries the bar, the second a window of its own.
  bar->SetData({"Boss#XianYu", "Shop"});
  bar->AutoSelectTab();
  EXPECT_TRUE(land->open);
  g.Click(bar->GetToggleByIndex(2));
  EXPECT_TRUE(ViewKey("Shop")->open);
  bar->AutoSelectTab();
  // The bar goes back to its first tab, as that page is still open in the window below, although
  // Shop was pressed last.
  EXPECT_EQ(bar->GetCurSelectIndex(), 1);
}

}  // namespace
