#include "realm/bag.h"

#include "tests/game.h"

namespace {

TEST(RealmBag, OneAwardNeedsNoCount) {
  Game g;
  Player& player = g.UseRealm();
  const Value stone{{"type", 0}, {"id", 276}};
  const int64_t had = Count(player, stone);
  Give(player, stone);
  Give(player, Value::List({stone, {{"id", 276}, {"count", 3}}}));
  EXPECT_EQ(Count(player, stone), had + 1 + 4);
}

}  // namespace
