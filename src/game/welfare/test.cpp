/*
 * Checks the pages of the welfare hall, both the awards they give and how they behave. The
 * constants at the top pair a way to earn an award with the message or the presses that claim it.
 * The fixture's cases drive a game in one of two ways: with hand-made server messages through
 * Recv, which pins down what the client does with them, or with a local realm through UseRealm,
 * where a claim really changes the player's goods. Days pass by raising the realm calendar's
 * `ahead` and then calling BeginDay, in that order.
 */
#include "core/require.h"
#include "core/time_util.h"
#include "game/nobility/api.h"
#include "game/welfare/api.h"
#include "game/welfare/commands.h"
#include "realm/activity.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/claims.h"
#include "realm/world.h"
#include "tests/earned.h"
#include "tests/event_pages.h"
#include "ui/reward/offer.h"
#include "ui/view_manager.h"

using enum OBJ_ATTR::Key;

namespace {

// Steps through the days one by one, so BeginDay runs for each of them. A single jump of several
// days would begin just one.
void Comes(Player& player, int days) {
  for (int day = 0; day < days; ++day) {
    player.Get<ServerCalendar>().ahead += 86400;
    player.BeginDay();
  }
}
const Earned second_day{[](Player& player) { Comes(player, 1); }, WelfareCmd::kClaimLogin, 2};
// Four more days make five with the one the role starts on, the same number that the page test
// below sends as its day count.
const Earned weapon{[](Player& player) { Comes(player, 4); }, WelfareCmd::kClaimStars};
const Earned minute{[](Player& player) { player.Update(61); }, WelfareCmd::kClaimOnline, 1};
// Forty is the price of two late signatures at 20 each, so the same setup also serves two_days.
const Earned missed_day{Owns({{"type", tagAwardType::qatBindZS}, {"count", 40}}), WelfareCmd::kSign, 1};
// Builds on missed_day and signs day 3 as well, because the award for the total needs two signed
// days.
const Earned two_days{[](SecondClient& role) {
                        After(missed_day)(role);
                        role.Send(WelfareCmd::kSign, 3);
                      },
                      WelfareCmd::kClaimTotal, 1};

constexpr int kMisc = ProtocolIDConst::Misc, kMisc2 = ProtocolIDConst::Misc2;

void PressDo(Game& g) { g.Press("btnDo"); }
// The seconds must be added before BeginDay, or the time it tells would lack them.
void StayOnline(Player& player, double seconds) {
  player.Update(seconds);
  player.BeginDay();  // tells how long it was
}

// --- the award of each page ---

// Counts only the diamonds, as the packet in the same award may be opened at once.
const EventPage login{"Welfare#Login", {{"type", 6}, {"count", 50}}, nullptr, [](Game& g) {
                        // btnDo claims the day that is selected, so the row has to be clicked
                        // first.
                        g.Click(g.Row("phDays", 1));
                        PressDo(g);
                      }};
const EventPage online{"Welfare#Online", Item(268, 5), [](Player& player) { StayOnline(player, 61); }};
const EventPage find_back{"Welfare#FindBack", Item(276, 40), nullptr,
                          [](Game& g) { g.Press(g.Row("phList", 1)["btnDo2"]); }};
// Day 3 is today for a new role, so signing it costs nothing; days 1 and 2 are already missed.
const EventPage sign{"Welfare#SignIn", Item(284, 2), nullptr,
                     [](Game& g) { g.Press(g.Row("phCalendar", 3)); }};
const EventPage code{"Welfare#CDKey", Item(408, 1), nullptr, [](Game& g) {
                       g.N("editKey").SetText("VIP888");
                       g.Press("btnDo");
                     }};
const EventPage notice{"Welfare#Notice", Item(277, 10), nullptr, &PressDo};
const EventPage merger{"Welfare#CombineNotice", Item(241, 1), nullptr, &PressDo};
const EventPage stars{
    "Welfare#Stars", Item(14872, 1),
    [](Player& player) {
      // Writes the four days before today straight into Deeds, so the calendar stays where it is
      // and no other daily award builds up.
      for (int day = 1; day < 5; ++day)
        player.Get<Deeds>().days.insert(player.Get<ServerCalendar>().Today() - day * 86400.);
      player.Recv(MsgType(kMisc, 149), "");
    },
    &PressDo};

// Three more days give four free draws. The fifth treasure must be chosen for diamonds, and btnGet
// works only once there are five.
const EventPage treasure{"Welfare#Treasure", Item(309, 1), [](Player& player) { Comes(player, 3); },
                         [](Game& g) {
                           // The prize popup is closed after the press, as it would otherwise lie
                           // over the page when the next button is pressed.
                           const auto draw = [&] {
                             g.Press("btnDo");
                             Feature::CloseViewByDef("WelfareGain");
                             g.Advance(0.5);
                           };
                           for (int day = 1; day <= 4; ++day) draw();  // for free, which never gives item 309
                           // With no free draw left this opens the chooser instead of drawing. The
                           // btnDo that draw() presses after the pick is then the one of the
                           // chooser.
                           g.Press("btnDo");
                           g.Press(g.Row("phPool", 13));
                           draw();
                           g.Press("btnGet");
                         }};

// --- behaviour ---

struct WelfareTest : testing::Test {
  Game g{{"BagCtrl", "QuestCtrl", "GuajiCtrl", "ChatCtrl", "NobilityCtrl", "WelfareCtrl"}};
  // Unlike Comes, this also moves the client's clock and fires PASS_DAY, so both sides agree on
  // the date. The client's time is read from the calendar after `ahead` was raised; the other way
  // round it would lag a day behind.
  void NextDay(Player& player) {
    player.Get<ServerCalendar>().ahead += 86400;
    g.Time(player.Get<ServerCalendar>().Now());
    player.BeginDay();
    Object::Fire(OtherEventType::PASS_DAY);
    g.Advance(1);
  }
  // Negative values look back: -1 asks about yesterday, whose siege can be missed today.
  static bool HeldSiege(Player& player, int days) {  // `days` from today
    const int weekday = TimeUtil::GetCalendar(player.Get<ServerCalendar>().Now() + days * 86400.).wday;
    return weekday == 3 || weekday == 6;
  }
  // Reads the number from the row that names the activity, or gives 0 if no row does. Rows count
  // from 1 but getItem from 0, hence the row - 1; the first missing item ends the loop. In the
  // sample text the search stops at the 3 and atoi ends at the character after it, which gives 3.
  // The window is closed at the end so that the next call opens it afresh.
  int Misses(const char* activity) {  // how often
    g.Open("Welfare#FindBack");
    g.Advance(0.5);
    int times = 0;
    for (int row = 1; g.N("phList").As<XListView>()->getItem(row - 1); ++row) {
      const std::string text = Game::Text(g.Row("phList", row));  // 押镖|剩余3次|...
      if (text.find(activity) != text.npos) times = std::atoi(text.c_str() + text.find_first_of("123456789"));
    }
    Feature::CloseViewByDef("Welfare");
    return times;
  }
};

// The realm tells 55 seconds once, and from then on the client must count by itself. At about 56
// seconds the award is still shut; six more carry it past a minute, and the row has to change
// without the page being opened again.
TEST_F(WelfareTest, AnAwardForTimeOnlineOpensWhileItsPageIsShown) {
  Player& player = g.UseRealm();
  g.Advance(1);
  g.Open("Welfare#Online");
  StayOnline(player, 55);
  g.Advance(1);
  const Node first = g.Row("phList", 1);
  EXPECT_FALSE(first["btnDo"].IsEnabled());
  g.Advance(6);
  EXPECT_TRUE(first["btnDo"].IsEnabled() && g.RedDot(first["btnDo"]));
  EXPECT_EQ(first["labBar"].GetText(), "已完成");
  EXPECT_EQ(g.Remind("OnlineReward"), 1);
  g.Press(first["btnDo"]);
  g.Advance(1);
  EXPECT_EQ(g.Remind("OnlineReward"), 0);

  NextDay(player);
  // The count starts again with the day. A few seconds are allowed because NextDay itself lets
  // time run.
  EXPECT_LT(OnlineAward::GetOnlineTime(), 5);
  EXPECT_FALSE(g.Row("phList", 1)["imgDone"].IsVisible());
}

TEST_F(WelfareTest, NoTimeOnlineCountsBeforeTheServerHasToldIt) {
  // Zero until the message arrives. Afterwards the client adds its own time to the told 100
  // seconds: 100 + 50 = 150.
  EXPECT_EQ(OnlineAward::GetOnlineTime(), 0);
  g.Recv(ProtocolIDConst::OnlineAward, 1, UChar(0), Int(0), Int(0), Int(100), UChar(0));
  g.Advance(50);
  EXPECT_NEAR(double(OnlineAward::GetOnlineTime()), 150, 1);
}

// The award of day 2 needs level 40. At 39 a click gives a tip and sends nothing, and there is no
// reminder. Reaching 40 is enough to change that, without a new message from the server.
TEST_F(WelfareTest, ALoginAwardWaitsForItsLevel) {
  g.Role(CREATURE_LEVEL, 39);
  g.Recv(kMisc, 120, UInt(2), UChar(2), UChar(2), UChar(1));
  g.Open("Welfare#Login");
  g.Click(g.Row("phDays", 2));
  EXPECT_EQ(g.Remind("LoginReward"), 0);
  g.Click("btnDo");
  EXPECT_EQ(g.Notices(), L("Welfare.LoginTip"));
  EXPECT_EQ(g.SentCount(kMisc, 125), 0);
  g.Role(CREATURE_LEVEL, 40);
  g.Advance(1);
  EXPECT_EQ(g.Remind("LoginReward"), 1);
  EXPECT_TRUE(g.RedDot("btnDo") && g.RedDot(g.Row("phDays", 2)));
  g.Click("btnDo");
  EXPECT_EQ(g.Sent(kMisc, 125), Body(UChar(2)));
}

TEST_F(WelfareTest, MissedDaysAreSignedForAPriceAndManyGiveMore) {
  Player& player = g.UseRealm();
  player.SetAttr(ACTOR_DIAMOND, 100);
  // With no bound diamonds the price falls on the plain ones, although the question names bound
  // ones: 100 - 20 = 80.
  player.SetAttr(ACTOR_BIND_DIAMOND, 0);
  g.Advance(1);
  g.Open("Welfare#SignIn");
  // Today's signature is free, so the diamonds stay at 100. Only day 1, which has passed, leads to
  // the question.
  g.Press(g.Row("phCalendar", 3));
  EXPECT_EQ(player.attrs[ACTOR_DIAMOND], 100);
  g.Press(g.Row("phCalendar", 1));
  EXPECT_EQ(g.Dialog().Text(), "是否花费20绑定钻石补签？");
  g.Dialog().Ok();
  g.Advance(1);
  EXPECT_EQ(player.attrs[ACTOR_DIAMOND], 80);
  EXPECT_EQ(g.N("bar_total").GetPercent(), 20);
  const int64_t had = g.Count(407);
  g.Press(g.Row("phTotals", 1));
  EXPECT_EQ(g.Count(407), had + 1);
  // Day 2 is still unsigned, but a day that has to be paid for raises no reminder. The next day
  // does, as it can be signed for free.
  EXPECT_EQ(g.Remind("WekfareSignIn"), 0);
  NextDay(player);
  EXPECT_EQ(g.Remind("WekfareSignIn"), 1);
}

// For a role without nobility the click asks first and sends nothing. Cancel declines the
// nobility, not the signature, so the day is signed then.
TEST_F(WelfareTest, ADayForNoblesAsksOtherRolesFirst) {
  g.Stub(Nobility::GetLevel, 0);
  g.Recv(kMisc, 172, UInt(0), UInt(0x3f), UShort(6), UChar(7));
  g.Open("Welfare#SignIn");
  g.Click(g.Row("phCalendar", 7));
  EXPECT_EQ(g.SentCount(kMisc, 179), 0);
  g.Dialog().Cancel();
  EXPECT_EQ(g.Sent(kMisc, 179), Body(UChar(7)));
}

TEST_F(WelfareTest, ADayThatIsMissedDuringTheQuestionHasAPrice) {
  g.Stub(Nobility::GetLevel, 0);
  g.Recv(kMisc, 172, UInt(0), UInt(0x3f), UShort(6), UChar(7));
  g.Open("Welfare#SignIn");
  g.Click(g.Row("phCalendar", 7));
  // The day moves from 7 to 8 while the question is open. Cancel would now sign a missed day, so
  // it must send nothing and lead to the question about the price instead.
  g.Recv(kMisc, 172, UInt(0), UInt(0x3f), UShort(6), UChar(8));
  g.Dialog().Cancel();
  g.Advance(0.5);
  EXPECT_EQ(g.SentCount(kMisc, 179), 0);
  EXPECT_NE(g.Dialog().Text().find("补签"), std::string::npos);
}

TEST_F(WelfareTest, ADayForNoblesGivesThemTwiceTheAward) {
  Player& player = g.UseRealm();
  for (int tier : {0, 1}) {
    // The stub answers the client and the attribute answers the realm; both must name the same
    // tier, or the question and the award wouldn't match.
    g.Stub(Nobility::GetLevel, tier);
    player.SetAttr(ACTOR_NOBILITY_LEVEL, tier);
    // A new role starts on day 3, and 3 + 4 = 7. The calendar starts over after 28 days, so 28
    // more lead to a seventh day again.
    player.Get<ServerCalendar>().ahead += 86400 * (tier ? 28 : 4);  // the seventh day of a calendar
    player.BeginDay();
    g.Advance(1);
    g.Open("Welfare#SignIn");
    EXPECT_EQ(g.Row("phCalendar", 7)["labCond"].GetText(), "男爵双倍");
    const int64_t had = g.Count(407);
    g.Press(g.Row("phCalendar", 7));
    if (!tier) g.Dialog().Cancel();
    g.Advance(1);
    // One piece without nobility, two with tier 1. The question appears only for tier 0, which is
    // why only that round cancels it.
    EXPECT_EQ(g.Count(407), had + 1 + tier);
  }
}

TEST_F(WelfareTest, AllMissedAwardsCostTheSumThatTheQuestionNames) {
  Player& player = g.UseRealm();
  g.Advance(1);
  // A siege held yesterday adds 500 to the sum, so the expected price depends on the weekday on
  // which the test runs.
  const int sum = HeldSiege(player, -1) ? 4100 : 3600;
  // One short of the price, with no bound gold to fill the gap. Later sum + 100 must leave exactly
  // 100.
  player.SetAttr(ACTOR_GOLD, sum - 1);
  player.SetAttr(ACTOR_BIND_GOLD, 0);
  g.Advance(1);
  EXPECT_EQ(g.Remind("FindBackReward"), 1);
  g.Open("Welfare#FindBack");
  g.Click("btnDo1");
  EXPECT_EQ(g.Notices(), L("Welfare.Tip2")) << "no question if the player can't pay";

  player.SetAttr(ACTOR_GOLD, sum + 100);
  const int64_t had = g.Count(272);
  g.Click("btnDo1");
  EXPECT_NE(g.Dialog().Text().find(std::to_string(sum)), std::string::npos);
  g.Dialog().Ok();
  g.Advance(1);
  EXPECT_EQ(player.attrs[ACTOR_GOLD], 100);
  EXPECT_EQ(g.Count(272), had + 3 * 4);  // half of it, three times
  EXPECT_TRUE(FindBack::FindBackDone());
  EXPECT_FALSE(GameCondMgr::Instance->GetValue("CondWelfareFindBack"));

  NextDay(player);
  EXPECT_FALSE(FindBack::FindBackDone());
  EXPECT_EQ(g.Remind("FindBackReward"), 0);  // the page was opened before
}

// After an absence each day counts as missed, but a siege only on its weekdays.
TEST_F(WelfareTest, OnlyActivitiesThatWereHeldAreMissed) {
  Player& player = g.UseRealm();
  player.SetAttr(ACTOR_DIAMOND, 100000);
  // Takes back all that is missed so far, so the next count covers only what comes after it.
  const auto find_all = [&] { player.Recv(MsgType(kMisc, 197), Body(UChar(2), UChar(0)).Bytes()); };
  // Seven days in a row meet every weekday, so the siege is checked both when it was held and when
  // it wasn't. The bool compares as 0 or 1 miss.
  for (int day = 0; day < 7; ++day) {
    find_all();
    NextDay(player);
    EXPECT_EQ(Misses("皇城争霸"), HeldSiege(player, -1)) << day;
  }
  find_all();
  // This day passes without BeginDay, like one on which the role stays away. Two days are then
  // missed with three runs each, less the one that is told as done: 3 + 3 - 1 = 5.
  player.Get<ServerCalendar>().ahead += 86400;
  WorldEvents::TellDid(player, TimedActivity::GetDeed(6));
  NextDay(player);
  EXPECT_EQ(Misses("押镖"), 5);
}

// The level on the day of the activity counts, even if it has risen since.
TEST_F(WelfareTest, ActivitiesAboveTheLevelOfTheRoleAreNotMissed) {
  Player& player = g.UseRealm();
  // The role spends two days at level 30 and gets its old level back before the misses are
  // counted. If the present level decided, those days would count too.
  const double level = std::exchange(player.attrs[CREATURE_LEVEL], 30);
  for (int day = 0; day < 2; ++day) NextDay(player);
  player.attrs[CREATURE_LEVEL] = level;
  EXPECT_EQ(Misses("世界首领"), 1) << "that of the day before the role came";
}

TEST_F(WelfareTest, FiveTreasuresWaitToBeClaimed) {
  // One free draw, two for diamonds, then a list of four treasures. Four are too few to claim, so
  // btnGet is off.
  g.Recv(kMisc2, 70, Char(1), Char(2), Char(4), Char(1), Char(2), Char(3), Char(4));
  g.Open("Welfare#Treasure");
  EXPECT_EQ(g.Text("btnDo"), "免费聚宝");
  EXPECT_FALSE(g.Enabled("btnGet"));
  g.Click("btnDo");
  EXPECT_EQ(g.Sent(kMisc2, 64), Body(UChar(1), UChar(0)));
  g.Recv(kMisc2, 70, Char(0), Char(2), Char(5), Char(1), Char(2), Char(3), Char(4), Char(5));
  g.Advance(1);
  EXPECT_EQ(g.Item("phItem"), 407);  // the last one, in its popup
  // Closes the popup. The page's own btnDo is off after that although two paid draws are left,
  // since five treasures have to be claimed first.
  g.Press("btnDo");
  EXPECT_FALSE(g.Enabled("btnDo"));
  g.Click("btnGet");
  EXPECT_EQ(g.SentCount(kMisc2, 65), 1);
}

TEST_F(WelfareTest, APrizeIsConfirmedByTheFirstPress) {
  const auto draw = [&] {
    g.Recv(kMisc2, 70, Char(1), Char(2), Char(0));
    g.Open("Welfare#Treasure");
    g.Advance(1);
    g.Press("btnDo");
    g.Recv(kMisc2, 70, Char(0), Char(2), Char(1), Char(1));
    // The popup's animation takes 0.5 + 0.3 seconds, so the tap comes while the prize is still
    // turning and must count all the same.
    g.Advance(0.3);
    ASSERT_TRUE(Feature::IsOpenByDef("WelfareGain"));
  };
  draw();
  g.Tap(g.N("btnDo"));
  EXPECT_FALSE(Feature::IsOpenByDef("WelfareGain"));
  draw();
  // A tap on a tab behind the popup has to do two things at once: change the page and close the
  // popup.
  g.Tap(GetTab("Welfare#CDKey"));
  EXPECT_TRUE(Feature::IsOpenByDef("Welfare#CDKey"));
  EXPECT_FALSE(Feature::IsOpenByDef("WelfareGain")) << "it would come back from behind the window";
}

// Free draws add up day by day. Three hundred of them exceed what a signed Char holds, the type
// that carries the count in the messages above, and the button must still offer a free one.
TEST_F(WelfareTest, UnusedFreeDrawsStayAvailable) {
  Player& player = g.UseRealm();
  for (int day = 0; day < 300; ++day) {
    player.Get<ServerCalendar>().ahead += 86400;
    player.BeginDay();
  }
  g.Advance(1);
  g.Open("Welfare#Treasure");
  EXPECT_TRUE(g.Enabled("btnDo") && g.Text("btnDo") == "免费聚宝") << g.Text("btnDo");
}

TEST_F(WelfareTest, ACodeWorksOnceAndMayHaveBlanksAroundIt) {
  g.UseRealm();
  g.Advance(1);
  g.Open("Welfare#CDKey");
  const int64_t had = g.Count(408);
  // Types like a player, leaves the field with Escape and presses the button. The field must keep
  // the text exactly as typed, blanks included; the notices are returned for comparison.
  auto type = [&](const char* code) {
    g.Advance(3);  // the last notice is gone
    g.Tap(g.N("editKey"));
    Engine::Get<TextInput>().Commit(code);
    Engine::Get<TextInput>().Key(EditKey::Escape);
    g.Press("btnDo");
    EXPECT_EQ(g.N("editKey").GetText(), code);
    return g.Notices();
  };
  EXPECT_EQ(type("VIP889"), "激活码不存在");
  type(" VIP888 ");
  EXPECT_EQ(g.Count(408), had + 1);
  EXPECT_EQ(type("VIP888"), "该激活码已经使用过");
  EXPECT_EQ(g.Count(408), had + 1);
}

// Each notice's text is its own day, so the text shows which entry was picked. Day 2 gets 3 and
// day 5 gets 7. On day 8 both have passed, and the entry for one merge follows. After a merge the
// days since it count: 5 still fits, 6 doesn't, and for two merges there is no row.
TEST_F(WelfareTest, TheNoticeIsThatOfTheDay) {
  auto entry = [](int day) { return Value({{"day", day}, {"notice", Value::List({day})}}); };
  GlobalTable("UpdateNoticeCfg")
      .Set("list", Value::List({{{"combineTimes", 0}, {"dayList", Value::List({entry(3), entry(7)})}},
                                {{"combineTimes", 1}, {"dayList", Value::List({entry(5)})}}}));
  struct Case {
    int open, merged, merges;
    const char* text;
  };
  for (const auto& [open, merged, merges, text] : {Case{2, 0, 0, "3"},
                                                   {5, 0, 0, "7"},
                                                   {8, 0, 0, "5"},
                                                   {40, 5, 1, "5"},
                                                   {40, 6, 1, ""},
                                                   {40, 1, 2, ""}}) {
    g.Day(open, merged, merges);
    EXPECT_EQ(Offer::OfView("Welfare#Notice")->GetConfig().desc(), text) << open << " " << merges;
  }
}

// The text and the award of a notice belong together, also if the page is open at midnight.
TEST_F(WelfareTest, ANoticeStaysWhileItIsRead) {
  g.Day(7);
  g.Recv(kMisc2, 124, UChar(1));
  g.Advance(0.5);
  g.Open("Welfare#Notice");
  const std::string text = g.Text("scrollView"), awards = g.Text("phAward");
  // The day changes while the page is open, and the claim is confirmed only afterwards. The page
  // must show it as done but keep the old text and award.
  g.Day(8);
  g.Recv(kMisc2, 71, Int(1));
  g.Advance(1);
  EXPECT_TRUE(g.Visible("imgDone"));
  EXPECT_EQ(g.Text("scrollView") + g.Text("phAward"), text + awards);
}

// A start time raises the reminder, and opening the window settles it. An empty start means that
// the merge is over: the open window closes and can't be opened again.
TEST_F(WelfareTest, AMergeIsAnnouncedUntilItIsOver) {
  auto tell = [&](const char* start) {
    g.Recv(kMisc, 242, Str(start), Str(""));
    g.Advance(1);
  };
  tell("明日10:00");
  EXPECT_EQ(g.Remind("CombinePreview"), 1);
  g.Open("CombinePreview");
  EXPECT_NE(g.Text("rich").find("明日10:00"), std::string::npos);
  EXPECT_EQ(g.Remind("CombinePreview"), 0);
  tell("");
  EXPECT_FALSE(Feature::IsOpenByDef("CombinePreview") || Feature::OpenViewByDef("CombinePreview"));
}

TEST_F(WelfareTest, TheWindowOfThePublicAccountAsksForTheCodeOnceThereIsOne) {
  // Swaps the global SPID and puts it back in the destructor, so later tests see the old channel
  // even if this one ends early.
  struct Channel {
    std::string before = std::exchange(SPID, "velmo");
    ~Channel() { SPID = before; }
  } channel;
  EXPECT_FALSE(WelfareCombine::IsShowWeChat() || WelfareCombine::IsShowPhone()) << "it has no account";
  Cfg("CLIENT_GAME_GLOBAL_CFG")["WeChatPublic"].Set(SPID, {{"account", "官方福利"}});
  enum { Waits, Got = 2 };
  // Gives the names of the windows that are open after one attempt, joined together, so a second
  // one open by mistake would fail the comparison. Without a flag no message is sent, which stands
  // for a server that hasn't told anything yet.
  auto opens = [&](std::optional<int> flag) {
    if (flag) g.Recv(ProtocolIDConst::Quest, 28, UChar(*flag));
    GameCondMgr::Instance->CheckAllCond();
    g.Advance(1);
    Feature::OpenViewByDef("WeChatPublic");
    g.Advance(1);
    std::string open;
    for (const char* view : {"WeChatPublic", "WeChatPublic2"})
      if (Feature::IsOpenByDef(view)) open += view, Feature::CloseViewByDef(view);
    return open;
  };
  EXPECT_EQ(opens({}), "WeChatPublic");
  EXPECT_EQ(opens(Waits), "WeChatPublic2");
  EXPECT_TRUE(WelfareCombine::IsShowPhone());
  g.Recv(ProtocolIDConst::Quest, 28, UChar(Got));
  EXPECT_FALSE(WelfareCombine::IsShowWeChat() || WelfareCombine::IsShowPhone());
}

// The claim alone doesn't remove the page, as that would take it away from under the player. Its
// condition turns false only once the window is closed.
TEST_F(WelfareTest, ThePageOfTheWeaponIsGoneOnceItWasClaimedAndClosed) {
  g.Recv(kMisc, 120, UInt(5), UChar(0));
  g.Open("Welfare#Stars");
  g.Click("btnDo");
  EXPECT_EQ(g.SentCount(kMisc2, 185), 1);
  g.Recv(WelfareCmd::kStars, true);
  g.Advance(1);
  EXPECT_TRUE(Feature::IsOpenByDef("Welfare#Stars"));
  Feature::CloseViewByDef("Welfare");
  g.Advance(1);
  EXPECT_FALSE(GameCondMgr::Instance->GetValue("CondWelfareStars"));
}

TEST_F(WelfareTest, TheTimeOfflineIsSentAtTheNextLogin) {
  Player& player = g.UseRealm();
  player.Leave();
  player.Get<ServerCalendar>().ahead += 3600;
  player.Enter();
  EXPECT_NEAR(double(Explore::offlineTime()), 3600, 5);
}

}  // namespace
