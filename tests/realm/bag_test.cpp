/*
 * Checks how awards enter the bag and how a price is paid, by comparing counts before and after on
 * a role of the simulated server.
 */
#include "realm/bag.h"

#include "tests/game.h"

namespace {

TEST(RealmBag, OneAwardNeedsNoCount) {
  Game g;
  Player& player = g.UseRealm();
  const Value stone{{"type", 0}, {"id", 276}};
  const int64_t had = Count(player, stone);
  Give(player, stone);
  // An entry without a count gives 1, and one without a type is still an item, so this list adds 1
  // + 3 = 4.
  Give(player, Value::List({stone, {{"id", 276}, {"count", 3}}}));
  EXPECT_EQ(Count(player, stone), had + 1 + 4);
}

TEST(RealmBag, DiamondsPayThePriceAndMissingItems) {
  Game g;
  Player& player = g.UseRealm();
  const Value stone{{"type", 0}, {"id", 276}}, diamond{{"type", tagAwardType::qatBindZS}};
  const int64_t stones = Count(player, stone);
  // The price asks for two stones more than the role has, whatever it has.
  const Value price = Value::List(
      {{{"type", tagAwardType::qatBindZS}, {"count", 100}}, {{"id", 276}, {"count", stones + 2}}});
  player.SetAttr(OBJ_ATTR::ACTOR_BIND_DIAMOND, 40);
  player.SetAttr(OBJ_ATTR::ACTOR_DIAMOND, 119);
  // 100 diamonds and two missing stones at 30 each make 160, but 40 + 119 is only 159. A refused
  // payment takes nothing.
  EXPECT_FALSE(Pay(player, price, 30)) << "enough for the price, and for the stones, but not for both";
  EXPECT_EQ(std::pair(Count(player, diamond), Count(player, stone)), std::pair(int64_t(159), stones));
  player.SetAttr(OBJ_ATTR::ACTOR_DIAMOND, 121);
  EXPECT_TRUE(Pay(player, price, 30));
  EXPECT_EQ(std::pair(Count(player, diamond), Count(player, stone)), std::pair(int64_t(1), int64_t(0)));
}

}  // namespace
