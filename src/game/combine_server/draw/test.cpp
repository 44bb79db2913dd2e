/*
 * Plays the draw pages of a merged server through a test client with a realm behind it, and checks
 * what the pages show against what the role holds. The constants at the top pair a page with the
 * deed that earns its draws, and the fixture gives the other tests a rich role at noon. A test
 * mostly earns draws by paying, lets a second pass with `Advance`, opens the page and presses its
 * buttons; where the outcome must be fixed, it feeds the server's message in with `Recv`. Time is
 * shared through `ServerCalendar::ahead`, so a test that moves the clock changes it for all its
 * later steps.
 */
#include "core/require.h"
#include "engine/widgets/check_box.h"
#include "game/bag/api.h"
#include "game/combine_server/draw/commands.h"
#include "net/messages/system_0.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/claims.h"
#include "realm/people.h"
#include "tests/event_pages.h"
#include "tests/lotteries.h"
#include "tests/second_client.h"
#include "ui/reward/offer.h"
#include "ui/wheel/lottery.h"

using enum OBJ_ATTR::Key;
using enum REWARD_STATE;

namespace {

// Adds the amount to the balance first, so the spending doesn't depend on how many diamonds the
// role happens to hold.
void Spend(Player& player, int diamonds) {
  player.SetAttr(ACTOR_DIAMOND, player.attrs[ACTOR_DIAMOND] + diamonds);
  player.Spend(diamonds);
}
// Shifts the clock one day (86400 seconds) back for the first payment and restores it for the
// second, so the two fall on neighbouring days and the clock ends where it began.
void PayOnTwoDays(Player& player) {
  auto& calendar = player.Get<ServerCalendar>();
  calendar.ahead -= 86400;
  player.Pay(6, 0);
  calendar.ahead += 86400;
  player.Pay(6, 0);
}

const PlayedLottery dice{"CombineServer#Shake", [](Player& player) { CountDeeds(player, Deed::Kill, 40); }};
const PlayedLottery tower{"CombineServer#QZBT", Pays(12)};
const PlayedLottery turntable{"CombineServer#Turntable", [](Player& player) { Spend(player, 500); }};
const PlayedLottery roulette{"CombineServer#Roulette", Pays(18)};
const PlayedLottery sachet{"CSSachetTurn", Pays(6)};
const PlayedLottery raffle{"CombineServer#Raffle", Pays(12)};
// The extra function returns the id of the gold points, 3203, with the balance that the store
// reports as `have` in its first cost, because won points show up there.
const PlayedLottery gold{"CombineServer#GoldTurn", Pays(12), {}, [] {
                           constexpr int kPoints = 3203;
                           return std::pair(
                               kPoints, Offer::OfView("GoldTurnStore")->GetConfig().cost(1)["have"].Int());
                         }};
const PlayedLottery charge{"CombineServer#Charge", &PayOnTwoDays};

void SetHour(Player& player, double hour) {
  auto& calendar = player.Get<ServerCalendar>();
  calendar.ahead += calendar.Today() + hour * 3600 - calendar.Now();
  // The heartbeat request comes after the shift, so that its answer is made with the new clock.
  player.Recv(CSHeartBeatReq().msg_type, "");
}
const EventPage numbers{"CombineServer#Lottery", Item(276, 10),
                        [](Player& player) {
                          // Noon lies within the hours of sale; late in the evening the purchase
                          // would be refused.
                          SetHour(player, 12);
                          // With no bound diamonds and exactly 100 others, the role can pay for
                          // one number at the price of 100.
                          player.SetAttr(ACTOR_BIND_DIAMOND, 0), player.SetAttr(ACTOR_DIAMOND, 100);
                        },
                        [](Game& g) { g.Press("btnDo"); }};

struct CombineServerDraw : testing::Test {
  Game g{{"BagCtrl", "RoleCtrl", "SysActivityCC", "ChargeRewardCtrl", "ChongzhiCtrl", "CombineServerCtrl"}};
  Player& player = g.UseRealm();
  CombineServerDraw() {
    player.SetAttr(ACTOR_DIAMOND, 100000);
    // The tests rely on this hour: numbers can be bought at once, and the evening draw is still
    // ahead.
    SetHour(player, 12);
    g.Advance(1);
  }
  void Draw(int times) {  // without the animation
    // The box is a toggle. Pressing it when it is already selected would bring the animation back,
    // so repeated calls to `Draw` must leave it alone.
    if (!g.N("checkSkip").As<XCheckBox>()->isSelected()) g.Press("checkSkip");
    for (int i = 0; i < times; ++i) g.Press("btnDraw");
  }
};

// With twenty numbers, the local server always draws one of the player's own.
TEST_F(CombineServerDraw, NumbersAreSoldUntilTheEveningDraw) {
  constexpr int kOutfit = 14883;  // the great prize of the third day
  // Allows the role to buy the twenty numbers that make its win certain.
  Cfg("YunGouDuoKuiCfg").Set("buyLimit", 20);
  g.Open("CombineServer#Lottery");
  const double had = player.attrs[ACTOR_DIAMOND];
  for (int i = 0; i < 20; ++i) g.Press("btnDo");
  // Twenty numbers at 100 diamonds each.
  EXPECT_EQ(player.attrs[ACTOR_DIAMOND], had - 2000);
  // Checks the balance along with the notice, so a press that is refused but still charged fails
  // the test.
  const auto expect_refusal = [&](const char* why) {
    g.Advance(5);
    g.Press("btnDo");
    EXPECT_NE(g.Notices().find(why), std::string::npos) << g.Notices();
    EXPECT_EQ(player.attrs[ACTOR_DIAMOND], had - 2000);
  };
  // The twenty-first press, one above the limit set here.
  expect_refusal("已达上限");
  // Counted before the clock moves, so the extra outfit can only stem from the draw.
  const int64_t outfits = g.Count(kOutfit);
  SetHour(player, 23.1);
  g.Advance(2);
  EXPECT_EQ(g.Count(kOutfit), outfits + 1);
  BeginNextDay(g, player);
  // Before the draw there is a span in which nothing is sold: 22:30 gives one reason for refusal,
  // and 23:12, after the draw, another.
  SetHour(player, 22.5);
  expect_refusal("停止出售");
  SetHour(player, 23.2);
  expect_refusal("已经开出");
}

// A role that is away in the evening gets its prize at the next login.
TEST_F(CombineServerDraw, ALuckyNumberWinsWhileItsOwnerIsAway) {
  constexpr int kOutfit = 14883;
  Cfg("YunGouDuoKuiCfg").Set("buyLimit", 20);
  g.Open("CombineServer#Lottery");
  for (int i = 0; i < 20; ++i) g.Press("btnDo");
  const int64_t outfits = g.Count(kOutfit);
  // Jumps over the evening in one step, so the client never sees the draw happen; `BeginDay` must
  // then hand over the prize.
  player.Get<ServerCalendar>().ahead += 2 * 86400;
  player.BeginDay();
  EXPECT_EQ(Count(player, {{"id", kOutfit}}), outfits + 1);
}

TEST_F(CombineServerDraw, ThePriceOfNumbersFollowsTheDay) {
  // Changes the fourth day alone, so the page must read 100 today and 150 once that day has come.
  Cfg("YunGouDuoKuiCfg")["reward"][1]["day"][4]["consume"][1].Set("count", 150);
  g.Open("CombineServer#Lottery");
  EXPECT_EQ(g.Text("richCost"), "现价： 100");
  // The page isn't opened again after the day changes, so its text has to be refreshed while it is
  // open.
  g.Day(8, 4, 1);
  g.Advance(1);
  EXPECT_EQ(g.Text("richCost"), "现价： 150");
}

TEST_F(CombineServerDraw, TheLightStopsAtTheSumOfTheDice) {
  g.Open("CombineServer#Shake");
  // Returns the number of the lit cell, or 0 if none is lit. Were several lit, the highest would
  // count.
  const auto get_lit = [&] {
    int lit = 0;
    for (int prize = 1; prize <= 11; ++prize)
      if (g.N({"phPos", prize})["imgLight"].IsVisible()) lit = prize;
    return lit;
  };
  // Two dice give sums from 2 to 12 for the cells 1 to 11, so the light belongs at the sum minus
  // one. The pairs try both ends and the middle: cells 1, 6 and 11.
  for (const auto& [first, second] : {std::pair(1, 1), {3, 4}, {6, 6}}) {
    g.Recv(ProtocolIDConst::Misc, 251, UChar(first), UChar(second));
    g.Advance(3);
    EXPECT_EQ(get_lit(), first + second - 1);
  }
  // Leaving for another page and coming back must clear the light of the last throw.
  g.Open("CombineServer#Login");
  g.Open("CombineServer#Shake");
  EXPECT_EQ(get_lit(), 0);
  // The second press comes while the dice roll and must not send another request.
  g.Press("btnDo");
  g.Press("btnDo");
  EXPECT_EQ(g.SentCount(ProtocolIDConst::Misc, 246), 1) << "the dice still roll";
}

// Such as without room for the prize.
TEST_F(CombineServerDraw, DiceStopWhenTheServerRefuses) {
  g.Open("CombineServer#Shake");
  // A bag without cells makes the server refuse. Two presses must then send two requests: if the
  // dice went on waiting for a result, the second press would be swallowed.
  player.Get<Bag>().cells = 0;
  g.Press("btnDo"), g.Press("btnDo");
  EXPECT_EQ(g.SentCount(ProtocolIDConst::Misc, 246), 2);
}

TEST_F(CombineServerDraw, TheTowerLogsWinsAndGivesATopPrizeForFullLuck) {
  player.Pay(66, 0);
  g.Advance(1);
  g.Open("CombineServer#QZBT");
  EXPECT_EQ(g.Text("phLog"), "");
  // Ten draws fill the luck, so each adds 10; the payment has to cover an eleventh draw as well,
  // which brings the top prize and empties the luck.
  Draw(10);
  EXPECT_EQ(g.Text("labLuck"), "100/100");
  // The top prize may be any of these three items, so their counts are added up.
  const int64_t top = g.Count(353) + g.Count(4152) + g.Count(14884);
  Draw(1);
  EXPECT_GT(g.Count(353) + g.Count(4152) + g.Count(14884), top);
  EXPECT_EQ(g.Text("labLuck"), "0/100");
  EXPECT_EQ(g.Text("phLog").find(player.name), std::string::npos) << "of one's own";
  // The tab is found by its caption among the grandchildren of the button's parent. The lists of
  // children are copied, so the loops survive a press that rebuilds them.
  for (const auto& child : std::vector(g.N("btnDraw").GetParent().As()->getChildren()))
    for (const auto& tab : std::vector(child->getChildren()))
      if (Game::Text(Node(tab)) == "全服传闻") g.Press(Node(tab));
  EXPECT_NE(g.Text("phLog").find(player.name), std::string::npos);
}

TEST_F(CombineServerDraw, LogsOfAllPlayersShowAWin) {
  // A second role on the same server, whose received messages show what is sent to others.
  SecondClient other(player.server, "故人");
  player.Pay(18, 0);
  g.Advance(1);
  for (const auto& [page, log] : {std::pair("CombineServer#QZBT", 225), {"CombineServer#Roulette", 237}}) {
    g.Open(page);
    Draw(1);
    const int type = MsgType(ProtocolIDConst::Misc2, log);
    EXPECT_TRUE(std::ranges::any_of(other.got, [&](const auto& message) {
      return message.first == type && message.second.find(player.name) != std::string::npos;
    })) << page;
  }
  MsgReader log(other.got.back().second, other.got.back().first);  // the last message is from the roulette
  // Fields must be read in the order in which they were written, so these two bytes are skipped to
  // get to the name.
  log.UChar(), log.UChar();
  EXPECT_EQ(log.Str(), player.name);
  EXPECT_GT(log.UShort() + log.UShort(), 0) << "an item, or money";
}

TEST_F(CombineServerDraw, FullLuckGivesTheGreatPrizeOnceADay) {
  player.Pay(120, 0);
  g.Advance(1);
  g.Open("CombineServer#Raffle");
  // Fills the luck. The button then offers the great prize, and the next press yields two of item
  // 353.
  Draw(10);
  EXPECT_EQ(g.N("btnDraw").GetText(), "领取");
  const int64_t had = g.Count(353);
  Draw(1);
  EXPECT_EQ(g.Count(353), had + 2);
  // A further press on the same day must give nothing but a notice.
  Draw(1);
  EXPECT_EQ(g.Count(353), had + 2);
  EXPECT_NE(g.Notices().find("今日已全部抽完"), std::string::npos);
  EXPECT_NE(g.Text("richDesc").find("次数：0"), std::string::npos) << g.Text("richDesc");
  BeginNextDay(g, player);
  EXPECT_EQ(g.N("btnDraw").GetText(), "抽奖");
  EXPECT_TRUE(g.RedDot("btnDraw"));
}

TEST_F(CombineServerDraw, AWrongResultRunsNowhereAndTakesOneDrawAtMost) {
  const Lottery& ring = *Lottery::OfView("CombineServer#Raffle");
  player.Pay(6, 0);
  g.Open("CombineServer#Raffle");
  // Feeds the same result in twice, for cell 0, while prizes count from 1. The wheel must stay at
  // rest and one draw must be left.
  for (int result = 0; result < 2; ++result) g.Recv(CombineDrawCmd::kRaffleDrawn, 0, 10);
  EXPECT_FALSE(ring.IsRunning());
  EXPECT_EQ(ring.GetConfig().draws(), 1);
}

TEST_F(CombineServerDraw, SevenDaysOfRechargingWinTheWholeWheel) {
  // Starts the count on the first day after the merge, so that `day` in the loop matches the
  // server's day.
  player.Get<ServerCalendar>().SetMergedDays(1);
  player.BeginDay();
  int64_t had = 0;
  for (int day = 1; day <= 7; ++day) {
    g.Open("CombineServer#Charge");
    EXPECT_NE(g.Text("richDesc").find("今日还可获得：1次"), std::string::npos) << g.Text("richDesc");
    player.Pay(6, 0);
    g.Advance(1);
    EXPECT_NE(g.Text("richDesc").find("今日还可获得：0次"), std::string::npos) << g.Text("richDesc");
    // Taken after the payment, so a rise can only come from the draw.
    had = CountAll(player);
    EXPECT_EQ(g.N("btnDo").GetText(), "前往充值");
    Draw(1);
    EXPECT_GT(CountAll(player), had);
    // The seventh day must not end here, since the final prize is fetched after the loop.
    if (day < 7) BeginNextDay(g, player);
  }
  had = g.Count(353);
  // The button that led to recharging now hands out the prize for the seven days.
  g.Press("btnDo");
  EXPECT_EQ(g.Count(353), had + 5);
  g.Advance(1);
  EXPECT_EQ(g.Remind("CombineServerCharge"), 0);
}

TEST_F(CombineServerDraw, GoldPointsBuyGoods) {
  player.Pay(54, 0);
  g.Advance(1);
  g.Open("CombineServer#GoldTurn");
  Draw(10);
  EXPECT_FALSE(g.N("btnDraw").IsEnabled()) << "all was won";
  EXPECT_TRUE(g.RedDot("btnGo"));
  g.Press("btnGo");
  const int64_t had = g.Count(276);
  for (int i = 0; i < 5; ++i) g.Press(g.Row("phList", 1)["btnDo"]);
  // Five purchases bring 20 items each and also cost 20 points each. Ten draws won 280 points, so
  // 180 are left below.
  EXPECT_EQ(g.Count(276), had + 5 * 20);
  EXPECT_FALSE(g.Row("phList", 1)["btnDo"].IsEnabled()) << "five a day";
  const Offer* store = Offer::OfView("GoldTurnStore");
  EXPECT_EQ(store->GetConfig().cost(1)["have"].Int(), 280 - 5 * 20);
  g.Press(g.Row("phList", 2)["checkRemind"]);
  // The reminder is sent as a mask in which row 2 is bit 2, so the expected value is 4.
  EXPECT_EQ(g.Sent(ProtocolIDConst::Activity, 130), Body(Int(1 << 2)));
  BeginNextDay(g, player);
  // Though 180 points were left over, the first offer is out of reach on the next day.
  EXPECT_EQ(store->State(1), NOT);
}

TEST_F(CombineServerDraw, WonGoldPointsShowAfterTheWheelStops) {
  const Lottery& wheel = *Lottery::OfView("CombineServer#GoldTurn");
  const auto get_gold = [] { return Offer::OfView("GoldTurnStore")->GetConfig().cost(1)["have"].Int(); };
  // Looks for the cell that holds gold points. The loop has no upper bound and relies on the wheel
  // having such a prize.
  int cell = 1;
  while (wheel.GetPrize(cell)["id"] != 3203) ++cell;
  g.Open("CombineServer#GoldTurn");
  const std::string before = g.Text("richDesc");
  g.Recv(CombineDrawCmd::kGoldTurned, cell, 1);
  EXPECT_TRUE(wheel.IsRunning());
  // While the wheel turns, neither the text nor the balance may give the result away.
  EXPECT_EQ(std::pair(g.Text("richDesc"), get_gold()), std::pair(before, int64_t(0)));
  g.Pass(10, [&] { return !wheel.IsRunning(); });
  g.Advance(1);
  EXPECT_EQ(get_gold(), wheel.GetPrize(cell)["count"].Int());
  EXPECT_NE(g.Text("richDesc"), before);
}

TEST_F(CombineServerDraw, EachSachetIsOpenedOnceADay) {
  player.Pay(30, 0);
  g.Advance(1);
  for (int tier = 1; tier <= 3; ++tier) {
    g.Open("CombineServer#Sachet");
    g.Press(g.N({"phPos", tier}));
    const int64_t had = CountAll(player);
    // A payment of 30 is enough for the first two sachets but not for the third, so the last round
    // ends before a draw.
    EXPECT_EQ(g.Enabled("btnDraw"), tier < 3) << "the third needs more";
    if (tier == 3) break;
    g.Press("btnDraw");
    g.Advance(5);
    EXPECT_GT(CountAll(player), had);
    EXPECT_FALSE(g.Enabled("btnDraw"));
    // Closes the view of this sachet, so the next round starts from the page again.
    Feature::CloseViewByDef("CSSachetTurn");
  }
  EXPECT_EQ(g.Remind("CombineServerSachet"), 0);
  BeginNextDay(g, player);
  player.Pay(6, 0);
  g.Advance(1);
  EXPECT_EQ(g.Remind("CombineServerSachet"), 1);
}

// Each amount reached gives a turn. Bit 0 belongs to no prize.
TEST_F(CombineServerDraw, SpentDiamondsGiveTurns) {
  const Lottery& wheel = *Lottery::OfView("CombineServer#Turntable");
  // 99 reaches no amount. At 1000, mask 1 holds just the unused bit and leaves three turns, while
  // 0b110 means two prizes won and leaves one. In the last case fewer amounts are reached than
  // turns were taken, and the result must be 0, not negative.
  for (const auto& [spent, won, draws] :
       {std::tuple(99, 0u, 0), {1000, 1u, 3}, {1000, 0b110u, 1}, {100, 0b110u, 0}}) {
    g.Recv(ProtocolIDConst::Activity, 114, UInt(spent), UInt(won));
    EXPECT_EQ(wheel.GetConfig().draws(), draws);
  }
}

}  // namespace
