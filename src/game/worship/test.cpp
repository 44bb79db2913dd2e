#include "tests/activity_game.h"

using enum OBJ_ATTR::Key;

namespace {

struct WorshipTest : ActivityGame {
  WorshipTest() : ActivityGame({"ActivityWorshipCC", "ActivityWuLinCC"}) {}
};

TEST_F(WorshipTest, PaysWhoeverStaysInTown) {
  const Spot before = player.Get<Spot>();
  Join(741);
  ASSERT_TRUE(IsOpen("ActWorshipOpt"));
  EXPECT_EQ(player.Get<Spot>().at, before.at);
  const double power = player.attrs[ACTOR_DOMINION_POWER], exp = player.attrs[ACTOR_EXP_L];
  g.Pass(11);
  EXPECT_GT(player.attrs[ACTOR_DOMINION_POWER], power);
  EXPECT_GT(player.attrs[ACTOR_EXP_L], exp);

  player.SetAttr(ACTOR_DOMINION_POWER, Cfg("GodDomainCfg")["maxPower"].Num());
  g.Pass(11);
  EXPECT_EQ(g.Text("rich"), "膜拜：5万 经验");

  Talk(741);
  const int talks = g.SentCount(ProtocolIDConst::NPC, 1);
  g.Press("btnDo");
  EXPECT_EQ(g.SentCount(ProtocolIDConst::NPC, 1), talks) << "it worships already";
  Transfer(player, {2, {100, 10}});
  ExpectGone({"ActWorshipOpt"});
}

TEST_F(WorshipTest, KeepsNobodyFromOtherActivities) {
  Join(741);
  Join(702);
  EXPECT_TRUE(IsOpen("ActWuLinOpt"));
  EXPECT_FALSE(IsOpen("ActWorshipOpt"));
}

}  // namespace
