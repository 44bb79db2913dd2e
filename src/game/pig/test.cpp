/*
 * Plays whole runs against the local server, from the window at the entrance to the claim. The
 * tests compare the role's experience before and after each way to end a run: doubled, left early,
 * or claimed after a lost link. Others check the windows, the balance of the config and the entry
 * by the VIP quest.
 */
#include "game/dungeon/api.h"
#include "game/guaji/guaji_ctrl.h"
#include "game/pig/pig_cc.h"
#include "game/scene/scene.h"
#include "game/vip/api.h"
#include "realm/dungeon.h"
#include "realm/strength.h"
#include "tests/game.h"

using enum OBJ_ATTR::Key;

namespace {

constexpr int kSys = ProtocolIDConst::Misc2;

struct PigTest : testing::Test {
  Game g{{"GameMapHelper", "MapLoading", "GuajiCtrl", "FightCtrl", "SkillCtrl", "Scene", "BossCtrl",
          "BagCtrl", "FubenCtrl", "FubenMutilCtrl", "PigCtrl"}};
  Player& player = g.UseRealm();
  PigCC& cc = *PigCC::Instance;
  PigTest() { g.Advance(2); }
  // A new level starts its experience anew, so the full amounts of the levels from 100 on are
  // added. Only the difference between two readings matters.
  int64_t GetExp() {  // total, with that of the gained levels
    int64_t exp = int64_t(player.attrs[ACTOR_EXP_L]);
    for (int level = 100; level < player.attrs[CREATURE_LEVEL]; ++level) exp += int64_t(GetMaxExp(level));
    return exp;
  }
  void Enter() {
    // Stands in for the talk with the keeper: the message has opens set, so the window appears,
    // and its button then sends a real request.
    g.Recv(kSys, 33, Char(cc.pigTimes), Char(1), UChar(0));
    g.Press("btnDo");
    g.Pass(3);
  }
};

TEST_F(PigTest, TheExperienceOfAllWavesCanBeDoubled) {
  Enter();
  ASSERT_EQ(player.Get<Spot>().fuben_id, 13);
  EXPECT_EQ(cc.bo, 1);
  // Both kinds of diamonds are summed, so it doesn't matter which of them pays.
  const double diamonds = player.attrs[ACTOR_BIND_DIAMOND] + player.attrs[ACTOR_DIAMOND];
  g.Press("btnDo");
  // Falls into the pause of 1.2 seconds, while the mask is visible.
  g.Press("btnDo");
  EXPECT_EQ(g.SentCount(PigCmd::kThunder), 1) << "a thunderbolt needs a rest";
  g.Pass(1);
  EXPECT_GT(cc.pigExp, 0);
  // Waits until the result opens, for 180 seconds at most.
  g.Pass(180, [] { return Feature::IsOpenByDef("PigResult"); });
  g.Pass(1);
  EXPECT_EQ(cc.bo, 4);
  const int64_t had = GetExp(), gained = cc.pigExp;
  EXPECT_FALSE(BaseView::FindClose()) << "the player has to choose";
  g.Press("btnDouble");
  g.Pass(1);
  EXPECT_EQ(GetExp(), had + gained * 2);
  // One thunderbolt and the doubled claim cost 120 together.
  EXPECT_EQ(player.attrs[ACTOR_BIND_DIAMOND] + player.attrs[ACTOR_DIAMOND], diamonds - 120);
  for (const char* view : {"PigResult", "PigCopyExp", "PigCopyCall"})
    EXPECT_FALSE(Feature::IsOpenByDef(view)) << view;
}

TEST_F(PigTest, AStepOfThePlayerEndsAutoBattle) {
  Enter();
  const GuajiCtrl& guaji = *GuajiCtrl::Instance;
  ASSERT_TRUE(guaji.IsInAuto());
  Scene::Instance->GetMainRole()->SetMoveReady(true);
  g.Pass(9);
  EXPECT_FALSE(guaji.IsInAuto());
}

TEST_F(PigTest, LeavingEarlyKeepsTheExperience) {
  Enter();
  g.Press("btnDo");
  g.Pass(1);
  const int64_t had = GetExp(), gained = cc.pigExp;
  // Leaves in the middle of the run without a choice, which the server takes as a free claim.
  FubenMulti::SendExitReq(0);
  g.Pass(1);
  EXPECT_EQ(GetExp(), had + gained);
  // There is one visit a day, and leaving early doesn't give it back.
  EXPECT_EQ(cc.pigTimes, 0);
}

TEST_F(PigTest, TheQuestionWhetherToGiveUpClosesWithTheResult) {
  Enter();
  g.Pass(180, [] { return Feature::IsOpenByDef("PigResult"); });
  g.Pass(1);
  g.Press("btnGiveup");
  ASSERT_TRUE(g.HasDialog());
  FubenMulti::SendExitReq(0);  // as the server does when the time is over
  g.Pass(2);
  EXPECT_FALSE(Feature::IsOpenByDef("PigResult"));
  EXPECT_FALSE(g.HasDialog());
}

// The button for the single award lies below it.
TEST_F(PigTest, TappingOnAfterCancelKeepsTheDoubleAward) {
  Enter();
  g.Pass(180, [] { return Feature::IsOpenByDef("PigResult"); });
  g.Pass(1);
  g.Press("btnGiveup");
  // The place is taken while the dialog is open, because the button is gone after the first tap.
  const Point cancel = g.Dialog().root["btn_cancel"].As()->convertToWorldSpace({60, 25});
  g.Pass(1);
  // The first tap cancels; the next ones come 0.4 seconds apart at the same place and reach the
  // button below, which has to ignore them.
  for (int i = 0; i < 5; ++i) {
    for (auto kind : {XuiTouchEventType::Began, XuiTouchEventType::Ended})
      Engine::Get<TouchRouter>().Handle(kind, 0, cancel);
    g.Pass(0.4);
  }
  EXPECT_FALSE(g.HasDialog());
  EXPECT_TRUE(Feature::IsOpenByDef("PigResult"));
}

TEST_F(PigTest, UnclaimedExperienceSurvivesALostLinkAndIsPaidOnce) {
  Enter();
  g.Press("btnDo");
  g.Pass(180, [] { return Feature::IsOpenByDef("PigResult"); });
  g.Pass(1);
  const int64_t had = GetExp(), gained = cc.pigExp;
  EXPECT_GT(gained, 0);
  // Closes only the window; at the server the run is still over and unclaimed.
  Feature::CloseViewByDef("PigResult");
  player.Leave();
  player.Enter();
  g.Pass(2);
  ASSERT_TRUE(Feature::IsOpenByDef("PigResult"));
  g.Press("btnFree");
  g.Pass(1);
  EXPECT_EQ(GetExp(), had + gained);
  // Sends a second free claim past the window, which is closed by now. The run is in None, so
  // nothing may be paid.
  player.Recv(MsgType(kSys, 34), Body(Char(1)).Bytes());
  EXPECT_EQ(GetExp(), had + gained);
}

TEST_F(PigTest, APigIsWorthMoreThanAMonsterAndADayTwoLevelsAtMost) {
  const Value cfg = PigCC::GetCfg();
  // The number of pigs in all waves together.
  int64_t pigs = 0;
  for (const Value& wave : cfg["freshMonster"]) pigs += wave.Int();
  for (int level = int(cfg["minLevel"].Int()); level < 224; ++level) {
    const double pig = PigGrade::Of(level).cfg["addExp"].Num();
    EXPECT_GT(pig, GetMonsterStrength(level).exp * GetExpFactor(level, level)) << level;
    // All pigs of a run, without doubling, may give at most two full levels.
    EXPECT_LE(pig * double(pigs), 2 * GetMaxExp(level)) << level;
  }
}

// Below the minimum level, only the VIP quest opens the window.
TEST_F(PigTest, TheVipQuestOpensTheDungeonToBeginners) {
  // Below the minimum level, so that only the stubbed quest decides.
  g.Role(CREATURE_LEVEL, 40);
  for (bool has_quest : {false, true}) {
    g.Stub(VipApi::HasOpenQuest, [=](int) { return has_quest; });
    g.Recv(kSys, 33, Char(2), Char(1), UChar(0));
    EXPECT_EQ(Feature::IsOpenByDef("Pig"), has_quest);
  }
  // The stub of the last round still reports the quest, so this is the lower price.
  EXPECT_EQ(PigCC::GetCallNeed(), 5);
}

}  // namespace
