/*
 * Plays rank and talents through the client's windows against the realm's code in one process.
 * Tests press buttons or report world events, let time pass so that messages arrive, then compare
 * the client's singletons with the attributes of the realm's player.
 */
#include "game/bag/bag_data.h"
#include "game/gods/api.h"
#include "game/gods/fengshen_cc.h"
#include "game/gods/talent_cc.h"
#include "game/quest/api.h"
#include "game/scene/api.h"
#include "realm/bag.h"
#include "realm/world.h"
#include "tests/game.h"

using enum OBJ_ATTR::Key;

namespace {

// `g` has to stay the first member, since `player` is taken from it and members are initialised in
// the order of declaration.
struct GodsTest : testing::Test {
  Game g{{"BagCtrl", "GodsCtrl"}};
  Player& player = g.UseRealm();
  FengShenCC& rank = *FengShenCC::Instance;
  TalentCC& talents = *TalentCC::Instance;
  GodsTest() { g.Advance(1); }
  void Kill(int count, bool is_boss = false) {
    // `::Kill` below names the event type, which this method's own name hides.
    for (; count > 0; --count) {
      ::Kill kill{.level = 100, .is_boss = is_boss};
      WorldEvents::TellKilled(player, kill);
    }
    // The realm polls quest progress, so the client learns of the kills only after some time.
    g.Pass(1);
  }
};

TEST_F(GodsTest, FourQuestsAndCoinsRaiseTheRank) {
  g.Open("Gods#FengShen");
  EXPECT_FALSE(g.Enabled("btnDo"));
  const double power = player.attrs[ACTOR_BATTLE_POWER];
  Kill(5);
  WorldEvents::TellDid(player, "furnace", 0, 3);
  player.Get<Worn>().strengths = {1};
  // Both kinds of coins are removed, so the quests are finished but the first press can't pay.
  player.SetAttr(ACTOR_COIN_L, 0);
  player.SetAttr(ACTOR_BIND_COIN_L, 0);
  g.Pass(1);
  EXPECT_TRUE(rank.CanLevelUp());
  g.Press("btnDo");
  EXPECT_EQ(FengShenCC::GetAttrLevel(), 0) << "it costs coins";
  Give(player, {{"type", tagAwardType::qatCoin}, {"count", 20000}});
  g.Advance(3);
  EXPECT_EQ(g.Remind("FengShen"), 1);
  g.Press("btnDo");
  EXPECT_EQ(FengShenCC::GetAttrLevel(), 1);
  EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], power);
  EXPECT_FALSE(rank.CanLevelUp());

  // The title is shown and put on, and leads back to the medal.
  g.Advance(3);
  EXPECT_TRUE(Feature::IsOpenByDef("FengShenNewTitleView"));
  g.Press("btnDo");
  g.Advance(5);
  EXPECT_FALSE(Feature::IsOpenByDef("FengShenWearView"));
  EXPECT_TRUE(Feature::IsOpenByDef("Gods#FengShen"));
  g.Press("btnMedal");
  EXPECT_EQ(g.Count(6461), 1);
  g.Press("btnMedal");
  EXPECT_EQ(g.Count(6461), 1) << "one for each rank";
}

TEST_F(GodsTest, TheQuestPanelOffersNothingAtTheTopRank) {
  const int top = int(Cfg("ApotheosisCfg")["allLev"].Count());
  // One below the top, so that a single raise reaches it.
  player.SetAttr(ACTOR_FENGSHEN_LEVEL, top - 1);
  player.SetAttr(ACTOR_COIN_L, 1e6);
  // The realm reads the office from the bits above the lower 16.
  player.SetAttr(ACTOR_WARPATH_ID, 100 << 16);
  player.Get<Worn>().strengths = {100};
  // Bosses count for the quest of kills as well as for that of bosses.
  Kill(100, true);
  EXPECT_TRUE(rank.CanShowQuest());
  rank.SendLevel();
  g.Pass(1);
  EXPECT_EQ(FengShenCC::GetAttrLevel(), top);
  EXPECT_FALSE(rank.CanShowQuest());
}

// Also if the player closes the window early.
TEST_F(GodsTest, TheShowHidesOthersOnlyWhileItIsOpen) {
  // Hides minus shows: 1 while others are hidden, 0 when each hide has been undone once. A second
  // show would make it -1, which the last check would catch.
  int hidden = 0;
  g.Stub(SceneApi::SetAllCharVisible, [&](bool visible) { hidden += visible ? -1 : 1; });
  g.Open("FengShenWearView");
  EXPECT_EQ(hidden, 1);
  Feature::CloseViewByDef("FengShenWearView");
  EXPECT_EQ(hidden, 0);
  g.Advance(4);
  EXPECT_EQ(hidden, 0);
}

TEST_F(GodsTest, TheQuestPanelIsOnlyUpdatedForAnotherCount) {
  int heard = 0;
  struct Listener : Feature {};
  const Own<Listener> listener = New<Listener>();
  listener->Bind(Quest::EventUpdate, [&] { ++heard; });
  auto tell = [&](int first, int second) {
    g.Recv(ProtocolIDConst::Misc2, 63, UChar(2), UChar(1), UChar(first), Int(5), UChar(2), UChar(second),
           Int(1));
  };
  // Sets a known state first; what it triggers is not counted.
  tell(0, 0);
  heard = 0;
  // The number of finished quests goes from 0 to 1 here and is heard. The next message finishes
  // the other quest instead, so the number stays 1 and nothing more is heard.
  tell(1, 0);
  tell(0, 1);
  EXPECT_EQ(heard, 1);
  EXPECT_TRUE(rank.CanShowQuest());
}

TEST_F(GodsTest, TalentsAreRaisedAndGivenBackForDiamonds) {
  g.Open("Gods#Talent");
  g.Press("btnReset");
  EXPECT_EQ(g.Notices(), "尚未提升任何天赋，无需重置");
  const int points = talents.GetPoints();
  g.Press("phPos2");
  g.Press("phPos2");
  EXPECT_EQ(talents.GetSlotData(2), 2);
  // The first two levels cost 3 together, which leaves 2 of the 5 points at the start.
  EXPECT_EQ(talents.GetPoints(), points - 3);
  EXPECT_EQ(player.attrs[ACTOR_MAGICIAN_SUPPRESS], 2);
  g.Press("phPos2");
  EXPECT_EQ(talents.GetSlotData(2), 2) << "two points don't do for the third";
  g.Press("btnReset");
  g.Dialog().Ok();
  g.Advance(0.5);
  EXPECT_EQ(talents.GetPoints(), points);
  EXPECT_EQ(player.attrs[ACTOR_MAGICIAN_SUPPRESS], 0);
}

}  // namespace
