/*
 * Plays boxes with a wheel through their window, mostly against the local server and once with
 * messages fed by hand. The fixture gives the role 10000 unbound diamonds and opens a box, so its
 * tests start with the free award unclaimed. They press buttons, advance the clock and compare
 * diamonds and item counts with the expected prices and awards. The same box also feeds the shared
 * checks of event pages, lotteries and earned awards, which rely on the order open, claim the free
 * award, turn, claim the prize.
 */
#include "game/bag/bag_data.h"
#include "game/tip/api.h"
#include "game/turn_box/commands.h"
#include "game/turn_box/discount.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "tests/earned.h"
#include "tests/event_pages.h"
#include "tests/lotteries.h"
#include "ui/render_unit.h"

using enum OBJ_ATTR::Key;

namespace {

// Searches depth first and returns the first list, or an empty node if there is none.
Node FindList(const Node& in) {
  if (in.As<XListView>()) return in;
  for (const auto& child : in.As()->getChildren())
    if (const Node list = FindList(child)) return list;
  return {};
}

// Sends the message for opening directly, without the window, for the first such box in the bag.
// Without one, nothing is sent.
void OpenBox(Player& player) {
  constexpr int kBox = 243;
  for (const ItemPtr& item : player.Get<Bag>().items)
    if (item->item_id == kBox)
      return player.Recv(MsgType(ProtocolIDConst::Misc2, 67), Body(item->series).Bytes());
}
const EventPage box{"TurnBox", Item(276, 10), &OpenBox, [](Game& g) { g.Press("btnDo"); }};

// The free award has to be claimed before the first turn. The expected costs are those at a
// discount of 9: 28 gives 25.2 and 58 gives 52.2, rounded up to 26 and 53.
const PlayedLottery turns{"TurnBox",
                          [](Player& player) {
                            player.SetAttr(ACTOR_BIND_DIAMOND, 10000);
                            Give(player, Item(243, 1));
                            OpenBox(player);
                            player.Recv(MsgType(ProtocolIDConst::Misc2, 68), "");  // the free award
                          },
                          {{{"type", tagAwardType::qatBindZS}, {"count", 26}},  // less during the festival
                           {{"type", tagAwardType::qatBindZS}, {"count", 53}}}};

const Earned free_award{[](Player& player) {
                          Give(player, Item(243, 1));
                          OpenBox(player);
                          IsRich(player);
                        },
                        TurnBoxCmd::kClaimFree};
// Builds on the free award, since the server refuses a turn while that is owed. The turn leaves a
// prize owed, which kClaim then pays.
const Earned prize{[](SecondClient& role) {
                     After(free_award)(role);
                     role.Send(TurnBoxCmd::kTurn);
                   },
                   TurnBoxCmd::kClaim};

struct TurnBoxTest : testing::Test {
  Game g{{"BagCtrl", "TipCtrl", "TurnBoxCtrl"}};
  Player& player = g.UseRealm();
  TurnBoxTest() {
    player.Get<ServerCalendar>().SetOpenDays(2);  // at the full price
    // Without bound diamonds, the whole price shows in ACTOR_DIAMOND, which the tests read.
    player.SetAttr(ACTOR_BIND_DIAMOND, 0), player.SetAttr(ACTOR_DIAMOND, 10000);
    constexpr int kDiamonds = 3;  // would pay for the next turn
    // Replaces the third prize of each box. This must come before Use, as opening sends the prizes
    // to the client.
    for (const Value& box : Cfg("RealmTurnBoxes")["boxes"]) box["pool"].Set(kDiamonds, Item(284, 1));
    Use(243);
  }
  void Choose(int times) {  // in the list that drops down
    g.Press("btnTimes");
    g.Press(g.Row(FindList(RenderUnit::Instance->GetUiNode()), times));
  }
  void Use(int box) {
    for (const ItemPtr& item : BagData::Instance->GetItemDataList())
      if (item->item_id == box) return TipApi::ClickUse(item, false), g.Advance(1);
  }
  // Boxes are left out, as opening one takes it from the bag and would hide part of an award.
  int64_t CountAll() {  // that a box can give
    int64_t sum = 0;
    for (const ItemPtr& item : player.Get<Bag>().items)
      if (item->type != ItemKinds::itTurnBox) sum += item->num;
    return sum;
  }
};

TEST_F(TurnBoxTest, OneAwardIsFreeAndTurnsArePaid) {
  int64_t had = CountAll();
  g.Press("btnTimes");
  EXPECT_EQ(g.Notices(), L("TurnBox.FreeFirst"));
  g.Press("btnDo");
  EXPECT_EQ(CountAll(), had + 10);
  had = CountAll();
  // The server takes the price at once but owes the prize until the client claims it, which
  // happens when the arrow stops.
  g.Press("btnDo");
  EXPECT_EQ(player.attrs[ACTOR_DIAMOND], 10000 - 28);
  EXPECT_EQ(CountAll(), had) << "the arrow still turns";
  g.Press("btnDo");
  g.Advance(6);
  EXPECT_GT(CountAll(), had);
  EXPECT_EQ(g.Text("richLeft"), "剩余次数：4");
  had = CountAll();
  g.Press("btnDo");
  Feature::CloseViewByDef("TurnBox");
  g.Advance(1);
  EXPECT_GT(CountAll(), had) << "closing the window must not lose the award";
}

// Each round delays the answer by `answer` seconds and taps again `again` seconds after it. The
// second tap must not buy the next turn, so the balance falls by one price: 28, then 58, then 98.
TEST_F(TurnBoxTest, ADoubleTapPaysForOneTurn) {
  g.Press("btnDo");
  g.Press("checkSkip");
  const struct {
    double answer, again;  // seconds until the answer, and from then on
    int64_t price;
  } turns[] = {{0, 0.25, 28}, {0.2, 0.05, 58}, {0.7, 0.1, 98}};
  for (auto [answer, again, price] : turns) {
    const double had = player.attrs[ACTOR_DIAMOND];
    g.is_slow = true;
    g.Click("btnDo");
    g.Advance(answer);
    g.is_slow = false;
    g.Advance(again);
    g.Tap(g.N("btnDo"));  // the next turn is dearer
    g.Advance(1);
    EXPECT_EQ(had - player.attrs[ACTOR_DIAMOND], price) << answer;
  }
}

TEST_F(TurnBoxTest, OnlyTheButtonTakesATurn) {
  g.Press("btnDo");
  g.Tap(g.N("grpArrow"));
  g.Advance(1);
  EXPECT_EQ(player.attrs[ACTOR_DIAMOND], 10000);
}

// There is no local server here, so the test decides which answers arrive and can leave out the
// one to a claim.
TEST(TurnBoxServers, APrizeThatTheServerRefusesIsClaimedAgain) {
  Game g{{"BagCtrl", "TipCtrl", "TurnBoxCtrl"}};
  g.Role(ACTOR_DIAMOND, 10000);
  const auto prize = [](int id) { return TurnBoxCmd::Award{UChar(0), UShort(id), UInt(1)}; };
  Lot<TurnBoxCmd::Award> prizes;
  for (int id : {277, 309, 272}) prizes.Push(prize(id));
  g.Recv(TurnBoxCmd::kBox, Series(), 243, prize(276), prizes);
  // Stands for the answer to the free award: it clears isFree and offers five turns, the next at
  // 28.
  g.Recv(TurnBoxCmd::kLeft, 0, 5, 28);
  g.Advance(1);
  g.Press("btnDo");
  g.Recv(TurnBoxCmd::kTurned, 2);
  g.Advance(6);
  EXPECT_EQ(g.SentCount(TurnBoxCmd::kClaim), 1);
  // No kLeft has followed the claim, so hasPrize is still set and the button claims again instead
  // of paying for a turn.
  g.Press("btnDo");
  EXPECT_EQ(std::tuple(g.SentCount(TurnBoxCmd::kClaim), g.SentCount(TurnBoxCmd::kTurn)), std::tuple(2, 1));
}

TEST_F(TurnBoxTest, SeveralTurnsFollowOneAnotherUntilTheWindowCloses) {
  g.Press("btnDo");
  Choose(3);
  EXPECT_EQ(g.Text("btnTimes"), "连转3次");
  g.Press("btnDo");
  for (int i = 0; i < 20; ++i) g.Tap(g.N("btnDo")), g.Advance(0.3);  // changes nothing
  g.Advance(14);
  EXPECT_EQ(g.Text("richLeft"), "剩余次数：2");
  EXPECT_EQ(player.attrs[ACTOR_DIAMOND], 10000 - 28 - 58 - 98);
  // The choice of 3 is cut to the 2 turns left. Closing the window ends the run after the first of
  // them, so 158 is taken and no fifth price.
  g.Press("btnDo");
  Feature::CloseViewByDef("TurnBox");
  g.Advance(5);
  EXPECT_EQ(player.attrs[ACTOR_DIAMOND], 10000 - 28 - 58 - 98 - 158);
}

// The chosen number outlives a change of boxes, as it is reset when the window closes.
TEST_F(TurnBoxTest, TheNextBoxKeepsTheNumberOfTurns) {
  g.Press("btnDo");
  Choose(3);
  g.Press("btnNext");
  g.Dialog().Ok();
  g.Advance(1);
  EXPECT_EQ(g.Text("btnTimes"), "连转3次");
}

TEST_F(TurnBoxTest, ARunEndsWhenDiamondsRunOut) {
  g.Press("btnDo");
  // Enough for the first turn at 28 but not for the second at 58, so 2 diamonds remain.
  player.SetAttr(ACTOR_DIAMOND, 30);
  Choose(2);
  g.Press("btnDo");
  g.Advance(6);
  EXPECT_EQ(player.attrs[ACTOR_DIAMOND], 2);
  EXPECT_TRUE(g.HasDialog()) << "asks to recharge";
}

// Such as without room for the prize.
TEST_F(TurnBoxTest, ARunEndsWhenTheServerRefusesATurn) {
  g.Press("btnDo");
  Choose(3);
  player.Get<Bag>().cells = 0;
  // The refused turn must neither block the button nor let the run go on by itself: two presses
  // make two requests.
  g.Press("btnDo"), g.Press("btnDo");
  EXPECT_EQ(g.SentCount(TurnBoxCmd::kTurn), 2);
}

// The free award of the first box is still unclaimed here, so its ten items come when the second
// box is opened.
TEST_F(TurnBoxTest, OpeningTheNextBoxPaysTheLastAwards) {
  const int64_t had = CountAll();
  Use(243);
  EXPECT_EQ(CountAll(), had + 10);
  g.Press("btnDo");
  g.Press("btnNext");
  g.Dialog().Ok();
  // Takes the last of the notices, which are joined by "|". Without a "|", rfind gives npos, and
  // adding 1 makes it 0, the whole text.
  EXPECT_EQ(g.Notices().substr(g.Notices().rfind('|') + 1), L("TurnBox.NoBox"));
}

TEST_F(TurnBoxTest, APrizeWithoutRoomComesWithTheNextTurn) {
  g.Press("btnDo");
  g.Press("btnDo");
  Bag& bag = player.Get<Bag>();
  // Leaves no empty cell, so the claim after the turn can't be paid and the prize stays owed.
  const int cells = std::exchange(bag.cells, int(bag.items.size()));
  for (const ItemPtr& item : bag.items) item->num = 999;  // no stack has room, either
  const int64_t had = CountAll();
  g.Advance(6);
  EXPECT_EQ(CountAll(), had);
  bag.cells = cells;
  // The server pays the owed prize first and then takes this turn for 58.
  g.Press("btnDo");
  EXPECT_GT(CountAll(), had);
  EXPECT_EQ(player.attrs[ACTOR_DIAMOND], 10000 - 28 - 58);
}

TEST_F(TurnBoxTest, TheLaterDiscountWins) {
  EXPECT_EQ(GetTurnBoxDiscount(false, false, 1), 10);
  EXPECT_EQ(GetTurnBoxDiscount(true, false, 1), 8);
  EXPECT_EQ(GetTurnBoxDiscount(true, true, 1), 9);
  // 101 × 0.8 is 80.8, rounded up.
  EXPECT_EQ(GetTurnBoxPrice(101, 8), 81);
}

}  // namespace
