/*
 * Exercises the five-a-side arena from three sides. The first group runs the client against the
 * local server: its fixture forms a team within the opening hours, and Begin() takes that team
 * from the request for a match to a running fight, which the tests then push on with strikes,
 * points and the clock. The second group feeds hand-made server messages to the client and checks
 * windows, notices and what is sent back. The last test plays over the network and comes back to a
 * fight after losing the link. Window checks in all of them go through Panels(), which sums up the
 * open ones in a short string.
 */
#include "boot/modules.h"
#include "game/ad/api.h"
#include "game/cross_match/five/five_cc.h"
#include "game/cross_match/team/squads.h"
#include "game/cross_match/team/teams_cc.h"
#include "game/cross_server/api.h"
#include "game/mainui/api.h"
#include "game/scene/api.h"
#include "realm/arena.h"
#include "realm/calendar.h"
#include "realm/dungeon.h"
#include "realm/fights.h"
#include "tests/boot/played_client.h"
#include "tests/game.h"
#include "tests/second_client.h"
#include "tests/told_arena.h"

namespace {

using enum OBJ_ATTR::Key;

constexpr int kSys = ProtocolIDConst::CrossServer;

// Adds one letter for each open window, in the fixed order of the list, so a single comparison
// also catches a window that should be closed: "12W" means both fight panels and the victory view,
// but no defeat view.
std::string Panels() {
  std::string open;
  for (auto [panel, letter] : {std::pair("Cross5V5Opt1", "1"),
                               {"Cross5V5Opt2", "2"},
                               {"Cross5V5WinView", "W"},
                               {"Cross5V5FailView", "F"}})
    if (Feature::IsOpenByDef(panel)) open += letter;
  return open;
}

int GetArena() { return int(Cfg("Cross5V5BattleCfg")["nSceneId"].Int()); }

// --- at the local server ---

struct Battle : testing::Test {
  Game g{AllModules().game};
  Player& player = g.UseRealm();
  SecondClient other{player.server, "故人"};

  // With a team of the player, a friend and one of the townsfolk, at five past twelve.
  Battle() {
    // Used only as a wait for the town to load, so the result is dropped.
    IsAt(kTown.scene_id);
    TurnTo(5);
    Cross5V5TeamCC::Instance->SendCreate();
    // Must be on before the friend asks to join, as nobody here answers requests by hand. It goes
    // off again once there are three members, which keeps the team at that size.
    Cross5V5TeamCC::Instance->SendSetAuto(true);
    g.Advance(0.5);
    other.Send(ArenaTeamCmd::kFive.join, player.role_id);
    g.Pass(30, [&] { return GetSquad().members.size() == 3; });
    Cross5V5TeamCC::Instance->SendSetAuto(false);
  }
  // Shifts the server's clock to the given minute after noon. The shift is worked out from the
  // current time, so it can be called repeatedly. Minutes may run past the day: 725 is 12:00 plus
  // 12:05, which is 00:05 of the next day.
  void TurnTo(double minute) {
    auto& calendar = player.Get<ServerCalendar>();
    calendar.ahead += calendar.Today() + 12 * 3600 + minute * 60 - calendar.Now();
    g.Pass(1);
  }
  // The player has to be in a team of this size; the constructor sees to that, and no test leaves
  // it.
  ArenaSquad& GetSquad() { return *ArenaSquad::Find(player, player.role_id, 5); }
  const Arena::Match* GetMatch() { return Arena::Of(player); }
  // Waits for the scene instead of just looking, so a test may call it while a change of scene is
  // still under way.
  bool IsAt(int scene_id) {
    return g.Until([&] { return SceneApi::GetSceneId() == scene_id; });
  }
  // Old messages are cleared first, so the answer is the state sent during this one update, or -1
  // if none was sent.
  int GetStateOfOther() {
    other.got.clear();
    other.player.Update(0.1);
    return other.Count(BattleCmd::kState) ? other.Last(BattleCmd::kState)[0] : -1;
  }
  // Starts a fight, in which these other clients take part.
  void Begin(const std::vector<SecondClient*>& with) {
    g.Open("Cross5V5#Match5V5");
    g.Press("btnDo");
    // With the page open the client enters by itself as soon as it may, so only the other clients
    // have to send kEnter below.
    g.Pass(10, [] { return Cross5V5CC::Instance->CanEnter(); });
    EXPECT_EQ(GetStateOfOther(), BattleCmd::CanEnter);
    for (SecondClient* who : with) who->Send(BattleCmd::kEnter);
    g.Pass(40, [&] { return GetMatch() && GetMatch()->state == Arena::Match::Fight; });
    // A failed ASSERT ends only Begin(), not the test that called it. The match is checked first
    // because the callers dereference it.
    ASSERT_TRUE(GetMatch());
    ASSERT_TRUE(IsAt(GetArena()));
    g.Advance(1);
  }
};

TEST_F(Battle, RaisesTheTeamToANewStageWithAwards) {
  // One star below the next stage: the win makes it 10, where the second stage award becomes
  // available.
  GetSquad().level = 9;
  const double honour = player.attrs[ACTOR_CROSS_HONOR];
  Begin({&other});
  const Arena::Match& match = *GetMatch();
  ASSERT_EQ(Arena::Of(other.player), &match);
  const int camp = match.Find(player.role_id)->camp;
  for (int64_t id : GetSquad().members)
    EXPECT_TRUE(match.Find(id) && match.Find(id)->camp == camp) << People::Find(player, id)->name;
  // Three of the ten are the squad; the other seven come from outside it.
  EXPECT_EQ(match.fighters.size(), 10u);
  EXPECT_EQ(Panels(), "12");

  const auto strike_all = [&] {
    // Goes over a copy, so a strike that changes the fighters of the match can't upset the loop.
    for (const Arena::Fighter& fighter : std::vector(match.fighters))
      if (fighter.camp != camp) StrikePlayer(player, fighter.id, 1e6, 100);
  };
  g.Pass(20, [&] {
    strike_all();
    return match.Find(player.role_id)->kills >= 5;
  });
  Arena::AddPoints(player, 1000);
  g.Advance(0.5);
  EXPECT_EQ(g.Text("labName"), player.name);
  EXPECT_GE(std::atoi(g.Text("labCount").c_str()), 5);

  // Strikes only while the fight lasts, but keeps checking for the end, which may also come by the
  // clock.
  g.Pass(130, [&] {
    if (match.state == Arena::Match::Fight) strike_all();
    return match.state == Arena::Match::End;
  });
  g.Advance(1);
  EXPECT_EQ(Panels(), "12W");
  EXPECT_EQ(g.Text("labStage"), "白银1段");
  EXPECT_EQ(other.Count(BattleCmd::kEnd), 1);
  g.Pass(10);
  ASSERT_TRUE(IsAt(kTown.scene_id));
  g.Pass(1);
  EXPECT_EQ(Panels(), "");
  EXPECT_EQ(player.attrs[ACTOR_CROSS_HONOR], honour + 250) << "it has won, and struck down most";
  EXPECT_EQ(GetSquad().level, 10) << "a star for the team, not for each member";

  g.Open("Cross5V5#Match5V5");
  EXPECT_EQ(g.Text("richRate"), "战队胜率：100%");
  EXPECT_TRUE(g.RedDot("btnAwardStage"));
  g.Press("btnAwardStage");
  // Level 10 reaches the second stage but not the third, so the third row has no mark.
  EXPECT_FALSE(g.RedDot(g.Row("phList", 3)["btnDo"]));
  g.Press(g.Row("phList", 2)["btnDo"]);
  // 250 from the fight and 1000 from the award of the second stage.
  EXPECT_EQ(player.attrs[ACTOR_CROSS_HONOR], honour + 1250);
  EXPECT_FALSE(g.Row("phList", 2)["btnDo"].IsEnabled());
  other.got.clear();
  // Each member claims for himself: the player's claim above doesn't use up the friend's, but the
  // friend's second request gets no confirmation.
  other.Send(BattleCmd::kClaimStage, 2);
  other.Send(BattleCmd::kClaimStage, 2);
  EXPECT_EQ(other.Count(BattleCmd::kStageClaimed), 1);
  Feature::CloseViewByDef("Cross5V5AwardStage");

  g.Press("btnAwardDay");
  g.Press(g.Row("phList", 1)["phItem"]);
  // The first award of the day adds 50 to the 1250.
  EXPECT_EQ(player.attrs[ACTOR_CROSS_HONOR], honour + 1300);
}

TEST_F(Battle, PaysTheAwardsOfTheDayOnceADay) {
  // Returns what one claim has added, so 0 stands for a refusal.
  const auto claim = [&] {
    const double had = player.attrs[ACTOR_CROSS_HONOR];
    Ask(player, BattleCmd::kClaimDay, 1);
    g.Advance(0.5);
    return player.attrs[ACTOR_CROSS_HONOR] - had;
  };
  for (int day : {1, 2}) {
    SCOPED_TRACE(day);
    EXPECT_FALSE(Cross5V5CC::Instance->CanGetDayAward());
    EXPECT_EQ(claim(), 0) << "no fight yet";
    Begin({&other});
    // The match may already be gone when it is looked at, which counts as ended, too.
    g.Pass(130, [&] { return !GetMatch() || GetMatch()->state == Arena::Match::End; });
    g.Pass(14);
    ASSERT_TRUE(IsAt(kTown.scene_id));
    EXPECT_TRUE(Cross5V5CC::Instance->CanGetDayAward());
    EXPECT_GT(claim(), 0);
    EXPECT_EQ(claim(), 0);
    GetStateOfOther();  // so that Begin() sees a change
    // Minute 725 after noon is 00:05 of the next day. That renews the award and lies within
    // opening hours again, so the second round can fight at once.
    TurnTo((24 - 12) * 60 + 5);
    g.Pass(2);
  }
}

TEST_F(Battle, ShowsTwoTeamsTheSameScore) {
  SecondClient foe(player.server, "对手");
  foe.player.SetAttr(ACTOR_DIAMOND, 1000);
  foe.Send(ArenaTeamCmd::kFive.found);
  // The foe is already waiting when Begin() asks for a match, so the two teams are paired with
  // each other.
  foe.Send(BattleCmd::kMatch);
  Begin({&other, &foe});
  ASSERT_EQ(Arena::Of(foe.player), GetMatch());
  const int camp = GetMatch()->Find(foe.player.role_id)->camp;
  EXPECT_NE(camp, GetMatch()->Find(player.role_id)->camp);
  foe.got.clear();
  Arena::AddPoints(player, 30);
  ASSERT_EQ(foe.Count(BattleCmd::kScore), 1);
  // Reads the newest message, so the score has to be the last thing the foe was sent.
  MsgReader in(foe.got.back().second, foe.got.back().first);
  EXPECT_EQ(in.Int(), GetMatch()->Score(camp));
  // Camps are 0 and 1, hence 1 - camp for the opponents. The receiver's own score comes first, so
  // the two teams get the same numbers in opposite order.
  EXPECT_EQ(in.Int(), GetMatch()->Score(1 - camp));
}

TEST_F(Battle, BeginsWithoutMissingPlayers) {
  const double honour = player.attrs[ACTOR_CROSS_HONOR];
  // The friend gets the call but never answers it; the player still enters through the open page.
  Begin({});
  EXPECT_FALSE(GetMatch()->Find(other.player.role_id));
  EXPECT_EQ(GetStateOfOther(), BattleCmd::CanMatch) << "the chance has gone";
  // 12:31 is past the half hour in which the arena is open.
  TurnTo(31);
  CrossServer::SendOut();
  g.Pass(2);
  EXPECT_EQ(Panels(), "");
  g.Pass(2);
  EXPECT_EQ(player.attrs[ACTOR_CROSS_HONOR], honour) << "deserters have none";
  EXPECT_FALSE(Cross5V5CC::Instance->GetIsOpen());
  EXPECT_EQ(Cross5V5CC::Instance->GetMatchState(), BattleCmd::Closed);
}

TEST_F(Battle, FightersArriveApartAndStayInTheArena) {
  // The page stays closed here, so nobody enters automatically and both clients have to answer the
  // call themselves.
  Cross5V5CC::Instance->SendMatch();
  g.Pass(10, [] { return Cross5V5CC::Instance->CanEnter(); });
  Cross5V5CC::Instance->SendEnter();
  g.Pass(0.5);
  EXPECT_TRUE(g.Notices().ends_with("请稍候，其他选手正在赶来")) << g.Notices();
  other.Send(BattleCmd::kEnter);
  g.Pass(10, [&] { return GetMatch() != nullptr; });
  auto list_places = [&] {
    // A set merges equal places, so ten entries prove that no two fighters stand on the same spot.
    std::set<std::pair<int, int>> places;
    std::vector<Player*> all = player.server->Get<MadeUpPlayers>().all;
    all.insert(all.end(), {&player, &other.player});
    for (Player* who : all) places.insert({who->Get<Spot>().at.x, who->Get<Spot>().at.y});
    return places;
  };
  EXPECT_EQ(list_places().size(), 10u);
  g.Pass(60);
  // After a minute of fighting everybody must still be between y = 16 and y = 36.
  for (const auto& [x, y] : list_places()) EXPECT_LE(std::abs(y - 26), 10) << x << "," << y;
}

// An ignored call isn't a fight, and a role that can't come is told why.
TEST_F(Battle, CountsOnlyRealFights) {
  auto call = [&] {
    Cross5V5CC::Instance->SendMatch();
    g.Pass(10, [] { return Cross5V5CC::Instance->CanEnter(); });
  };
  GetSquad().fought = 0;
  call();
  // Long enough for the unanswered call to lapse, so that the next call() can ask for a match
  // again.
  g.Pass(21);
  EXPECT_EQ(GetSquad().fought, 0);
  call();
  Spot dungeon = GetEntry(2);
  dungeon.fuben_id = 1;
  GoToDungeon(player, dungeon, 60);
  // A living monster makes the dungeon a fight in progress, which is what the refusal below is
  // about.
  player.Get<World>().Add(player, MakeMonster(1, dungeon.at));
  Cross5V5CC::Instance->SendEnter();
  g.Pass(0.5);
  EXPECT_TRUE(g.Notices().ends_with("请先结束当前的战斗")) << g.Notices();
  g.Pass(21);
  EXPECT_EQ(GetSquad().fought, 0);
}

// --- any messages in any order ---

struct BattleTold : ToldArena {
  // Initialised after the base class and before the constructor's body, which already uses it.
  const int need = Cross5V5CC::GetNeedCircle();
  BattleTold() : ToldArena({"CrossMatchCtrl", "Cross5V5Ctrl"}) { g.Role(ACTOR_CIRCLE, need); }
  void State(int state) { g.Recv(kSys, 108, UChar(state)), g.Advance(0.3); }
  void Team(int level = 0) {
    g.Recv(kSys, 101, UChar(level), UChar(1), UInt(7), UChar(1), Str("甲"), UChar(1), UChar(0), UChar(1),
           UInt(1), UInt(1));
    g.Advance(0.3);
  }
};

TEST_F(BattleTold, AsksBeforeEntryOnlyWhileItIsPossible) {
  State(BattleCmd::CanEnter);
  State(BattleCmd::CanMatch);
  EXPECT_FALSE(g.HasDialog()) << "the chance has gone";
  State(BattleCmd::CanEnter);
  // Repeating the state must not stack a second question: after one Ok no dialog is left and one
  // request has gone out.
  State(BattleCmd::CanEnter);
  g.Dialog().Ok();
  EXPECT_EQ(g.SentCount(BattleCmd::kEnter), 1);
  EXPECT_FALSE(g.HasDialog());

  g.Open("Cross5V5#Match5V5");
  State(BattleCmd::CanEnter);
  EXPECT_EQ(g.SentCount(BattleCmd::kEnter), 2) << "who looks at the page wants to";
  // One circle too few stops both ways in: the automatic entry with the page open and the question
  // with it closed.
  g.Role(ACTOR_CIRCLE, need - 1);
  State(BattleCmd::CanEnter);
  Feature::CloseViewByDef("Cross5V5");
  State(BattleCmd::CanEnter);
  EXPECT_FALSE(g.HasDialog());
  EXPECT_EQ(g.SentCount(BattleCmd::kEnter), 2);
}

TEST_F(BattleTold, TheButtonFollowsTheStateOfTheMatch) {
  g.Open("Cross5V5#Match5V5");
  State(BattleCmd::CanMatch);
  // No team has been told yet, so the button asks something instead of requesting a match.
  g.Click("btnDo");
  g.Dialog().Cancel();
  Team();
  g.Click("btnDo");
  EXPECT_EQ(g.SentCount(BattleCmd::kMatch), 0) << "too soon";
  // matches and enters are what each case adds, not totals, because the counts run on through the
  // whole test.
  const struct {
    int state, circle, matches, enters;
    const char* says;
  } cases[] = {{BattleCmd::CanMatch, need, 1, 0, ""},
               {BattleCmd::Matching, need, 0, 0, "正在匹配对手，请稍候"},
               {BattleCmd::CanEnter, need, 0, 2, ""},  // by itself, and by the button
               {BattleCmd::CanEnter, need - 1, 0, 0, "达到4转才能进入"},
               {BattleCmd::Closed, need, 0, 0, "对战尚未开启"}};
  for (const auto& at : cases) {
    SCOPED_TRACE(at.says);
    // Outlasts the wait after the previous press; without it the first case would be "too soon" as
    // well.
    g.Advance(10);
    const int matches = g.SentCount(BattleCmd::kMatch), enters = g.SentCount(BattleCmd::kEnter);
    g.Role(ACTOR_CIRCLE, at.circle);
    State(at.state);
    g.Click("btnDo");
    EXPECT_EQ(g.SentCount(BattleCmd::kMatch) - matches, at.matches);
    EXPECT_EQ(g.SentCount(BattleCmd::kEnter) - enters, at.enters);
    EXPECT_EQ(g.Notices(), at.says);
  }
}

// The panels open on arrival. The result stays until the role is sent home, which happens once.
TEST_F(BattleTold, PanelsShowOnlyInTheArena) {
  g.Recv(kSys, 110, Int(60));
  Enter(GetArena());
  EXPECT_EQ(Panels(), "12");
  Enter(1);
  EXPECT_EQ(Panels(), "");

  for (int result : {1, 2}) {
    left = 0;
    Enter(GetArena());
    g.Recv(kSys, 112, UChar(result), Str("甲"), UChar(4));
    g.Advance(0.5);
    EXPECT_EQ(Panels(), result == 1 ? "12W" : "12F");
    EXPECT_EQ(g.Text("labStage"), "青铜2段");
    // Half a second has gone by. After 8 more the role is still there; after another 5, at 13.5
    // seconds, it has been sent home once.
    EXPECT_EQ(g.Text("labTime"), "（9秒）");
    g.Advance(8);
    EXPECT_EQ(left, 0);
    g.Advance(5);
    // Only the result has closed. The scene hasn't changed yet, so the two fight panels stay.
    EXPECT_EQ(Panels(), "12");
    EXPECT_EQ(left, 1);
    g.Recv(kSys, 112, UChar(result), Str("甲"), UChar(4));
    g.Advance(0.5);
    // Leaves while the second countdown is running. Ten more seconds must not send the role home
    // again.
    Enter(1);
    EXPECT_EQ(Panels(), "");
    g.Advance(10);
    EXPECT_EQ(left, 1) << "it has gone by itself";
  }
}

TEST_F(BattleTold, ReachedStagesHaveAwards) {
  // Tells the team's level and what is left of the awards; got and count end up in the second row,
  // which the cases look at.
  const auto tell = [&](int level, int got, int count) {
    g.Recv(kSys, 106, UChar(level), UChar(50));
    g.Recv(kSys, 114, UChar(2), UChar(0), UChar(0), UChar(got), UChar(count));
    g.Advance(1);
  };
  g.Open("Cross5V5AwardStage");
  // The second stage begins at level 10: 9 is refused, 10 is enough, and 45 can still claim this
  // lower stage. A count of 0 means that none are left, even for a team that has got there.
  const struct {
    int level, got, count;
    bool can;
    const char* says;
  } cases[] = {{0, 0, 2, false, "战队在该段位获得1星后才能领取"},
               {9, 0, 2, false, "战队在该段位获得1星后才能领取"},
               {10, 0, 0, false, "该段位的奖励已被领完"},
               {10, 0, 1, true, ""},
               {45, 0, 1, true, ""}};
  for (const auto& at : cases) {
    SCOPED_TRACE(at.level);
    g.Advance(10);
    tell(at.level, at.got, at.count);
    const int claims = g.SentCount(BattleCmd::kClaimStage);
    const Node button = g.Row("phList", 2)["btnDo"];
    EXPECT_EQ(g.RedDot(button), at.can);
    EXPECT_EQ(g.Remind("Match5V5"), at.can);
    g.Click(button);
    EXPECT_EQ(g.SentCount(BattleCmd::kClaimStage) - claims, at.can);
    EXPECT_EQ(g.Notices(), at.says);
  }
  g.Recv(kSys, 113, UChar(2), UChar(0));
  g.Advance(1);
  EXPECT_FALSE(g.Row("phList", 2)["btnDo"].IsEnabled());
  EXPECT_EQ(g.Remind("Match5V5"), 0);

  g.Recv(kSys, 116, UChar(2), UChar(3));  // no row was told before
  g.Advance(1);
  EXPECT_EQ(g.Remind("Match5V5"), 1);
  g.Recv(kSys, 115, UChar(2));
  g.Advance(1);
  EXPECT_EQ(g.Remind("Match5V5"), 0);
}

TEST_F(BattleTold, HasATextDuringItsHours) {
  // With the 40 seconds added below, 00:29:40 is still open and 00:30:40 is not.
  for (auto [minute, is_open] : {std::pair(0, true), {29, true}, {30, false}, {59, false}}) {
    g.Time(TimeUtil::GetTime({.year = 2026, .month = 3, .day = 1, .hour = 0, .min = minute, .sec = 40}));
    EXPECT_EQ(!Cross5V5CC::GetCurStageDesc().empty(), is_open) << minute;
  }
}

// Two arenas may share a button.
TEST_F(BattleTold, TheMarkStaysWhileAnotherArenaWaits) {
  auto button = XLayout::create();
  g.Stub(Mainui::GetVisibleIcon,
         [&](const std::string& view) -> XNode* { return view == "CrossMatch" ? button.get() : nullptr; });
  const auto is_marked = [&] { return !button->getChildren().empty(); };
  State(BattleCmd::Matching);
  EXPECT_FALSE(is_marked()) << "many wait only for a moment";
  // State() itself lets 0.3 seconds pass, which is too short for the mark; 2.3 seconds are enough.
  g.Advance(2);
  EXPECT_TRUE(is_marked());
  g.Recv(kSys, 21, UChar(1));
  State(BattleCmd::CanMatch);
  EXPECT_TRUE(is_marked()) << "a duel is waited for, too";
  g.Recv(kSys, 21, UChar(0));
  EXPECT_FALSE(is_marked());
  State(BattleCmd::Matching);
  // Closed comes before the delay is over, so the pending mark has to be dropped, not just hidden.
  State(BattleCmd::Closed);
  g.Advance(3);
  EXPECT_FALSE(is_marked());
}

// --- as a player ---

struct BattleOnNet : PlayedClient {};

TEST_F(BattleOnNet, GoesOnAfterALostLink) {
  StartOnNet();
  ASSERT_TRUE(IsInScene()) << logged;
  auto& calendar = Server().Get<ServerCalendar>();
  calendar.ahead += calendar.Today() + 12 * 3600 + 60 - calendar.Now();
  Server().SetAttr(ACTOR_DIAMOND, 1000);
  Cross5V5TeamCC::Instance->SendCreate();
  // Requests and answers travel over the link, so the team and the state must have arrived before
  // a match is requested.
  ASSERT_TRUE(Until([] { return Cross5V5TeamCC::Instance->HasTeam() && Cross5V5CC::Instance->CanMatch(); }));
  Cross5V5CC::Instance->SendMatch();
  // The page isn't open, so entry has to be confirmed in the dialog.
  PressShown("btn_OK");
  // Asks for both the panels and the running state, since open panels alone don't show that the
  // fight goes on.
  const auto fights = [] {
    const ArenaFight* fight = ArenaFight::OfView("Cross5V5Opt2");
    return Panels() == "12" && fight->GetState() == Match1V1State::Fight;
  };
  ASSERT_TRUE(Until(fights)) << Place() << logged;
  ComeBack();
  EXPECT_TRUE(Until(fights)) << Panels();
}

}  // namespace
