/*
 * Plays prestige through the client against the local server and checks that the two agree. The
 * fixture starts a game with a realm and lets it run before each test. Tests then set attributes
 * on the server's player, advance the time so that messages and delayed reminders arrive, and look
 * at the client's list, the window or the messages sent.
 */
#include "boot/modules.h"
#include "game/shen_wei/api.h"
#include "game/shen_wei/commands.h"
#include "game/shen_wei/shen_wei_cc.h"
#include "realm/bag.h"
#include "realm/world.h"
#include "tests/earned.h"
#include "tests/game.h"

using enum OBJ_ATTR::Key;

namespace {

// 23 experience is just enough for the first level; the request to raise it follows.
const Earned star{[](Player& player) { player.SetAttr(ACTOR_SHENWEI_EXP, 23); }, ShenWeiCmd::kRaise};
const Earned wings{[](Player& player) { player.SetAttr(ACTOR_SWING_LEVEL, 1); }, ShenWeiCmd::kClaim, 3};

struct ShenWeiTest : testing::Test {
  // Members are built in this order: the game must exist before UseRealm is called on it.
  Game g{AllModules().game};
  Player& player = g.UseRealm();
  ShenWeiCC& cc = *ShenWeiCC::Instance;
  ShenWeiTest() { g.Advance(3); }
};

// Client and server must measure alike.
TEST_F(ShenWeiTest, AllOfferedQuestsCanBeClaimed) {
  EXPECT_EQ(g.Remind("ShenWeiQuest"), 1);
  player.SetAttr(ACTOR_CIRCLE, 4);
  player.SetAttr(ACTOR_SWING_LEVEL, 35);
  player.SetAttr(ACTOR_FENGSHEN_LEVEL, 2);
  // The strength measure is the lowest of the slots, so this puts its progress at 0.
  for (int slot = 1; slot <= 10; ++slot) player.Get<Worn>().strengths.Set(slot, 0);
  g.Advance(1);
  int claims = 0;
  // Claimable quests come first, so the loop ends when the first one isn't met. The limit of 100
  // stops a quest that would stay claimable forever.
  for (auto quests = cc.GetQuestShowList(); quests.at(0).IsMet() && claims < 100;
       quests = cc.GetQuestShowList()) {
    const auto quest = quests[0];
    const double exp = player.attrs[ACTOR_SHENWEI_EXP];
    cc.SendGetAward(quest.index);
    g.Advance(0.2);
    // Fails at the first offered quest that the server refuses or rewards differently.
    ASSERT_EQ(player.attrs[ACTOR_SHENWEI_EXP], exp + double(quest.award)) << quest.name;
    ++claims;
  }
  // Without this the test would also pass if hardly anything had been offered.
  EXPECT_GT(claims, 12);
  // The reminder is updated with a delay, so time must pass before it can be gone.
  g.Advance(3);
  EXPECT_EQ(g.Remind("ShenWeiQuest"), 0);
}

TEST_F(ShenWeiTest, LaterRanksOfNobilityCountAlike) {
  player.SetAttr(ACTOR_NOBILITY_LEVEL, 3);
  // Gives the server an update in which it notices the new nobility and tells the client, whose
  // measure reads only what it was told.
  g.Advance(0.5);
  for (int kind = ShenWeiQuest::Nobility; kind < ShenWeiQuest::Office; ++kind) {
    EXPECT_EQ(ShenWeiMeasure::Get(player, kind, 0), 3) << kind;
    EXPECT_EQ(ShenWeiQuest::Get(kind), 3) << kind;
  }
}

TEST_F(ShenWeiTest, ExperienceRaisesItThreeStars) {
  g.Open("ShenWei#ShenWei");
  g.Press("btnDo");
  EXPECT_EQ(cc.GetLevel(), 0);
  EXPECT_NE(g.Notices(), "");
  player.SetAttr(ACTOR_SHENWEI_EXP, 23 + 52 + 12);  // exactly that of the third star
  g.Advance(0.5);
  const double power = player.attrs[ACTOR_BATTLE_POWER];
  // The experience covers three levels, so the fourth press must change nothing.
  for (int star = 1; star <= 4; ++star) g.Press("btnDo");
  EXPECT_EQ(cc.GetLevel(), 3);
  EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], power);
  g.Press(g.Row("phQuests", 1)["btnGet"]);
  EXPECT_GT(player.attrs[ACTOR_SHENWEI_EXP], 87);
}

TEST_F(ShenWeiTest, AQuestEndsWithItsLastGoal) {
  // Returns a default quest with index 0 if the one sought isn't listed.
  const auto find = [&](int index) {
    for (const auto& quest : cc.GetQuestShowList())
      if (quest.index == index) return quest;
    return ShenWeiCC::Quest();
  };
  EXPECT_FALSE(find(1).is_done);
  // Two pairs of quest and claimed goals: quest 99 is not in the table and must be ignored, and
  // quest 1 has 8 goals claimed.
  g.Recv(ProtocolIDConst::Misc, 21, Char(2), Char(99), Char(1), Char(1), Char(8));
  EXPECT_TRUE(find(1).is_done);
  EXPECT_EQ(find(1).target, 200);
  EXPECT_EQ(cc.GetQuestShowList().back().index, 1);
}

// The next quest moves under the finger, and after the last one a button that leads away.
TEST_F(ShenWeiTest, ClaimsAQuestWithEachQuickPress) {
  player.SetAttr(ACTOR_CIRCLE, 4);
  g.Advance(1);
  g.Open("ShenWei#ShenWei");
  const Node claim = g.Row("phQuests", 1)["btnGet"];
  g.Advance(1);
  for (int claims = 1; claims <= 5; ++claims) {
    g.Tap(claim), g.Advance(0.8);
    EXPECT_EQ(g.SentCount(ShenWeiCmd::kClaim), claims);
  }
  // More taps than there are awards, so that the last ones land where btnGo has appeared; they
  // must not follow its link.
  for (int i = 0; i < 20; ++i) g.Tap(claim), g.Advance(0.4);
  EXPECT_FALSE(cc.GetQuestShowList().at(0).IsMet());
  EXPECT_FALSE(Feature::IsOpenByDef("Boss")) << "where the next quest leads";
}

TEST_F(ShenWeiTest, OnlyTheFirstFiftyGetMoreAttack) {
  // 50 and 51 lie on both sides of the last rewarded place, and 0 stands for a role without a
  // place.
  for (auto [place, rate] : {std::pair{1, "10%"}, {4, "3%"}, {50, "1%"}, {51, "0%"}, {0, "0%"}})
    EXPECT_EQ(ShenWeiCC::GetWeiShiRate(place), rate) << place;
}

}  // namespace
