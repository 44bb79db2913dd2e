/*
 * Plays the wheel's window against the local server and checks the turns, the change of day and
 * the task texts. The fixture puts the realm on open day 6 and begins that day, so a test starts
 * with the turn for coming. DoTasks earns the remaining turns, both for the tests and for the
 * shared event page and lottery checks. After a press of btnDraw the tests advance by 6, since the
 * prize is taken only when the wheel has stopped.
 */
#include "game/turntable/commands.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/claims.h"
#include "realm/world.h"
#include "tests/earned.h"
#include "tests/event_pages.h"
#include "tests/lotteries.h"

namespace {

const Earned turn{nullptr, TurntableCmd::kTurn};  // one turn for the login
const Earned prize{After(turn), TurntableCmd::kTake};

// Completes all tasks of any day. Their turns are enough for all prizes, and so for the expected one.
void DoTasks(Player& player) {
  for (const char* deed : {Deed::Kill, Deed::Boss, Deed::Hunt, Deed::Spend}) CountDeeds(player, deed, 5000);
  player.Pay(600, 0);
  for (int piece : {101, 112}) player.Get<Worn>().items[piece] = MakeItem(player, piece);
  WorldEvents::TellDid(player, "use", 270);
}
const EventPage all{"Turntable", Item(309, 2), &DoTasks, [](Game& g) {
                      // Eight draws, one for each of the day's eight prizes.
                      for (int turn = 0; turn < 8; ++turn) g.Press("btnDraw"), g.Advance(6);
                    }};

const PlayedLottery wheel{"Turntable", [](Player& player) {
                            // Tasks and prizes are picked by the open day, so it is set before the
                            // player enters.
                            player.Get<ServerCalendar>().SetOpenDays(7);
                            player.Enter();
                            DoTasks(player);
                          }};

struct TurntableTest : testing::Test {
  Game g{{"BagCtrl", "TurntableCtrl"}};
  Player& player = g.UseRealm();
  TurntableTest() {
    player.Get<ServerCalendar>().SetOpenDays(6);
    g.Day(6);
    player.BeginDay();
    g.Advance(1);
  }
};

TEST_F(TurntableTest, EachTaskBringsOneTurn) {
  g.Advance(2);
  EXPECT_EQ(g.Remind("Turntable"), 1);
  g.Open("Turntable");
  EXPECT_EQ(g.Text("richDesc"), "剩余抽奖次数：1") << "for coming";
  g.Press("btnDraw");
  g.Advance(6);
  g.Press("btnDraw");
  // Notices are joined by '|', so the text after the last one is the newest. Without a '|', rfind
  // gives npos, which plus 1 is 0, and the whole text is compared.
  EXPECT_EQ(g.Notices().substr(g.Notices().rfind('|') + 1), L("Turntable.NoTurns"));
  EXPECT_EQ(g.Remind("Turntable"), 0);
  // Twenty kills finish one more task, which brings the count from 0 back to 1.
  CountDeeds(player, Deed::Kill, 20);
  g.Advance(1);
  EXPECT_EQ(g.Text("richDesc"), "剩余抽奖次数：1");
  EXPECT_EQ(g.Remind("Turntable"), 1);
}

TEST_F(TurntableTest, TheNextDayHasItsOwnTasksAndPrizes) {
  DoTasks(player);
  g.Open("Turntable");
  for (int turn = 0; turn < 8; ++turn) g.Press("btnDraw"), g.Advance(6);
  EXPECT_FALSE(g.Enabled("btnDraw"));
  BeginNextDay(g, player);
  EXPECT_TRUE(g.Enabled("btnDraw"));
  EXPECT_EQ(g.Text("richDesc"), "剩余抽奖次数：2") << "for coming, and for what is still worn";
}

TEST_F(TurntableTest, TasksAreNamedByTheirKind) {
  const Value cfg = Cfg("LimitTimeTurntableCfg");
  // The formats put '|' between the arguments of GetDesc, so the expected names show each one.
  // Kind 4 gives "2|3". Kind 1 with a type joins 3 to its unit, which is 阶 unless "aux" names
  // another.
  cfg["Target"].Set(1, {{"desc", "%s|%s|%s"}, {"curr", "%s%s"}});
  cfg["Target"].Set(4, {{"desc", "%s|%s"}, {"curr", "%s%s"}});
  cfg["TaskList"].Set(1, Value::List({{{"nId", 4}, {"value", 2}, {"stype", 3}},
                                      {{"nId", 1}, {"value", 2}, {"stype", 3}, {"type", 1}},
                                      {{"nId", 1}, {"value", 2}, {"stype", 3}, {"type", 1}, {"aux", "星"}}}));
  g.Open("Turntable");
  const char* const names[] = {"2|3", "2|3阶|武器", "2|3星|武器"};
  for (int task = 1; task <= 3; ++task)
    EXPECT_EQ(g.N({"phTask", task})["labName"].GetText(), names[task - 1]);
}

}  // namespace
