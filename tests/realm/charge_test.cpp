/*
 * Checks what a payment brings: diamonds and a higher charge total when the goods are unknown, and
 * tokens, which raise the total only once they are spent. No client is needed, as the tests read
 * the player's attributes and counters directly.
 */
#include "realm/charge.h"

#include "core/common_const.h"
#include "core/require.h"
#include "net/misc_commands.h"
#include "realm/claims.h"
#include "tests/ask.h"
#include "tests/game.h"

namespace {

// The price may change, or the offer end, while the money is on its way.
TEST(Charge, UnknownGoodsArePaidOutInDiamonds) {
  const Engine engine{{.package_path = MERGED_DATA, .gpu = false, .sound = false}};
  Player player{[](int, const Body&) {}};
  player.Enter();
  constexpr int kOdd = 7, kWorth = kOdd * COMMON_CONSTS::RMB_DIAMOND;
  for (int type : {2100, 2201, 2301, 2401, 2402, 2501, 2502, 2601, 3201, 9001, 9011, 77}) {
    SCOPED_TRACE(type);
    // One player makes all these payments, so both values are read anew before each, and only the
    // difference counts.
    const double had = player.attrs[OBJ_ATTR::ACTOR_DIAMOND];
    const int64_t paid = player.Get<Charge>().total;
    player.Pay(kOdd, type);
    EXPECT_EQ(player.attrs[OBJ_ATTR::ACTOR_DIAMOND], had + kWorth);
    EXPECT_EQ(player.Get<Charge>().total, paid + kWorth);
  }
}

TEST(Charge, TokensCountOnlyWhenTheyAreSpent) {
  const Engine engine{{.package_path = MERGED_DATA, .gpu = false, .sound = false}};
  Player player{[](int, const Body&) {}};
  player.Enter();
  const Value cfg = Cfg("TokenCfg");
  // Value lists count from 1, so this is the first row of the table.
  const int money = int(cfg["list"][1]["charge"].Int()), worth = money * COMMON_CONSTS::RMB_DIAMOND;
  auto& count = player.Get<Deeds>().count;
  player.Pay(money, int(cfg["draw_type"].Int()));
  // The tokens may come with an extra, so the player has at least as many as the money paid.
  EXPECT_GE(player.attrs[OBJ_ATTR::ACTOR_TOKEN], money);
  EXPECT_EQ(player.Get<Charge>().total, 0);
  EXPECT_EQ(count[Deed::Pay], 0);
  // Spending the tokens counts like paying the same sum in money: both the total and the deed rise
  // by its worth in diamonds.
  Ask(player, MiscCmd::kPayWithTokens, money, 0);
  EXPECT_EQ(player.Get<Charge>().total, worth);
  EXPECT_EQ(count[Deed::Pay], worth);
}

}  // namespace
