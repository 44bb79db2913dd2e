/*
 * Runs the pages of the OpenServer window against a local server. The EventPage constants pair a
 * page with an award and with the steps that earn it, done by the player at the server, by presses
 * in the client, or both. The tests after them share one fixture and look at single rules: they
 * change the day, pay, spend or send a raw message, let time advance, and then read texts, buttons
 * and reminders.
 */
#include "game/mainui/api.h"
#include "net/messages/system_0.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/claims.h"
#include "tests/event_pages.h"
#include "ui/reward/reward_row.h"
#include "ui/view_manager.h"
#include "ui/window/act_window.h"

using enum OBJ_ATTR::Key;

namespace {

const EventPage total{"OpenServer#ChargeTotal", Item(276, 50), Pays(6)};
// Paying alone does not earn this award. The 600 must be spent as well, and after the payment.
const EventPage rebate{"OpenServer#Rebate", Item(277, 5), [](Player& player) {
                         player.Pay(6, 0);
                         player.Spend(600);
                       }};
// The login gift has one button of its own instead of a list, so the page brings its own press.
const EventPage login{"OpenServer#Login", Item(353, 1), nullptr, [](Game& g) { g.Press("btnDo"); }};
const EventPage series{"OpenServer#SeriesCharge", Item(285, 1), Pays(30)};
const EventPage succession{"OpenServer#Succession", Item(277, 5), Pays(6)};
const EventPage crusade{"OpenServer#Crusade", Item(276, 20),
                        [](Player& player) { CountDeeds(player, Deed::Boss, 1); }};
// Sets the stamina to 100 and then to 90 with an update after each, so that a fall of 10 lies
// between two updates.
void SpendStamina(Player& player) {
  for (int left : {100, 90}) {
    player.SetAttr(ACTOR_DOMINION_POWER, left);
    player.Update(0.1);
  }
}
const EventPage consume{"OpenServer#Consume", Item(277, 10), &SpendStamina};

// The page is opened again after the three pieces are put on, and only then is its first row
// pressed.
const EventPage stars{"OpenServer#White", Item(277, 20), nullptr, [](Game& g) {
                        for (int piece : {6951, 6952, 6953}) g.Wear(piece);
                        g.Open("OpenServer#White");
                        g.Press(g.Row("phList", 1)["btnDo"]);
                      }};
const EventPage pieces{"OpenServer#GodEquip", Item(277, 20), nullptr, [](Game& g) {
                         g.Wear(3769);
                         g.Open("OpenServer#GodEquip");
                         g.Press(g.Row("phList", 1)["btnDo"]);
                       }};

// g must stay declared before player, whose initializer already uses it.
struct OpenServerTest : testing::Test {
  Game g{{"BagCtrl", "RoleCtrl", "ChargeRewardCtrl", "EquipGiftCtrl", "CityHegemonyCtrl", "DestinyCtrl",
          "HolyEquipCtrl", "OpenServerCtrl"}};
  Player& player = g.UseRealm();

  void NextDay() { BeginNextDay(g, player); }
};

// The awards that can be claimed now are at the top.
TEST_F(OpenServerTest, ListsOpenAtTheirStart) {
  g.Open("OpenServer#ChargeTotal");
  auto* list = g.N("phList").As<XListView>();
  const Point start = list->getInnerPosition();
  g.Press(g.Row("phList", 1)["labTitle"]);  // chooses nothing
  list->jumpToBottom();
  // Without a real scroll here, the last check would also pass for a list that never moved.
  ASSERT_NE(list->getInnerPosition(), start);
  // A different page comes in between, so that the list is left and opened anew.
  g.Open("OpenServer#Crusade");
  g.Open("OpenServer#ChargeTotal");
  EXPECT_EQ(g.N("phList").As<XListView>()->getInnerPosition(), start);
}

// The remaining time on a page must be true: no page may disappear while it promises another day.
TEST_F(OpenServerTest, HasEventsForFifteenDays) {
  auto& calendar = player.Get<ServerCalendar>();
  calendar.merges = 0;
  // Starts at 0 so that the loop enters day 1 through a real change of day.
  calendar.SetOpenDays(0);
  NextDay();
  // The element whose text proves that a page was filled. Pages not listed here are checked by
  // their phList.
  const std::map<std::string, const char*> kShows{
      {"Login", "labTitle"},   {"Gift", "phPick"},    {"Wanted", "phBosses"},    {"YoYo", "richDesc"},
      {"GoldenEgg", "phPool"}, {"GiftBox", "phPool"}, {"Formation", "richLayer"}};
  const std::set<std::string> timeless{"Fashion", "Formation", "Wanted"};  // without a countdown
  // The pages that promised at least one more day yesterday. One that shows days left on day 3
  // must still have its tab on day 4.
  std::set<std::string> lasting;
  for (int day = 1; day <= 15; ++day, NextDay()) {
    SCOPED_TRACE("day " + std::to_string(day));
    const std::set<std::string> tabs = GetTabs("OpenServer");
    EXPECT_FALSE(tabs.empty());
    for (const std::string& page : lasting) EXPECT_TRUE(tabs.contains(page)) << page << " went too early";
    lasting.clear();
    for (const std::string& page : tabs) {
      SCOPED_TRACE(page);
      g.Open("OpenServer#" + page);
      g.Advance(1);
      // This page is only opened; its text and countdown are not checked.
      if (page == "Hegemony") continue;
      const auto own = kShows.find(page);
      EXPECT_FALSE(g.Text(own == kShows.end() ? "phList" : own->second).empty());
      // "天" means days. A countdown without it has less than a day left, so that page may be gone
      // tomorrow.
      if (!timeless.contains(page) && g.Text("richTime").find("天") != std::string::npos)
        lasting.insert(page);
    }
  }
  // The loop ends with one more NextDay(), so this is day 16, and the whole window is closed.
  EXPECT_FALSE(ViewKey("OpenServer")->open);
  EXPECT_FALSE(ViewManager::CanOpen("OpenServer"));
}

TEST_F(OpenServerTest, ARebateNeedsSpendingAfterRecharging) {
  g.Open("OpenServer#Rebate");
  player.Pay(6, 0);
  g.Advance(1);
  // Paid but nothing spent yet: the press brings a notice instead of the award, and there is no
  // reminder.
  g.Press(g.Row("phList", 1)["btnDo"]);
  EXPECT_EQ(g.Notices(), "今日消费满600钻石即可领取");
  EXPECT_EQ(g.Remind("OpenServerRebate"), 0);
  player.Spend(600);
  g.Advance(1);
  EXPECT_EQ(g.Remind("OpenServerRebate"), 1);
}

TEST_F(OpenServerTest, BossesCountForTheCrusadeAndStaminaForTheGodDomain) {
  SetOpenDay(g, player, 7);
  // The crusade comes first in the pair, the stamina second. (1, 0) shows that a boss does not
  // count for the stamina event.
  const auto reminds = [&] {
    g.Advance(3);
    return std::pair(g.Remind("OpenServerCrusade"), g.Remind("OpenServerConsume"));
  };
  CountDeeds(player, Deed::Boss, 1);
  EXPECT_EQ(reminds(), std::pair(1, 0));
  SpendStamina(player);
  EXPECT_EQ(reminds(), std::pair(1, 1));
}

TEST_F(OpenServerTest, SeeingThePageClearsOnlyTheReminderToRecharge) {
  g.Advance(2);
  // This first reminder is there before any payment. After the page was seen, only an award to
  // claim brings it back.
  EXPECT_EQ(g.Remind("OpenServerSeriesCharge"), 1);
  g.Open("OpenServer#SeriesCharge");
  g.Advance(1);
  EXPECT_EQ(g.Remind("OpenServerSeriesCharge"), 0);
  player.Pay(30, 0);
  g.Advance(1);
  EXPECT_EQ(g.Remind("OpenServerSeriesCharge"), 1);
}

TEST_F(OpenServerTest, ALoginGiftNeedsTheLevelAndChangesEachDay) {
  // Both numbers are bit masks in which bit n stands for day n: the days that came, and the days
  // whose gift was taken.
  const auto tell = [&](uint32_t came, uint32_t got) {
    g.Recv(ProtocolIDConst::Misc2, 138, UInt(came), UInt(got));
    g.Advance(1);
  };
  g.Open("OpenServer#Login");
  // Days 1, 2 and 4 came, and 1 and 2 are taken, so the gift of day 4 is open.
  tell(0b10110, 0b00110);
  EXPECT_EQ(g.Text("labTitle"), "第4天登录礼物");
  EXPECT_EQ(g.Remind("OpenServerLogin"), 1);
  // Now days 1 and 2 are not taken, but only the newest day counts, and its gift is.
  tell(0b10110, 0b10000);
  EXPECT_EQ(g.Remind("OpenServerLogin"), 0);
  tell(1, 0);  // bit 0 is no day
  EXPECT_FALSE(g.Visible("btnDo"));
  // Day 5 came and only day 4 is taken, so there is a gift again.
  tell(0b100000, 0b10000);
  EXPECT_TRUE(g.Visible("btnDo"));
  // The gift of day 5 is still there, but level 9 is too low for it, so the reminder goes out.
  g.Role(CREATURE_LEVEL, 9);
  g.Advance(1);
  EXPECT_EQ(g.Remind("OpenServerLogin"), 0);
}

}  // namespace
