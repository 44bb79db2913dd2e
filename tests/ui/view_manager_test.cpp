/*
 * Opens and closes windows by the keys of their records and reads back what is open, using records
 * of the game. Windows whose view matters to a test get a Plain one from Make; the others are
 * followed through IsOpen alone. Notices for the player are caught in the fixture, and each test
 * gets a fresh Game.
 */
#include "ui/view_manager.h"

#include "core/language.h"
#include "core/process.h"
#include "game/direct_purchase/api.h"
#include "tests/game.h"
#include "ui/api.h"
#include "ui/render_unit.h"

namespace {

// A view for any record, so that those of the game can be used.
struct Plain : BaseView {
  int opened = 0;
  void OpenCallBack() override { ++opened; }
};

struct ViewManagerTest : testing::Test {
  Game g;
  std::string notice;
  std::vector<Own<Plain>> views;
  ViewManager& windows = *ViewManager::Instance;

  ViewManagerTest() {
    g.Stub(SysMsgApi::FloatingTopRightText, [this](const std::string& text) { notice += text; });
  }
  Plain& Make(const char* keys) {
    views.push_back(New<Plain>());
    windows.RegisterView(views.back(), GetDefByStr(keys));
    return *views.back();
  }
  // Empties the text as well, so each check sees just the notices since the last.
  std::string Notice() { return std::exchange(notice, ""); }
};

TEST_F(ViewManagerTest, SaysWhyAWindowStaysShut) {
  g.Cond("CondId12", false);
  EXPECT_FALSE(windows.OpenViewByDef("Role#RoleInfoList#ChuanShi"));
  EXPECT_EQ(Notice(), L("Common.FunOpenTip"));
  EXPECT_FALSE(windows.OpenViewByDef("Role#RoleInfoList#ChuanShi", true));
  EXPECT_EQ(Notice(), "");
  IS_ON_CROSSSERVER = true;
  // CondId12 is still false, but the reason of the cross server comes first.
  EXPECT_FALSE(windows.OpenViewByDef("Role#RoleInfoList#ChuanShi"));
  EXPECT_EQ(Notice(), L("Common.OnCrossServerTip"));
  EXPECT_FALSE(ViewManager::IsOpen("Role"));

  IS_ON_CROSSSERVER = false;
  g.Stub(DirectPurchase::IsDone, true);
  EXPECT_FALSE(windows.OpenViewByDef("DirectPurchase"));
  EXPECT_EQ(Notice(), "直购礼包已全部购买");
  // Level 30 is below the 50 that the notice asks for.
  g.Role(OBJ_ATTR::CREATURE_LEVEL, 30);
  EXPECT_FALSE(windows.OpenViewByDef("Support"));
  EXPECT_EQ(Notice(), "开服第9至15天，50级开启");
}

TEST_F(ViewManagerTest, ASecondGiftTakesThePlaceOfTheFirst) {
  g.Cond("CondId588", false);
  EXPECT_TRUE(windows.OpenViewByDef("FirstChargeGift"));
  EXPECT_TRUE(ViewManager::IsOpen("FirstChargeGift"));
  windows.CloseViewByDef("FirstChargeGift");
  g.Cond("CondId588", true);
  EXPECT_TRUE(windows.OpenViewByDef("FirstChargeGift"));
  // The call succeeds although the window it names stays shut: with CondId588 met, the same key
  // leads to FirstChargeGift2.
  EXPECT_FALSE(ViewManager::IsOpen("FirstChargeGift"));
  EXPECT_TRUE(ViewManager::IsOpen("FirstChargeGift2"));
}

TEST_F(ViewManagerTest, OpensThePageThatIsNamedOrTheDefault) {
  Make("Role");
  Plain& list = Make("Role#RoleInfoList");
  Plain& inner = Make("Role#Inner");
  windows.OpenViewByDef("Role#RoleInfoList");
  EXPECT_TRUE(list.IsOpen());
  EXPECT_TRUE(ViewManager::IsOpen("Role#RoleInfoList#Intro"));  // which has no window yet
  // Pages of one window exclude each other, and the list takes its own open page down with it.
  windows.OpenViewByDef("Role#Inner");
  EXPECT_TRUE(inner.IsOpen());
  EXPECT_FALSE(list.IsOpen() || ViewManager::IsOpen("Role#RoleInfoList#Intro"));
  windows.CloseViewByDef("Role#Inner");
  EXPECT_FALSE(inner.IsOpen());
  EXPECT_TRUE(ViewManager::IsOpen("Role"));
}

TEST_F(ViewManagerTest, TipsStandSideBySide) {
  Plain& tip = Make("EquipTip");
  Plain& other = Make("CompareEquipTip");
  // How far a tip stands from the middle of the screen.
  auto x = [](Plain& view) { return view.GetRootNode()->getPosition().x - GlobalData::screen_w / 2; };
  windows.OpenViewByDef("EquipTip");
  EXPECT_EQ(x(tip), 0);
  windows.OpenViewByDef("CompareEquipTip");
  // Two tips move apart by 208 each, and the one left moves back.
  EXPECT_EQ(x(tip), 208);
  EXPECT_EQ(x(other), -208);
  windows.CloseViewByDef("CompareEquipTip");
  EXPECT_EQ(x(tip), 0);
  windows.OpenViewByDef("CompareEquipTip");
  // The comparison can't stay without the first tip, though the first stays without it.
  windows.CloseViewByDef("EquipTip");
  EXPECT_FALSE(other.IsOpen());
}

TEST_F(ViewManagerTest, ClosesAllButTheMainInterface) {
  windows.OpenViewByDef("Bag");
  windows.OpenViewByDef("Skill");
  windows.AddOpenWhenCloseAllView("Mail");
  windows.CloseAllView();
  EXPECT_TRUE(ViewManager::IsOpen("MainUi") && ViewManager::IsOpen("Mail"));
  EXPECT_FALSE(ViewManager::IsOpen("Bag") || ViewManager::IsOpen("Skill"));
  // Mail was noted for one closing only, so this time it goes with the rest.
  windows.CloseAllView();
  EXPECT_FALSE(ViewManager::IsOpen("Mail"));
}

TEST_F(ViewManagerTest, ReleasesOneWindowAFrame) {
  Plain &one = Make("Bag"), &two = Make("Mail");
  for (const char* keys : {"Bag", "Mail"}) windows.OpenViewByDef(keys);
  for (const char* keys : {"Bag", "Mail"}) windows.CloseViewByDef(keys);
  windows.AddReleaseObj(&one);
  windows.AddReleaseObj(&two);
  g.Advance(0.01);
  // One frame frees the window queued first; Mail waits for the next.
  EXPECT_TRUE(!one.GetRootNode() && two.GetRootNode());
  windows.OpenViewByDef("Mail");  // in time to keep its nodes
  g.Advance(0.01);
  EXPECT_TRUE(two.GetRootNode());
}

}  // namespace
