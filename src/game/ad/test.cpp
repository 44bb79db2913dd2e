/*
 * Exercises the promotion bubbles through the ports of api.h, as other features call them. A test
 * chooses which button the stubbed main interface finds, shows a bubble, lets game time pass and
 * reads the text hung on that button. The later tests look at geometry and touches instead: hints,
 * neighbouring bubbles and buttons beneath. The last one fills a real bag at the local server, so
 * that the controller itself raises the bubble.
 */
#include "engine/scene/on_screen.h"
#include "game/ad/api.h"
#include "game/bag/bag_data.h"
#include "game/exchange/api.h"
#include "game/guaji/api.h"
#include "game/guide/api.h"
#include "game/mainui/api.h"
#include "game/nobility/api.h"
#include "game/scene/api.h"
#include "game/vip/api.h"
#include "net/messages/system_8.h"
#include "realm/bag.h"
#include "tests/game.h"
#include "ui/xui.h"

namespace {

// The stubs read `shown` and `icon` when they are called, so a test moves the visible button to
// another view by assigning `shown`. Positions are centres: the icon covers x 560 to 640 and y 660
// to 740.
struct AdTest : testing::Test {
  Game g{{"BagCtrl", "AdCtrl"}};
  Node window = RenderUnit::Instance->AddUi(XLayout::create());
  Node icon = window.Add(XUI::CreateLayout(600, 700, 80, 80));
  std::string shown = "CrossServer";
  AdTest() {
    g.Stub(Mainui::GetPartIcon,
           [this](const std::string& view) { return view == "Bag" ? icon.As() : nullptr; });
    g.Stub(Mainui::GetVisibleIcon,
           [this](const std::string& view) { return view == shown ? icon.As() : nullptr; });
  }
  // Lets 0.1 s pass first so that the bubble can appear or change; this counts towards its
  // countdown. Without a bubble the text is empty.
  std::string Says() {
    g.Advance(0.1);
    return icon["richDesc"].GetText();
  }
};

TEST_F(AdTest, PointsAtAButtonForAWhile) {
  Ad::Show(Ad::CrossKing, {{"name", "烛龙"}});
  EXPECT_EQ(Says(), "") << "the role hasn't got so far";
  g.Role(OBJ_ATTR::ACTOR_CIRCLE, 10);
  Ad::Show(Ad::CrossKing, {{"name", "烛龙"}});
  EXPECT_EQ(Says(), "烛龙现身了，点击前往");
  Ad::Show(Ad::CrossKing, {{"name", "应龙"}});
  EXPECT_EQ(Says(), "应龙现身了，点击前往");
  g.Advance(13);
  EXPECT_EQ(Says(), "");
  Ad::Show(Ad::CrossSiege, {{"seconds", 5}});
  g.Advance(2);
  // 2.1 s of the 5 have passed, and the remaining 2.9 are shown as 3.
  EXPECT_EQ(Says(), "攻城战将于3秒后开始");
}

TEST_F(AdTest, APictureShowsAlsoInAFight) {
  g.Stub(Guaji::GetGuajiType, GuajiType::Auto);
  shown = "PetGift";
  // The second round proves that a bubble which closed by itself can be shown again.
  for (int i = 0; i < 2; ++i) {
    Ad::ShowAdPet();
    EXPECT_EQ(Says(), "战宠礼包限时开启");
    g.Advance(13);
    EXPECT_EQ(Says(), "");
  }
}

TEST_F(AdTest, OffersNobilityUnlessTheRoleHasAllTiers) {
  shown = "Nobility";
  int tier = 5;
  // Captures by reference, so the later change of `tier` reaches the stub: 5 of 5 offers nothing,
  // 4 of 5 does.
  g.Stub(Nobility::GetLevel, [&] { return tier; });
  g.Stub(Nobility::GetMaxLevel, 5);
  Ad::ShowAdNobility();
  EXPECT_EQ(Says(), "");
  tier = 4;
  Ad::ShowAdNobility();
  g.Advance(60);
  EXPECT_EQ(Says(), "晋升爵位，尽享特权");
}

TEST_F(AdTest, CoversNoHint) {
  const Rect hint{450, 560, 300, 80};
  g.Stub(Guide::HasHintIn, [=](const Rect& area) { return area.Overlaps(hint); });
  Ad::Show(Ad::BagFull, {});
  // Waits until the bubble has grown, since the area measured next is that of the node as it is
  // now.
  g.Advance(1);
  EXPECT_FALSE(OnScreen(*icon["richDesc"].GetParent().As()).Overlaps(hint));
}

TEST_F(AdTest, FallsBackToTheOtherButtonsOfItsRow) {
  g.Role(OBJ_ATTR::ACTOR_CIRCLE, 10);
  shown = "CrossMatch";  // the guild war has no button of its own
  Ad::Show(Ad::GuildWar, {});
  EXPECT_EQ(Says(), "最强行会开始了，点击前往");
  // Frees the icon, which the next bubble shares.
  Ad::CloseAdByType(Ad::GuildWar);
  shown = "CityHegemonyCross";
  IS_ON_CROSSSERVER = true;
  Ad::Show(Ad::CrossSiege, {{"seconds", 5}});
  EXPECT_EQ(Says(), "攻城战将于5秒后开始");
  // The flag is global and would leak into other tests. EXPECT lets the test run on after a
  // failure, so this line is still reached.
  IS_ON_CROSSSERVER = false;
}

TEST_F(AdTest, PointsAtTheMoreButtonThatHidesItsOwn) {
  shown = "";
  g.Stub(Mainui::GetMoreIcon, icon.As());
  Ad::Show(Ad::WeekendGod, {});
  EXPECT_EQ(Says(), "周末狂欢BOSS现身了，点击前往");
  Ad::Show(Ad::StarActBoss, {});
  EXPECT_EQ(Says(), "活动BOSS现身了，点击前往") << "one at a time can be read there";
  // The first bubble must be removed, not just covered by the second.
  EXPECT_EQ(icon.As()->getChildren().size(), 1u);
}

TEST_F(AdTest, LeavesRoomForThatOfTheNextButton) {
  const Node next = window.Add(XUI::CreateLayout(750, 700, 80, 80));
  g.Stub(Mainui::GetVisibleIcon, [&](const std::string& view) { return view == "Nobility" ? icon.As() : next.As(); });
  // Areas from y 600 upwards count as taken by a hint, so both bubbles have to fit side by side
  // beneath that.
  g.Stub(Guide::HasHintIn, [](const Rect& area) { return area.y < 600; });  // one line is free
  Ad::Show(Ad::Type38, {});
  Ad::Show(Ad::CombineBoss, {});
  g.Advance(1);
  EXPECT_TRUE(icon["richDesc"].As()->isShown() && next["richDesc"].As()->isShown());
}

TEST_F(AdTest, CoversNoOtherButtonAndATapOnItOpensNone) {
  Node below = window.Add(XUI::CreateLayout(560, 610, 80, 80));
  below.SetTouchEnabled(true);
  Node above = RenderUnit::Instance->AddUi(XUI::CreateLayout(600, 400, 1200, 800), 1);  // another window
  above.SetTouchEnabled(true);
  Ad::Show(Ad::BagFull, {});
  // Removed before any time passes, so the bubble must take account of the button that was hidden
  // when it was requested.
  above.Remove();
  g.Advance(1);
  auto& router = Engine::Get<TouchRouter>();
  // This is the upper right corner of `below`, the point nearest to the icon.
  EXPECT_EQ(router.Find({600, 650}), below.As<XWidget>());
  const Node text = icon["richDesc"];
  const XWidget* touched = router.Find(text.As()->convertToWorldSpace({100, 20}));
  // A tap on the text must find a widget, and not the button: the bubble takes the touch itself.
  ASSERT_TRUE(touched);
  EXPECT_NE(touched, below.As<XWidget>());
}

TEST_F(AdTest, ClosesEvenIfAButtonAppearsBelowIt) {
  shown = "CombineServer";
  Ad::Show(Ad::CombineBoss, {{"seconds", 3.3}});
  g.Advance(3.4);
  // The 3.3 s are just over when this button appears under the icon; the change must not keep the
  // bubble open.
  Node below = window.Add(XUI::CreateLayout(600, 620, 80, 80));
  below.SetTouchEnabled(true);
  g.Advance(1.5);
  EXPECT_EQ(Says(), "");
}

TEST_F(AdTest, CoversNoEdgeOfAButton) {
  Node beside = window.Add(XUI::CreateLayout(750, 620, 80, 80));
  beside.SetTouchEnabled(true);
  Ad::Show(Ad::BagFull, {});
  g.Advance(1);
  // Probes `beside` at its middle height, from 2 inside its left edge at 710 to 2 inside its right
  // edge at 790.
  for (float x = 712; x < 788; x += 4)
    EXPECT_EQ(Engine::Get<TouchRouter>().Find({x, 620}), beside.As<XWidget>()) << x;
}

TEST_F(AdTest, AnnouncesAFullBagAndUsesItemsUp) {
  Player& player = g.UseRealm();
  g.Advance(4);
  const int room = BagData::Instance->GetBagGridNum();
  g.Stub(VipApi::CanAutoUseExpItem, true);
  g.Stub(ExchangeApi::IsOffered, true);
  Give(player, {{"id", 567}, {"count", 2}});
  while (BagData::Instance->GetBagItemCount() < room - 1) {
    Give(player, {{"id", 101}, {"count", 1}});
    // Lets the client's count catch up with the server; otherwise the loop would give too many.
    g.Advance(0.1);
  }
  g.Advance(4);
  EXPECT_EQ(Says(), "背包快满了");
  EXPECT_TRUE(BagData::Instance->GetHasItemInBag(567)) << "it lies in a trade";
  g.Stub(ExchangeApi::IsOffered, false);
  // Changing the stub sends no event, whereas taking items out changes the bag.
  for (int i = 0; i < 5; ++i) TakeOut(player, player.Get<Bag>().items.back()->series);
  g.Advance(4);
  EXPECT_FALSE(BagData::Instance->GetHasItemInBag(567));
  Ad::CloseAdByType(Ad::BagNearlyFull);
  EXPECT_EQ(Says(), "");
}

}  // namespace
