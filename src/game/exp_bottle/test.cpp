/*
 * Tests the bottle through its window against the local server. Kills are reported straight to the
 * world's events, without fights, and time is advanced so that the messages reach the window
 * before it is used. The other checks compare the experience table with the levels and look at the
 * reasons for a refusal.
 */
#include "game/exp_bottle/commands.h"
#include "game/exp_bottle/types.h"
#include "realm/bag.h"
#include "realm/world.h"
#include "tests/earned.h"

using enum OBJ_ATTR::Key;

namespace {

void Fell(Player& player, int64_t monsters) {
  for (int64_t i = 0; i < monsters; ++i) {
    Kill kill{.monster_id = 1};
    WorldEvents::TellKilled(player, kill);
  }
}

// With 3 bottles a day of 100 kills, this reports 400 kills and drinks 2. After the last bottle
// 100 kills remain, so a further drink can fail only for the daily limit.
const Earned last{[](SecondClient& role) {  // of the day's bottles; there are kills for one more
                    const Value cfg = Cfg("ExpBottleCfg");
                    const int64_t most = cfg["maxTimes"].Int();
                    Fell(role.player, (most + 1) * cfg["perKillNum"].Int());
                    for (int64_t drunk = 1; drunk < most; ++drunk) role.Send(ExpBottleCmd::kDrink, 0);
                  },
                  ExpBottleCmd::kDrink, 0};

struct ExpBottleTest : testing::Test {
  Game g{{"BagCtrl", "ExpBottleCtrl"}};
  Player& player = g.UseRealm();
  void Fill(int64_t kills) {
    Fell(player, kills);
    g.Advance(0.5);
  }
};

TEST_F(ExpBottleTest, IsDrunkOnceItIsFull) {
  const int64_t full = Cfg("ExpBottleCfg")["perKillNum"].Int();
  g.Open("ExpBottle");
  Fill(full - 1);
  g.Press("btnDo");
  EXPECT_EQ(g.Notices(), L("ExpBottle.Tip5"));
  Fill(1);
  const auto get_diamonds = [&] { return player.attrs[ACTOR_DIAMOND] + player.attrs[ACTOR_BIND_DIAMOND]; };
  // Pairs compare the level first, so a gain that raises the level counts even if the experience
  // within the level is lower afterwards.
  const auto get_exp = [&] { return std::pair(player.attrs[CREATURE_LEVEL], player.attrs[ACTOR_EXP_L]); };
  const auto exp = get_exp();
  const double had = get_diamonds();
  g.Press("btnDo");
  g.Dialog().Ok();
  g.Advance(0.5);
  EXPECT_GT(get_exp(), exp);
  EXPECT_EQ(get_diamonds(), had);
  // Luck is random, so this dialog may or may not be there; it has to be shut before the next
  // press.
  if (g.HasDialog()) g.Dialog().Ok();  // luck

  Fill(full);
  g.Click("checkAdd");
  g.Press("btnDo");
  EXPECT_LT(get_diamonds(), had);
}

TEST_F(ExpBottleTest, HoldsHalfALevel) {
  for (int level = 1; level < 224; ++level)
    EXPECT_NEAR(double(GetBottleExp(level)) / GetMaxExp(level), 0.5, 0.01) << level;
}

// The circle of the role is too high, or the server has closed the bottle.
TEST_F(ExpBottleTest, TellsWhyItCannotBeDrunk) {
  g.Open("ExpBottle");
  Fill(Cfg("ExpBottleCfg")["perKillNum"].Int());
  // Setting the attribute alone sends no kClosed, so the client still thinks the bottle open and
  // OnDraw refuses by itself. The deed reported below is what makes the server close it.
  player.SetAttr(ACTOR_CIRCLE, 99);
  g.Advance(0.5);
  g.Press("btnDo");
  EXPECT_EQ(g.Notices(), L("ExpBottle.Tip7", {Cfg("ExpBottleCfg")["maxCircle"]}));
  WorldEvents::TellDid(player, "circle", 0, 99);
  g.Advance(0.5);
  EXPECT_TRUE(g.HasDialog());
}

}  // namespace
