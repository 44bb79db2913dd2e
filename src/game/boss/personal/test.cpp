/*
 * Plays personal bosses through the client's windows against the local server, from the ticket to
 * the exit, and then the bosses that items summon. The fixture waits until the role stands in the
 * town. KillAll ends a fight on the server's side, so most cases don't depend on how long the role
 * needs for it. Days are set twice, for the server and for the client, because both decide between
 * fight and sweep.
 */
#include "boot/modules.h"
#include "game/boss/api.h"
#include "game/boss/personal/personal_cc.h"
#include "game/dungeon/api.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/world.h"
#include "tests/game.h"
#include "ui/view_manager.h"

using enum OBJ_ATTR::Key;

namespace {

constexpr int kTicket = 2856;

struct PersonalBoss : testing::Test {
  Game g{AllModules().game};
  Player& player = g.UseRealm();
  PersonalBoss() {
    g.Until([] { return SceneApi::GetSceneId() == kTown.scene_id; });
    g.Advance(1);
  }
  // Waits for the dungeon's id and for a scene, since the id alone could be seen before the scene
  // is there.
  bool IsIn(int fuben) {
    return g.Until([&] { return SceneApi::GetFubenId() == fuben && SceneApi::GetSceneId(); });
  }
  // Expects exactly one boss. The loot falls at the role's feet, because the kill is reported at
  // the player's own spot.
  void KillAll() {
    // Copied first, as Remove changes the list of creatures that the loop would walk through.
    std::vector<Creature> foes;
    for (const Creature& who : player.Get<World>().creatures)
      if (who.is_boss) foes.push_back(who);
    EXPECT_EQ(foes.size(), 1u);
    for (const Creature& who : foes) {
      Kill kill{.obj_id = who.id, .monster_id = who.kind, .is_boss = true, .at = player.Get<Spot>()};
      WorldEvents::TellKilled(player, kill);
      player.Get<World>().Remove(player, who.id);
    }
    g.Advance(0.5);
  }
};

TEST_F(PersonalBoss, IsFoughtForATicketAndLaterSwept) {
  // Day 6 is the last one without sweeps, so both presses before day 7 would mean a fight.
  player.Get<ServerCalendar>().SetOpenDays(6);
  g.Day(6);
  g.Open("Boss#WildBoss#Personal");
  EXPECT_EQ(g.Text("labName"), "赤焰狼尊") << "the highest that the role may fight";
  const int64_t tickets = g.Count(kTicket);
  g.Press("btnEnter");
  ASSERT_TRUE(IsIn(FubenID::PERSONAL_BOSS)) << g.Notices();
  g.Advance(2);
  EXPECT_EQ(g.Count(kTicket), tickets - 1);
  EXPECT_EQ(g.Text("labMonster"), "赤焰狼尊");
  // While the boss lives, the exit asks first, and Cancel keeps the role in the dungeon.
  g.Press("btnExit");
  EXPECT_EQ(g.Dialog().Text(), L("Boss.Tip22"));
  g.Dialog().Cancel();
  KillAll();
  g.Press("btnExit");
  EXPECT_TRUE(IsIn(0)) << "no question once the boss is dead";
  EXPECT_FALSE(Feature::IsOpenByDef("BossPersonalFB"));

  g.Open("Boss#WildBoss#Personal");
  // The boss is defeated now, but day 6 still offers a fight; only both conditions together make
  // it a sweep.
  EXPECT_EQ(g.Text("btnEnter"), "挑 战");
  player.Get<ServerCalendar>().SetOpenDays(7);
  g.Day(7);
  g.Advance(1);
  g.Open("Boss#WildBoss#Personal");
  ASSERT_EQ(g.Text("btnEnter"), "扫 荡");
  const int64_t stones = g.Count(276);
  g.Press("btnEnter");
  g.Dialog().Ok();
  g.Advance(0.5);
  // The drops come without a visit to the dungeon, and the sweep uses the second of the two
  // entries.
  EXPECT_EQ(g.Count(276), stones + 5);
  EXPECT_EQ(SceneApi::GetFubenId(), 0);
  EXPECT_FALSE(g.Enabled("btnEnter")) << "twice a day";
}

TEST_F(PersonalBoss, AsksWhetherToLeaveAfterAnOpenWindowIsClosed) {
  g.Open("Boss#WildBoss#Personal");
  g.Press("btnEnter");
  ASSERT_TRUE(IsIn(FubenID::PERSONAL_BOSS));
  g.Pass(3);
  KillAll();
  g.Open("Setting#Fighting");
  // The corpse and the loot have had a minute, so only the open window can be holding the question
  // back.
  g.Pass(60);
  EXPECT_FALSE(g.HasDialog());
  Feature::CloseViewByDef("Setting");
  g.Pass(5, [this] { return g.HasDialog(); });
  EXPECT_EQ(g.Dialog().Text(), L("Dungeon.Leave"));
  g.Dialog().Cancel();
  g.Pass(6);
  EXPECT_TRUE(g.N("btnExit").As()->Field<Node>("click_guide1").IsVisible()) << "the role does nothing more";
}

TEST_F(PersonalBoss, AsksWhetherToLeaveAfterADigByHand) {
  g.Open("Boss#WildBoss#Personal");
  g.Press("btnEnter");
  ASSERT_TRUE(IsIn(FubenID::PERSONAL_BOSS));
  g.Pass(3);
  KillAll();
  // Presses the panel of each corpse that offers one, which leads to the question that is
  // confirmed next.
  for (const Monster* corpse : Scene::Instance->GetMonsterList())
    if (corpse->GetDigPanel()) g.Press(corpse->GetDigPanel()->N("imgClick"));
  g.Dialog().Ok();
  g.Pass(1);
  g.Press("btnExit");
  EXPECT_EQ(g.Dialog().Text(), L("Dig.Leave"));
  // The role stays and finishes digging; only then does the dungeon's own question come.
  g.Dialog().Cancel();
  g.Pass(40, [this] { return g.HasDialog(); });
  EXPECT_EQ(g.Dialog().Text(), L("Dungeon.Leave"));
}

TEST_F(PersonalBoss, TheNextOneCanBeFoughtFromTheDungeon) {
  // The first win sets the boss's bit, and on day 7 the second press would sweep it instead of
  // fighting.
  player.Get<ServerCalendar>().SetOpenDays(6);
  g.Day(6);
  for (int fight = 0; fight < 2; ++fight) {
    g.Open("Boss#WildBoss#Personal");
    g.Press("btnEnter");
    g.Advance(3);
    ASSERT_TRUE(IsIn(FubenID::PERSONAL_BOSS));
    EXPECT_EQ(g.Text("labMonster"), "赤焰狼尊");
    // The role has to do the first damage by itself, before KillAll ends the fight.
    const auto is_struck = [this] {
      return std::ranges::any_of(player.Get<World>().creatures,
                                 [](const Creature& who) { return who.is_boss && who.hp < who.max_hp; });
    };
    g.Pass(20, is_struck);
    EXPECT_TRUE(is_struck()) << "the role attacks by itself";
    KillAll();
  }
  g.Press("btnExit");
  EXPECT_TRUE(IsIn(0));
}

TEST_F(PersonalBoss, SellsItsTicket) {
  // Takes away all tickets, so the first press can only give the notice.
  Pay(player, {{"type", 0}, {"id", kTicket}, {"count", g.Count(kTicket)}});
  g.Open("Boss#WildBoss#Personal");
  g.Press("btnEnter");
  EXPECT_EQ(g.Notices(), L("Boss.Tip7"));
  // The last child of the rich text is the part that can be pressed to buy.
  g.Press(g.N("richBuyItem").As()->getChildren().back().get());
  g.Press("btn_OK");
  EXPECT_EQ(g.Count(kTicket), 1);
}

TEST_F(PersonalBoss, ALinkSelectsTheBossByLevel) {
  Feature::OpenFlushByDef("Boss#WildBoss#Personal", 0, "boss", {{"level", 60}});
  g.Advance(1);
  EXPECT_EQ(g.Text("labName"), "青藤妖王");
}

TEST_F(PersonalBoss, CanBeFoughtMoreOftenForDiamonds) {
  g.Open("Boss#WildBoss#Personal");
  g.Press(ViewManager::Instance->GetUiNode("Boss#WildBoss#Personal", "Boss#60"));  // where a guide points
  EXPECT_EQ(g.Text("labName"), "青藤妖王");
  g.Press("btnBuy");
  g.Dialog().Ok();
  g.Advance(0.5);
  // The boss for level 60 is row 2: its 2 entries of the day and the bought one make 3.
  EXPECT_EQ(BossPersonalCC::Instance->GetEnterCount(2), 3);
  player.SetAttr(ACTOR_DIAMOND, 0);
  // Too few diamonds for the price, so the confirmation leads to the charge dialog and the entries
  // stay at 3.
  player.SetAttr(ACTOR_BIND_DIAMOND, 41);
  g.Press("btnBuy");
  g.Dialog().Ok();
  g.Advance(0.5);
  EXPECT_EQ(BossPersonalCC::Instance->GetEnterCount(2), 3);
}

// --- summoned bosses ---

TEST_F(PersonalBoss, ItemsSummonABossOrTheMoneyTree) {
  // Makes the item and runs its use directly on the server, without the bag's window.
  const auto use = [&](int item_id) {
    const ItemPtr ticket = MakeItem(player, item_id);
    EXPECT_TRUE(ItemUse::Run(player, ticket, 1, 0));
  };
  use(575);
  ASSERT_TRUE(IsIn(FubenID::CALL_BOSS));
  g.Advance(2);
  EXPECT_EQ(g.Text("labMonster"), "山魈");
  KillAll();
  g.Advance(1);
  EXPECT_EQ(g.Text("richDesc"), L("Boss.Tip34"));
  g.Press("btnExit");
  ASSERT_TRUE(IsIn(0));

  use(2857);
  ASSERT_TRUE(IsIn(FubenID::CALL_MONEY_TREE));
  g.Pass(2);
  // Half of the tree's life is gone, which the panel shows as 10 shakes done and 10 left.
  for (Creature& who : player.Get<World>().creatures)
    if (who.is_boss) who.hp = who.max_hp / 2;
  g.Pass(1);
  EXPECT_EQ(g.Text("richDesc"), L("Boss.Tip94") + "\n已摇动：10次\n剩余：10次");
  KillAll();
  g.Pass(10);
  EXPECT_FALSE(g.HasDialog()) << "its remains can be dug up";
  g.Pass(12);
  // Staying after this question sets up the next part: a second tree is summoned from inside the
  // dungeon.
  g.Dialog().Cancel();

  use(2857);
  g.Pass(3);
  KillAll();
  g.Pass(30, [&] { return g.HasDialog(); });  // asks again after the second tree
  g.Dialog().Ok();
  EXPECT_TRUE(IsIn(0));
  g.Advance(20);  // a promotion bubble covers some buttons for a while
  g.Faults();
}

}  // namespace
