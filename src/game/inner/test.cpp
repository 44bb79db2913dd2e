/*
 * Checks that one press buys as many levels as the points cover, and that maximum, power, quest
 * and red dot follow.
 */
#include "game/shen_wei/api.h"
#include "realm/bag.h"
#include "tests/game.h"

using enum OBJ_ATTR::Key;

namespace {

TEST(Inner, OnePressSpendsAllPointsOnLevels) {
  Game g{{"BagCtrl", "InnerCtrl"}};
  Player& player = g.UseRealm();
  g.Open("Role#Inner");
  // Without points the press must change nothing.
  g.Press("btnDo");
  EXPECT_EQ(player.attrs[ACTOR_INNER_LEVEL], 0);

  Give(player, {{"type", tagAwardType::qatInnerValue}, {"count", 330}});  // the first two levels cost 320
  g.Advance(3.5);
  const double power = player.attrs[ACTOR_BATTLE_POWER];
  EXPECT_EQ(g.Remind("InnerUpgrade"), 1);
  g.Press("btnDo");
  EXPECT_EQ(player.attrs[ACTOR_INNER_LEVEL], 2);
  // 330 points less the 320 for two levels; the remainder is kept.
  EXPECT_EQ(player.attrs[ACTOR_INNER_VALUE], 10);
  EXPECT_EQ(player.attrs[ACTOR_MAX_INNER], 400);
  EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], power);
  EXPECT_EQ(ShenWeiQuest::Get(ShenWeiQuest::Inner), 2);
  g.Advance(0.5);  // dots follow a little later
  EXPECT_EQ(g.Remind("InnerUpgrade"), 0);
}

}  // namespace
