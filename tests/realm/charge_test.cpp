#include "realm/charge.h"

#include "core/common_const.h"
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
    const double had = player.attrs[OBJ_ATTR::ACTOR_DIAMOND];
    const int64_t paid = player.Get<Charge>().total;
    player.Pay(kOdd, type);
    EXPECT_EQ(player.attrs[OBJ_ATTR::ACTOR_DIAMOND], had + kWorth);
    EXPECT_EQ(player.Get<Charge>().total, paid + kWorth);
  }
}

}  // namespace
