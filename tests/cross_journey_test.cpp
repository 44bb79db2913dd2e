// A player's day, by touches and keys alone, over real sockets: a dungeon for its materials, then a boss on the cross server, and home
// again.
#include "game/cross_server/api.h"
#include "game/dungeon/api.h"
#include "game/scene/map/map_loading.h"
#include "game/scene/scene.h"
#include "realm/boss.h"
#include "realm/cross.h"
#include "realm/dungeon.h"
#include "realm/forge.h"
#include "tests/boot/played_client.h"
#include "ui/window/scene_opt_view.h"

namespace {

// Adds to the played client what these journeys check again and again: where the role is and which
// panels of a scene stand open.
struct CrossJourney : PlayedClient {
  // Keeps the open windows whose class derives from SceneOptBaseView and joins their names with
  // blanks. Other windows don't disturb the comparison, and "" means that no such panel is open.
  static std::string Panels() {  // at the left of the screen
    std::string open;
    for (const ViewDef* def : GetAllRoots())
      if (def->view_obj && def->view_obj->IsOpen() && dynamic_cast<SceneOptBaseView*>(def->view_obj.get()))
        open += (open.empty() ? "" : " ") + def->def_str;
    return open;
  }
  // The role is there, with exactly these panels open.
  void Expect(const std::string& place, const std::string& panels) {
    // A failed ASSERT leaves just the function that it stands in, so a test would go on after it.
    // This keeps the following steps from waiting in vain for a role that is lost already.
    if (HasFatalFailure()) return;
    ASSERT_TRUE(Until([&] { return Place().starts_with(place) && !MapLoading::Instance->IsOpen(); }))
        << Place() << " is not " << place << "\n"
        << logged;
    // The panel may open later than the place changes, so it gets its own wait. It is compared as
    // a whole, which also finds one that should have closed.
    EXPECT_TRUE(Until([&] { return Panels() == panels; })) << Panels() << " at " << place;
    Wait(1);
  }
  // Leaving is asked about first, so the second press confirms it.
  void Leave(const char* panel) {
    Press(panel, "btnExit");
    PressShown("btn_OK");
  }
  void Begin() {
    StartOnNet();
    ASSERT_TRUE(IsInScene()) << logged;
    ASSERT_TRUE(Until([] { return !Feature::IsOpenByDef("CrossLoading"); }));
  }
};

TEST_F(CrossJourney, LeadsThroughADungeonToABossOnTheCrossServerAndHome) {
  constexpr int kFeathers = 2093;
  Begin();
  // Longer steps than before, as the journey takes a while. `step` is counted in seconds.
  step = 0.1;
  GlobalFunc::TransferTo(int(Cfg("CLIENT_GAME_GLOBAL_CFG")["dungeonPointIndex"].Int()), true);
  ASSERT_TRUE(Until([&] {
    // The touch is repeated until the window is open, as a single one may come too early or not
    // reach its goal.
    if (!Feature::IsOpenByDef("Dungeon")) TouchGround({82, 97}), Wait(2);
    return Feature::IsOpenByDef("Dungeon");
  })) << Place();
  Press("Dungeon", "btnDo");
  Expect("灵羽谷", "MaterialAward");
  EXPECT_EQ(Find("MaterialAward", "richLeft").GetText(), "剩余怪物：11");
  EXPECT_TRUE(Until([] { return Feature::IsOpenByDef("DungeonVictory"); })) << GetOpenWindows();
  EXPECT_EQ(Find("MaterialAward", "richLeft").GetText(), "剩余怪物：0");
  // Names the base class, because the Expect above hides the one with other parameters. This one
  // checks that the press brings 20 of the item.
  PlayedClient::Expect(kFeathers, 20, [this] { Press("DungeonVictory", "btn2"); });
  Expect("落霞镇", "");

  // Kept for the end, where the role has to stand near this place again.
  const SceneApi::Place home = SceneApi::GetMainRolePlace();
  PressIcon("CrossServer");
  PressTab("CrossServer#Boss");
  PressTab("CrossServer#Boss#LunHui");
  Press("CrossServer#Boss#LunHui", "btnEnter");
  Expect("天枢城", "CrossServerLeft");
  EXPECT_TRUE(IS_ON_CROSSSERVER);
  ASSERT_TRUE(IsOpen("CrossServerLHNpc")) << "the role walks to him by itself; " << Place();
  PressEntry("CrossServerLHNpc", "phLayers", 1, "btnGo");
  Expect("轮回秘境一层", "CrossServerLHOpt");

  // Counted before the fight. A higher number afterwards means that something was left and that
  // the role has picked it up.
  const int64_t had = CountAll();
  PressRow("CrossServerLHOpt", "phList", 1);
  EXPECT_TRUE(Until([&] {
    // Health is filled up in each turn of the wait, so the outcome doesn't depend on how strong
    // the role is.
    Server().SetAttr(OBJ_ATTR::CREATURE_HP_L,
                     Server().attrs[OBJ_ATTR::CREATURE_MAX_HP_L]);  // so that no boss wins
    return CountAll() > had;
  })) << "it has left nothing, or nobody takes it; "
      << Place();
  // There are two ways out, one after the other: from the boss's scene to the city of the cross
  // server, and from there home.
  Leave("CrossServerLHOpt");
  Expect("天枢城", "CrossServerLeft");
  Leave("CrossServerLeft");
  Expect("落霞镇", "");
  const SceneApi::Place back = SceneApi::GetMainRolePlace();
  EXPECT_LT(std::hypot(back.x - home.x, back.y - home.y), 15)
      << "its quest may have called it on; " << Place();
  EXPECT_FALSE(IS_ON_CROSSSERVER);
}

// The role returns to the same place, with the panel that leads out, in each kind of scene.
TEST_F(CrossJourney, ALostLinkLeadsBackIntoFieldsTowersAndDungeons) {
  Begin();
  // Makes a function for the list below. The number is copied into it, as the parameter is gone
  // when the function is called.
  auto go = [](int scene_id) { return [=](Player& player) { VisitScene(player, scene_id); }; };
  const struct {
    const char *place, *panel;
    std::function<void(Player&)> enter;
  } stops[] = {
      {"轮回秘境一层", "CrossServerLHOpt", go(3011)},
      {"青龙殿一层", "CrossZZQLOpt", go(3321)},
      {"喜魔殿一层", "XMTowerOpt", go(1671)},
      {"天关", "SkyDungeonFB", [](Player& player) { EnterDungeon(player, {.id = FubenID::SkyDungeon}); }}};
  for (const auto& [place, panel, enter] : stops) {
    // The server moves the role directly, without the touches that the journey above needs.
    enter(Server());
    Expect(place, panel);
    // Set back before the links are cut, so that the wait below needs a new start and isn't
    // content with that of an earlier stop.
    starts = 0;
    realm.game.DropAll();
    ASSERT_TRUE(Until([&] { return starts > 0; }));
    // The same place and panel as before the loss. After that the role leaves by the usual
    // request, which shows that the server still knows where it came from.
    Expect(place, panel);
    FubenMulti::SendExitReq(0);
    Expect("落霞镇", "");
    // A failed ASSERT inside Expect doesn't end this loop by itself.
    if (HasFatalFailure()) return;
  }
}

// Whenever the link is lost on the way, the role is on one of the two servers afterwards, with the panel that belongs there, and doesn't
// walk off.
TEST_F(CrossJourney, ALostLinkOnTheWayLeavesNoRoleBetweenTheServers) {
  Begin();
  const int city = int(Cfg("CLIENT_GAME_GLOBAL_CFG")["crossServerMainCityID"].Int());
  // How many steps pass between the request and the loss of the link. 0 cuts it at once; the
  // others try later moments of the change.
  for (int frames : {0, 1, 2, 4, 8, 20}) {
    SCOPED_TRACE(frames);
    CrossServer::SendEnter(CrossServer::LH);
    for (int i = frames; i > 0; --i) Wait(step);
    realm.game.DropAll();
    // Counts how long the role has been in place without a break. A turn in which something is
    // missing sets it back to 0, so a short moment between two loadings doesn't count.
    double settled = 0;  // seconds
    ASSERT_TRUE(Until([&] {
      const bool is_there = SceneApi::GetSceneId() && !Feature::IsOpenByDef("CrossLoading") &&
                            !IS_CHANGING_SERVER && realm.game.FindRole(RoleData::Instance->GetRoleID());
      settled = is_there ? settled + step : 0;
      return settled > 3;
    })) << logged;
    // Either side is a good end, as it depends on how far the change had come. What follows then
    // has to fit that side: scene, flag, the server's record and the panel.
    const bool is_away = SceneApi::GetSceneId() == city;
    EXPECT_EQ(SceneApi::GetSceneId(), is_away ? city : kTown.scene_id);
    EXPECT_EQ(IS_ON_CROSSSERVER, is_away);
    EXPECT_EQ(Server().Get<Spot>().scene_id, SceneApi::GetSceneId());
    EXPECT_TRUE(Until([&] { return Panels() == (is_away ? "CrossServerLeft" : ""); })) << Panels();
    const Tile at = Server().Get<Spot>().at;
    Wait(3);
    if (!is_away) {
      // At home the role must stand still, as an order to walk that is left over would move it. On
      // the other server it walks to an NPC by itself, so its tile isn't compared there.
      EXPECT_EQ(Server().Get<Spot>().at, at) << "it walks off";
      continue;
    }
    // Takes the role home, so that each round begins on the same side.
    CrossServer::SendOut();
    ASSERT_TRUE(Until([] { return SceneApi::GetSceneId() == kTown.scene_id && !IS_CHANGING_SERVER; }));
    ASSERT_TRUE(Until([] { return !Feature::IsOpenByDef("CrossLoading"); }));
  }
}

}  // namespace
