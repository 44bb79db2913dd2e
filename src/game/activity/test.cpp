/*
 * Checks activities as the client sees them: their hours, entering and leaving, the strip of
 * running ones, the heralds and the rankings. ActivityTest starts three modules and plays the
 * server by hand with Recv, then looks at windows and sent requests. WaysOutTest starts the
 * modules of the whole game, and the tests that call UseRealm also have a local server that
 * answers. Time stands still unless a test moves it on, which is why steps that open or fill
 * windows are followed by Advance, Pass or Until.
 */
#include <algorithm>

#include "boot/modules.h"
#include "engine/scene/on_screen.h"
#include "game/activity/activity_cc.h"
#include "game/activity/activity_data.h"
#include "game/activity/api.h"
#include "game/ad/api.h"
#include "game/boss/hang_up/guaji_cc.h"
#include "game/boss/personal/personal_cc.h"
#include "game/chat/api.h"
#include "game/city/api.h"
#include "game/cross_match/api.h"
#include "game/cross_match/one/one_cc.h"
#include "game/cross_match/race/race_cc.h"
#include "game/dungeon/material/dungeon_cc.h"
#include "game/escort_camp/api.h"
#include "game/guaji/api.h"
#include "game/mainui/api.h"
#include "game/misc/api.h"
#include "game/scene/api.h"
#include "game/scene/map/map_loading.h"
#include "game/setting/api.h"
#include "game/tip/api.h"
#include "game/training_room/training_room_cc.h"
#include "game/xm_tower/commands.h"
#include "game/xm_tower/xm_tower_cc.h"
#include "net/messages/system_0.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "tests/game.h"
#include "ui/boss/event_boss.h"
#include "ui/view_manager.h"

namespace {

constexpr int kSys = ProtocolIDConst::Activity;
constexpr int kBoss = int(DAILY_ACTIVITY_TYPE::WORLD_BOSS),
              kLeague = int(DAILY_ACTIVITY_TYPE::WULIN_ZHENG_BA);

// A fixed level, day and hour are set before each test, so that no result depends on the clock of
// the machine.
struct ActivityTest : testing::Test {
  Game g{{"ActivityCtrl", "ActivityWorldBossCC", "ActivityWuLinCC"}};
  ActivityTest() {
    g.Role(OBJ_ATTR::CREATURE_LEVEL, 100);
    At(12, 0);
  }
  // A Wednesday.
  void At(int hour, int minute, int second = 0) {
    g.Time(
        TimeUtil::GetTime({.year = 2026, .month = 8, .day = 12, .hour = hour, .min = minute, .sec = second}));
  }
  void Enter(int type) {
    // The message for the world boss has one byte more than the one for the league.
    type == kBoss ? g.Recv(kSys, 21, UInt(type), UInt(300), UChar(0))
                  : g.Recv(kSys, 21, UInt(type), UInt(300));
    g.Advance(0.5);
  }
  static bool IsOpen(const char* view) { return Feature::IsOpenByDef(view); }
};

// --- hours ---

TEST_F(ActivityTest, KnowsWhichActivitiesRunNow) {
  // Hours are written as start hour, start minute, end hour, end minute. The day 0 stands for the
  // whole week, while 1 to 7 name single days.
  const Value daily = Value::List({0}), evening = Value::List({20, 0, 0, 0}),
              night = Value::List({0, 30, 1, 0}), morning = Value::List({10, 0, 12, 0});
  // At 23:59 the span from 20:00 to 0:00 gives "101", so an end at 0:00 means the end of the day.
  // At 12:00 the span from 10:00 to 12:00 gives "001": its last minute has passed, but it isn't
  // over yet, unlike 1:01 after an end at 1:00, which gives "011". On this Wednesday the days 6
  // and 7 still give "100", as is_open looks at the hours alone and is_open_today at the day.
  const struct {
    int hour, minute;
    Value hours, weeks;
    const char* flags;  // is_open, is_over, is_open_today
  } cases[] = {{23, 59, evening, daily, "101"},
               {19, 59, evening, daily, "001"},
               {0, 45, night, daily, "001"},
               {1, 1, night, daily, "011"},
               {12, 0, morning, daily, "001"},
               {11, 0, morning, Value::List({6, 7}), "100"},
               {11, 0, morning, Value::List({3, 7}), "101"}};
  // Both loops count from 91 in the same order, so that each case reads the record made from it.
  int id = 90;
  for (const auto& one : cases) {
    ++id;
    const Value open = {{"weeks", one.weeks}, {"times", Value::List({one.hours})}};
    Cfg("StdActivityCfg").Set(id, {{"id", id}, {"tOpenTime", open}});
  }
  id = 90;
  for (const auto& one : cases) {
    At(one.hour, one.minute);
    const Value record = ActivityData::Instance->GetOneActivityCfg(++id);
    EXPECT_EQ(record["is_open"].Str() + record["is_over"].Str() + record["is_open_today"].Str(), one.flags)
        << one.hour << ":" << one.minute;
  }
}

// Independent of the order in which tables are merged.
TEST_F(ActivityTest, OrdersActivitiesWithTheSameStartByType) {
  // The three share a start at 9:07, which leaves the type to decide. They are added as 92, 91,
  // 93, so that neither the order of adding nor that of the names gives the expected result.
  const Value open = {{"weeks", Value::List({0})}, {"times", Value::List({Value::List({9, 7, 9, 8})})}};
  for (auto [name, id] : {std::pair("Later", 92), {"Earlier", 91}, {"Last", 93}})
    Cfg("StdActivityCfg").Set(Name(name), {{"id", id}, {"tOpenTime", open}});
  // The table also holds the activities of the game; types above 90 pick out the three added here.
  std::vector<int64_t> ids;
  for (const Value& record : ActivityData::Instance->AllActivitiesOpenTimeCfg())
    if (record["type"].Int() > 90) ids.push_back(record["type"].Int());
  EXPECT_EQ(ids, (std::vector<int64_t>{91, 92, 93}));
}

// --- taking part ---

TEST_F(ActivityTest, KeepsThePanelsOfTheFirstActivityUntilTheRoleLeaves) {
  g.Open("Activity");
  Enter(kBoss);
  EXPECT_FALSE(IsOpen("Activity"));
  EXPECT_TRUE(IsOpen("ActWorldBossOpt") && IsOpen("ActWorldBossOpt2"));
  // Entering the league without leaving the boss changes curAct but opens no panel of its own.
  Enter(kLeague);
  EXPECT_FALSE(IsOpen("ActWuLinOpt"));
  EXPECT_EQ(Activity::curAct(), kLeague);
  Activity::SendQuit();
  EXPECT_EQ(g.Sent(kSys, 20), Body(UChar(kLeague)));
  // Plays the server's answer to the request. After it the panels are gone and curAct is 0, so
  // that the next entry opens its panels again.
  g.Recv(kSys, 22);
  EXPECT_FALSE(IsOpen("ActWorldBossOpt") || IsOpen("ActWorldBossOpt2"));
  EXPECT_EQ(Activity::curAct(), 0);
  Enter(kLeague);
  EXPECT_TRUE(IsOpen("ActWuLinOpt"));
}

// --- other ways out ---

struct WaysOutTest : testing::Test {
  // The ways out belong to many modules, so the three of ActivityTest wouldn't do.
  Game g{AllModules().game};
  WaysOutTest() { Join(); }
  // Kept apart from the constructor because a failing ASSERT_TRUE returns from its function, which
  // GoogleTest doesn't allow in a constructor.
  void Join() {
    g.Recv(kSys, 21, UInt(kLeague), UInt(300));
    g.Advance(1);
    ASSERT_TRUE(Feature::IsOpenByDef("ActWuLinOpt"));
  }
  // Leaves out heartbeats, which go out as time passes and would upset the comparisons before and
  // after Advance.
  int64_t CountSent() const {
    return std::ranges::count_if(
        g.net.sent, [](const auto& request) { return request.first != CSHeartBeatReq().msg_type; });
  }
};

TEST_F(WaysOutTest, AskForConfirmation) {
  const struct {
    const char* way;
    std::function<void()> go;
  } ways[] = {{"a match", [] { CrossMatchCC::Instance->SendMatch1v1(); }},
              {"a challenge", [] { CrossMatch3V3CC::Instance->SendChallenge(1); }},
              {"another activity", [] { EscortCamp::SendEnter(); }},
              {"the boss of an event", [] { EventBoss::All().front()->GetConfig().enter(); }},
              {"a dungeon", [] { DungeonCC::Instance->SendEnter(1); }},
              {"a personal boss", [] { BossPersonalCC::Instance->SendEnter(1); }},
              {"a tower", [] { TrainingRoomCC::Instance->SendChallenge(); }},
              {"hanging up", [] { BossGuaJiCC::Instance->SendStart(13); }},
              {"a flight", [] { Misc::SendQuicklyTransmit(1); }},
              {"a scroll", [] {
                 TipApi::ClickUse(
                     ItemData::CreateItemBaseVo(ItemData::GetItemConfig(SettingApi::DELIVERY_T[0])), false);
               }}};
  // No server answers here, so the role stays in the league after each confirmed request, and the
  // next way has to ask again. A way passes if nothing is sent while the dialog waits and exactly
  // one request follows Ok.
  for (const auto& [way, go] : ways) {
    SCOPED_TRACE(way);
    const int64_t sent = CountSent();
    go();
    g.Advance(0.5);
    ASSERT_TRUE(g.HasDialog());
    EXPECT_EQ(g.Dialog().Text(), L("Common.ActivityQuit"));
    EXPECT_EQ(CountSent(), sent);
    g.Dialog().Ok();
    EXPECT_EQ(CountSent(), sent + 1);
    g.Advance(0.5);
  }
  const int64_t sent = CountSent();
  // Starting with 0 leads nowhere, so the request has to go out at once, without a dialog or a
  // wait.
  BossGuaJiCC::Instance->SendStart(0);
  EXPECT_EQ(CountSent(), sent + 1) << "it stays where it is";
}

TEST_F(WaysOutTest, KeepTheirWindowIfThePlayerStays) {
  // The condition and the tower's message come first, so that its window can open at all.
  g.Cond("CondXinMoTower", true);
  g.Recv(XMTowerCmd::kInfo, UChar(1), UInt(100));
  g.Open("TrainingRoom#XMTower");
  // Both ways are refused in the dialog, after which the window from which the player came must
  // still be there.
  for (const std::function<void()>& go : {std::function<void()>([] { XMTowerCC::Instance->SendEnter(1); }),
                                          {[] { GlobalFunc::TransferTo(1, true); }}}) {
    go();
    g.Advance(0.5);
    g.Dialog().Cancel();
    EXPECT_TRUE(Feature::IsOpenByDef("TrainingRoom#XMTower"));
  }
}

TEST_F(WaysOutTest, AskAgainAfterAnException) {
  // The exception is thrown inside the confirmed action and ends up in Faults. Pressing twice
  // shows that it leaves nothing behind that would keep the dialog from opening again.
  auto press = [&] {
    Activity::AskToLeave([] { throw std::runtime_error("no way"); });
    g.Advance(0.5);
    ASSERT_TRUE(g.HasDialog());
    g.Dialog().Ok();
    g.Advance(0.5);
    EXPECT_NE(g.Faults().find("no way"), std::string::npos);
  };
  press();
  press();
}

// --- the strip of running activities ---

TEST_F(ActivityTest, AnnouncesActivitiesOnceTheRoleHasTheLevel) {
  // Message 50 carries a state, 1 for a start and 0 for an end, and then the type.
  auto tell = [&](int state, int type) {
    g.Recv(kSys, 50, Char(state), Char(type));
    g.Advance(0.5);
  };
  // The role has to be above the level of the activity, not just at it. At the level itself the
  // activity counts as open while the strip stays away; one level more opens the strip without a
  // new message from the server.
  const int64_t level = ActivityData::GetOneTypeActivityCfg(kBoss)["level"].Int();
  g.Role(OBJ_ATTR::CREATURE_LEVEL, double(level));
  tell(1, kBoss);
  EXPECT_TRUE(Activity::GetActivityIsOpen(DAILY_ACTIVITY_TYPE::WORLD_BOSS));
  EXPECT_FALSE(IsOpen("ActOpenRemind"));
  g.Role(OBJ_ATTR::CREATURE_LEVEL, double(level + 1));
  g.Advance(0.5);
  EXPECT_TRUE(IsOpen("ActOpenRemind"));
  ASSERT_NE(Activity::AllActivitiesOpenTimeCfg()[1]["type"].Int(), kBoss);
  const Node strip = ViewManager::GetView("ActOpenRemind")->GetLayouts().front();
  g.Press(Node(strip.As()->getChildren().back())["imgIcon"]);
  EXPECT_TRUE(IsOpen("Activity#LimitTime"));
  // With two activities running, the end of one leaves the strip open, and the end of the last one
  // closes it.
  tell(1, kLeague);
  tell(0, kBoss);
  EXPECT_TRUE(IsOpen("ActOpenRemind"));
  tell(0, kLeague);
  EXPECT_FALSE(IsOpen("ActOpenRemind"));

  g.Role(OBJ_ATTR::CREATURE_LEVEL, double(level));
  tell(1, kBoss);
  tell(0, kLeague);  // also drops the activity that waits for the role's level
  g.Role(OBJ_ATTR::CREATURE_LEVEL, double(level + 1));
  g.Advance(0.5);
  EXPECT_FALSE(IsOpen("ActOpenRemind"));
}

// Some activities run nearly all day.
TEST(ActivityStrip, LeavesRoomForTheScene) {
  Game g{AllModules().game};
  Player& player = g.UseRealm();
  // The strip is looked at only after the first scene has loaded.
  g.Until([] { return SceneApi::GetSceneId() && !MapLoading::Instance->IsOpen(); });
  constexpr int kMost = 5;
  int most = 0;
  // Moves the server's clock through a whole day in steps of 3600 seconds and keeps the highest
  // number of icons seen at once. Hidden icons remain children of the layout, so just the visible
  // ones are counted.
  for (int hour = 0; hour < 24; ++hour) {
    player.Get<ServerCalendar>().ahead += 3600;
    g.Pass(3);
    if (!Feature::IsOpenByDef("ActOpenRemind")) continue;
    const Node strip = ViewManager::GetView("ActOpenRemind")->GetLayouts().front();
    most = std::max(most, int(std::ranges::count_if(strip.As()->getChildren(),
                                                    [](const auto& icon) { return icon->isVisible(); })));
  }
  // More than one icon must have been seen, as otherwise the upper limit would prove nothing.
  EXPECT_GT(most, 1);
  EXPECT_LE(most, kMost);

  // The day may have ended at an hour without a strip, so the clock goes on, by another day at
  // most, until there is one.
  for (int hour = 0; hour < 24 && !Feature::IsOpenByDef("ActOpenRemind"); ++hour) {
    player.Get<ServerCalendar>().ahead += 3600;
    g.Pass(3);
  }
  const XNode* strip = ViewManager::GetView("ActOpenRemind")->GetRootNode();
  EXPECT_TRUE(strip->isShown());
  // The bubble of an ad must find a place although the strip is there. It is closed again before
  // the offer of an item is checked.
  Ad::Show(Ad::Type38, {});
  g.Advance(2);
  EXPECT_TRUE(Node(Mainui::GetMoreIcon("Nobility"))["richDesc"].As()->isShown());
  Ad::CloseAdByType(Ad::Type38);
  Give(player, {{"id", 567}, {"count", 1}});
  g.Advance(1);
  const XNode* offer = ViewManager::GetView("NewItemView")->GetRootNode();
  ASSERT_TRUE(offer->isShown());
  // Fills the strip with as many icons as it may have, whatever runs at this hour. The table of
  // activities counts from 1.
  Value list = Value::NewTable();
  for (int i = 1; i <= kMost; ++i) list.Push(Activity::AllActivitiesOpenTimeCfg()[i]);
  Feature::OpenFlushByDef("ActOpenRemind", 0, "param", {{"list", list}});
  g.Advance(0.5);
  const auto& icons = ViewManager::GetView("ActOpenRemind")->GetLayouts().front().As()->getChildren();
  EXPECT_GE(icons.size(), size_t(kMost));
  for (const auto& icon : icons)
    EXPECT_FALSE(icon->isVisible() && OnScreen(*icon).Overlaps(OnScreen(*offer)));
  Mainui::UseTop("Target", true);  // the role fights
  g.Pass(1);
  EXPECT_FALSE(strip->isShown());
  Mainui::UseTop("Target", false);
  g.Pass(4);
  EXPECT_TRUE(strip->isShown());

  // The place of the offer while the strip is open is compared with its place after both windows
  // were closed and the item was offered anew.
  const Point place = offer->getPosition();
  Feature::CloseViewByDef("ActOpenRemind");
  Feature::CloseViewByDef("NewItemView");
  Give(player, {{"id", 567}, {"count", 1}});
  g.Advance(1);
  EXPECT_EQ(ViewManager::GetView("NewItemView")->GetRootNode()->getPosition(), place)
      << "there, whether anything goes on or not";
}

TEST_F(ActivityTest, LeadsToAnActivity) {
  int point = 0;
  // Replaces the flight by a note of its index, so that the role stays and the test can tell that
  // the button found a point to fly to.
  g.Stub(Guaji::FlyByIndex, [&](int index) { point = index; });
  g.Open("Activity");
  Feature::FlushOpenByDef("Activity#LimitTime", 0, "all", {{"select_type", kBoss}});
  g.Advance(1);
  EXPECT_EQ(g.Text("richEntry"), ActivityData::GetOneTypeActivityCfg(kBoss)["entrance"].Str());
  EXPECT_TRUE(g.Item("phAward"));
  g.Press("btnDo");
  EXPECT_GT(point, 0);
  EXPECT_FALSE(IsOpen("Activity"));
}

TEST(ActivityHeralds, OpenTheirDialogAfterATeleport) {
  Game g{AllModules().game};
  Player& player = g.UseRealm();
  auto is_there = [] { return SceneApi::GetSceneId() && !MapLoading::Instance->IsOpen(); };
  g.Until(is_there);
  ServerCalendar& calendar = player.Get<ServerCalendar>();
  // Sets the clock to 12.5 hours after Today(). Eight hours after Today() this adds 4.5 * 3600 =
  // 16200 seconds; twenty hours after it, it takes 27000 away.
  calendar.ahead += calendar.Today() + 12.5 * 3600 - calendar.Now();
  g.Pass(1);
  for (auto [point, window] :
       {std::pair(21, "ActWorldBossNpc"), {22, "ActWuLinNpc"}, {25, "NpcDialog"}, {65, "ActInnerNpc"}}) {
    Guaji::FlyByIndex(point);
    g.Advance(0.5);
    // The flight may lead to another scene, and the herald's window is expected only once that has
    // loaded.
    g.Until(is_there);
    g.Pass(2);
    EXPECT_TRUE(Feature::IsOpenByDef(window));
    // Closed before the next flight, so that a window found there wasn't left over from this one.
    Feature::CloseViewByDef(window);
  }
}

// --- rankings ---

TEST_F(ActivityTest, ShowsRankingsAndTheirAwards) {
  // The role's own rank and points come first, then the number of rows, then a name and points for
  // each. Rank 0 leads to the tip instead of a number.
  g.Recv(kSys, 46, Short(0), Int(0), UChar(2), Str("青衫客"), Int(30), Str("白衣"), Int(20));
  g.Advance(1);
  EXPECT_EQ(g.Text("labMyRank"), L("Rank.Tip1"));
  EXPECT_EQ(g.Text(g.Row("phList", 2)["labPoint"]), "20");
  Feature::CloseViewByDef("ActRankPoint");

  const Value awards = Value::List({{{"type", 0}, {"id", 276}, {"count", 1}}});
  // The first row names one place as nRank, the second a range as rankList. Place 1 has a medal
  // and leaves the label blank; the range starts at 4, past the medals, and gets the text for
  // taking part.
  Activity::ShowRankAwards("榜",
                           Value::List({{{"nRank", 1}, {"awards", awards}},
                                        {{"rankList", Value::List({4, 10})}, {"awards", awards}}}),
                           "");
  g.Advance(1);
  EXPECT_EQ(g.Text(g.Row("phList", 1)["labRank"]), "");
  EXPECT_EQ(g.Text(g.Row("phList", 2)["labRank"]), L("Common.ActivityJoinAward"));
}

TEST_F(ActivityTest, KeepsTheDamageRankingOfEachBoss) {
  // The first boss and the damage need more than 32 bits: cut to 32, both 1 << 40 and 1 << 33
  // would become 0.
  constexpr int64_t kFirst = 1ll << 40, kOther = 7, kHurt = 1ll << 33;
  // The second ranking of the same boss replaces the first, so one row remains. The empty ranking
  // of the other boss must not touch it, and boss 8, of which nothing was told, gives an empty one
  // as well.
  for (const char* best : {"白衣", "青衫客"}) g.Recv(kSys, 51, LL(kFirst), UChar(1), Str(best), LL(kHurt));
  g.Recv(kSys, 51, LL(kOther), UChar(0));
  const Value ranking = ActivityCC::Instance->GetBossRank(kFirst);
  EXPECT_EQ(std::tuple(ranking.Count(), ranking[1]["name"].Str(), ranking[1]["point"].Int()),
            std::tuple(1, "青衫客", kHurt));
  EXPECT_TRUE(ActivityCC::Instance->GetBossRank(kOther).Empty() &&
              ActivityCC::Instance->GetBossRank(8).Empty());
}

}  // namespace
