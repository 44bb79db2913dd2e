/*
 * Checks what all dungeons share: entering, the panel with its exit, the way home, and what
 * survives a lost link or a revival. Most tests use one client and its player on a local server,
 * and call the server's functions directly where no request is needed. Where two players matter, a
 * second client joins the same server. The last test runs a client over the net, so that the link
 * can really be dropped. Time moves only when a test advances or updates it, which makes the
 * limits of a stay exact.
 */
#include "boot/modules.h"
#include "core/common_const.h"
#include "core/require.h"
#include "game/dungeon/api.h"
#include "game/quest/api.h"
#include "game/scene/scene.h"
#include "net/dungeon_commands.h"
#include "net/messages/system_0.h"
#include "net/messages/system_5.h"
#include "realm/dungeon.h"
#include "tests/boot/played_client.h"
#include "tests/game.h"
#include "tests/second_client.h"
#include "ui/window/scene_opt_view.h"

using enum OBJ_ATTR::Key;

namespace {

constexpr DungeonConfig kFormation{.id = 51};

struct DungeonVisit : testing::Test {
  Game g{{"GameMapHelper", "MapLoading", "GuajiCtrl", "FightCtrl", "Scene", "FubenCtrl", "FubenMutilCtrl",
          "ChatCtrl"}};
  Player& player = g.UseRealm();
  DungeonVisit() { g.Advance(1); }

  // The result points into the world's list and is null once the boss is gone, so the tests look
  // it up again after each change.
  static Creature* FindBoss(Player& who) {
    for (Creature& creature : who.Get<World>().creatures)
      if (creature.kind == 8) return &creature;
    return nullptr;
  }
};

TEST_F(DungeonVisit, ItsPanelHasTheNameOfItsSceneAndLeadsOut) {
  const Spot before = player.Get<Spot>();
  EXPECT_TRUE(EnterDungeon(player, {.id = 51, .seconds = 100, .bosses = {8}}));
  EXPECT_FALSE(EnterDungeon(player, {.id = 52})) << "the boss is alive";
  g.Advance(0.1);
  EXPECT_NE(g.Notices(), "") << "the window that it was asked in may have closed";
  g.Advance(2);
  EXPECT_EQ(g.Text("labTitle"), "两仪阵");
  EXPECT_EQ(Scene::Instance->GetCount(SceneObjType::Monster), 1);
  // No kill is reported here: zero health alone is enough to let the player go on. The exit from
  // the second dungeon must then lead to the place before the first one, not back into it.
  FindBoss(player)->hp = 0;
  EXPECT_TRUE(EnterDungeon(player, {.id = 52}));
  g.Advance(2);
  EXPECT_EQ(g.Text("labTitle"), "三才阵");
  FubenMulti::SendExitReq(52);
  g.Advance(2);
  EXPECT_EQ(player.Get<Spot>().scene_id, before.scene_id);
  EXPECT_EQ(player.Get<Spot>().at, before.at);
  EXPECT_FALSE(Feature::IsOpenByDef("FBCommonCom"));
}

// The map holds the views themselves beside their names, so comparing two results also notices a
// panel that was closed and opened again as another object.
std::map<std::string, BaseView*> GetPanels() {  // open ones, by name
  std::map<std::string, BaseView*> panels;
  for (const ViewDef* def : GetAllRoots())
    if (def->open && def->def_str != "MainuiNear" && dynamic_cast<SceneOptBaseView*>(def->view_obj.get()))
      panels[def->def_str] = def->view_obj.get();
  return panels;
}

// The server may name the dungeon before the scene changes, or after.
TEST(Dungeons, KeepTheirPanelWhileTheSceneLoads) {
  Game g{{"FubenCtrl", "DungeonCtrl", "CrossServerCtrl", "CombineServerCtrl"}};
  constexpr int kFeathers = 2;  // a dungeon of materials
  for (int dungeon : {51, kFeathers, int(FubenID::CROSS_FL_1), int(FubenID::SECRET_PLACE)}) {
    // The message alone has to open the panel. Loading a scene of the same dungeon must then leave
    // it untouched, and loading one with dungeon 0 must close it.
    g.Recv(FubenCmd::kEntered, dungeon, 0, "", 100);
    const auto panels = GetPanels();
    EXPECT_EQ(panels.size(), 1u) << dungeon;
    Object::Fire(SceneEventType::SCENE_LOADING_STATE_ENTER, 2, SceneType{}, dungeon);
    EXPECT_EQ(GetPanels(), panels) << dungeon;
    Object::Fire(SceneEventType::SCENE_LOADING_STATE_ENTER, 1, SceneType{}, 0);
    EXPECT_TRUE(GetPanels().empty()) << dungeon;
  }
}

// Every dungeon has one panel with an exit, also those that features add. Matches end with their result instead, and quest dungeons with
// their boss.
TEST(AllDungeons, HaveAWayOut) {
  Game g{AllModules().game};
  Player& player = g.UseRealm();
  g.Until([] { return SceneApi::GetSceneId() == kTown.scene_id; });
  g.Advance(1);
  const Spot before = player.Get<Spot>();
  constexpr int kStep = 5;  // tiles that auto-quest may have moved the role
  for (const auto& [scene_id, row] : GlobalTable("Config_scenelist").Pairs()) {
    const int dungeon = int(row["fuben"].Int());
    // Scenes without a dungeon have 0 here. The other two conditions leave out the matches, known
    // by the end of their name, and the quest dungeons, as neither is left through a panel.
    if (!dungeon || row["name"].Str().ends_with("竞技场") || Quest::IsQuestBossFuBen(dungeon)) continue;
    SCOPED_TRACE(row["name"].Str() + std::to_string(dungeon));
    ASSERT_TRUE(EnterDungeon(player, {.id = dungeon, .scene_id = int(scene_id.Int())}));
    ASSERT_TRUE(g.Until([&] { return SceneApi::GetFubenId() == dungeon; }));
    g.Advance(3);
    if (g.HasDialog()) g.Dialog().Cancel();
    const auto panels = GetPanels();
    ASSERT_EQ(panels.size(), 1u) << testing::PrintToString(panels);
    const BaseView& panel = *panels.begin()->second;
    g.Press(panel.N(panel.Has("btnExit") ? "btnExit" : "btnClose"));
    if (g.HasDialog()) g.Dialog().Ok();
    EXPECT_TRUE(g.Until([] { return !SceneApi::GetFubenId(); }));
    EXPECT_LE(Distance(player.Get<Spot>().at, before.at), kStep);
    // A failed EXPECT doesn't stop the loop, so a player who is still inside is taken out here.
    // Otherwise one broken exit could spoil the checks of the dungeons after it.
    if (player.Get<Spot>().fuben_id) LeaveDungeon(player);
  }
}

TEST_F(DungeonVisit, StaysAsItIsDuringALostLinkAndARevival) {
  SecondClient other(player.server, "风清扬");
  const int64_t role = other.player.role_id;
  const auto seen = [&] {
    return std::pair(other.Count(FubenCmd::kEntered), other.Count(0, SCVisibleObjEnter().cmd_id));
  };
  EnterDungeon(other.player, {.id = 51, .seconds = 100, .bosses = {8}});
  // A value that a new boss wouldn't have by chance shows later that this one was kept and not
  // made again.
  FindBoss(other.player)->hp = 70;
  other.player.Update(40);
  other.player.Leave();
  other.got.clear();
  CSLoginRoleReq back;
  back.role_id = role;
  other.Send(ProtocolIDConst::Login, 1, Str("风清扬"), Int(1));
  other.Send(back);
  EXPECT_EQ(seen(), std::pair(1, 1));
  ASSERT_TRUE(FindBoss(other.player));
  EXPECT_EQ(FindBoss(other.player)->hp, 70);

  other.player.attrs[CREATURE_HP_L] = 0;
  other.got.clear();
  Revive(other.player, other.player.Get<Spot>());
  EXPECT_EQ(seen(), std::pair(1, 1));
  // 40 seconds passed before the link was lost, so 61 more make 101 of the 100 allowed. If the
  // login or the revival had started the time anew, the player would still be inside.
  other.player.Update(61);
  EXPECT_EQ(other.player.Get<Spot>().fuben_id, 0) << "the time went on";
  EXPECT_FALSE(FindBoss(other.player));
}

TEST_F(DungeonVisit, LeavesTimeForTheLootOfABoss) {
  SecondClient other(player.server, "风清扬");
  EnterDungeon(other.player, {.id = 51, .seconds = 10, .bosses = {8}});
  Kill boss{.monster_id = 8, .is_boss = true, .at = other.player.Get<Spot>()};
  WorldEvents::TellKilled(other.player, boss);
  // The limit of 10 seconds is long past after 40, yet the player is still inside because the
  // boss's death extended the stay. By 50 seconds that has ended too.
  other.player.Update(40);
  EXPECT_EQ(other.player.Get<Spot>().fuben_id, 51);
  other.player.Update(10);
  EXPECT_EQ(other.player.Get<Spot>().fuben_id, 0);
}

TEST_F(DungeonVisit, TheExitLeadsHomeAlsoFromSharedScenes) {
  const Spot before = player.Get<Spot>();
  EXPECT_TRUE(VisitScene(player, 2));
  EXPECT_TRUE(EnterDungeon(player, kFormation));
  FubenMulti::SendExitReq(51);
  g.Advance(1);
  EXPECT_EQ(player.Get<Spot>().at, before.at);
  EXPECT_TRUE(VisitScene(player, 2));
  FubenMulti::SendExitReq(0);
  g.Advance(1);
  EXPECT_EQ(player.Get<Spot>().scene_id, before.scene_id);
  FubenMulti::SendExitReq(0);
  g.Advance(1);
  EXPECT_EQ(player.Get<Spot>().at, before.at) << "the role is already outside";
}

TEST_F(DungeonVisit, OtherPlayersAreNeitherSeenNorStruckThere) {
  SecondClient other(player.server, "风清扬");
  CSNearAttackReq strike;
  strike.obj_id = player.role_id;
  // With this mode the attacker spares nobody, so only the dungeon can be what protects the
  // player. The same strike after both have left has to hurt, which proves that it was a valid
  // one.
  other.player.attrs[ACTOR_PK_MODE] = GameEnum::ATTACK_MODE_ALL;
  const double hp = player.attrs[CREATURE_HP_L];
  EnterDungeon(player, kFormation);
  EnterDungeon(other.player, kFormation);
  other.Send(strike);
  EXPECT_EQ(player.attrs[CREATURE_HP_L], hp);
  LeaveDungeon(player);
  LeaveDungeon(other.player);
  other.player.Update(1);
  other.Send(strike);
  EXPECT_LT(player.attrs[CREATURE_HP_L], hp);
}

// This handler lasts as long as the test program, so it picks out its one player by name. For
// others it returns nothing, and they revive in the town.
const WorldEvents homes = WorldEvents().Home([](Player& player) -> std::optional<Spot> {
  if (player.name != "无归") return {};
  return Spot{2, {98, 20}};
});

TEST_F(DungeonVisit, AFeatureCanChooseThePlaceOfARevival) {
  SecondClient other(player.server, "无归");
  for (Player* who : {&player, &other.player}) {
    who->attrs[CREATURE_HP_L] = 0;
    // No place is given, unlike in the test of the lost link, so the server has to ask for a home.
    Revive(*who);
  }
  EXPECT_EQ(player.Get<Spot>().scene_id, kTown.scene_id);
  EXPECT_EQ(other.player.Get<Spot>().scene_id, 2);
}

// The client restarts by itself, and the dungeon has its panel again.
TEST_F(PlayedClient, ALostLinkLeadsBackIntoTheDungeon) {
  StartOnNet();
  ASSERT_TRUE(IsInScene());
  EnterDungeon(Server(), {.id = 51, .bosses = {8}});
  ASSERT_TRUE(IsOpen("FBCommonCom"));
  const int before = starts;
  realm.game.DropAll();
  // Right after the drop the old client may still report dungeon 51, so the wait also demands a
  // new start.
  ASSERT_TRUE(Until([&] { return starts > before && SceneApi::GetFubenId() == 51; })) << logged;
  EXPECT_TRUE(IsOpen("FBCommonCom")) << GetOpenWindows();
  EXPECT_TRUE(Until([] { return SceneApi::GetMonsters().size() == 1; }));
  EXPECT_EQ(Find("FBCommonCom", "labTitle").GetText(), "两仪阵");
  Press("FBCommonCom", "btnExit");
  EXPECT_TRUE(Until([] { return SceneApi::GetFubenId() == 0; }));
}

}  // namespace
