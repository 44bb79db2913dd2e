/*
 * Plays the support rankings through the client and the local server together. The tables at the
 * top describe a donation and the four pages with the deeds that earn each title scroll. The
 * fixture's tests then cover donating through the window, which amounts are hidden, and the
 * payment of titles after the event. Days have to be set on both the server calendar and the
 * client, which the fixture's BeginDay does.
 */
#include "game/support/commands.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/claims.h"
#include "realm/drops.h"
#include "tests/earned.h"
#include "tests/event_pages.h"
#include "tests/second_client.h"

using enum OBJ_ATTR::Key;

namespace {

const Earned diamonds_given{[](Player& player) {
                              player.Get<ServerCalendar>().SetOpenDays(9);
                              // The day must begin after the calendar is set, since that starts
                              // the event's record that the gift is added to.
                              player.BeginDay();
                              player.SetAttr(ACTOR_DIAMOND, 40);
                            },
                            SupportCmd::kGive, 40};

constexpr int kFirstDay = 9, kLastDay = 15;
// Has the same form as the scrolls that PayTitles puts in the bag.
Value Scroll(int id) { return {{"type", 0}, {"id", id}, {"count", 1}}; }
const EventPage diamonds{"Support#ZS", Scroll(13151),
                         [](Player& player) {
                           player.SetAttr(ACTOR_DIAMOND, 100000);
                           // Far beyond the townsfolk, whose best has 40 * 7 * 5 / 3 = 466
                           // diamonds on the seventh day, so the role is first.
                           player.Recv(MsgType(ProtocolIDConst::Misc2, 1), Body(Int(50000)).Bytes());
                         },
                         &WaitForItsEnd, kLastDay};
const EventPage back{"Support#Back", Scroll(13152),
                     [](Player& player) {
                       // Each day has to begin separately to count as a login. Townsfolk reach 7 -
                       // 1 = 6 logins on the seventh day, so a role that skips days could not pass
                       // them.
                       for (int day = kFirstDay; day < kLastDay; ++day) {
                         player.Get<ServerCalendar>().ahead += 86400;
                         player.BeginDay();
                       }
                     },
                     &WaitForItsEnd, kFirstDay};
// The best townsman reaches 3 * 7 * 5 / 3 = 35 bosses, so 500 are enough for the first place.
const EventPage kills{"Support#Kill", Scroll(13153), [](Player& player) { CountDeeds(player, Deed::Boss, 500); },
                      &WaitForItsEnd, kLastDay};
// Exactly the 200 hunts that WinsTitle asks for. The rank does not matter here: the best townsman
// may have 25 * 7 * 5 / 3 = 291.
const EventPage hunts{"Support#Dream", Scroll(13154), [](Player& player) { CountDeeds(player, Deed::Hunt, 200); },
                      &WaitForItsEnd, kLastDay};

struct SupportTest : testing::Test {
  Game g{{"BagCtrl", "AvatarManager", "ChongzhiCtrl", "SupportCtrl"}};
  Player& player = g.UseRealm();
  void BeginDay(int day) {
    player.Get<ServerCalendar>().SetOpenDays(day);
    g.Day(day);
    player.BeginDay();
    g.Advance(1);
  }
  // Feeds the client a ranking as the server would send it: type, own amount, number of entries,
  // then name and amount of each. The own amount of 7 shows only if the role is not among the
  // entries.
  void Rank(std::vector<std::pair<std::string, int>> entries, int type) {
    Body body{Char(type), Int(7), UChar(int(entries.size()))};
    for (const auto& [name, value] : entries) body.Add(Str(name)).Add(Int(value));
    g.Recv(ProtocolIDConst::Misc2, 2, body);
    g.Advance(1);
  }
};

TEST_F(SupportTest, DiamondsBringAPlaceAndMoreLoot) {
  BeginDay(9);
  // Without bound diamonds, the whole price must come out of the 5000.
  player.SetAttr(ACTOR_BIND_DIAMOND, 0), player.SetAttr(ACTOR_DIAMOND, 5000);
  g.Open("Support#ZS");
  EXPECT_EQ(g.Text(g.N("phMine")["labRank"]), L("Support.NoRank"));
  g.Press("btnZS");
  g.Press("btn_minus");
  EXPECT_EQ(g.Text("lbl_num"), "10") << "no less";
  for (int i = 0; i < 2; ++i) g.Press("btn_max");
  for (const char* key : {"img9_buy_num_bg", "btn_num_4", "btn_num_0", "btn_num_ok"}) g.Press(key);
  EXPECT_EQ(g.Text("lbl_num"), "40") << "whatever stood there";
  g.Press("btn_OK");
  // 5000 - 40 = 4960.
  EXPECT_EQ(player.attrs[ACTOR_DIAMOND], 4960);
  EXPECT_EQ(g.Text(g.N("phMine")["lab1"]), "40");
  const int few = player.Get<MoreDrops>().percent;
  // The total of 1040 passes townsfolk who were ahead of 40, so the loot has to grow.
  player.Recv(MsgType(ProtocolIDConst::Misc2, 1), Body(Int(1000)).Bytes());
  EXPECT_GT(player.Get<MoreDrops>().percent, few);
  // A negative gift is below the minimum and must not add diamonds: 4960 - 1000 = 3960 remains.
  player.Recv(MsgType(ProtocolIDConst::Misc2, 1), Body(Int(-1000)).Bytes());
  EXPECT_EQ(player.attrs[ACTOR_DIAMOND], 3960);
}

TEST_F(SupportTest, OnlyAmountsNextToTheOwnOneShow) {
  BeginDay(9);
  g.Open("Support#Dream");
  g.Advance(1);
  // The role is third, so the amounts at ranks 2 to 4 show. Rank 2 has the title with 200 hunts,
  // while 199 just misses it.
  Rank({{"甲", 300}, {"乙", 200}, {player.name, 199}, {"丁", 5}, {"戊", 4}}, 4);
  std::string shown;
  for (int rank = 1; rank <= 5; ++rank)
    shown += g.Text(g.Row("phList", rank)["lab1"]) + " " + g.Text(g.Row("phList", rank)["lab2"]) + "|";
  EXPECT_EQ(shown, "**** 寻宝名家|200 寻宝名家|199 无|5 无|**** 无|");
}

TEST_F(SupportTest, TheBestFindTheirTitlesInTheBagOnce) {
  BeginDay(15);
  CountDeeds(player, Deed::Boss, 500);
  CountDeeds(player, Deed::Hunt, 200);
  BeginNextDay(g, player);
  // The event ended with the day before, when the scrolls were given; this second day must not
  // give them again.
  BeginNextDay(g, player);
  EXPECT_EQ(g.Count(13153), 1);
  EXPECT_EQ(g.Count(13154), 1);
  // No diamonds were donated, so the role is not in that ranking at all.
  EXPECT_EQ(g.Count(13151), 0);
}

}  // namespace
