/*
 * Drives the layered dungeon from the client against a local realm, by pressing buttons, sending
 * requests or injecting message 95 of kSys with the number of cleared layers. The fixture enters a
 * role, and the tests then let time pass until its fight or a dialog settles. One test adds a
 * second client whose layer is fought by two players. The last test uses a networked client and
 * drops its link to see where the player comes back.
 */
#include "game/dungeon/api.h"
#include "game/guaji/guaji_ctrl.h"
#include "game/holy_equip/api.h"
#include "game/sky_dungeon/commands.h"
#include "game/sky_dungeon/sky_dungeon_cc.h"
#include "realm/dungeon.h"
#include "realm/fights.h"
#include "realm/outfit.h"
#include "realm/people.h"
#include "tests/boot/played_client.h"
#include "tests/game.h"
#include "tests/second_client.h"

namespace {

constexpr int kSys = ProtocolIDConst::Misc2;

struct SkyTest : testing::Test {
  Game g{{"GameMapHelper", "MapLoading", "GuajiCtrl", "FightCtrl", "SkillCtrl", "Scene", "BossCtrl",
          "BagCtrl", "FubenCtrl", "FubenMutilCtrl", "TrainingRoomCtrl", "HolyEquipCtrl", "SkyDungeonCtrl"}};
  Player& player = g.UseRealm();
  SkyDungeonCC& cc = *SkyDungeonCC::Instance;
  SkyTest() {  // the role wears the usual equipment of its level
    player.server->Get<Outfit>().is_worn = true;
    player.Get<Outfit>().is_worn = false;
    player.Enter();
    g.Advance(2);
  }
  // Waits until the role has selected the boss by itself.
  void Enter() {
    cc.SendChallenge();
    g.Pass(2);
  }
};

TEST_F(SkyTest, ALayerIsClearedAndTheNextOneOffered) {
  g.Open("TrainingRoom#SkyDungeon");
  g.Press("btnDo");
  g.Pass(1);
  ASSERT_EQ(player.Get<Spot>().fuben_id, 18);
  EXPECT_EQ(g.Text("labLayer"), "天关第1层");
  EXPECT_FALSE(g.N("btnNext").As<XWidget>()->isTouchEnabled());
  // The test strikes no blow itself: the role has to win by its own automatic fighting before the
  // wait runs out.
  g.Pass(120, [&] { return cc.currLv == 1; });
  g.Pass(10, [&] { return g.HasDialog(); });
  ASSERT_TRUE(g.HasDialog());
  g.Dialog().Ok();
  g.Pass(2);
  EXPECT_EQ(g.Text("labLayer"), "天关第2层");
  for (int below : {1, 0}) {  // there is none above the top
    // With one layer below the top reported as cleared, a next layer exists and the button works;
    // with the top itself cleared it must go dead.
    g.Recv(kSys, 95, UShort(SkyDungeonCC::GetMaxLv() - below));
    EXPECT_EQ(g.N("btnNext").As<XWidget>()->isTouchEnabled(), below == 1);
  }
}

TEST_F(SkyTest, TheExitIsOfferedAfterTheLastLayer) {
  // Makes the first layer count as the last, so the test needn't climb the whole dungeon.
  g.Stub(SkyDungeon::HasNext, false);
  Enter();
  g.Pass(130, [&] { return g.HasDialog(); });
  g.Dialog().Ok();
  g.Pass(2);
  EXPECT_NE(player.Get<Spot>().fuben_id, 18);
}

// A helper fights on the layer of the other player, and clears it for him.
TEST_F(SkyTest, AFriendIsHelped) {
  SecondClient other(player.server, "风清扬");
  const int64_t friend_id = other.player.role_id;
  cc.GoHelp(friend_id);
  g.Dialog().Ok();
  g.Pass(2);
  EXPECT_TRUE(cc.IsHelping());
  EXPECT_FALSE(g.Visible("btnNext"));
  EXPECT_FALSE(Feature::IsOpenByDef("SkyDungeonTip")) << "it isn't the role's own fight";
  // The friend may have been told of a layer already, so only the increase over this count is
  // checked.
  const int told = other.Count(SkyDungeonCmd::kLayer);
  g.Pass(120, [&] { return other.Count(SkyDungeonCmd::kLayer) > told; });
  EXPECT_EQ(other.Count(SkyDungeonCmd::kLayer), told + 1);
  // The clear counts for the friend alone; the helper's own progress stays at 0.
  EXPECT_EQ(cc.currLv, 0);
  for (Player* fighter : {&player, &other.player}) {  // both for the second layer
    // The comma belongs to the middle operand, so the helper both asks to help and confirms the
    // dialog, while the friend enters by his own request.
    fighter == &player ? cc.GoHelp(friend_id), g.Dialog().Ok() : other.Send(SkyDungeonCmd::kFight);
    g.Pass(1);
  }
  for (Player* fighter : {&player, &other.player}) {
    Creature& boss = fighter->Get<World>().creatures.back();
    // Both players land a blow of ten times the boss's health, yet only one more clear may be
    // told: one from the first fight and one from this.
    Strike(*fighter, boss, boss.hp * 10);
  }
  EXPECT_EQ(other.Count(SkyDungeonCmd::kLayer), told + 2) << "it is cleared once";
  FubenMulti::SendExitReq(0);
  g.Pass(1);
  EXPECT_FALSE(cc.IsHelping());
}

TEST_F(SkyTest, WarnsUntilTheSuitIsStrongEnough) {
  g.Cond("CondId155", true);
  int suit = 0;
  // The stub reads suit by reference, so raising the variable later changes the answer. The event
  // then makes the tip look again.
  g.Stub(HolyEquip::suitLv, [&] { return suit; });
  Enter();
  EXPECT_TRUE(Feature::IsOpenByDef("SkyDungeonTip"));
  suit = 1;
  Object::Fire(HolyEquip::EventDress);
  g.Advance(0.5);
  EXPECT_FALSE(Feature::IsOpenByDef("SkyDungeonTip"));
}

// The page shows three layers, at the top the last three.
TEST_F(SkyTest, ThePageShowsTheNextLayer) {
  // Layers come in threes: 3 or 5 cleared shows the group from 4, and 6 cleared moves on to 7.
  // With 36 cleared nothing follows, so the group from 34 stays and the button is disabled.
  for (const auto& [cleared, first] : {std::pair{3, "4"}, {5, "4"}, {6, "7"}, {36, "34"}}) {
    g.Recv(kSys, 95, UShort(cleared));
    g.Open("TrainingRoom#SkyDungeon");
    EXPECT_EQ(g.N("phPos1")["labLv"].GetText(), first) << cleared;
    EXPECT_EQ(g.Enabled("btnDo"), cleared < 36);
  }
}

struct SkyJourney : PlayedClient {
  std::string GetLayer() {
    // Outside the dungeon this gives the open windows instead, so a failed comparison tells where
    // the client is.
    return IsOpen("SkyDungeonFB") ? Find("SkyDungeonFB", "labLayer").GetText() : GetOpenWindows();
  }
  void LoseLink() {
    // Reset before the drop, so that the wait can only be ended by a start that follows it.
    starts = 0;
    realm.game.DropAll();
    ASSERT_TRUE(Until([&] { return starts > 0; }));
  }
};

TEST_F(SkyJourney, ALostLinkLeadsBackToTheSameLayer) {
  StartOnNet();
  ASSERT_TRUE(IsInScene()) << logged;
  const auto all = People::All(Server());
  SkyDungeon::GoHelp((*std::ranges::find(all, true, &Person::is_townsman))->id);
  PressShown("btn_OK");
  const std::string of_friend = GetLayer();
  // The friend's layer must differ from the first one, or the return to it couldn't be told from
  // entering the role's own dungeon.
  EXPECT_NE(of_friend, "天关第1层");
  LoseLink();
  EXPECT_EQ(GetLayer(), of_friend);
  FubenMulti::SendExitReq(0);
  ASSERT_TRUE(Until([] { return SceneApi::GetFubenId() == 0; }));

  SkyDungeon::SendChallenge();
  ASSERT_EQ(GetLayer(), "天关第1层");
  Creature& boss = Server().Get<World>().creatures.back();
  // The link is lost after the kill but before moving on, so the reconnected client must still be
  // able to go to the second layer.
  KillAtOnce(Server(), boss);
  LoseLink();
  EXPECT_EQ(GetLayer(), "天关第1层");
  Press("SkyDungeonFB", "btnNext");
  EXPECT_TRUE(Until([&] { return GetLayer() == "天关第2层"; })) << GetLayer();
}

}  // namespace
