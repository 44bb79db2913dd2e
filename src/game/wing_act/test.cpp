/*
 * Plays the pages of the event against the local realm. The objects at the top describe pages by
 * view, expected item and the preparation that makes the award available; the fixture below gives
 * each test a game and its player. The tests then cover what those descriptions leave out: rising
 * prices, hasty taps, prizes owed while the wheel turns, hidden tiers, muted red dots and the way
 * to the boss.
 */
#include <algorithm>

#include "game/boss/api.h"
#include "game/scene/api.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/claims.h"
#include "realm/world.h"
#include "tests/event_pages.h"
#include "tests/lotteries.h"
#include "ui/reward/offer.h"
#include "ui/wheel/lottery.h"

using enum OBJ_ATTR::Key;

namespace {

constexpr int kTicket = 13511;

const EventPage login{"WingAct#Login", Item(kTicket, 1)};
const EventPage pack{"WingAct#Gift", Item(276, 5), [](Player& player) {
                       // With no unbound diamonds, the purchase has to work with bound ones alone.
                       player.SetAttr(ACTOR_BIND_DIAMOND, 100), player.SetAttr(ACTOR_DIAMOND, 0);
                     }};
const EventPage goods{"WingAct#Rebate", Item(14894, 1),
                      [](Player& player) {
                        player.SetAttr(ACTOR_DIAMOND, 30000);
                        // Points come from the deed of spending, so merely setting a lower balance
                        // would earn none.
                        player.Spend(30000);
                      },
                      [](Game& g) { g.Press(g.Row("phList", 9)["btnDo"]); }};  // only one is for sale
const EventPage tier{"WingAct#Charge", Item(285, 10), Pays(6)};
const EventPage tickets{"WingAct#Turntable", Item(kTicket, 1), Pays(6)};

const EventPage boss{"WingAct#Boss", Item(285, 10), [](Player& player) { player.Update(61); },
                     [](Game& g) { FightFor(g, 285); }};

const PlayedLottery wheel{"WingAct#Turntable",
                          [](Player& player) { Give(player, Item(kTicket, 2)); },
                          {Item(kTicket, 1), Item(kTicket, 1)}};
const PlayedLottery hunts{"WingAct#HuntRebate", [](Player& player) { CountDeeds(player, Deed::Hunt, 30); }};

struct WingActTest : testing::Test {
  Game g{{"BagCtrl", "AvatarManager", "SysActivityCC", "ChargeRewardCtrl", "ChongzhiCtrl", "WingActCtrl"}};
  Player& player = g.UseRealm();
  // Tickets are left out, so that paying for a turn can't hide the prize it brings.
  int64_t CountPrizes() { return CountAll(player) - Count(player, Item(kTicket, 1)); }
};

TEST_F(WingActTest, EachTurnCostsMoreAndIsPaidOnce) {
  Give(player, Item(kTicket, 4));
  g.Advance(1);
  const int64_t had = g.Count(kTicket);
  int64_t all = CountPrizes();
  g.Open("WingAct#Turntable");
  // These are running totals, not prices: 1, 2 and 4 tickets gone mean turns for 1, 1 and 2.
  for (int price : {1, 2, 4}) {
    g.Press("btnDraw");
    EXPECT_EQ(g.Count(kTicket), had - price);
    EXPECT_EQ(CountPrizes(), all) << "the arrow still turns";
    // Gives the wheel time to stop; only then does the client send kClaimPrize and the realm pay
    // what it owes.
    g.Advance(8);
    EXPECT_GT(CountPrizes(), all);
    all = CountPrizes();
  }
  g.Press("btnDraw");
  Feature::CloseViewByDef("WingAct");
  g.Advance(1);
  EXPECT_GT(CountPrizes(), all) << "closing the window must not lose the award";
}

TEST_F(WingActTest, ADoubleTapPaysForNoDearerTurn) {
  Give(player, Item(kTicket, 4));
  g.Open("WingAct#Turntable");
  // Without the animation the button is ready again at once, which is what makes a double tap
  // dangerous.
  Lottery::OfView("WingAct#Turntable")->skips = true;
  g.Press("btnDraw");
  // Measured after the first turn on purpose. The second also costs 1, and the third would cost 2,
  // so the tap 0.3 seconds after the click meets a raised price and must be ignored: one ticket
  // goes, not three.
  const int64_t had = g.Count(kTicket);
  g.Click("btnDraw"), g.Advance(0.3);
  g.Tap(g.N("btnDraw"));
  g.Advance(1);
  EXPECT_EQ(g.Count(kTicket), had - 1);
}

// The next pack takes the place of the bought one.
TEST_F(WingActTest, TappingOnPaysForNoDearerPack) {
  g.Open("WingAct#Gift");
  g.Advance(1);
  const auto tap = [this, button = g.Row("phList", 1)["btnDo"]] { g.Tap(button), g.Advance(0.4); };
  const auto get_diamonds = [this] { return player.attrs[ACTOR_DIAMOND] + player.attrs[ACTOR_BIND_DIAMOND]; };
  const double had = get_diamonds();
  tap();
  const double left = get_diamonds();
  EXPECT_LT(left, had);
  // These taps come 0.4, 0.8, 1.2 and 1.6 seconds after the purchase and must buy nothing. The one
  // after the extra 0.2 seconds comes at 2.2 and counts again.
  for (int i = 0; i < 4; ++i) tap();
  EXPECT_EQ(get_diamonds(), left);
  g.Advance(0.2);
  tap();
  EXPECT_LT(get_diamonds(), left) << "after a pause he has read it";
}

TEST_F(WingActTest, TheRichestTierShowsOnceTheFourthWasClaimed) {
  const Offer* tiers = Offer::OfView("WingAct#Charge");
  g.Recv(ProtocolIDConst::Activity2, 236, UInt(1000000), UInt(0));
  EXPECT_EQ(tiers->GetCount(), 4);
  // Row i is bit i - 1, so 8 marks the fourth tier as claimed. The sum paid is the same in both
  // messages, which leaves the claim as the only cause of the fifth row.
  g.Recv(ProtocolIDConst::Activity2, 236, UInt(1000000), UInt(8));
  EXPECT_EQ(tiers->GetCount(), 5);
}

TEST_F(WingActTest, HuntsBringKeysForTheWheel) {
  g.Open("WingAct#HuntRebate");
  CountDeeds(player, Deed::Hunt, 10);
  g.Advance(1);
  const int64_t had = CountPrizes();
  g.Press("btnDraw");
  g.Advance(8);
  EXPECT_GT(CountPrizes(), had);
  // The ten hunts are used up by this one turn.
  EXPECT_FALSE(g.RedDot("btnDraw"));
}

TEST_F(WingActTest, PointsBuyGoodsOnlyWhileTheyLast) {
  g.Recv(ProtocolIDConst::Activity2, 239, UInt(20), UInt(20));
  g.Open("WingAct#Rebate");
  g.Advance(3);
  EXPECT_EQ(g.Remind("WingActRebateRemind"), 1);
  g.Press(g.Row("phList", 1)["checkRemind"]);
  g.Advance(3);
  EXPECT_EQ(g.Remind("WingActRebateRemind"), 0) << "the player wants no dot for it";
  // In the muted mask row 1 is bit 1, hence 2, unlike the masks of claimed rows, where row 1 is
  // bit 0.
  EXPECT_EQ(g.Sent(ProtocolIDConst::Activity2, 168), Body(Int(2)));
}

TEST_F(WingActTest, TheWindowClosesOnTheWayToTheBoss) {
  g.Stub(Boss::GetMosterCfg, Value{{"name", "神翼魔君"}, {"modelid", 17}});
  g.Open("WingAct#Boss");
  g.Press("btnDo");
  EXPECT_NE(g.Notices(), "") << "it isn't there yet";
  g.Pass(65);
  g.Press("btnDo");
  const auto& there = player.Get<World>().creatures;
  EXPECT_NE(std::ranges::find(there, 12110, &Creature::kind), there.end());
  // Entering the scene is announced by hand, since this event is what must close the window.
  Object::Fire(SceneEventType::SCENE_LOADING_STATE_ENTER, 1211, SceneType{}, 0);
  EXPECT_FALSE(Feature::IsOpenByDef("WingAct"));

  g.Open("WingActBoss");  // the panel there
  // Looks the row up at each call, so the text is the current one after the kill as well.
  const auto state = [&] { return g.Text(g.Row("phList", 1)["labTime"]); };
  EXPECT_EQ(state(), "已刷新");
  g.Press("btnExit");
  EXPECT_EQ(g.Dialog().Text(), L("Boss.Tip24")) << "the role can return";
  g.Dialog().Cancel();
  Kill kill{.monster_id = 12110, .is_boss = true};
  WorldEvents::TellKilled(player, kill);
  g.Advance(1);
  EXPECT_TRUE(state().starts_with("00:")) << "it comes back in ten minutes";
}

}  // namespace
