/*
 * Plays the world boss from the NPC to the awards and checks the client's windows against the
 * state of the local server. Most tests drive a simulated game: they join, strike through the
 * server's functions, let time pass and then read texts, attributes and creatures. The last one
 * starts a whole client and goes the same way by touches. Prices, bonuses and awards are read from
 * the config, so the tests follow its values, and one test lowers the HP there to stand for damage
 * by other players.
 */
#include "game/dig/api.h"
#include "game/guaji/guaji_ctrl.h"
#include "game/scene/scene.h"
#include "game/world_boss/commands.h"
#include "realm/bag.h"
#include "realm/fights.h"
#include "tests/activity_game.h"
#include "tests/boot/played_client.h"

namespace {

constexpr int kNpc = 701, kScene = 1301;

struct WorldBossTest : ActivityGame {
  WorldBossTest() : ActivityGame({"ActivityWorldBossCC", "ChatCtrl"}) {}
  static Value Cfg() { return GlobalTable("WorldBossCfg"); }
  // Passes over bodies, which stay in the world with no HP. It returns null when no living boss is
  // left, so StrikeOnce may be called only during the fight.
  Creature* FindBoss() {
    for (Creature& who : player.Get<World>().creatures)
      if (who.is_boss && who.hp > 0) return &who;
    return nullptr;
  }
  // The three seconds give the server time to take the damage into the ranking and to tell the
  // client.
  void StrikeOnce(double power = 100) { ::Strike(player, *FindBoss(), power), g.Pass(3); }
};

TEST_F(WorldBossTest, IsFoughtUntilItFallsAndPaysByRank) {
  Join(kNpc);
  ASSERT_TRUE(IsOpen("ActWorldBossOpt") && IsOpen("ActWorldBossOpt2") && FindBoss());
  // Tip2 stands in the place of the rank while the player has none, so it has to vanish with the
  // first damage that is counted.
  EXPECT_NE(g.Text("richInfo").find(L("ActWorldBoss.Tip2")), std::string::npos) << g.Text("richInfo");
  StrikeOnce();
  EXPECT_EQ(g.Text("richInfo").find(L("ActWorldBoss.Tip2")), std::string::npos) << g.Text("richInfo");

  const int64_t stones = g.Count(276);
  // This blow takes all the HP that are left and so ends the round.
  StrikeOnce(1e7);
  g.Advance(1);
  ASSERT_TRUE(IsOpen("ActWorldBossResult"));
  // Makes the panel draw itself again from what the client holds now. Had the result cleared the
  // ranking, Tip2 would be back.
  Object::Fire(Activity::EventUpdateInfo);
  EXPECT_EQ(g.Text("richInfo").find(L("ActWorldBoss.Tip2")), std::string::npos) << "the ranking stays";
  EXPECT_NE(g.Text("richRank1").find(player.name), std::string::npos) << "it struck last";
  EXPECT_NE(g.Text("richRank2").find(player.name), std::string::npos) << "and most";
  // The player fights alone and is therefore first, so the first entry of the list applies.
  EXPECT_EQ(g.Count(276) - stones, Cfg()["awardlist"][1]["awards"][2]["count"].Int());
  EXPECT_EQ(player.Get<Spot>().scene_id, kScene) << "the loot can still be picked up";
  g.Pass(12);
  EXPECT_TRUE(IsOpen("ActWorldBossResult")) << "it waits for the player";
  g.Press("btnSure");
  const auto is_warned = [this] { return g.Notices().find("10秒后将自动退出场景") != std::string::npos; };
  // The scene closes 60 seconds after the end. About 13 have passed, so the warning for the last
  // ten is due some 37 seconds from now, within the 50 allowed. The wait stops at the warning, and
  // the 12 seconds further down outlast the ten.
  g.Pass(50, is_warned);
  EXPECT_TRUE(is_warned()) << "a window may cover the panel";
  EXPECT_EQ(player.Get<Spot>().scene_id, kScene);
  g.Pass(12);
  ExpectGone({"ActWorldBossOpt", "ActWorldBossOpt2", "ActWorldBossResult"});
  EXPECT_EQ(player.Get<Spot>().scene_id, kTown.scene_id);
}

// The result waits until the player has dug, or declines to.
struct WorldBossCorpse : ActivityGame {
  WorldBossCorpse() : ActivityGame(InScene({"ActivityWorldBossCC", "DigCtrl"})) {}
};
TEST_F(WorldBossCorpse, CanBeDugUpAsLongAsItSays) {
  Join(kNpc);
  StrikeDown();
  g.Advance(2);
  ASSERT_TRUE(Dig::GetOffered());
  // The result's view exists already but is hidden while the offer to dig stands, so its root node
  // is asked instead of whether it is open.
  auto shows_result = [] { return ViewManager::GetView("ActWorldBossResult")->GetRealRootNode()->isShown(); };
  EXPECT_FALSE(shows_result()) << "it would lie over the card";
  // About 44 seconds after the end the offer is over, but the scene and the body are still there.
  // The 20 seconds further down bring it to about 64, past the 60 after which the role is sent
  // out.
  g.Advance(42);
  EXPECT_EQ(player.Get<Spot>().scene_id, kScene);
  EXPECT_TRUE(shows_result());
  EXPECT_TRUE(std::ranges::any_of(Scene::Instance->GetMonsterList(),
                                  [](const Monster* who) { return who->GetDigPanel() != nullptr; }));
  g.Advance(20);
  EXPECT_EQ(player.Get<Spot>().scene_id, kTown.scene_id);
}

TEST_F(WorldBossCorpse, TheRoleGoesBackToItsHuntAfterwards) {
  constexpr int kValley = 2;
  // The hunt is set up in the valley and the role is then taken to town, so that going back
  // afterwards is a real journey and not just staying there.
  Transfer(player, {kValley, {98, 25}});
  g.Pass(3);
  GuajiCtrl& guaji = *GuajiCtrl::Instance;
  guaji.SetGuajiType(GuajiType::Auto);
  guaji.ResumeQuestWhen([] { return false; });
  Transfer(player, kTown);
  g.Pass(3);
  Join(kNpc);
  StrikeDown();
  // Waits for the offer to dig to pass as well, because the result is hidden until then and its
  // button couldn't be pressed.
  g.Pass(60, [] { return IsOpen("ActWorldBossResult") && !Dig::GetOffered(); });
  g.Pass(2);
  g.Press("btnSure");
  g.Press("btnExit");
  g.Pass(3);
  EXPECT_NE(player.Get<Spot>().scene_id, kScene);
  // Arriving isn't enough: the role must also be fighting by itself again.
  g.Pass(120, [&] { return player.Get<Spot>().scene_id == kValley && guaji.IsInAuto(); });
  EXPECT_EQ(player.Get<Spot>().scene_id, kValley);
  EXPECT_TRUE(guaji.IsInAuto());
}

TEST_F(WorldBossTest, LeavesACorpseForEachPlayerWhoHasStruckIt) {
  Join(kNpc);
  StrikeOnce();
  // The HP left are this value less the points scored. With 1 here, the damage already dealt is
  // more than enough, and the next update ends the round without another blow. The player has a
  // rank, so he gets a body.
  Cfg().Set("hp", 1);  // other players have dealt the other damage
  const auto has_body = [this] {
    return std::ranges::any_of(player.Get<World>().creatures,
                               [](const Creature& who) { return who.is_boss && who.hp <= 0; });
  };
  g.Pass(3, has_body);
  EXPECT_TRUE(has_body());
}

TEST_F(WorldBossTest, SellsBonusesOfDamage) {
  Join(kNpc);
  g.Press("btn");
  const int most = int(Cfg()["maxTimes"].Int());
  const int64_t price = Cfg()["needZs"].Int();
  // The price may be taken from either kind of diamonds, so only their sum can be compared.
  const double had = player.attrs[OBJ_ATTR::ACTOR_DIAMOND] + player.attrs[OBJ_ATTR::ACTOR_BIND_DIAMOND];
  for (int i = 0; i < most; ++i) {
    EXPECT_TRUE(g.Enabled("btnSure"));
    g.Press("btnSure");
  }
  // The last purchase closes the window by itself. It can be opened again, but then its button is
  // disabled.
  EXPECT_FALSE(IsOpen("ActWorldBossGuWu")) << "nothing more can be had";
  EXPECT_EQ(player.attrs[OBJ_ATTR::ACTOR_DIAMOND] + player.attrs[OBJ_ATTR::ACTOR_BIND_DIAMOND],
            had - double(most * price));
  EXPECT_NE(g.Text("rich").find(std::to_string(most * Cfg()["gwAddRate"].Int())), std::string::npos);
  g.Press("btn");
  EXPECT_FALSE(g.Enabled("btnSure"));
}

// The result must close the window for buying and the one that leads to it, even if the player has
// them open.
TEST_F(WorldBossTest, SellsNoBonusesAfterTheFight) {
  Join(kNpc);
  g.Press("btn");
  ASSERT_TRUE(IsOpen("ActWorldBossGuWu"));
  StrikeOnce(1e7);
  g.Advance(1);
  ASSERT_TRUE(IsOpen("ActWorldBossResult"));
  EXPECT_FALSE(IsOpen("ActWorldBossGuWu") || IsOpen("ActWorldBossOpt2"));
}

TEST_F(WorldBossTest, AsksForMoneyAndSendsNothingWithoutIt) {
  Join(kNpc);
  player.SetAttr(OBJ_ATTR::ACTOR_DIAMOND, 0);
  player.SetAttr(OBJ_ATTR::ACTOR_BIND_DIAMOND, 0);
  g.Press("btn");
  // Without money the press must end in a dialog, so the count of messages sent has to stay as it
  // is here.
  const int sent = g.SentCount(WorldBossCmd::kInspire);
  g.Press("btnSure");
  EXPECT_TRUE(g.HasDialog());
  EXPECT_EQ(g.SentCount(WorldBossCmd::kInspire), sent);
}

TEST_F(WorldBossTest, ClosesItsWindowsWhenTheRoleLeaves) {
  LeaveEachWay(kNpc, {"ActWorldBossOpt", "ActWorldBossOpt2"});
}

TEST_F(WorldBossTest, KeepsDamageAndBonusesOfAPlayerWhoComesBack) {
  Join(kNpc);
  g.Press("btn");
  g.Press("btnSure");
  StrikeOnce();
  // Read from the server's passive, as that is what strengthens the blows. Leaving erases it, so
  // the equal value after the second Join shows that it was rebuilt from the count of this round.
  const double bonuses = player.Get<Passives>().of_line["WorldBoss"].at(0).percent;
  EXPECT_GT(bonuses, 0);
  Transfer(player, kTown);
  g.Pass(5);
  ViewManager::Instance->CloseAllView();
  Join(kNpc);
  EXPECT_EQ(player.Get<Passives>().of_line["WorldBoss"].at(0).percent, bonuses);
  // The client forgets its ranking on arrival, so a rank shown here must have been sent anew.
  EXPECT_EQ(g.Text("richInfo").find(L("ActWorldBoss.Tip2")), std::string::npos) << g.Text("richInfo");
}

TEST_F(WorldBossTest, TheRoleRevivesInTheSceneOfTheFight) {
  Join(kNpc);
  player.SetAttr(OBJ_ATTR::CREATURE_HP_L, 0);
  Revive(player);
  g.Pass(1);
  EXPECT_EQ(player.Get<Spot>().scene_id, kScene);
  ASSERT_TRUE(FindBoss());
  EXPECT_TRUE(IsOpen("ActWorldBossOpt"));

  // The boss is placed by the scene's entrance and not by the role. Reviving on the boss's own
  // tile would show it if the place depended on the role.
  const Tile at = FindBoss()->at;
  player.Get<Spot>().at = at;
  player.SetAttr(OBJ_ATTR::CREATURE_HP_L, 0);
  Revive(player, player.Get<Spot>());
  EXPECT_EQ(FindBoss()->at, at) << "it isn't led away";
}

// --- the whole way, by touches and keys ---

struct WorldBossJourney : PlayedClient {
  void Play() {
    using enum OBJ_ATTR::Key;
    StartOnNet();
    ASSERT_TRUE(IsInScene()) << logged;
    ASSERT_TRUE(Until([] { return !Feature::IsOpenByDef("CrossLoading"); }));
    auto& calendar = Server().Get<ServerCalendar>();
    // Sets the server's clock to noon of the same day: at 9:00 it goes three hours ahead, at 20:00
    // eight hours back.
    calendar.ahead += calendar.Today() + 12 * 3600 - calendar.Now();
    Wait(12);  // the client asks for the time every ten seconds: at night nobody can join yet

    Press("ActOpenRemind", "phCell");
    PressFound([] { return FindRow("世界首领"); }, "row of the world boss");
    Press("Activity#LimitTime", "btnDo");
    ASSERT_TRUE(Until([] { return Place() == "落霞镇 · 144,96"; })) << Place();
    Wait(1);
    TouchGround({142, 97});
    Press("ActWorldBossNpc", "btnDo");

    const std::string none = L("ActWorldBoss.Tip2");
    ASSERT_TRUE(
        Until([&] { return Find("ActWorldBossOpt", "richInfo").GetText().find(none) != std::string::npos; }));
    PressFound([] { return Shown("btnAuto"); }, "button for auto-battle");
    step = 0.05;
    ASSERT_TRUE(Until([&] {
      return Find("ActWorldBossOpt", "richInfo").GetText().find(none) == std::string::npos;
    })) << Place();

    const int64_t stones = Count(Server(), {{"id", 276}});
    // Raised only after auto-battle has scored by itself, so that the rest of the fight is short.
    // Minimum and maximum are both set, or a weak roll could prolong it.
    for (int attack : {CREATURE_PHYSICAL_ATTACK_MIN, CREATURE_PHYSICAL_ATTACK_MAX})
      Server().SetAttr(attack, Cfg("WorldBossCfg")["hp"].Num());
    Press("ActWorldBossResult", "btnSure");
    EXPECT_GT(Count(Server(), {{"id", 276}}), stones);
    EXPECT_TRUE(Until([] { return Place().starts_with("落霞镇"); })) << Place();
    // Being back in town isn't the end of it: the client must also have dropped the activity and
    // its panel.
    EXPECT_TRUE(Until([] { return !Activity::curAct() && !Feature::IsOpenByDef("ActWorldBossOpt"); }));
  }
  static Node FindRow(const std::string& name) {
    auto* rows = Find("Activity#LimitTime", "phList").As<XListView>();
    // If the list isn't there yet the loop doesn't run, and the caller gets an empty node, just as
    // for a name that isn't found.
    for (int i = 0; rows && rows->getItem(i); ++i)
      if (Node(rows->getItem(i))["labName"].GetText() == name) return rows->getItem(i);
    return {};
  }
};

TEST_F(WorldBossJourney, LeadsFromItsIconToThePrizeInTheBag) { Play(); }

}  // namespace
