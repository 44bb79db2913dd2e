/*
 * Plays the god equipment domain against a local realm, from entering a scene to killing its boss.
 * The fixture waits for scenes, looks creatures up in the realm's world and reports kills without
 * a fight. Its tests first wait for the town and let a second pass before they enter a field. One
 * test drops the connection of a played client, and the last one runs without a realm, feeding the
 * day, role attributes and messages by hand.
 */
#include <algorithm>

#include "boot/modules.h"
#include "game/ancient/api.h"
#include "game/god_equip_coming/cross/cross_cc.h"
#include "game/god_equip_coming/privilege/privilege_cc.h"
#include "game/nobility/api.h"
#include "game/scene/api.h"
#include "realm/boss.h"
#include "realm/calendar.h"
#include "realm/fights.h"
#include "tests/boot/played_client.h"
#include "tests/game.h"

using enum OBJ_ATTR::Key;

namespace {

struct GodDomain : testing::Test {
  Game g{AllModules().game};
  Player* player = &g.UseRealm();

  bool IsAt(int scene_id) {
    return g.Until([&] { return SceneApi::GetSceneId() == scene_id; });
  }
  const Creature* Find(int kind) {
    for (const Creature& who : player->Get<World>().creatures)
      if (who.kind == kind) return &who;
    return nullptr;
  }
  // Tells the realm of a kill without striking a blow. A missing monster fails the test, but
  // ASSERT_TRUE returns from this helper only, so the calling test goes on.
  void Kill(int monster_id) {
    const Creature* who = Find(monster_id);
    ASSERT_TRUE(who) << "monster " << monster_id;
    const Spot here = player->Get<Spot>();
    // Holds copies of the creature's data, because who points into the very list that Remove
    // changes below.
    struct Kill kill {
      .obj_id = who->id, .monster_id = monster_id, .level = who->level, .is_boss = true, .at = {
        here.scene_id,
        who->at,
        here.fuben_id
      }
    };
    WorldEvents::TellKilled(*player, kill);
    player->Get<World>().Remove(*player, kill.obj_id);
  }
};

TEST_F(GodDomain, ShowsLayersUpToTheNextOne) {
  IsAt(kTown.scene_id);
  g.Advance(1);
  const BossField& nobles = *BossField::OfView("GodEquipComing#Dominion");
  using Layers = BossField::Layers;
  // Each pair is a stubbed nobility level and the layers expected for it: 0 shows layers 1 to 3,
  // and 4 shows 1 to 5.
  for (const auto& [level, layers] : {std::pair{0, Layers{1, 2, 3}}, {4, {1, 2, 3, 4, 5}}}) {
    g.Stub(Nobility::GetLevelCheckTemp, level);
    EXPECT_EQ(nobles.GetShown(), layers);
  }
}

TEST_F(GodDomain, RevivesABossFromItsTombForDiamonds) {
  constexpr int kBoss = 26311;
  IsAt(kTown.scene_id);
  g.Advance(1);
  BossField& field = *BossField::OfView("GodEquipComing2#Dominion2");
  field.Enter(1, 1);
  ASSERT_TRUE(IsAt(2631)) << g.Notices();
  g.Advance(1);
  Kill(kBoss);
  g.Advance(0.5);
  // Looks at the realm's creatures, not at what the client draws. Kill took the boss itself away,
  // so only a tomb can match.
  auto is_buried = [&] {
    return std::ranges::any_of(player->Get<World>().creatures,
                               [](const Creature& who) { return who.tomb_of == kBoss; });
  };
  EXPECT_TRUE(is_buried());
  for (const Creature& who : player->Get<World>().creatures)
    EXPECT_FALSE(who.tomb_of && CanStrike(*player, who)) << "a tomb is nobody's enemy";
  const double diamonds = player->attrs[ACTOR_DIAMOND];
  field.GetConfig().revive.send(kBoss);
  field.GetConfig().revive.send(kBoss);  // is paid once
  g.Advance(1);
  EXPECT_TRUE(Find(kBoss));
  EXPECT_FALSE(is_buried());
  // One payment costs 50. Had both requests been charged, 100 would be gone.
  EXPECT_EQ(player->attrs[ACTOR_DIAMOND], diamonds - 50);
}

TEST_F(GodDomain, LetsRolesWithNobilityFightPersonalBosses) {
  IsAt(kTown.scene_id);
  g.Advance(1);
  const GodEquipPrivilegeCC& cc = *GodEquipPrivilegeCC::Instance;
  g.Open("GodEquipComing#Privilege");
  g.Press(g.Row("phList", 3)["btnEnter"]);  // needs a higher nobility
  EXPECT_EQ(g.Notices(), L("GodEquipComing.Tip10"));
  g.Press(g.Row("phList", 1)["btnEnter"]);
  ASSERT_TRUE(IsAt(2641)) << g.Notices();
  EXPECT_EQ(SceneApi::GetFubenId(), 11) << "as all servers call it";
  g.Advance(1);
  ASSERT_TRUE(Feature::IsOpenByDef("PrivilegeFB"));
  EXPECT_EQ(cc.GetLeftTimes(1), 2);
  EXPECT_EQ(g.Text("richGoal"),
            "目标：击败" + cc.GetMonster(cc.GetActCfg()["peivlegeList"][1])["name"].Str());
  // Leaving while the boss lives asks first. Cancelling keeps the player in the scene, so the kill
  // below still happens there.
  g.Press("btnExit");
  EXPECT_EQ(g.Dialog().Text(), L("GodEquipComing.Tip9"));
  g.Dialog().Cancel();
  Kill(26411);
  g.Advance(1);
  EXPECT_EQ(cc.GetLeftTimes(1), 1);
  g.Press("btnExit");  // without a question
  EXPECT_FALSE(g.HasDialog());
  EXPECT_TRUE(IsAt(kTown.scene_id));
  EXPECT_FALSE(Feature::IsOpenByDef("PrivilegeFB"));

  g.Open("GodEquipComing#Privilege");
  g.Press(g.Row("phList", 1)["btnEnter"]);
  ASSERT_TRUE(IsAt(2641));
  // 86400 seconds are one day. The earlier kill left 1 try, the new day brings back 2, and the
  // kill that follows takes none of them.
  player->Get<ServerCalendar>().ahead += 86400;
  g.Pass(1);
  Kill(26411);
  g.Advance(1);
  EXPECT_EQ(cc.GetLeftTimes(1), 2) << "the fight began before midnight";
  g.Press("btnExit");
  EXPECT_FALSE(g.HasDialog());
}

// The period, and with it the layers, is only sent after the scene.
TEST_F(PlayedClient, ALostLinkLeadsBackToTheTreasures) {
  StartOnNet();
  ASSERT_TRUE(IsInScene()) << logged;
  auto field = [] { return BossField::OfView("GodEquipComing2#Dominion2"); };
  ASSERT_TRUE(Until([=] { return field()->GetCount(); })) << logged;
  field()->Enter(1, 1);
  ASSERT_TRUE(IsOpen("DominionFB")) << logged;
  // Remembered before the link drops: the scene id may still be 2631 from the first visit, so only
  // a further start proves that the client came back.
  const int before = starts;
  realm.game.DropAll();
  ASSERT_TRUE(Until([&] { return starts > before && SceneApi::GetSceneId() == 2631; })) << logged;
  EXPECT_TRUE(IsOpen("DominionFB")) << GetOpenWindows();
}

TEST(CrossDomain, CallsForTheHighestLayerWhereABossCanBeFought) {
  Game g{{"GodEquipComingCtrl"}};
  int grade = 0;  // of the worn pieces
  // Reads grade at each call, so a later assignment changes the answer. With grade 1 it counts 10
  // pieces for level 1 but 9 for level 2.
  g.Stub(Ancient::GetCountByLevel, [&](int of) { return grade >= of ? 10 : 9; });
  const GodEquipDominionCrossCC& cc = *GodEquipDominionCrossCC::Instance;
  const BossField& field = *cc.GetField();
  g.Day(30, 9, 1);
  EXPECT_EQ(cc.GetTopLayer(), 1);
  grade = 1;
  EXPECT_EQ(cc.GetTopLayer(), 2);
  // Better pieces alone change nothing here: the top layer stays 2, and becomes 3 only with the
  // day set below.
  grade = 2;
  EXPECT_EQ(cc.GetTopLayer(), 2);
  g.Day(30, 15, 1);
  EXPECT_EQ(cc.GetTopLayer(), 3);
  g.Day(30, 1, 2);
  EXPECT_EQ(cc.GetTopLayer(), 3);

  g.Recv(ProtocolIDConst::CrossServer, 50, UChar(2), UChar(1), UChar(1), Int(0), UChar(1), UChar(1), Int(0));
  // 14 and 15 lie on either side of the limit: with 14 neither layer has a dot, with 15 only layer
  // 2 has one.
  g.Role(ACTOR_DOMINION_POWER, 14);
  EXPECT_FALSE(field.HasDotIn(1) || field.HasDotIn(2));
  g.Role(ACTOR_DOMINION_POWER, 15);
  EXPECT_TRUE(field.HasDotIn(2));
  EXPECT_FALSE(field.HasDotIn(1));
  for (int stamina : {14, 15}) {  // without a message about a boss
    g.Role(ACTOR_DOMINION_POWER, stamina);
    g.Advance(5);
    EXPECT_EQ(g.Remind("GodEquipCross"), stamina >= 15);
  }
  grade = 0;
  // Assigning grade tells the game nothing, so a change of battle power follows it before the
  // reminder is read again.
  g.Role(ACTOR_BATTLE_POWER, 1);
  g.Advance(5);
  EXPECT_EQ(g.Remind("GodEquipCross"), 0) << "the pieces were taken off";
}

}  // namespace
