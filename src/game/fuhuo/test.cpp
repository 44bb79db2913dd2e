/*
 * Kills a role on the local server and plays the death window that follows: a test sets HP to 0,
 * reports the death to WorldEvents, lets time run until the notice arrives, then presses buttons
 * and reads texts, bag and position. The tests of DeathTest share a small set of modules, while
 * those for the point of revival and for the advice load all game modules, as they visit real
 * scenes. Time matters throughout, because client and server both count from the death.
 */
#include "boot/modules.h"
#include "game/misc/api.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/world.h"
#include "tests/game.h"
#include "tests/second_client.h"

using enum OBJ_ATTR::Key;

namespace {

// Has to be the id that ReliveConfig names as its item, since PayForLife on the server charges
// that one.
constexpr int kStone = 8901;

struct DeathTest : testing::Test {
  Game g{{"MiscCC", "BagCtrl", "FuhuoCtrl"}};
  Player& player = g.UseRealm();

  DeathTest() { g.Advance(0.5); }
  // Sets the low half of HP alone; IsDead wants both halves at 0 or below, so the high half must
  // be 0 already. The attribute by itself sends no notice. TellDied does, and it also restarts the
  // age of the death.
  void Die() {
    player.SetAttr(CREATURE_HP_L, 0);
    WorldEvents::TellDied(player, "赤焰狼妖");
    g.Advance(0.5);
  }
  int Stones() { return int(Count(player, {{"type", 0}, {"id", kStone}, {"count", 1}})); }
  static bool IsAsked() { return Feature::IsOpenByDef("Fuhuo"); }
};

TEST_F(DeathTest, GoesOnAtTheSamePlaceForAStone) {
  const Spot valley{2, {98, 20}};
  Transfer(player, valley);
  g.Advance(6);
  Die();
  EXPECT_EQ(g.Text("rich_tips"), "你被 赤焰狼妖 击败了");
  EXPECT_EQ(g.Text("labAdvice"), L("Fuhuo.StoodStill"));
  EXPECT_EQ(g.Text("labTimeNow"), "3秒后可用");
  EXPECT_FALSE(g.Enabled("btn_manhuo"));
  // Half a second has passed in Die, so the age is now about 3.5 and beyond the lock of 3 seconds,
  // on the button as well as in OnRevive.
  g.Advance(3);
  EXPECT_EQ(g.Text("labTimeNow"), "");
  const int had = Stones();
  g.Press("btn_manhuo");
  EXPECT_FALSE(IsAsked());
  EXPECT_EQ(Stones(), had - 1);
  EXPECT_EQ(RoleData::Instance->GetHp(), RoleData::Instance->GetMaxHp());
  EXPECT_EQ(player.Get<Spot>().at.x, valley.at.x);
}

TEST_F(DeathTest, ComesBackInTownForNothing) {
  Transfer(player, {2, {98, 20}});
  Die();
  g.Press("btn_fuhuodian");
  EXPECT_FALSE(IsAsked());
  EXPECT_EQ(player.Get<Spot>().scene_id, 1);
  Die();
  // With the half second of Die this makes 28.5 of 30 seconds; the 1.5 left are shown as 2. Three
  // more seconds pass the limit and Wait revives the role.
  g.Advance(28);
  EXPECT_EQ(g.Text("labTime"), "(2S)") << "the second death counts from its own time";
  g.Advance(3);
  EXPECT_FALSE(IsAsked()) << "it has happened by itself";
}

TEST_F(DeathTest, TellsAPoorPlayerThatHeCannotPay) {
  // Without stones PayForLife falls through to its second price. 49 is one short of it and 50 pays
  // it exactly, which leaves 0.
  Pay(player, {{"type", 0}, {"id", kStone}, {"count", Stones()}});
  player.SetAttr(ACTOR_DIAMOND, 49);
  Die();
  g.Advance(3);
  g.Click("btn_manhuo");
  g.Advance(0.5);
  EXPECT_EQ(g.Notices(), L("Fuhuo.Tip2"));
  EXPECT_TRUE(IsAsked());
  player.SetAttr(ACTOR_DIAMOND, 50);
  g.Advance(0.5);
  g.Press("btn_manhuo");
  EXPECT_FALSE(IsAsked());
  EXPECT_EQ(RoleData::Instance->GetDiamond(), 0);
}

TEST_F(DeathTest, FollowsTheRulesOfTheScene) {
  // The same scene stands in both lists: the first hides the paid button, the second moves the
  // countdown to the top, so that the usual two labels stay empty.
  Cfg("ReliveConfig").Set("NoImmediateBtnScene", Value::List({7}));
  Cfg("ReliveConfig").Set("TimeTopScene", Value::List({7}));
  g.Stub(SceneApi::GetSceneId, 7);
  Die();
  EXPECT_FALSE(g.Visible("btn_manhuo") || g.Visible("rich_manhuo"));
  EXPECT_EQ(g.Text("labTimeTop"), "30秒后自动复活");
  EXPECT_EQ(g.Text("labTime") + g.Text("labFree"), "");
  g.Press("btn_fuhuodian");
  // In a scene of this type a death opens the window FuhuoMD in place of the usual one.
  g.Stub(SceneApi::GetSceneType, SceneType::LunHuiTower);
  Die();
  EXPECT_FALSE(IsAsked());
  EXPECT_TRUE(Feature::IsOpenByDef("FuhuoMD"));
}

TEST_F(DeathTest, SellsNoRevivalInTowers) {
  for (int scene_id : {1111, 1601, 1621}) {
    g.Stub(SceneApi::GetSceneId, scene_id);
    Die();
    EXPECT_FALSE(g.Visible("btn_manhuo")) << scene_id;
    // Revives the role, so that the next pass starts with a new death and a new window.
    g.Press("btn_fuhuodian");
  }
}

TEST(Death, TheButtonLeadsToThePointOfRevival) {
  Game g{AllModules().game};
  Player& player = g.UseRealm();
  auto& calendar = player.Get<ServerCalendar>();
  // Moves the server's clock to 20:00 of the same day, so the result doesn't depend on when the
  // test runs. At 15:00 it adds five hours, at 22:00 it takes two away.
  calendar.ahead += calendar.Today() + 20 * 3600 - calendar.Now();
  // Scene of the death, then scene of the revival: 3081 keeps its dead, 3011 sends them to 3001.
  for (auto [scene_id, revives] : {std::pair{2, 1}, {3081, 3081}, {3011, 3001}}) {
    Transfer(player, GetEntry(scene_id));
    g.Pass(3);
    player.SetAttr(CREATURE_HP_L, 0);
    WorldEvents::TellDied(player, "赤焰狼妖");
    g.Advance(0.5);
    g.Press("btn_fuhuodian");
    EXPECT_EQ(player.Get<Spot>().scene_id, revives);
  }
}

TEST(Advice, FitsTheKiller) {
  Game g{AllModules().game};
  Player& player = g.UseRealm();
  const Spot field{2, {98, 20}};
  Transfer(player, field);
  // The client has to be in the scene before the others are placed there, since the advice depends
  // on whom it can see around it.
  g.Until([] { return SceneApi::GetSceneId() == 2; });
  SecondClient rival(player.server, "故人");
  Transfer(rival.player, field);
  const Tile near{field.at.x + 3, field.at.y};
  const std::string boss = MakeBoss(30211, near).name,
                    monster = player.Get<World>().Add(player, MakeMonster(2, near)).name;
  g.Advance(1);
  ASSERT_TRUE(Scene::Instance->GetRoleByName("故人"));
  // The same boss gives two different advices, depending on whether the scene offers revival on
  // the spot. A killer who is a player gives none.
  const struct {
    std::string killer, advice;
    bool is_tower = false;
  } cases[] = {{boss, L("Fuhuo.BossIsHurt")},
               {boss, L("Fuhuo.TooWeak"), true},
               {monster, L("Fuhuo.TooWeak")},
               {"故人", ""}};
  for (const auto& [killer, advice, is_tower] : cases) {
    // Lists the field itself for the tower case; 0 doesn't match the field's id, so the button
    // stays in the other cases.
    Cfg("ReliveConfig").Set("NoImmediateBtnScene", Value::List({is_tower ? field.scene_id : 0}));
    player.Get<World>().Add(player, MakeBoss(30211, near));
    g.Advance(0.5);
    // The first test uses no skill and gets the advice for standing still, so a skill is fired
    // here before the death.
    Object::Fire(ObjectEventType::MAIN_ROLE_USE_SKILL, 0);
    player.SetAttr(CREATURE_HP_L, 0);
    // Cuts the name at its first backslash. Without one, find returns npos and substr keeps the
    // whole name.
    WorldEvents::TellDied(player, killer.substr(0, killer.find('\\')));
    g.Advance(0.5);
    EXPECT_EQ(g.Text("labAdvice"), advice) << killer;
    Revive(player, field);
    g.Advance(1);
  }
}

// Here the client hears of the death but the server sends no notice. The server's age is already
// past 3 seconds, so it is the window that holds the paid button back. Going to town works, as
// OnRevive asks for no age there.
TEST_F(DeathTest, RevivingOnTheSpotWaitsForTheNotice) {
  player.SetAttr(CREATURE_HP_L, 0);
  g.Advance(5);
  Object::Fire(ObjectEventType::MAIN_ROLE_DEAD, nullptr);
  g.Advance(0.5);
  EXPECT_EQ(g.Text("rich_tips"), "你倒下了");
  EXPECT_FALSE(g.Enabled("btn_manhuo"));
  g.Press("btn_fuhuodian");
  EXPECT_FALSE(IsAsked());
}

}  // namespace
