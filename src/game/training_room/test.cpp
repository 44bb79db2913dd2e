/*
 * Plays the training tower through the client against the local server: fights, earnings,
 * milestones and what follows a victory or defeat. The fixture enters the game with a role of a
 * given level and class and lets it settle for two seconds. Most tests start a challenge, let a
 * second pass for the entry and then weaken the guard to one point of life, so that the role soon
 * wins by fighting on its own. Others move a clock or open a dialog to check the timing between
 * layers.
 */
#include "game/quest/api.h"
#include "game/training_room/training_room_cc.h"
#include "realm/calendar.h"
#include "realm/dungeon.h"
#include "realm/outfit.h"
#include "tests/game.h"
#include "ui/api.h"

using enum OBJ_ATTR::Key;

namespace {

constexpr int kSys = ProtocolIDConst::Misc2;

struct Tower {
  Game g{{"GameMapHelper", "MapLoading", "GuajiCtrl", "FightCtrl", "SkillCtrl", "Scene", "BossCtrl",
          "BagCtrl", "NobilityCtrl", "FubenCtrl", "FubenMutilCtrl", "TrainingRoomCtrl", "SettingCtrl",
          "SettingProtectCtrl"}};
  Player& player;
  TrainingRoomCC& cc = *TrainingRoomCC::Instance;
  explicit Tower(int level = 100, int prof = 1) : player(g.UseRealm(level, prof)) { g.Advance(2); }
};
struct TowerTest : testing::Test, Tower {};

// The tower opens at level 30.
TEST(TowerAtLevel30, EachClassWinsTheFirstLayerInUsualEquipment) {
  // Each class gets a game of its own, since a cleared layer would otherwise carry over to the
  // next one.
  for (int prof : {1, 2, 3}) {
    Tower tower(30, prof);
    tower.player.server->Get<Outfit>().is_worn = true;
    tower.player.Get<Outfit>().is_worn = false;  // as when it comes for the first time
    tower.player.Enter();
    Object::Fire(LoginEventType::LOADING_COMPLETED);  // from now on it drinks potions
    tower.g.Advance(1);
    tower.cc.SendChallenge();
    // Waits for 31 seconds at most and stops as soon as the layer is cleared.
    tower.g.Pass(31, [&] { return tower.cc.curLayer == 1; });
    EXPECT_EQ(tower.cc.curLayer, 1) << "class " << prof;
  }
}

TEST_F(TowerTest, TheSixthLayerNeedsWings) {
  g.Open("TrainingRoom#Room");
  g.Press("btnDo");
  // The button is pressed only once, before the loop. Each round waits 6 seconds after the
  // victory, longer than the 5 after which the next layer begins.
  for (int layer = 1; layer <= 5; ++layer) {
    g.Pass(1);
    ASSERT_EQ(player.Get<Spot>().fuben_id, 16);
    EXPECT_EQ(g.Text("labLayer"), "第" + std::to_string(layer) + "层");
    g.Pass(30, [&] { return cc.curLayer == layer; });
    ASSERT_EQ(cc.curLayer, layer);
    g.Pass(6);  // the next one begins by itself
    EXPECT_EQ(g.Notices().find("自动退出"), std::string::npos);
  }
  // After the fifth victory the client tries the sixth layer, finds the wings too low and the role
  // ends up outside.
  EXPECT_NE(g.Notices().find("羽翼等级不足"), std::string::npos);
  EXPECT_EQ(player.Get<Spot>().fuben_id, 0);

  g.Advance(3);
  // Five layers are cleared and the award for them is unclaimed, so there is a reminder until
  // btnGet is pressed.
  EXPECT_EQ(g.Remind("TrainingRoom"), 1);
  const int64_t had = g.Count(276);
  g.Open("TrainingRoom#Room");
  EXPECT_EQ(g.Text("labCond"), "下一层需要羽翼达到1阶5星");
  g.Press(g.N("grpTower")["btnGet"]);
  EXPECT_EQ(cc.curGetLayer5, 5);
  EXPECT_EQ(g.Count(276), had + 20);
  g.Advance(2);
  EXPECT_EQ(g.Remind("TrainingRoom"), 0);
}

TEST_F(TowerTest, EarnsForAtMostADayUntilClaimed) {
  cc.SendQueryProfit();
  g.Advance(1);
  EXPECT_EQ(cc.GetCurProfitCount().exp, 0) << "nothing, below the first layer";
  cc.SendChallenge();
  g.Pass(1);
  for (Creature& who : player.Get<World>().creatures) who.hp = 1;
  g.Pass(30, [&] { return cc.curLayer == 1; });
  constexpr double kHourly = 1440000 * 1.1;  // with the first tier of nobility
  // The clock runs on from round to round: 1 hour, then 3, then 103, of which only 24 count.
  for (const auto& [hours, earned] : {std::pair{1, 1}, {2, 3}, {100, 24}}) {
    player.Get<ServerCalendar>().ahead += hours * 3600;
    cc.SendQueryProfit();
    g.Advance(0.5);
    // The tolerance of a minute's earnings covers the seconds of play between the steps.
    EXPECT_NEAR(double(cc.GetCurProfitCount().exp), kHourly * earned, kHourly / 60);
  }
  EXPECT_TRUE(cc.CheckExpRemind());
  const double level = player.attrs[CREATURE_LEVEL], had = player.attrs[ACTOR_EXP_L];
  cc.SendGetProfit();
  g.Advance(1);
  EXPECT_LT(cc.GetCurProfitCount().exp, kHourly / 60);
  // Compared as a pair, level first: the experience may raise the level and leave a smaller rest
  // than before.
  EXPECT_GT(std::pair(player.attrs[CREATURE_LEVEL], player.attrs[ACTOR_EXP_L]), std::pair(level, had));
}

// A phone that sleeps stops the client, and its timers catch up.
TEST_F(TowerTest, AsksForItsEarningsOnceASecondAlsoAfterSleep) {
  g.Open("TrainingRoom#Room");
  const int asked = g.SentCount(TrainingCmd::kAskEarned);
  NOW_TIME += 600;
  g.Advance(3);
  // Three seconds of play bring about three questions, not the 600 that a timer catching up would
  // send.
  EXPECT_NEAR(g.SentCount(TrainingCmd::kAskEarned) - asked, 3, 1);
}

TEST_F(TowerTest, NamesTheNextMilestone) {
  // The first layer is a milestone of its own, then each fifth: from 4 the next is 5, from 5 it is
  // 10.
  for (const auto& [layer, next] : {std::pair{0, 1}, {4, 5}, {5, 10}, {9, 10}})
    EXPECT_EQ(TrainingRoomCC::GetNext5Start(layer), next) << layer;
  EXPECT_EQ(TrainingRoomCC::FormatProfitStr(0), "无");
  EXPECT_EQ(TrainingRoomCC::FormatProfitStr(100), TrainingRoomCC::FormatProfitStr(900)) << "as the last ones";
}

// The result must not lead a role back that has left the tower.
TEST_F(TowerTest, AVictoryEndsWithItsScene) {
  cc.SendChallenge();
  g.Pass(1);
  g.Press("btnExit");
  ASSERT_TRUE(g.HasDialog());
  // The guard falls while the dialog about leaving is still open.
  for (Creature& who : player.Get<World>().creatures) who.hp = 1;
  g.Pass(30, [&] { return cc.curLayer == 1; });
  g.Pass(1);
  ASSERT_TRUE(g.Visible("btn2"));
  // Leaves a second after the result has appeared. The 8 seconds that follow go past the moment
  // when the next layer would have begun.
  LeaveDungeon(player);
  g.Pass(8);
  EXPECT_EQ(player.Get<Spot>().fuben_id, 0);
  EXPECT_FALSE(g.HasDialog()) << "nor does anything ask whether to leave";
}

TEST_F(TowerTest, TheNewsOfAFinishedQuestEndsWithTheVisit) {
  // Pretends that the first main quest is complete and belongs to the tower, which makes the news
  // appear after the victory.
  g.Stub(Quest::GetFirstMainQuestIsComplete, true);
  g.Stub(Quest::GetCurQuestExt, Value{{"isTrainingRoom", 1}});
  cc.SendChallenge();
  g.Pass(1);
  for (Creature& who : player.Get<World>().creatures) who.hp = 1;
  g.Pass(30, [&] { return cc.curLayer == 1; });
  g.Pass(10, [&] { return g.HasDialog(); });
  ASSERT_EQ(g.Dialog().Text(), L("TrainingRoom.QuestDone"));
  // Longer than the 18 seconds that the dungeon stays open after a victory.
  g.Pass(20);
  EXPECT_EQ(player.Get<Spot>().fuben_id, 0) << "its time is over";
  EXPECT_FALSE(g.HasDialog());
}

// The player may be about to leave.
TEST_F(TowerTest, TheNextLayerWaitsWhileADialogIsOpen) {
  cc.SendChallenge();
  g.Pass(1);
  for (Creature& who : player.Get<World>().creatures) who.hp = 1;
  g.Pass(30, [&] { return cc.curLayer == 1; });
  g.Pass(1);
  AlertApi::ShowCommon("是否退出", {});
  const int asked = g.SentCount(TrainingCmd::kFight);
  // Without the dialog the next challenge would have been sent by now, 5 seconds after the
  // victory.
  g.Pass(8);
  EXPECT_EQ(g.SentCount(TrainingCmd::kFight), asked);
  g.Dialog().Cancel();
  g.Pass(3);
  EXPECT_EQ(g.SentCount(TrainingCmd::kFight), asked) << "the player may be leaving";
  // Now 7 seconds have passed since the dialog was closed. After 3 nothing had been sent, so
  // closing it doesn't start the next layer at once.
  g.Pass(4);
  EXPECT_GT(g.SentCount(TrainingCmd::kFight), asked);
}

TEST_F(TowerTest, ADefeatByTimeShowsWaysToGrowStronger) {
  cc.SendChallenge();
  g.Pass(1);
  // The guard can't be beaten and hardly hurts, so only the clock can end this fight.
  for (Creature& who : player.Get<World>().creatures) who.hp = who.max_hp = 1e9, who.attack = 1;
  g.Pass(32);
  EXPECT_EQ(cc.curLayer, 0);
  EXPECT_TRUE(g.Visible("phWays"));
}

}  // namespace
