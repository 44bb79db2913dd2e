/*
 * Checks the events and the puzzle through their public ports and Offers. The first four tests
 * play the server by feeding in raw messages and looking at what the client sends. The last one
 * connects the client to the local server, so that both sides of the puzzle work together. The
 * puzzle tests first replace its config with a small one of their own.
 */
#include "game/activity/api.h"
#include "game/activity/events/sys_activity_cc.h"
#include "game/guaji/api.h"
#include "net/sys_activity_type.h"
#include "realm/calendar.h"
#include "tests/game.h"

namespace {

constexpr int kSys = ProtocolIDConst::Activity;

// Each test gets a new fixture and with it a new Game, so entries of one test don't reach the
// next.
struct SysActivityTest : testing::Test {
  Game g{{"SysActivityCC"}};
  // The fields must keep the order in which OnSysActivityOpen takes them.
  void Tell(int event, bool open, int left, int day) {
    g.Recv(kSys, 71, UChar(event), UChar(open), Int(left), Int(day));
  }
};

TEST_F(SysActivityTest, AnEventRunsUntilTheServerEndsIt) {
  using namespace Activity;
  // Open without any message, by its number alone.
  EXPECT_TRUE(GetSysActivityIsOpen(1000));
  Tell(SysActivityType::CSTiger, true, 5, 0);
  g.Advance(10);
  EXPECT_TRUE(GetSysActivityIsOpen(SysActivityType::CSTiger));
  // 5 seconds were left and 10 have passed.
  EXPECT_NEAR(GetSysActivityLastTime(SysActivityType::CSTiger), -5, 0.1);
  // The server sent day 0, which is raised to 1.
  EXPECT_EQ(GetSysActivityCurDay(SysActivityType::CSTiger), 1);
  // The message still carries 100 seconds, but an event that has ended reports 0.
  Tell(SysActivityType::CSTiger, false, 100, 3);
  EXPECT_FALSE(GetSysActivityIsOpen(SysActivityType::CSTiger));
  EXPECT_EQ(GetSysActivityLastTime(SysActivityType::CSTiger), 0);
}

// Rounded to the nearest midnight.
TEST_F(SysActivityTest, DaysLeftAreCountedFromTheStartOfToday) {
  constexpr double kMidnight = 1600012800;  // in the server's calendar
  // Puts the clock at the very start of a day, whatever the time zone.
  g.Time(TimeUtil::NowDayTimeStart(kMidnight));
  Tell(SysActivityType::LuckCard, true, 36 * 3600, 1);
  // 36 hours are 1.5 days; adding 0.5 and rounding down gives 2. The event below was never
  // announced and has 0 days left.
  EXPECT_EQ(Activity::GetSurplusActivityDay(SysActivityType::LuckCard), 2);
  EXPECT_EQ(Activity::GetSurplusActivityDay(SysActivityType::Shake), 0);
}

TEST_F(SysActivityTest, ThePuzzleGivesItsGreatAwardAfterAllOthers) {
  const Value task{{"nValue", 5}, {"awards", Value::NewTable()}, {"title", "击败首领"}};
  GlobalTable("HappyPuzzleCfg")
      .Set("combineTimesCfg", Value::List({{{"combineTimes", 99},
                                            {"questList", Value::List({task, task})},
                                            {"finishAwards", Value::NewTable()}}}));
  Offer* tasks = Offer::OfView("CombineServer#Puzzle");
  // The second Offer of the view is the great award, which Init creates after the tasks.
  Offer* all = Offer::OfView("CombineServer#Puzzle", 2);
  SysActivityCC& cc = *SysActivityCC::Instance;

  // Task 2 reaches 9 of 5 before any full list has come. Task 1 gets an empty entry and stays
  // open.
  g.Recv(kSys, 68, UChar(2), UChar(9));
  EXPECT_EQ(std::tuple(tasks->State(1), tasks->State(2)), std::tuple(REWARD_STATE::NOT, REWARD_STATE::ABLE));
  EXPECT_EQ(cc.GetPuzzleRedIndex(), 2);
  tasks->Press(2);
  EXPECT_EQ(g.Sent(kSys, 40), Body(Char(2)));
  g.Recv(kSys, 69, UChar(2));
  // Task 1 is still unclaimed, so the great award has to wait.
  EXPECT_EQ(all->State(1), REWARD_STATE::LATER);
  // The great award is unclaimed, then come two tasks, each with progress 5 and its claim set.
  g.Recv(kSys, 70, UChar(0), UChar(2), UChar(5), UChar(1), UChar(5), UChar(1));
  EXPECT_EQ(all->State(1), REWARD_STATE::ABLE);
  all->Press(1);
  EXPECT_EQ(g.Sent(kSys, 40), Body(Char(0)));
  g.Recv(kSys, 69, UChar(0));
  EXPECT_EQ(all->State(1), REWARD_STATE::GOT);
}

TEST_F(SysActivityTest, PuzzleTasksLeadToPlacesByTheirNumber) {
  int point = 0;
  // Catches the destination instead of flying there.
  g.Stub(Guaji::FlyByIndex, [&](int index) { point = index; });
  const Value task{{"nValue", 5}, {"awards", Value::NewTable()}};
  GlobalTable("HappyPuzzleCfg")
      .Set("combineTimesCfg",
           Value::List({{{"combineTimes", 99}, {"questList", Value::List({task, task, task, task})}}}));
  // No progress has arrived, so the press leads to the task's place and claims nothing. The config
  // needs four tasks for this one to exist.
  Offer::OfView("CombineServer#Puzzle")->Press(4);
  EXPECT_EQ(point, Cfg("CLIENT_GAME_GLOBAL_CFG")["cityKingIndex"].Int());
}

TEST_F(SysActivityTest, ThePuzzleBeginsAnewWithTheNextMerge) {
  // From here on realm.cpp answers the requests.
  Player& player = g.UseRealm();
  const Value task{{"nValue", 1}, {"deed", "login"}, {"awards", Value::NewTable()}};
  GlobalTable("HappyPuzzleCfg")
      .Set("combineTimesCfg", Value::List({{{"combineTimes", 99},
                                            {"questList", Value::List({task})},
                                            {"finishAwards", Value::NewTable()}}}));
  Offer* tasks = Offer::OfView("CombineServer#Puzzle");
  Offer* all = Offer::OfView("CombineServer#Puzzle", 2);
  player.BeginDay();
  // The task comes first, since the server grants the great award after all tasks are claimed.
  // Time advances around each press to let the messages through.
  for (Offer* offer : {tasks, all}) {
    g.Advance(1);
    offer->Press(1);
  }
  g.Advance(1);
  EXPECT_EQ(all->State(1), REWARD_STATE::GOT);
  // Day 1 of another merge: the next BeginDay drops the old claims.
  player.Get<ServerCalendar>().SetMergedDays(1);
  player.BeginDay();
  g.Advance(1);
  tasks->Press(1);
  g.Advance(1);
  // Claimable again, not claimed, so the earlier claim of the great award is gone as well.
  EXPECT_EQ(all->State(1), REWARD_STATE::ABLE);
}

}  // namespace
