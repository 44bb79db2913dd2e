/*
 * Checks the bookkeeping behind events: deeds counted from the start of an event, awards claimed
 * once, days of a monthly cycle and prizes owed to a player. Most tests share a fixture with a
 * player who has entered, and measure success by the number of stones in the bag.
 */
#include "realm/claims.h"

#include "realm/bag.h"
#include "realm/calendar.h"
#include "tests/game.h"

namespace {

struct ClaimsTest : testing::Test {
  // The engine comes before the player because members are built in this order and features read
  // their tables through it.
  const Engine engine{{.package_path = MERGED_DATA, .gpu = false, .sound = false}};
  Player player{[](int, const Body&) {}};
  const Value award = Value::List({{{"type", 0}, {"id", 276}, {"count", 2}}});
  int64_t Have() { return Count(player, award[1]); }
  ClaimsTest() { player.Enter(); }
};

TEST_F(ClaimsTest, DeedsCountSinceTheEventBeganAndPayOnce) {
  player.SetAttr(OBJ_ATTR::ACTOR_DIAMOND, 1000);
  player.Spend(300);
  Claims claims;
  // The count starts here, so the 300 spent before are left out: 200 + 50 = 250.
  claims.BeginDay(player);
  player.Spend(200);
  EXPECT_TRUE(Pay(player, {{"type", 6}, {"count", 50}}));
  player.Pay(3, 0);
  EXPECT_EQ(std::tuple(claims.Count(player, Deed::Spend), claims.Count(player, Deed::Pay),
                       claims.Count(player, Deed::Login)),
            std::tuple(250, 300, 1));

  const int64_t had = Have();
  // The third argument tells whether the goal is reached. A refusal doesn't use up the claim, so
  // the next call still pays, and the one after it doesn't.
  EXPECT_FALSE(claims.Claim(player, 1, false, award));
  EXPECT_TRUE(claims.Claim(player, 1, true, award));
  EXPECT_FALSE(claims.Claim(player, 1, true, award));
  EXPECT_EQ(Have(), had + 2);

  player.Get<ServerCalendar>().ahead += 86400;
  // On a new day the counts begin at 0 and the same claim may be made again.
  claims.BeginDay(player);
  EXPECT_EQ(claims.Count(player, Deed::Spend), 0);
  EXPECT_TRUE(claims.Claim(player, 1, true, award));
}

TEST_F(ClaimsTest, NothingIsClaimedIntoAFullBag) {
  // With as many cells as items, no cell is free for the new piece.
  player.Get<Bag>().cells = int(player.Get<Bag>().items.size());
  const Value piece = Value::List({{{"type", 0}, {"id", 104}, {"count", 1}}});
  Claims claims;
  EXPECT_FALSE(claims.Claim(player, 1, true, piece));
  // The refused claim isn't recorded, so the player can make it later.
  EXPECT_FALSE(claims.Has(1));
}

TEST(Monthly, StartsOnItsFirstDayAndRunsIntoTheNextMonth) {
  ServerCalendar calendar;
  const TimedEvent::Day day = Monthly(26);
  // Before day 26 the cycle stands at 30. Day 26 is its day 1, day 31 its day 6, and 30 days after
  // the start, on day 56, it is at 1 again.
  for (const auto& [open_days, expected] : {std::pair{1, 30}, {25, 30}, {26, 1}, {31, 6}, {56, 1}}) {
    calendar.SetOpenDays(open_days);
    EXPECT_EQ(day(calendar), expected) << open_days;
  }
}

// The client may leave before it has claimed the prize.
TEST_F(ClaimsTest, AnOwedPrizeIsPaidOnceAtTheNextEntryAtTheLatest) {
  const int64_t had = Have();
  Owe(player, "wheel", award[1]);
  EXPECT_TRUE(Owes(player, "wheel"));
  player.BeginDay();
  EXPECT_EQ(Have(), had + 2);
  // BeginDay has already paid the debt, so nothing is left to pay and the bag stays as it is.
  EXPECT_FALSE(PayOwed(player, "wheel"));
  EXPECT_EQ(Have(), had + 2);
}

}  // namespace
