/*
 * Plays the worship of the statue in town and in the city that all servers share. In town it has
 * to pay experience and dominion points by itself, change its text once those points are at their
 * maximum, and stop when the role is transferred or joins another activity. From the configured
 * day on the statue sends the role to the shared city, where the button starts worship that pays
 * points of another kind. The first two tests use the activity fixture, the last one its own game
 * with all modules.
 */
#include "boot/modules.h"
#include "game/scene/api.h"
#include "tests/activity_game.h"

using enum OBJ_ATTR::Key;

namespace {

struct WorshipTest : ActivityGame {
  WorshipTest() : ActivityGame({"ActivityWorshipCC", "ActivityWuLinCC"}) {}
};

TEST_F(WorshipTest, PaysRegularlyWhileTheRoleIsInTown) {
  const Spot before = player.Get<Spot>();
  Join(741);
  ASSERT_TRUE(IsOpen("ActWorshipOpt"));
  EXPECT_EQ(player.Get<Spot>().at, before.at);
  const double power = player.attrs[ACTOR_DOMINION_POWER], exp = player.attrs[ACTOR_EXP_L];
  g.Pass(11);
  EXPECT_GT(player.attrs[ACTOR_DOMINION_POWER], power);
  EXPECT_GT(player.attrs[ACTOR_EXP_L], exp);

  // At the maximum the text names the experience alone, without the points.
  player.SetAttr(ACTOR_DOMINION_POWER, Cfg("GodDomainCfg")["maxPower"].Num());
  g.Pass(11);
  EXPECT_EQ(g.Text("rich"), "膜拜：5万 经验");
  SetLevel(player, 150);  // a level takes 26 times as much
  g.Pass(11);
  // 5万 is 50,000, and 26 times that is 1,300,000, so 130万.
  EXPECT_EQ(g.Text("rich"), "膜拜：130万 经验");

  Talk(741);
  // Counted after the talk, so that only a message caused by the button could raise it.
  const int talks = g.SentCount(ProtocolIDConst::NPC, 1);
  g.Press("btnDo");
  EXPECT_EQ(g.SentCount(ProtocolIDConst::NPC, 1), talks) << "it worships already";
  Transfer(player, {2, {100, 10}});
  ExpectGone({"ActWorshipOpt"});
}

TEST_F(WorshipTest, EndsWhenTheRoleJoinsAnotherActivity) {
  Join(741);
  Join(702);
  EXPECT_TRUE(IsOpen("ActWuLinOpt"));
  EXPECT_FALSE(IsOpen("ActWorshipOpt"));
}

// From a certain day on the statue in town sends the role to the one that all servers share.
TEST(Worship, MovesToTheCityThatAllServersShare) {
  Game g{AllModules().game};
  Player& player = g.UseRealm();
  auto& calendar = player.Get<ServerCalendar>();
  auto is_at = [&](int scene_id) { return g.Until([=] { return SceneApi::GetSceneId() == scene_id; }); };
  const int city = int(Cfg("CLIENT_GAME_GLOBAL_CFG")["crossServerMainCityID"].Int());
  ASSERT_TRUE(is_at(kTown.scene_id));
  const int day = int(Cfg("WorshipCfg")["nDay"].Int());
  calendar.SetOpenDays(day);
  // Moves the clock to twelve hours after the start of the day, whatever time it was before.
  calendar.ahead += calendar.Today() + 12 * 3600 - calendar.Now();
  g.Day(day);
  g.Pass(2);

  // The upper 32 bits hold the entity type, the lower ones the number of the NPC.
  Quest::SendNpcTalkReq(int64_t(EntityType::Npc) << 32 | 741, "");
  g.Advance(1);
  g.Press("btnDo");
  ASSERT_TRUE(is_at(city)) << g.Notices();
  g.Pass(20, [] { return Feature::IsOpenByDef("ActWorshipNpc"); });
  // Unlike in town, arriving is not enough here: worship begins with the button below.
  EXPECT_FALSE(Feature::IsOpenByDef("ActWorshipOpt"));
  const double points = player.attrs[ACTOR_TAO_FA_POINT];
  g.Press("btnDo");
  g.Pass(12);
  EXPECT_TRUE(Feature::IsOpenByDef("ActWorshipOpt"));
  EXPECT_GT(player.attrs[ACTOR_TAO_FA_POINT], points);
}

}  // namespace
