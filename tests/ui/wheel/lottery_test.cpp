/*
 * Drives a lottery without a real wheel: Draw asks the server, OnResult brings the cell, the page
 * runs its pointer there, and Arrive tells that it has stopped, upon which the prize is claimed.
 * The tests put closings, new days and lost links between these steps to show that each result is
 * finished once. The last test does the like for cells that are uncovered one by one.
 */
#include "ui/wheel/lottery.h"

#include "core/global_events.h"
#include "game/bag/api.h"
#include "net/messages/system_7.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/claims.h"
#include "tests/game.h"
#include "ui/wheel/covered_cells.h"

namespace {

// Sends some request where a real page would ask for a draw or a cell, so that waiting for an
// answer can be tested.
void AskServer() { CSEquipInsetInfoReq().EncodeAndSend(); }

// A page whose pointer stops when the test calls Arrive.
struct Page : Object {
  explicit Page(Lottery* lottery) : lottery(lottery) {}
  void Open() {
    lottery->Show(Tie([this](int cell, const Value&) { runs_to.push_back(cell); }));
  }
  Lottery* lottery;
  std::vector<int> runs_to;
};

// The lottery reads draws and won through its callbacks, so a test just changes the fields. Cells
// count from 1 to 3.
struct LotteryTest : testing::Test {
  Game g{{"BagCtrl"}};
  int draws = 5, asked = 0;
  std::set<int> won;
  std::vector<int> claimed;
  Own<Lottery> lottery =
      New<Lottery>(Lottery::Config{.prizes =
                                       [] {
                                         return Value::List({{{"id", 276}}, {{"id", 276}}, {{"id", 276}}});
                                       },
                                   .won = [this](int cell) { return won.contains(cell); },
                                   .draws = [this] { return draws; },
                                   .room = 11,
                                   .draw = [this] { ++asked, AskServer(); },
                                   .stopped = [this](int cell, const Value&) { claimed.push_back(cell); },
                                   .remind = "LotteryTest"});
  Own<Page> page = New<Page>(lottery.get());
  LotteryTest() { g.Stub(BagApi::GetEmptyNum, 11); }
};

TEST_F(LotteryTest, EachResultIsFinishedOnce) {
  lottery->OnResult(1);
  EXPECT_EQ(claimed, std::vector{1}) << "no page has opened yet";

  page->Open();
  // The second result waits until the pointer has arrived with the first.
  lottery->OnResult(2), lottery->OnResult(3);
  EXPECT_EQ(page->runs_to, std::vector{2}) << "one after the other";
  EXPECT_EQ(claimed, std::vector{1});
  lottery->Arrive();
  EXPECT_EQ(page->runs_to, (std::vector{2, 3}));
  EXPECT_EQ(claimed, (std::vector{1, 2}));
  // Hiding finishes the running result at once, so a late Arrive or a second Hide adds nothing.
  lottery->Hide();
  EXPECT_EQ(claimed, (std::vector{1, 2, 3})) << "closed while it ran";
  lottery->Arrive();
  lottery->Hide();
  lottery->OnResult(1);
  EXPECT_EQ(claimed, (std::vector{1, 2, 3, 1})) << "after it has closed";

  page->Open();
  lottery->OnResult(2);
  Object::Fire(OtherEventType::PASS_DAY);
  lottery->Arrive();
  EXPECT_EQ(claimed, (std::vector{1, 2, 3, 1, 2})) << "midnight while it ran";
  lottery->OnResult(3);
  // The page dies without Hide while 3 is running. 3 must still be claimed, and before the next
  // result.
  page = nullptr;
  lottery->OnResult(1);
  EXPECT_EQ(claimed, (std::vector{1, 2, 3, 1, 2, 3, 1})) << "its window went without closing";
}

// The prize is claimed when the pointer stops. It is paid exactly once, also after a lost link or midnight.
TEST(LotteryAtTheServer, APrizeIsNeitherLostNorPaidTwice) {
  Game g({"BagCtrl"});
  Player& player = g.UseRealm();
  const Value prize{{"type", 0}, {"id", 353}, {"count", 3}};
  // The draw only makes the server owe the prize; stopping the pointer pays it.
  auto lottery =
      New<Lottery>(Lottery::Config{.prizes = [&] { return Value::List({prize}); },
                                   .draws = [] { return 1; },
                                   .draw = [&] { Owe(player, "test", prize); },
                                   .stopped = [&](int, const Value&) { PayOwed(player, "test"); }});
  auto page = New<Page>(lottery.get());
  const std::map<std::string, std::function<void()>> cases{
      {"nothing", [] {}},
      {"a lost link", [&] { player.Leave(), player.Enter(); }},
      {"midnight", [&] { player.Get<ServerCalendar>().ahead += 86400, player.BeginDay(); }},
      {"the page closes", [&] { lottery->Hide(); }},
  };
  for (const auto& [what, happens] : cases) {
    page->Open();
    const int64_t had = Count(player, prize);
    lottery->Draw();
    lottery->OnResult(1);
    EXPECT_EQ(Count(player, prize), had) << what;
    happens();
    lottery->Arrive();
    // When the page closes, Hide has paid already, so Arrive must not add 3 more.
    EXPECT_EQ(Count(player, prize), had + 3) << what;
    EXPECT_FALSE(PayOwed(player, "test")) << what;
  }
}

TEST_F(LotteryTest, DrawsOnceUntilThePointerHasStopped) {
  page->Open();
  lottery->Draw(), lottery->Draw();
  lottery->OnChange();  // another message came first
  lottery->Draw();
  EXPECT_EQ(asked, 1);
  lottery->OnResult(2);
  lottery->Draw();
  EXPECT_EQ(asked, 1);
  lottery->Arrive();
  lottery->Draw();
  EXPECT_EQ(asked, 2);
  // No result has come, but after the server's turn the player may try again.
  g.Advance(0.1);
  lottery->Draw();
  EXPECT_EQ(asked, 3) << "the server has refused it";
}

TEST_F(LotteryTest, ThePrizeIsHiddenUntilThePointerStops) {
  page->Open();
  lottery->Draw();
  won.insert(2);
  lottery->OnChange();
  // Though the server has marked cell 2, showing it would give the result away early.
  EXPECT_FALSE(lottery->IsWon(2)) << "before the result";
  lottery->OnResult(2);
  EXPECT_FALSE(lottery->IsWon(2)) << "while the pointer runs";
  lottery->Arrive();
  EXPECT_TRUE(lottery->IsWon(2));

  lottery->OnResult(3);
  lottery->Arrive();
  lottery->OnChange();
  // Cell 3 isn't in won yet, so the lottery itself remembers it.
  EXPECT_TRUE(lottery->IsWon(3)) << "the server says so only once it is claimed";
  won = {2, 3};
  // Now the server has confirmed 3 and the lottery drops its own note, so that an emptied won
  // counts.
  lottery->OnChange();
  won.clear();
  EXPECT_FALSE(lottery->IsWon(3)) << "all can be won again";
}

// The server sends the day since the merge some time after midnight.
TEST_F(LotteryTest, TheRedDotFollowsEachNewDay) {
  // The plus turns both lambdas into plain function pointers, without which the list would have
  // two types.
  for (const auto& new_day : {+[] { Object::Fire(OtherEventType::PASS_DAY); },
                              +[] { Object::Fire(OtherEventType::COMBINED_DAY_CHANGE, 2); }})
    for (int left : {0, 1}) {
      // The dot has to go off as well as on, with no call of OnChange.
      draws = left;
      new_day();
      g.Advance(2);
      EXPECT_EQ(g.Remind("LotteryTest"), left);
    }
}

TEST_F(LotteryTest, SaysWhyThePlayerCannotDraw) {
  const auto why = [&] {
    // Long enough for an earlier request not to block the draw. asked is the total, so 0 means
    // that none was sent.
    g.Advance(5);
    lottery->Draw();
    return asked;
  };
  g.Stub(BagApi::GetEmptyNum, 10);
  EXPECT_EQ(why(), 0);
  EXPECT_NE(g.Notices().find("11"), std::string::npos);
  g.Stub(BagApi::GetEmptyNum, 11);
  draws = 0;
  EXPECT_EQ(why(), 0);
  // All three cells are won; with one left, the draw goes out.
  draws = 1, won = {1, 2, 3};
  EXPECT_EQ(why(), 0);
  EXPECT_FALSE(lottery->CanDraw());
  won = {1, 2};
  EXPECT_EQ(why(), 1);
}

TEST(CoveredCells, ACellIsPaidForOnce) {
  Game g({"BagCtrl"});
  std::map<int, int> found;
  std::vector<int> asked;
  int tries = 2;
  auto cells =
      New<CoveredCells>(CoveredCells::Config{.count = 3,
                                             .pool =
                                                 [] {
                                                   return Value::List({{{"id", 276}}, {{"id", 276}}});
                                                 },
                                             .found = [&](int cell) { return found[cell]; },
                                             .tries = [&] { return tries; },
                                             .open = [&](int cell) { asked.push_back(cell), AskServer(); }});
  cells->Open(1), cells->Open(1), cells->Open(2);
  // Until the answer comes, neither the same cell nor another is asked for.
  EXPECT_EQ(asked, std::vector{1});
  found[1] = 2, tries = 1;
  cells->OnChange();
  g.Advance(0.1);
  cells->Open(1), cells->Open(3);
  EXPECT_EQ(asked, (std::vector{1, 3}));
  // found gives the prize under a cell, 0 for covered. Cell 1 held prize 2, so prize 2 is found
  // while cell 2 is still covered.
  EXPECT_TRUE(cells->IsFound(2));
  found[3] = 1, tries = 0;
  cells->OnChange();
  g.Advance(0.1);
  cells->Open(2);
  EXPECT_EQ(asked.size(), 2u);
  EXPECT_FALSE(cells->CanOpen());
}

}  // namespace
