/*
 * Tests the beast layers through the client's data and its page, with a local server behind them.
 * One test pays for a raise by pressing the button; the others put levels straight into the client
 * with Set and then check prices, open layers, reminders or attributes.
 */
#include "game/beast/beast_cc.h"
#include "realm/answers.h"
#include "tests/game.h"

using enum OBJ_ATTR::Key;

namespace {

constexpr int kHero = ProtocolIDConst::Hero;

struct BeastTest : testing::Test {
  Game g{{"BagCtrl", "PetCtrl", "BeastCtrl"}};
  Player& player = g.UseRealm();
  BeastCC& cc = *BeastCC::Instance;
  // Builds a kRaised message: layer, number of places, then pairs of place and level. It reaches
  // BeastCC like a server's answer, so no coins are spent. With fewer than 8 places the rest keep
  // their levels.
  void Set(int layer, int level, int places = 8) {
    Body body{UChar(layer), UChar(places)};
    for (int place = 1; place <= places; ++place) body.Add(Body(UChar(place), UChar(level)));
    g.Recv(kHero, 43, body);
  }
};

TEST_F(BeastTest, CoinsRaiseOneBeastOfTheLayer) {
  player.SetAttr(ACTOR_COIN_L, 0);
  g.Advance(1);
  const int64_t first = cc.GetLayerInfo(1).GetPrice()["count"].Int();
  EXPECT_EQ(g.Remind("BeastUpgrade"), 0);
  player.SetAttr(ACTOR_COIN_L, double(first));
  g.Advance(3);
  EXPECT_EQ(g.Remind("BeastUpgrade"), 1) << "exactly enough";
  const double power = player.attrs[ACTOR_BATTLE_POWER];
  g.Open("Pet#Beast");
  g.Press("btnDo");
  EXPECT_EQ(cc.GetLayerInfo(1).GetTotal(), 1);
  EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], power);
  EXPECT_FALSE(cc.GetBaseProp().Empty());
  EXPECT_GT(cc.GetLayerInfo(1).GetPrice()["count"].Int(), first);
  g.Advance(1);
  g.Press("btnDo");
  // The first press took exactly the price, so the second changes nothing.
  EXPECT_EQ(cc.GetLayerInfo(1).GetTotal(), 1) << "there is no money left";
}

// Both amounts are in 万, and nearly the same. Every test fails if one text lies over another.
TEST_F(BeastTest, ALongPriceFitsAboveTheWayToIt) {
  Set(1, 1, 6);
  // Six levels are there, so this is the price of the seventh. 0.97 * 1.05万 is 1.0185万, shown as
  // 1.01万.
  player.SetAttr(ACTOR_COIN_L, 0.97 * cc.GetLayerInfo(1).GetPrice()["count"].Num());
  g.Open("Pet#Beast");
  EXPECT_NE(g.Text("richCost").find("1.01万 / 1.05万"), std::string::npos) << g.Text("richCost");
  player.SetAttr(ACTOR_COIN_L, 1e6);
  g.Advance(0.5);
  EXPECT_NE(g.Text("richCost").find("100万 / 1.05万"), std::string::npos) << g.Text("richCost");
}

TEST_F(BeastTest, TheNextLayerOpensOnceAllHaveGrown) {
  player.SetAttr(ACTOR_COIN_L, 1e9);
  // Seven beasts at 5 and one at 0: a single one below the limit keeps layer 2 shut.
  Set(1, 5, 7);
  EXPECT_EQ(cc.GetMaxShowLayer(), 1);
  g.Open("Pet#Beast");
  g.Press("btnRight");
  EXPECT_EQ(g.Notices(), L("Beast.Locked", {5}));
  EXPECT_FALSE(cc.CanLevelUpByLayer(2));
  Set(1, 5);
  g.Advance(1);
  EXPECT_EQ(std::tuple(cc.GetMaxShowLayer(), cc.GetCurLayer()), std::tuple(2, 1));
  EXPECT_TRUE(cc.CanLevelUpByLayer(2));
  g.Press("btnRight");
  EXPECT_FALSE(g.Text("labTitle").find("二") == std::string::npos);

  // Layer 1 is now full and has no price, so the current layer moves on to 2.
  Set(1, 10);
  EXPECT_EQ(cc.GetCurLayer(), 2);
  EXPECT_FALSE(cc.CanLevelUpByLayer(1));
  for (int layer = 2; layer <= BeastLayer::GetCount(); ++layer) Set(layer, 10);
  EXPECT_EQ(std::tuple(cc.GetMaxShowLayer(), cc.GetCurLayer()), std::tuple(5, 5));
  g.Advance(3);
  EXPECT_EQ(g.Remind("BeastUpgrade"), 0);
}

TEST_F(BeastTest, ShowsTheFirstLevelBeforeThereIsOne) {
  auto life = [&](bool next) { return cc.GetAttrByPos(1, 2, next).pet[1]["value"].Int(); };
  // At level 0 both calls read row 1. At level 1 they read rows 1 and 2, and the second holds
  // twice the value.
  EXPECT_EQ(life(false), life(true));
  Set(1, 1);
  EXPECT_EQ(life(true), 2 * life(false));
}

}  // namespace
