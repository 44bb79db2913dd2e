/*
 * Checks the spending event from both ends: the window is fed with made-up messages, and the local
 * server is driven by real spending and passing days. The fixture starts on the event's first day
 * with just the modules that these tests need. Items 353 and 408 in the bag show which tier was
 * paid.
 */
#include "realm/calendar.h"
#include "tests/event_pages.h"

using enum OBJ_ATTR::Key;

namespace {

// Spending 5000 reaches the tier that gives one item 353, but it comes only after the event's end,
// hence the wait.
const EventPage spent{"XFSL", Item(353, 1),
                      [](Player& player) {
                        player.SetAttr(ACTOR_DIAMOND, 10000);
                        player.Spend(5000);
                      },
                      &WaitForItsEnd, 24};

constexpr int kFirstDay = 22, kActivity = ProtocolIDConst::Activity;

struct XFSLTest : testing::Test {
  Game g{{"BagCtrl", "RoleCtrl", "AvatarManager", "SysActivityCC", "XFSLCtrl"}};
  Player& player = g.UseRealm();
  XFSLTest() { SetOpenDay(g, player, kFirstDay); }
  bool IsReached(int tier) { return g.Row("phList", tier)["imgGet"].IsVisible(); }
};

TEST_F(XFSLTest, ShowsTheHighestTierThatWasReached) {
  // Diamonds spent, the text shown, and the marked row, with 0 for none. The last sum is above the
  // highest tier, so the window shows that tier's 100000 instead.
  const std::tuple<int, std::string, int> cases[] = {
      {99, "累计消耗：99", 0}, {5000, "累计消耗：5000", 4}, {2000000, "累计消耗：100000", 1}};
  for (const auto& [spent, text, tier] : cases) {
    g.Recv(kActivity, 74, Int(spent));
    g.Open("XFSL");
    EXPECT_EQ(g.Text("richCost"), text);
    for (int row = 1; row <= 6; ++row) EXPECT_EQ(IsReached(row), row == tier) << spent << " " << row;
    Feature::CloseViewByDef("XFSL");
  }
}

TEST_F(XFSLTest, PaysOnceWhenItIsOver) {
  player.SetAttr(ACTOR_DIAMOND, 10000);
  player.Spend(1000);
  BeginNextDay(g, player);
  player.Spend(4000);
  // Counted after 1000 and 4000 were spent on two days. Together they reach the tier of 5000,
  // which neither does alone.
  const int64_t had = g.Count(353), lower = g.Count(408);
  BeginNextDay(g, player);
  EXPECT_EQ(g.Count(353), had) << "one more day";
  BeginNextDay(g, player);
  EXPECT_EQ(g.Count(353), had + 1);
  EXPECT_EQ(g.Count(408), lower + 3) << "of that tier alone";
  // The event is over, so this must not count, and the days that follow pay nothing.
  player.Spend(1000);
  for (int day = 0; day < 3; ++day) BeginNextDay(g, player);
  EXPECT_EQ(g.Count(353), had + 1);
}

}  // namespace
