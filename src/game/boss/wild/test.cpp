/*
 * Runs the wilds against the local server within one Game: the client's page and panel are pressed
 * and read, while bosses, attributes and the calendar are changed directly on the realm's player.
 * The tests cover counts and red dots, the panel and how it leads from boss to boss, rare
 * monsters, links, guides and the tiles of the config. Monster ids follow from the scene: 10 times
 * its id plus a digit, so 11051 is the first boss of scene 1105.
 */
#include "boot/modules.h"
#include "game/ad/api.h"
#include "game/boss/api.h"
#include "game/boss/wild/types.h"
#include "game/boss/wild/wild_cc.h"
#include "game/guaji/guaji_ctrl.h"
#include "game/npc/api.h"
#include "game/scene/api.h"
#include "net/boss_layers.h"
#include "realm/calendar.h"
#include "realm/fights.h"
#include "realm/world.h"
#include "tests/game.h"

using enum OBJ_ATTR::Key;

namespace {

// Each test starts by waiting until the client is in town. g comes before player, which is
// obtained from it.
struct Wilds : testing::Test {
  Game g{AllModules().game};
  Player& player = g.UseRealm();
  Wilds() {
    g.Stub(Ad::ShowAdChargeFirst, [] {});  // its bubble covers some buttons for a while
    IsAt(kTown.scene_id);
  }
  bool IsAt(int scene_id) {
    return g.Until([&] { return SceneApi::GetSceneId() == scene_id; });
  }
};

TEST_F(Wilds, OpenAtTheSceneForTheRoleAndCountLivingBosses) {
  player.SetAttr(ACTOR_CIRCLE, 0);
  g.Advance(1);
  g.Open("Boss#WildBoss#Wild");
  const Node land = g.Row("phMenu", 1);
  EXPECT_EQ(g.Text("labName"), "古荒石魔") << "of level 100";
  // One of three bosses is alive at the start, so the single kill below takes the scene to 0 and
  // the remind with it.
  EXPECT_EQ(g.Text(g.Row(land, 2)["richName"]), "古荒遗迹　1/3");
  EXPECT_TRUE(g.RedDot(g.Row(land, 2)));
  EXPECT_FALSE(g.RedDot(g.Row(land, 1)));
  g.Press(g.Row(land, 3));
  g.Press("btnEnter");
  EXPECT_EQ(g.Notices(), L("Boss.Tip107"));

  g.Press(g.Row(land, 2));
  g.Press("btnEnter");
  ASSERT_TRUE(IsAt(1105));
  Creature* boss = nullptr;
  for (Creature& who : player.Get<World>().creatures)
    if (who.kind == 11051) boss = &who;
  ASSERT_TRUE(boss);
  // Copies what the report needs, since Remove takes the creature away and boss mustn't be used
  // after it.
  Kill kill{.obj_id = boss->id, .monster_id = boss->kind, .is_boss = true, .at = player.Get<Spot>()};
  WorldEvents::TellKilled(player, kill);
  player.Get<World>().Remove(player, kill.obj_id);
  g.Advance(1);
  EXPECT_EQ(BossWildCC::Instance->GetSceneAliveCount({1, 2}), 0);
  EXPECT_EQ(g.Remind("BossWild"), 0);
  g.Pass(62);
  EXPECT_EQ(BossWildCC::Instance->GetSceneAliveCount({1, 2}), 2);
  EXPECT_EQ(g.Remind("BossWild"), 1);
  // Level 12 lies below the scene's limit, so the default falls back to the first place of the
  // first land. Its bosses live, yet CanEnter refuses, which keeps the remind at 0.
  player.SetAttr(CREATURE_LEVEL, 12);
  g.Advance(1);
  EXPECT_GT(BossWildCC::Instance->GetSceneAliveCount({1, 1}), 0);
  EXPECT_EQ(g.Remind("BossWild"), 0) << "a beginner can't enter the first place yet";
}

TEST_F(Wilds, ShowTheirPanelWhileTheRoleIsThere) {
  Transfer(player, GetEntry(1105));
  ASSERT_TRUE(IsAt(1105));
  Guaji::TurnOff();
  g.Pass(62);  // until all are back
  ASSERT_TRUE(Feature::IsOpenByDef("MainuiWildTarget"));
  EXPECT_EQ(g.Text("labTitle"), "古荒遗迹");
  EXPECT_EQ(g.Row("phList", 2)["labTime"].GetText(), L("SceneOpt.Alive"));
  for (Creature& who : player.Get<World>().creatures)
    if (who.kind == 11052) {
      Strike(player, who, 1e9);
      break;
    }
  g.Advance(1);
  // The dead boss clears its own bit: rows keep their places, and the first still reads as alive.
  EXPECT_EQ(g.Row("phList", 1)["labTime"].GetText(), L("SceneOpt.Alive"));
  EXPECT_NE(g.Row("phList", 2)["labTime"].GetText(), L("SceneOpt.Alive"));

  const Tile from = player.Get<Spot>().at;
  Guaji::TurnOff();
  g.Press("btnFind");
  g.Pass(3);
  EXPECT_GT(Distance(player.Get<Spot>().at, from), 2);
  Transfer(player, kTown);
  ASSERT_TRUE(IsAt(kTown.scene_id));
  EXPECT_FALSE(Feature::IsOpenByDef("MainuiWildTarget"));
}

// As after a revival at the spot.
TEST_F(Wilds, KeepTheirPanelAfterATeleportWithinTheScene) {
  Spot spot = GetEntry(1105);
  // The first round comes from town; the second moves about two tiles within the scene, which is
  // the case in question.
  for (int i = 0; i < 2; ++i) {
    Transfer(player, spot);
    ASSERT_TRUE(IsAt(1105));
    g.Pass(2);
    EXPECT_TRUE(Feature::IsOpenByDef("MainuiWildTarget")) << i;
    spot.at = FindFree({1105, {spot.at.x + 2, spot.at.y}});
  }
}

// The player came for the bosses, not for their guards.
TEST_F(Wilds, LeadFromOneBossToTheNext) {
  g.Open("Boss#WildBoss#Wild");
  g.Press(g.Row(g.Row("phMenu", 1), 2));
  g.Press("btnEnter");
  ASSERT_TRUE(IsAt(1105));
  std::set<int> hunted;
  // True when the prey is a boss that wasn't hunted before: insert reports false for a known id,
  // so staying on the same one doesn't count.
  const auto goes_on = [&] {
    const int prey = GuajiCtrl::Instance->GetPrey();
    return prey && hunted.insert(prey).second;
  };
  for (int boss = 1; boss <= 2; ++boss) {
    g.Pass(40, goes_on);
    ASSERT_EQ(hunted.size(), boss);
    for (Creature& who : player.Get<World>().creatures)
      if (hunted.contains(who.kind) && who.hp > 0) {
        Strike(player, who, 1e9);
        break;
      }
  }
}

// Otherwise it wouldn't stay by the corpse of its boss.
struct IdleInWilds : Wilds, testing::WithParamInterface<bool> {};
// Runs twice: false leaves the role idle, true puts it into auto-battle, and IsFree in the panel
// has a separate branch for each.
TEST_P(IdleInWilds, TheRoleIsSentToABossAlsoDuringAutoBattle) {
  Transfer(player, GetEntry(1105));
  ASSERT_TRUE(IsAt(1105));
  if (GetParam()) Guaji::SetGuajiType(GuajiType::Auto);
  const auto is_sent = [] { return GuajiCtrl::Instance->GetPrey() > 0; };
  g.Pass(20, is_sent);
  EXPECT_TRUE(is_sent());
}
INSTANTIATE_TEST_SUITE_P(All, IdleInWilds, testing::Bool());

TEST_F(Wilds, SearchTheListedBossesFirstAndThenTheLord) {
  constexpr int kLord = 137;
  Transfer(player, GetEntry(13));
  ASSERT_TRUE(IsAt(13));
  g.Pass(2);
  auto& all = player.Get<World>().creatures;
  const auto find = [&] {  // presses the search, and returns the boss that the role attacks
    // Lost HP shows which boss the role has begun to attack; a dead one no longer counts.
    const auto struck = [](const Creature& who) { return who.is_boss && who.hp > 0 && who.hp < who.max_hp; };
    g.Press("btnFind");
    g.Pass(20, [&] { return std::ranges::any_of(all, struck); });
    const auto who = std::ranges::find_if(all, struck);
    return who == all.end() ? 0 : who->kind;
  };
  EXPECT_EQ(find(), 131);
  for (int kind : {131, 132, 133}) {
    const auto boss = std::ranges::find(all, kind, &Creature::kind);
    if (boss != all.end()) Strike(player, *boss, 1e9);
  }
  g.Pass(2);
  // The lord isn't in WildBosses::Of, so GoToWildBoss finds nobody and the button falls back to
  // Misc::SendFindMonster.
  EXPECT_EQ(find(), kLord);
}

TEST_F(Wilds, RespawnElitesAfterFiveMinutesAndTheLordAfterHalfAnHour) {
  constexpr int kElite = 134, kWanted = 136, kLord = 137, kReward = 646, kMyths = 8658, kTotem = 4343;
  const auto find = [&](int kind) {
    auto& all = player.Get<World>().creatures;
    const auto who = std::ranges::find(all, kind, &Creature::kind);
    return who == all.end() ? nullptr : &*who;
  };
  auto go = [&](const Spot& spot) {
    Transfer(player, spot);
    ASSERT_TRUE(IsAt(spot.scene_id));
  };
  go(GetEntry(13));
  for (const auto& [kind, item] : {std::pair(kElite, kMyths), {kWanted, kReward}, {kLord, kTotem}}) {
    ASSERT_TRUE(find(kind));
    const int64_t had = g.Count(item);
    // Goes to the monster's own tile so that the drops fall by the role. find runs again after the
    // move because an earlier pointer may no longer hold.
    go({13, find(kind)->at});
    Strike(player, *find(kind), 1e9);
    g.Pass(5, [&] { return g.Count(item) > had; });
    EXPECT_GT(g.Count(item), had) << kind;
  }
  go(kTown);
  go(GetEntry(13));
  EXPECT_FALSE(find(kElite) || find(kWanted)) << "leaving the scene must not respawn them";
  go(kTown);
  // Moves the calendar instead of waiting. 300 seconds bring back the elite and the wanted
  // monster; 1500 more reach the lord's 1800.
  player.Get<ServerCalendar>().ahead += 300;
  go(GetEntry(13));
  EXPECT_TRUE(find(kElite) && find(kWanted) && !find(kLord));
  go(kTown);
  player.Get<ServerCalendar>().ahead += 1500;
  go(GetEntry(13));
  EXPECT_TRUE(find(kLord));
}

TEST_F(Wilds, TheGradeOfALinkIsSelectedOnlyOnce) {
  player.SetAttr(CREATURE_LEVEL, 400);
  g.Advance(1);
  Boss::WildBossSelect(4);
  g.Open("Boss#WildBoss#Wild");
  EXPECT_EQ(g.Text("labName"), "焚天狼王");
  // Opening took the stored place and emptied it, so the second opening falls back to the scene
  // for level 400.
  Feature::CloseViewByDef("Boss");
  g.Open("Boss#WildBoss#Wild");
  EXPECT_EQ(g.Text("labName"), "混沌鬼将");
  // There are nine scenes, six of them in the first two lands: 9 - 6 = 3. Number 10 runs past the
  // end and gives the default, land 1 and scene 1.
  EXPECT_EQ(BossWildCC::GetTreeIndex(9), (WildPlace{3, 3}));
  EXPECT_EQ(BossWildCC::GetTreeIndex(10), WildPlace()) << "there is no such scene";
}

TEST_F(Wilds, AreEnteredThroughNpcsInTown) {
  const Creature* guide = nullptr;
  for (const Creature& who : player.Get<World>().creatures)
    if (who.type == EntityType::Npc && who.kind == 155) guide = &who;
  ASSERT_TRUE(guide);
  WorldEvents::TellTalked(player, *guide, "");
  g.Advance(1);
  EXPECT_EQ(g.Text("labTitle"), "兄弟神殿");
  EXPECT_EQ(g.Text("richCond"), "进入条件：50级");
  g.Press("btnDo");
  ASSERT_TRUE(IsAt(13));
  EXPECT_EQ(player.Get<Spot>().at, (Tile{65, 34}));
}

TEST_F(Wilds, PlaceBossesAndEntriesOnFreeTiles) {
  for (const Value& land : BossWildCC::GetListCfg())
    for (const Value& scene : land["child"]) {
      const int id = int(scene["nSceneId"].Int());
      EXPECT_TRUE(IsFree(GetEntry(id))) << id;
      for (const Value& boss : WildBosses::Of(scene)) {
        const Value at = BossLayers::GetPlace(boss);
        EXPECT_TRUE(IsFree({id, {int(at[1].Int()), int(at[2].Int())}})) << id;
      }
    }
  // The guides have their own arrival tiles, apart from GetEntry, so these are checked too.
  for (const Value& row : Cfg("EnterWildBossNpcCfg")) {
    const Value way = row["sceneList"][1], at = way["enterPos"];
    EXPECT_TRUE(IsFree({int(way["nSceneId"].Int()), {int(at["x"].Int()), int(at["y"].Int())}}))
        << row["title"].Str();
  }
  for (int npc : {155, 156, 157}) {
    const Value row = Cfg("StdNpc")[npc];
    EXPECT_TRUE(IsFree({1, {int(row["x"].Int()), int(row["y"].Int())}})) << npc;
  }
}

}  // namespace
