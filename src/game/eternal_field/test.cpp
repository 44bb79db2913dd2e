/*
 * Plays both fields through their windows against the local server. The fixture starts a game with
 * all modules and a realm player who stands in town with 1000 bound diamonds. The tests press
 * buttons, strike monsters in the player's World and let game time pass, then compare the texts,
 * reminders and diamonds that result. Some messages are fed in by hand with g.Recv, to show the
 * client counts and boss states that the play itself hasn't produced.
 */
#include <algorithm>

#include "boot/modules.h"
#include "game/cross_server/api.h"
#include "game/guaji/api.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"
#include "realm/calendar.h"
#include "realm/fights.h"
#include "realm/forge.h"
#include "tests/game.h"
#include "ui/boss/boss_field.h"

using enum OBJ_ATTR::Key;

namespace {

// g has to stand before player, since members are built in this order and player comes out of g.
struct EternalField : testing::Test {
  Game g{AllModules().game};
  Player* player = &g.UseRealm();

  EternalField() {
    IsAt(kTown.scene_id);
    g.Advance(1);
    player->SetAttr(ACTOR_BIND_DIAMOND, 1000);
  }
  bool IsAt(int scene_id) {
    return g.Until([&] { return SceneApi::GetSceneId() == scene_id; });
  }
  // Ten times the monster's health makes one strike enough. The function returns void because
  // FAIL() can't be used in one that returns a value.
  void Kill(int monster) {
    for (Creature& who : player->Get<World>().creatures)
      if (who.kind == monster) {
        Strike(*player, who, who.hp * 10);
        return g.Pass(1);
      }
    FAIL() << monster << " isn't there";
  }
  bool IsThere(int monster) {
    return std::ranges::any_of(player->Get<World>().creatures,
                               [=](const Creature& who) { return who.kind == monster; });
  }
};

TEST_F(EternalField, KillsRunOutAndAreBoughtAndTheDeadAreCalledBack) {
  g.Open("EternalField#Field#Totem");
  EXPECT_EQ(g.Text("richPoints"), "剩余击杀次数：10");
  g.Press("btnEnter");
  ASSERT_TRUE(IsAt(3404)) << "the highest";
  g.Advance(1.5);
  EXPECT_FALSE(Feature::IsOpenByDef("EternalField"));
  EXPECT_FALSE(g.Row("phList", 1)["btnDo"].IsVisible()) << "it is alive";

  Kill(34041);
  EXPECT_EQ(g.Text("labPoint"), "剩余可击杀次数：9");
  // Three revivals are allowed in a day, and the kill after each one costs a count: 9 falls to 6
  // by the end of the loop.
  for (int left : {2, 1, 0}) {
    g.Press(g.Row("phList", 1)["btnDo"]);
    g.Dialog().Ok();
    g.Pass(1);
    EXPECT_TRUE(IsThere(34041));
    EXPECT_EQ(g.Text("labRevive"), "剩余复活boss次数：" + std::to_string(left));
    Kill(34041);
  }
  // Three revivals at 50 each: 1000 - 150 = 850.
  EXPECT_EQ(player->attrs[ACTOR_BIND_DIAMOND], 850);
  g.Press(g.Row("phList", 1)["btnDo"]);
  EXPECT_FALSE(g.HasDialog()) << "no more today";

  g.Press("richWay");
  g.Dialog().Ok();
  g.Pass(1);
  // 6 kills were left and one was bought, for 100 diamonds.
  EXPECT_EQ(g.Text("labPoint"), "剩余可击杀次数：7");
  EXPECT_EQ(player->attrs[ACTOR_BIND_DIAMOND], 750);
  auto& calendar = player->server->Get<ServerCalendar>();
  // Moves the clock ahead by exactly the seconds left until the next midnight.
  calendar.ahead += calendar.Today() + 86400 - calendar.Now();
  g.Pass(2);
  EXPECT_EQ(g.Text("labPoint"), "剩余可击杀次数：11") << "the bought one stays after midnight";

  // A count of -1 kills has to be shown as 0.
  g.Recv(ProtocolIDConst::CrossServer, 133, Char(-1), Char(9), Char(5));
  g.Advance(0.5);
  EXPECT_EQ(g.Text("labPoint"), "剩余可击杀次数：0");
  EXPECT_EQ(g.Text("labRevive"), "剩余复活boss次数：0");
  g.Press("richWay");
  EXPECT_FALSE(g.HasDialog()) << "none is left to buy";
}

TEST_F(EternalField, ALayerOpenToAllShowsTheKillsBelowItsHeading) {
  g.Open("EternalField#Fly#Fly");
  EXPECT_EQ(g.Text("richCond"), "剩余击杀次数：10");
  EXPECT_EQ(g.Text("richPoints"), "");
}

TEST_F(EternalField, AscensionOpensHigherLayersWithKings) {
  BossField* field = BossField::OfView("EternalField#Fly#Fly");
  // Sets the level on the server's side and also sends the client the message about it, so that
  // both agree before the shown layers are read.
  auto ascend = [&](int level) {
    player->Get<AllLevels>().of_line["FlyUp"][{}] = level;
    g.Recv(ProtocolIDConst::Zodiac, 20, UShort(level), UChar(0));
    g.Advance(3);
    return field->GetShown();
  };
  using Layers = BossField::Layers;
  EXPECT_EQ(field->GetShown(), (Layers{1, 2}));
  field->Enter(2, 1);
  EXPECT_EQ(g.Notices(), "飞升等级达到11才能进入");
  EXPECT_EQ(ascend(31), (Layers{3, 4}));
  player->SetAttr(CREATURE_LEVEL, 100);
  g.Pass(3);
  EXPECT_EQ(g.Remind("EternalFieldFlyRemind"), 1);
  // Reports on all five bosses of layer 3, after which the reminder goes out.
  for (int boss = 1; boss <= 5; ++boss)
    g.Recv(ProtocolIDConst::CrossServer, 138, UChar(3), UChar(boss), Int(99), Char(0));
  g.Pass(3);
  EXPECT_EQ(g.Remind("EternalFieldFlyRemind"), 0) << "bosses of lower layers don't count";
  EXPECT_EQ(ascend(100), (Layers{5}));

  g.Open("EternalField#Fly#Fly");
  const std::string kills = g.Text("richPoints");
  g.Press(g.Row(g.Row("phMenu", 1), 5));
  EXPECT_NE(g.Text("richPoints"), kills);
  g.Press("btnEnter");
  ASSERT_TRUE(IsAt(3415));
  Guaji::TurnOff();  // auto-battle would collect the loot
  g.Pass(40);        // until its king has come
  int count_down = 0;
  // Packs the three arguments into one number: 59848 is 5 seconds at x 98, y 48.
  g.Stub(SceneApi::ShowDropCountDown,
         [&](int seconds, int x, int y) { count_down = seconds * 10000 + x * 100 + y; });
  const std::string before = g.Text("labPoint");
  Kill(34155);
  EXPECT_EQ(count_down, 59848);
  const size_t drops = Scene::Instance->GetFallItemList().size();
  // One second more than the loot needs to fall.
  g.Pass(6);
  EXPECT_EQ(Scene::Instance->GetFallItemList().size(), drops + 3);
  EXPECT_EQ(g.Text("labPoint"), before) << "it costs no kill";
}

}  // namespace
