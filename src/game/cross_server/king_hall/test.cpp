// Timed activities of the cross server. Most are played twice: the first round must leave nothing behind for the second.
#include "boot/modules.h"
#include "game/ad/api.h"
#include "game/cross_server/api.h"
#include "game/cross_server/ice_palace/commands.h"
#include "game/cross_server/ice_palace/ice_palace.h"
#include "game/cross_server/king_hall/commands.h"
#include "game/guaji/api.h"
#include "game/guild/commands.h"
#include "game/role/guild_rename.h"
#include "game/scene/api.h"
#include "net/cross_commands.h"
#include "net/entity.h"
#include "net/game_net.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/cross.h"
#include "realm/fights.h"
#include "realm/people.h"
#include "tests/ask.h"
#include "tests/boot/played_client.h"
#include "tests/game.h"

namespace {

// Plays the timed activities in one process, with the client and its realm in a single Game: the
// tests press buttons and read labels as a player would, and reach into the realm's memory where
// play would take too long. Time moves only as the tests let it, so each length passed to Pass or
// Advance has to fit the timers of the activity. TurnTo first sets the hour for those bound to a
// time of day, Goes or Transfer brings the role in, and Kill and PickUp carry a round on.
// HallsOnNet further down repeats the ice palace over sockets.
struct Halls : testing::Test {
  Game g{AllModules().game};
  Player& player = g.UseRealm();
  const int city = int(Cfg("CLIENT_GAME_GLOBAL_CFG")["crossServerMainCityID"].Int());

  Halls() {
    IsAt(kTown.scene_id);
    g.Advance(1);
    player.SetAttr(OBJ_ATTR::ACTOR_CIRCLE, 3);
    for (auto key : {OBJ_ATTR::CREATURE_MAX_HP_L, OBJ_ATTR::CREATURE_HP_L}) player.SetAttr(key, 1e9);
  }
  // Shifts the realm's clock within the current day, backwards too: at 15:00, TurnTo(12) takes
  // three hours off ahead. The second that passes afterwards lets both sides act on the new time.
  void TurnTo(double hour) {
    auto& calendar = player.Get<ServerCalendar>();
    calendar.ahead += calendar.Today() + hour * 3600 - calendar.Now();
    g.Pass(1);
  }
  // Waits for the scene and isn't a mere look: it lets the game run until the role is there, and
  // is false if it doesn't get there.
  bool IsAt(int scene_id) {
    return g.Until([&] { return SceneApi::GetSceneId() == scene_id; });
  }
  static bool IsOpen(const char* view) { return Feature::IsOpenByDef(view); }
  // Pass stops as soon as the view is open, so the seconds are an upper limit. The second look
  // tells success from time run out.
  bool PassUntilOpen(const char* view, double seconds = 60) {
    g.Pass(seconds, [&] { return IsOpen(view); });
    return IsOpen(view);
  }
  // The dead are skipped, so null means dead as well as absent. The pointer leads into the world's
  // own list; don't keep it while the game runs on.
  Creature* Find(int kind) {
    for (Creature& who : player.Get<World>().creatures)
      if (who.kind == kind && who.hp > 0) return &who;
    return nullptr;
  }
  void Kill(int kind) {
    Creature* who = Find(kind);
    // A failed ASSERT leaves only this helper, not the test that called it, so the checks after a
    // Kill still run.
    ASSERT_TRUE(who) << kind;
    who->at = player.Get<Spot>().at;  // so that its loot is in reach
    Strike(player, *who, 1e9);
    g.Pass(1);
  }
  void PickUp() {
    SceneApi::PickAllItemByFly();
    g.Pass(1);
  }
  // True means that the button was pressed, not that the role got in. Callers add IsAt for the
  // scene they expect.
  bool Goes(int move_type, const char* card) {  // by an NPC in the city
    CrossServer::SendEnter(move_type);
    if (!IsAt(city) || !PassUntilOpen(card)) return false;
    g.Press("btnDo");
    return true;
  }
};

// Follows the clock of the hall: 300 seconds for the flag, a rival after 60, a new king 600 after
// the last. The second round would show a holder, totals or a flag that the change of state had
// failed to clear.
TEST_F(Halls, KingHallCanBePlayedTwice) {
  const Value cfg = Cfg("CrossKingHallCfg");
  const int hall = int(cfg["nSceneId"].Int()), boss = int(cfg["nBossId"].Int()),
            flag = int(cfg["nCaptureId"].Int());
  ASSERT_TRUE(Goes(CrossServer::WZ, "CrossServerWZNpc") && IsAt(hall)) << g.Notices();
  for (int round = 1; round <= 2; ++round) {
    SCOPED_TRACE(round);
    g.Pass(2);
    ASSERT_TRUE(IsOpen("CrossServerWZOpt"));
    EXPECT_TRUE(g.Visible("layoutBoss"));
    EXPECT_FALSE(IsOpen("CrossServerWZOpt2"));
    const int64_t had = g.Count(2851);
    Kill(boss);
    PickUp();
    EXPECT_GT(g.Count(2851), had);
    EXPECT_TRUE(g.Visible("layoutFlag") && IsOpen("CrossServerWZOpt2"));
    EXPECT_EQ(g.Text("richFlag2"), "占领行会：无");
    // The panel is open but nothing has been paid yet, so the totals have to start at 0 in the
    // second round too.
    EXPECT_NE(g.Text("rich").find("共0万"), std::string::npos) << g.Text("rich");

    Kill(flag);
    EXPECT_EQ(g.Text("labFlag"), "奖励倍率：2倍");
    // Ends at the first award. At the double rate a single payment brings both the 40万 and, below,
    // the two items.
    g.Pass(30, [&] { return g.Text("rich").find("共40万") != std::string::npos; });
    EXPECT_NE(g.Text("rich").find("共2个"), std::string::npos) << g.Text("rich");
    // The flag was taken at least 60 seconds ago by now, so a rival guild has it and the rate
    // falls back to 1.
    g.Pass(60);
    EXPECT_EQ(g.Text("labFlag"), "奖励倍率：1倍") << "others have taken it";
    // At most some 90 of the 300 seconds for the flag are gone, so 260 more are enough to see the
    // end.
    g.Pass(260, [&] { return !IsOpen("CrossServerWZOpt2"); });
    EXPECT_EQ(g.Text("labEnd"), L("CrossServer.Wz3"));
    EXPECT_FALSE(Find(flag));
    // The king died a little after the round began and the flag stayed for 300 seconds, so less
    // than 300 are left until the next one.
    g.Pass(300, [&] { return Find(boss) != nullptr; });
  }
  g.Press("btnExit");
  g.Dialog().Ok();
  ASSERT_TRUE(IsAt(city));
  g.Pass(1);
  EXPECT_FALSE(IsOpen("CrossServerWZOpt"));
  CrossServer::SendEnter(CrossServer::WZ);
  // The way back to the city's NPC takes less than the 30 seconds of rest, so the button must
  // still be disabled; 31 more are sure to use them up.
  ASSERT_TRUE(PassUntilOpen("CrossServerWZNpc"));
  EXPECT_FALSE(g.Enabled("btnDo")) << "it has just been there";
  g.Pass(31);
  EXPECT_TRUE(g.Enabled("btnDo"));
}

// The holder is kept by name, so a new name has to reach the hall as well as the guild. Otherwise
// the panel would show the old one and the rate would fall to 1, as GetRate compares the two.
TEST_F(Halls, ARenamedGuildKeepsTheFlagOfTheKingHall) {
  Ask(player, GuildCmd::kFound, "青云门");
  const Value cfg = Cfg("CrossKingHallCfg");
  ASSERT_TRUE(Goes(CrossServer::WZ, "CrossServerWZNpc") && IsAt(int(cfg["nSceneId"].Int()))) << g.Notices();
  g.Pass(2);
  for (const char* foe : {"nBossId", "nCaptureId"}) Kill(int(cfg[foe].Int()));
  EXPECT_EQ(g.Text("richFlag2"), "占领行会：青云门");
  Give(player, {{"id", 239}, {"count", 1}});
  CSGuildRename request;
  request.name = "观潮楼";
  // The item just given is expected at the end of the bag, and the request names it by its series.
  request.item = player.Get<Bag>().items.back()->series;
  // Handed straight to the realm, past the client's windows.
  player.Recv(request.msg_type, request.Encode().Bytes());
  g.Pass(15);
  EXPECT_EQ(People::Me(player).guild, "观潮楼");
  EXPECT_EQ(g.Text("richFlag2") + g.Text("labFlag"), "占领行会：观潮楼奖励倍率：2倍");
}

// Opening the page must show the king without the bubble. Only a kState that arrives afterwards,
// here with no time left, rate 1 and no holder, stands for his coming.
TEST_F(Halls, AKingThatIsThereAlreadyIsNotAnnounced) {
  int bubbles = 0;
  g.Stub(Ad::Show, [&](Ad::Type type, const Value&) { bubbles += type == Ad::CrossKing; });
  g.Open("CrossServer#Boss#WangZhe");
  g.Advance(1);
  EXPECT_EQ(g.Text("richTime"), "首领已现身");
  EXPECT_EQ(bubbles, 0);
  g.Recv(KingHallCmd::kState, 1, 0, 1, "");
  EXPECT_EQ(bubbles, 1) << "it has just come";
}

// The first round throws the dice by hand, the second lets the time run out. Both must end in the
// ranking and back in town with no window left over, which would spoil the next entry.
TEST_F(Halls, IcePalaceCanBePlayedTwice) {
  TurnTo(20);
  const Value cfg = Cfg("CrossIcePalaceActCfg");
  const int palace = int(cfg["nSceneId"].Int()), boss = int(cfg["nBossid"].Int());
  for (int round = 1; round <= 2; ++round) {
    SCOPED_TRACE(round);
    g.Open("CrossServer#Boss#BingXue");
    g.Press("btnEnter");
    ASSERT_TRUE(IsAt(palace)) << g.Notices();
    g.Pass(8);
    ASSERT_EQ(SceneApi::GetSceneId(), palace);
    ASSERT_TRUE(IsOpen("CrossServerBXOpt"));
    EXPECT_EQ(g.Text("richMyPoint"), "我的积分：0");
    EXPECT_EQ(g.Text("richRank"), "获奖名额：5");

    const int64_t had = g.Count(10561);
    Kill(boss);
    EXPECT_GT(g.Count(10561), had);
    EXPECT_FALSE(IsOpen("CrossServerBXRoll")) << "it would cover the corpse that can be dug up";
    ASSERT_TRUE(PassUntilOpen("CrossServerBXRoll"));
    const int rolls = g.SentCount(IcePalaceCmd::kThrow);
    // Without a press the client has to throw by itself within this time. Either way exactly one
    // throw may be sent.
    round == 1 ? g.Press("btnDice") : g.Pass(7.5);
    g.Pass(3);
    EXPECT_EQ(g.SentCount(IcePalaceCmd::kThrow), rolls + 1);
    ASSERT_TRUE(IsOpen("CrossServerBXRank"));
    EXPECT_FALSE(IsOpen("CrossServerBXRoll"));
    EXPECT_NE(g.Text("phList").find(player.name), std::string::npos) << g.Text("phList");
    EXPECT_EQ(g.Text("richMyRank"), "我的排名：1");
    g.Pass(65, [&] { return SceneApi::GetSceneId() != palace; });
    EXPECT_TRUE(IsAt(kTown.scene_id));
    g.Pass(2);
    for (const char* window : {"CrossServerBXOpt", "CrossServerBXRank", "CrossServerBXRoll"})
      EXPECT_FALSE(IsOpen(window)) << window;
    EXPECT_FALSE(g.HasDialog());
  }
}

// First the ranking is opened and the boss struck while it is on view: the list must not change.
// Opened again, it has the role at the top.
TEST_F(Halls, IcePalaceRankingStaysAsItWasOpened) {
  TurnTo(20);
  const Value cfg = Cfg("CrossIcePalaceActCfg");
  Transfer(player, GetEntry(int(cfg["nSceneId"].Int())));
  g.Pass(3);
  EXPECT_EQ(g.Text("richMyRank"), "我的排名：0");
  for (bool has_struck : {false, true}) {
    g.Press("btnRank");
    ASSERT_TRUE(IsOpen("CrossServerBXRank"));
    // Struck only after the window is open; struck earlier, the first pass would find the role in
    // the list already.
    if (!has_struck) Strike(player, *Find(int(cfg["nBossid"].Int())), 1e6);
    g.Pass(5);
    EXPECT_EQ(g.Text("phList").starts_with(player.name), has_struck) << g.Text("phList");
    Feature::CloseViewByDef("CrossServerBXRank");
  }
}

// Whether the player confirms the dialog or leaves it alone, the client must ask to go home
// exactly once. Before that, the dialog alone must not send anything.
TEST_F(Halls, TheRoleLeavesTheIcePalaceWhenItsTimeIsOver) {
  for (bool confirms : {false, true}) {
    SCOPED_TRACE(confirms);
    TurnTo(20);
    Transfer(player, GetEntry(int(Cfg("CrossIcePalaceActCfg")["nSceneId"].Int())));
    g.Pass(3);
    ASSERT_TRUE(IsOpen("CrossServerBXOpt"));
    const int exits = g.SentCount(CrossCmd::kGoHome);
    g.Recv(ProtocolIDConst::CrossServer, 93, UShort(1));
    g.Advance(2.5);
    EXPECT_EQ(g.Dialog().Text(), L("CrossServer.Bxtg18"));
    EXPECT_EQ(g.SentCount(CrossCmd::kGoHome), exits);
    g.is_slow = true;
    if (confirms) g.Dialog().Ok();
    g.Pass(6);
    EXPECT_EQ(g.SentCount(CrossCmd::kGoHome), exits + 1) << "once";
    g.is_slow = false;
    EXPECT_TRUE(IsAt(kTown.scene_id));
  }
}

// kFallen comes from the test while the boss still lives, so the realm has no throw to answer. The
// client must give up waiting by itself: the dice are still there after 4 seconds, and after 6 the
// ranking has replaced them.
TEST_F(Halls, IcePalaceOpensItsRankingWithoutAnAnswer) {
  TurnTo(20);
  Transfer(player, GetEntry(int(Cfg("CrossIcePalaceActCfg")["nSceneId"].Int())));
  g.Pass(3);
  g.Recv(IcePalaceCmd::kFallen);
  g.Advance(1);
  ASSERT_TRUE(IsOpen("CrossServerBXRoll"));
  g.Press("btnDice");  // the server owes no throw
  g.Advance(4);
  EXPECT_TRUE(IsOpen("CrossServerBXRoll"));
  g.Advance(2);
  EXPECT_TRUE(!IsOpen("CrossServerBXRoll") && IsOpen("CrossServerBXRank"));
}

// A group of awards is valid until day combinDay after combinTimes merges, its rows on their weekdays.
TEST_F(Halls, IcePalaceAwardsDependOnMergesAndWeekday) {
  Cfg("CrossIcePalaceActCfg")
      .Set("allAwards",
           Value::List({{{"combinTimes", 1},
                         {"combinDay", 3},
                         {"list", Value::List({{{"name", "early"},
                                                {"limitDay", Value::List({0, 1, 2, 3, 4, 5, 6})}}})}},
                        {{"combinTimes", 2},
                         {"combinDay", 0},
                         {"list", Value::List({{{"name", "week"}, {"limitDay", Value::List({1, 2, 3, 4, 5})}},
                                               {{"name", "sunday"}, {"limitDay", Value::List({0})}}})}}}));
  const double monday = TimeUtil::GetTime({.year = 2024, .month = 1, .day = 1, .hour = 12});
  // With one merge, day 3 is still within the first group and day 5 falls to the second, where the
  // weekday picks the row. Saturday, two days before the Monday, has no row and gives an empty
  // name, and so does day 1 after two merges, as the last group ends at day 0.
  const struct {
    int merges, days;
    double time;
    std::string name;
  } cases[] = {{0, 0, monday, "early"},          {1, 3, monday, "early"},        {1, 5, monday, "week"},
               {1, 5, monday - 86400, "sunday"}, {1, 5, monday - 2 * 86400, ""}, {2, 1, monday, ""}};
  for (const auto& one : cases)
    EXPECT_EQ(GetPalaceAwards(one.merges, one.days, one.time)["name"].Str(), one.name) << one.days;
}

TEST_F(Halls, IcePalacePageShowsTheAwardsOfTheDay) {
  const double monday = TimeUtil::GetTime({.year = 2024, .month = 1, .day = 1, .hour = 12});
  for (auto [time, count] : {std::pair{monday, "30"}, {monday - 86400, "60"}}) {
    g.Time(time);
    g.Open("CrossServer#Boss#BingXue");
    EXPECT_NE(g.Text("phAward").find(count), std::string::npos) << g.Text("phAward");
    // Closed so that the next pass opens the page anew, at the other date.
    Feature::CloseViewByDef("CrossServer");
  }
}

// Goes down layer by layer, paying with tokens from each boss, and ends at a throne. The second
// round begins with an early return, where the dead must have stayed dead, and then waits until
// they are back.
TEST_F(Halls, DemonRealmLeadsDownToItsThrones) {
  TurnTo(12);
  const Value cfg = Cfg("MoyuActivityCfg"), layers = cfg["allGrade"];
  const int top = int(layers.Count()), token = int(cfg["nItemId"].Int());
  for (int round = 1; round <= 2; ++round) {
    SCOPED_TRACE(round);
    ASSERT_TRUE(Goes(CrossServer::DMDH, "CrossServerMYSD1Npc")) << g.Notices();
    if (round == 2) {  // on an early return the dead bosses are still dead
      ASSERT_TRUE(IsAt(int(layers[1]["nSceneId"].Int()))) << g.Notices();
      g.Pass(2);
      EXPECT_NE(g.Text("richBoss").find("已击败"), std::string::npos) << g.Text("richBoss");
      EXPECT_FALSE(Find(int(layers[1]["bossLists"][1]["nBossId"].Int())));
      g.Press("btnNext");
      ASSERT_TRUE(PassUntilOpen("CrossServerMYSD2Npc"));
      g.Press("btnDo");
      ASSERT_TRUE(IsAt(int(layers[2]["nSceneId"].Int()))) << "it has earned the way down";
      g.Pass(2);
      g.Press("btnExit");
      g.Dialog().Ok();
      ASSERT_TRUE(IsAt(city));
      // Lets only the realm's side of the role grow older; the client doesn't live through these
      // seconds.
      player.Update(620);  // as long as a round
      ASSERT_TRUE(Goes(CrossServer::DMDH, "CrossServerMYSD1Npc")) << g.Notices();
    }
    for (int layer = 1; layer < top; ++layer) {
      SCOPED_TRACE(layer);
      ASSERT_TRUE(IsAt(int(layers[layer]["nSceneId"].Int()))) << g.Notices();
      g.Pass(2);
      ASSERT_TRUE(IsOpen("CrossServerMYSD1Opt"));
      EXPECT_EQ(g.Text("richBoss").find("已击败"), std::string::npos) << g.Text("richBoss");
      // Holds on the deeper layers too, so each way down must have used up the tokens picked up
      // above it.
      EXPECT_EQ(g.Count(token), 0);
      g.Press("btnNext");
      ASSERT_TRUE(PassUntilOpen("CrossServerMYSD2Npc"));
      if (layer == 1) {
        g.Press("btnDo");
        EXPECT_EQ(SceneApi::GetSceneId(), layers[1]["nSceneId"].Int()) << "it has no tokens";
      }
      Kill(int(layers[layer]["bossLists"][1]["nBossId"].Int()));
      PickUp();
      EXPECT_NE(g.Text("richBoss").find("已击败"), std::string::npos) << g.Text("richBoss");
      // The NPC's window may have closed during the fight; then the role has to walk there again.
      if (!IsOpen("CrossServerMYSD2Npc")) {
        g.Press("btnNext");
        ASSERT_TRUE(PassUntilOpen("CrossServerMYSD2Npc"));
      }
      g.Press("btnDo");
    }
    ASSERT_TRUE(IsAt(int(layers[top]["nSceneId"].Int()))) << g.Notices();
    g.Pass(2);
    EXPECT_EQ(g.Text("phList").find("已击败"), std::string::npos) << g.Text("phList");
    const Value throne = layers[top]["bossLists"][2];
    g.Click(g.Row("phList", 2));
    g.Pass(30, [&] { return SceneApi::GetSceneId() == throne["nSceneId"].Int(); });
    ASSERT_EQ(SceneApi::GetSceneId(), throne["nSceneId"].Int());
    g.Pass(2);
    EXPECT_TRUE(IsOpen("CrossServerMYSD3Opt") && !IsOpen("CrossServerMYSD2Opt"));
    const int64_t had = g.Count(2852);
    Kill(int(throne["nBossId"].Int()));
    PickUp();
    EXPECT_GT(g.Count(2852), had);
    EXPECT_EQ(g.Text("richState"), "已击败");
    // Tries both ways out: the exit button in the first round, the end of the realm's time in the
    // second.
    if (round == 1) {
      g.Press("btnExit");
      g.Dialog().Ok();
    } else {
      g.Pass(620, [&] { return SceneApi::GetSceneId() == city; });
    }
    ASSERT_TRUE(IsAt(city)) << "where it has come from";
    g.Pass(2);
    EXPECT_FALSE(IsOpen("CrossServerMYSD3Opt"));
  }
}

// Over real sockets the change of the server takes a moment, and the role takes part only after that.
struct HallsOnNet : PlayedClient {
  // The scene alone isn't enough: the loading view must be gone and the change of server finished,
  // or the next message could go out too early.
  bool IsThere(int scene_id) {
    return Until([=] {
      return SceneApi::GetSceneId() == scene_id && !Feature::IsOpenByDef("CrossLoading") &&
             !IS_CHANGING_SERVER;
    });
  }
};

TEST_F(HallsOnNet, IcePalaceLetsTheRoleInAndOut) {
  auto& calendar = realm.game.GetMemory().Get<ServerCalendar>();
  // Set before the client starts, so that it finds the palace's hour from its first moment on.
  calendar.ahead += calendar.Today() + 20 * 3600 - calendar.Now();
  StartOnNet();
  ASSERT_TRUE(IsInScene()) << logged;
  ASSERT_TRUE(Until([] { return !Feature::IsOpenByDef("CrossLoading"); }));
  const int palace = int(Cfg("CrossIcePalaceActCfg")["nSceneId"].Int());
  for (int round = 1; round <= 2; ++round) {
    SCOPED_TRACE(round);
    // This role isn't given a circle as in Halls, so the condition for entering is lowered
    // instead.
    Cfg("CrossIcePalaceActCfg").Set("needCircle", 0);
    GameNet::Instance->Send(MsgType(IcePalaceCmd::kSys, IcePalaceCmd::kEnter.cmd_id), Body());
    ASSERT_TRUE(IsThere(palace)) << logged;
    ASSERT_TRUE(Until([&] { return IsOpen("CrossServerBXOpt"); }));
    // The panel opens before it has its data. A running countdown shows that the server has
    // counted the role in.
    ASSERT_TRUE(Until([] {
      const std::string time = Find("CrossServerBXOpt", "labTime").GetText();
      return !time.empty() && !time.ends_with("00:00:00");
    })) << "it takes part";
    if (round == 1) {
      Press("CrossServerBXOpt", "btnExit");
      PressShown("btn_OK");
    } else {
      // The second round loses its connection instead of leaving. Once the client has started
      // again, the role must be in town, not in the palace.
      realm.game.DropAll();
      ASSERT_TRUE(Until([&] { return starts > 0; }));
    }
    ASSERT_TRUE(IsThere(kTown.scene_id)) << logged;
    EXPECT_FALSE(Feature::IsOpenByDef("CrossServerBXOpt"));
  }
}

}  // namespace
