/*
 * Plays the mayor's entrance against the realm, from talking to him up to the change of scene. The
 * fixture leaves the window open, so each test starts at the list of scenes. Levels and coins are
 * set on the realm's player, and time must pass before the client sees them.
 */
#include "game/quest/api.h"
#include "game/scene/api.h"
#include "realm/world.h"
#include "tests/game.h"

using enum OBJ_ATTR::Key;

namespace {

struct EntranceTest : testing::Test {
  Game g{{"NPCCC", "BagCtrl", "NpcEntranceCtrl"}};
  Player& player = g.UseRealm();
  EntranceTest() {
    constexpr int kMayor = 3;
    for (const Creature& who : player.Get<World>().creatures)
      if (who.type == EntityType::Npc && who.kind == kMayor) {
        Quest::SendNpcTalkReq(who.id, "quest,1");  // accepts his quest first
        g.Advance(5);
        // A talk without a function makes the realm answer with the ENTRANCE dialog, unless a
        // quest takes the talk first.
        Quest::SendNpcTalkReq(who.id, "");
        break;
      }
    g.Advance(1);
  }
  void Choose(int way) {
    g.Click(g.Row("phEntrance", way)["btnGo"]);
    g.Advance(0.5);
  }
};

TEST_F(EntranceTest, TheMayorLetsTravellersOut) {
  EXPECT_EQ(g.Text(g.Row("phEntrance", 1)["richDesc"]), "5级以上  免费");
  Choose(1);
  EXPECT_EQ(player.Get<Spot>().scene_id, 2);
  EXPECT_FALSE(Feature::IsOpenByDef("NpcEntrance"));
}

TEST_F(EntranceTest, ClosesWhenTheSceneChanges) {
  ASSERT_TRUE(Feature::IsOpenByDef("NpcEntrance"));
  Object::Fire(SceneEventType::SCENE_LOADING_STATE_ENTER, 2, SceneType::Common, 0);
  EXPECT_FALSE(Feature::IsOpenByDef("NpcEntrance"));
}

TEST_F(EntranceTest, NamesTheMissingCondition) {
  // One level below the 60 that the third scene asks for.
  player.SetAttr(CREATURE_LEVEL, 59);
  g.Advance(0.5);
  Choose(3);
  EXPECT_EQ(g.Notices(), "等级达到60级才能进入");
  player.SetAttr(CREATURE_LEVEL, 100);
  // One coin short of the price of 2000. The other coins are set to 0 so that they can't make up
  // for it.
  player.SetAttr(ACTOR_BIND_COIN_L, 1999);
  player.SetAttr(ACTOR_COIN_L, 0);
  g.Advance(5);
  Choose(2);
  EXPECT_NE(g.Notices().find("不足"), std::string::npos);
  EXPECT_EQ(player.Get<Spot>().scene_id, 1);
  player.SetAttr(ACTOR_BIND_COIN_L, 2000);
  g.Advance(0.5);
  Choose(2);
  // Exactly the price was held, so nothing is left after entering.
  EXPECT_EQ(player.attrs[ACTOR_BIND_COIN_L], 0);
  EXPECT_EQ(player.Get<Spot>().scene_id, 2);
}

}  // namespace
