/*
 * Plays the immortal territory with the whole game and the local server: which layers are shown,
 * what entry costs, how a round changes and how stamina returns. Levels and stamina are set
 * directly on the server's player, and the game must then advance before the client knows of them.
 * The clock is moved through the calendar's "ahead". Arrival is judged by the scene's id, 1651 for
 * layer 1 and 1652 for layer 2.
 */
#include "boot/modules.h"
#include "game/scene/api.h"
#include "realm/calendar.h"
#include "realm/world.h"
#include "tests/game.h"
#include "ui/boss/boss_field.h"

using enum OBJ_ATTR::Key;

namespace {

struct Territory : testing::Test {
  Game g{AllModules().game};
  Player* player = &g.UseRealm();
  BossField& field = *BossField::OfView("Boss#XianYu");

  // The role must have arrived in the town before a test can send it elsewhere.
  Territory() {
    IsAt(kTown.scene_id);
    g.Advance(1);
    player->SetAttr(ACTOR_DIAMOND, 10000);
  }
  // Lets the game run until the scene is reached, and is false if that doesn't happen in time.
  bool IsAt(int scene_id) {
    return g.Until([&] { return SceneApi::GetSceneId() == scene_id; });
  }
};

TEST_F(Territory, ShowsTheHighestLayersThatTheRoleHasReachedAndTheNextOne) {
  using Layers = BossField::Layers;
  // Wing level and the layers expected for it. At 0 no layer is open, yet the first is shown. At
  // 91 the last one is open, so there is no next one to show.
  for (const auto& [wings, layers] : {std::pair{0, Layers{1}},
                                      {1, {1, 2}},
                                      {21, {1, 2, 3}},
                                      {41, {2, 3, 4}},
                                      {61, {3, 4, 5}},
                                      {90, {4, 5, 6}},
                                      {91, {5, 6}}}) {
    player->SetAttr(ACTOR_SWING_LEVEL, wings);
    g.Advance(0.1);
    EXPECT_EQ(field.GetShown(), layers) << wings;
    // The layer chosen first is the highest open one. That is the last but one shown, as the last
    // is the next to reach, except where a single layer is shown or the top is open.
    EXPECT_EQ(field.GetFirst().first, layers.size() == 1 || wings == 91 ? layers.back() : layers.end()[-2]);
  }
}

// "Don't ask again" is an agreement to one price.
TEST_F(Territory, AsksBeforeItTakesMoreDiamondsThanThePlayerHasAgreedTo) {
  // Enough for layer 1, but not for layer 2, which then costs 200.
  player->SetAttr(ACTOR_SWING_LEVEL, 1);
  g.Open("Boss#XianYu");
  const double diamonds = player->attrs[ACTOR_DIAMOND];
  g.Press(g.Row("phList", 2));
  g.Press("btnEnter");
  g.Dialog().Tick();
  g.Dialog().Ok();
  ASSERT_TRUE(IsAt(1652));
  EXPECT_EQ(player->attrs[ACTOR_DIAMOND], diamonds - 200);
  g.Advance(1);
  g.Press("btnExit");
  g.Dialog().Ok();
  ASSERT_TRUE(IsAt(kTown.scene_id));
  g.Advance(1);

  // Opens layer 2 but not layer 3, whose price of 300 is above the 200 agreed to.
  player->SetAttr(ACTOR_SWING_LEVEL, 21);
  g.Open("Boss#XianYu");
  g.Press(g.Row("phList", 3));
  g.Press("btnEnter");
  EXPECT_NE(g.Dialog().Text().find("300"), std::string::npos) << "dearer than before";
  g.Dialog().Cancel();
  // Layer 2 has its price again. The 200 is covered by the agreement, so no dialog comes between
  // the button and the scene.
  player->SetAttr(ACTOR_SWING_LEVEL, 1);
  g.Advance(0.5);
  g.Press(g.Row("phList", 2));
  g.Press("btnEnter");
  ASSERT_TRUE(IsAt(1652)) << "this one is agreed to";
  // Two entries at 200. The cancelled question cost nothing.
  EXPECT_EQ(player->attrs[ACTOR_DIAMOND], diamonds - 400);
}

TEST_F(Territory, TheNextRoundHasAnotherCondition) {
  player->SetAttr(ACTOR_SWING_LEVEL, 1);
  g.Open("Boss#XianYu");
  EXPECT_EQ(g.Text("labTitle"), "羽翼仙域");
  g.Press(g.Row("phList", 2));
  g.Press("btnEnter");
  EXPECT_TRUE(g.HasDialog());
  // One day is enough for another round because the game starts on the last day of a round's week.
  player->Get<ServerCalendar>().ahead += 86400;
  g.Advance(12);
  EXPECT_FALSE(g.HasDialog()) << "it was about the layers of the old round";
  EXPECT_EQ(g.Text("labTitle"), "青龙仙域");
  EXPECT_EQ(field.GetShown(), (BossField::Layers{2, 3, 4})) << "the dragon of destiny has level 21";
}

TEST_F(Territory, WaitsUntilStaminaHasComeBack) {
  player->SetAttr(ACTOR_SWING_LEVEL, 1);
  player->SetAttr(ACTOR_DOMINION_POWER, 7);
  g.Open("Boss#XianYu");
  g.Press("btnEnter");
  EXPECT_EQ(g.Notices(), L("XianYu.Tip10"));
  EXPECT_NE(g.Text("labTime").find("分"), std::string::npos) << "until the next point";
  // This is 3 points at 360 seconds each, with 20 seconds over, so 7 becomes 10.
  player->Get<ServerCalendar>().ahead += 1100;  // it also recovers between updates
  g.Advance(1);
  EXPECT_EQ(player->attrs[ACTOR_DOMINION_POWER], 10);
  g.Press("btnEnter");
  EXPECT_TRUE(IsAt(1651));
}

}  // namespace
