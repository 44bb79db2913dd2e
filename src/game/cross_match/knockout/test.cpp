/*
 * Plays the knock-out of three-a-side teams with a game client and its server in one process. The
 * fixture sets up a Friday morning; each test then jumps the clock with Turn to a round, enters by
 * button or message, and checks views, the match of the server and the bag. By the minutes used
 * below, rounds are called three minutes apart and stages nine: the first at 0, the next at 9, the
 * semi-final at 36, the final at 45, and the awards are there by 54. The last test does the same
 * over a network link.
 */
#include "boot/modules.h"
#include "game/cross_match/knockout/knockout_cc.h"
#include "game/cross_match/team/commands.h"
#include "game/cross_match/team/squads.h"
#include "game/cross_server/api.h"
#include "game/guaji/api.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"
#include "net/messages/system_5.h"
#include "realm/arena.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/fights.h"
#include "tests/boot/played_client.h"
#include "tests/game.h"
#include "tests/second_client.h"

namespace {

using enum OBJ_ATTR::Key;

constexpr int kFriday = 5;

struct Knockout : testing::Test {
  Game g{AllModules().game};
  Player& player = g.UseRealm();
  const int arena = int(Cfg("Cross3V3BattleCfg")["nSceneId"].Int());

  // Starts at half past eleven, so that Turn(0) moves forward into the first round. The clock is
  // set before BeginDay, because the new day has to be reckoned from the changed time.
  Knockout() {
    auto& calendar = player.Get<ServerCalendar>();
    calendar.SetWeekday(kFriday);
    constexpr double kBefore = 11 * 3600 + 1800;  // after the last knock-out
    // The calendar keeps an offset, so adding the target minus Now lands on the target exactly. At
    // 15:00 this adds minus three and a half hours.
    calendar.ahead += calendar.Today() + kBefore - calendar.Now();
    player.BeginDay();
    // Called for its waiting: the tests start with the client standing in the town.
    IsAt(kTown.scene_id);
    g.Advance(1);
  }
  // Sets the clock to this many minutes after twelve.
  void Turn(int minute) {
    // The extra second puts the time just past the boundary: Turn(36) is 12:36:01. Negative
    // minutes work too, and Turn(720) is the first second of the next day, which Today() counts
    // from afterwards.
    auto& calendar = player.Get<ServerCalendar>();
    calendar.ahead += calendar.Today() + 12 * 3600 + minute * 60 + 1 - calendar.Now();
    g.Time(calendar.Now());
    g.Pass(1);
  }
  // Waits for the scene to change and tells whether it did, so it can follow directly on a press
  // that leads elsewhere.
  bool IsAt(int scene_id) {
    return g.Until([&] { return SceneApi::GetSceneId() == scene_id; });
  }
  static bool IsOpen(const char* view) { return Feature::IsOpenByDef(view); }
  // Can be called repeatedly: the lookup goes by the role and the team size of three, whatever the
  // answer to the request was. The result is null if the role has no such team, so tests assert it
  // first.
  ArenaSquad* Found() {  // a team
    Ask(player, ArenaTeamCmd::kThree.found);
    return ArenaSquad::Find(player, player.role_id, 3);
  }
  // Null while the player takes part in no match, both before the arena has begun one and after
  // leaving.
  const Arena::Match* GetMatch() { return Arena::Of(player); }
  // The match may not exist yet when this is called, hence the null check in each step. A failed
  // assertion leaves only this helper, not the test that called it.
  void WaitFor(Arena::Match::State state) {
    g.Pass(150, [&] { return GetMatch() && GetMatch()->state == state; });
    ASSERT_TRUE(GetMatch() && GetMatch()->state == state);
    g.Advance(1);
  }
  // Needs a running match with the player in it. Camps are 0 and 1, so 1 - own is the other side:
  // for camp 1 it strikes camp 0.
  void StrikeRivalsDown() {
    const int own = GetMatch()->Find(player.role_id)->camp;
    // Loops over a copy, so the loop stays valid even if a blow changes the list of the match.
    for (const Arena::Fighter& fighter : std::vector(GetMatch()->fighters))
      if (fighter.camp == 1 - own) StrikePlayer(player, fighter.id, 1e7, 100);
  }
  // Plays one whole round, from the call to the return to town. Turn must have called the round
  // before, and the mate must be in the team.
  void WinRound(SecondClient& mate) {
    ASSERT_TRUE(IsOpen("Cross3V3RaceStartView"));
    mate.Send(KnockoutCmd::kEnter);
    g.Press("btnGo");
    ASSERT_TRUE(IsAt(arena));
    ASSERT_EQ(Arena::Of(mate.player), GetMatch());
    // Forgets older messages. Otherwise the end message of the first round would satisfy the
    // checks of the second.
    mate.got.clear();
    WaitFor(Arena::Match::Fight);
    // The condition strikes before it looks, so the rivals are hit again at each check until the
    // match ends.
    g.Pass(150, [&] { return StrikeRivalsDown(), GetMatch()->state == Arena::Match::End; });
    g.Advance(1);
    EXPECT_TRUE(IsOpen("Cross3V3Result"));
    ASSERT_TRUE(mate.Count(KnockoutCmd::kEnd));
    const std::string end = mate.Last(KnockoutCmd::kEnd);
    // The fields are read in the order in which they are sent: result, own score, other score.
    // Both friends are on one side, so the scores must equal those in the player's window.
    MsgReader in(end);
    EXPECT_EQ(in.UChar(), 1) << "the friend has won, too";
    EXPECT_EQ(in.Int(), ArenaFight::OfView("Cross3V3Result")->GetMine());
    EXPECT_EQ(in.Int(), ArenaFight::OfView("Cross3V3Result")->GetOther());
    // Nobody presses anything here: the arena itself has to send the role home.
    g.Pass(31, [] { return SceneApi::GetSceneId() == kTown.scene_id; });
    ASSERT_TRUE(IsAt(kTown.scene_id));
    Guaji::TurnOff();  // no quest leads the role away before the next round
    g.Advance(1);
  }
};

// Fights two rounds with a friend. Then the team is strong enough to win all others.
TEST_F(Knockout, LetsTheOwnTeamWinTheTitle) {
  SecondClient mate(player.server, "故人");
  const int64_t mate_id = mate.player.role_id;
  ASSERT_TRUE(Found());
  // The mate joins by a direct change of the squad, without invitation and consent.
  Found()->members.push_back(mate_id);
  const double honour = player.attrs[ACTOR_CROSS_HONOR];
  Turn(0);
  WinRound(mate);
  Turn(3);
  WinRound(mate);
  // An assertion that fails in WinRound returns only from there, so the test has to stop itself.
  if (HasFatalFailure()) return;
  // The 100 points are for both rounds together.
  EXPECT_EQ(player.attrs[ACTOR_CROSS_HONOR], honour + 100);
  EXPECT_FALSE(IsOpen("Cross3V3RaceOpt1") || IsOpen("Cross3V3RaceOpt2") || IsOpen("Cross3V3Result"));
  Turn(6);
  EXPECT_FALSE(IsOpen("Cross3V3RaceStartView")) << "two of three are enough";

  // The next stage calls the team again. The window is closed without entering, so from here on
  // the matches are decided without the player.
  Turn(9);
  ASSERT_TRUE(IsOpen("Cross3V3RaceStartView"));
  Feature::CloseViewByDef("Cross3V3RaceStartView");
  player.attrs[ACTOR_BATTLE_POWER] = 4e9;
  // Counts are taken before the awards and compared as differences, so whatever the bags held
  // already doesn't matter.
  const int64_t had = g.Count(276), mate_had = Count(mate.player, {{"id", 276}});
  // The mate leaves before the final is over, so its award has to wait for the next login.
  mate.player.Leave();
  Turn(54);
  EXPECT_GE(g.Count(276) - had, 50);
  CSLoginRoleReq enter;
  enter.role_id = mate_id;
  // Logging in takes two messages in this order: first the account, then the role.
  mate.Send(ProtocolIDConst::Login, 1, Str("故人"), Int(1));
  mate.Send(enter);
  mate.player.Update(0.1);
  EXPECT_EQ(Count(mate.player, {{"id", 276}}) - mate_had, g.Count(276) - had)
      << "a member who was offline gets the same";
  g.Open("CrossMatch3V3#Match3V3");
  g.Advance(0.5);
  EXPECT_EQ(g.Text("labTop"), player.name);
}

// Missing members are replaced, and a team founded late is let in.
TEST_F(Knockout, BeginsWithThePresentMembers) {
  SecondClient mate(player.server, "故人"), idler(player.server, "懒人");
  // The first round is called before the team exists, so the first call that can reach it is the
  // one at minute 3.
  Turn(0);
  ArenaSquad* squad = Found();
  ASSERT_TRUE(squad);
  squad->members.push_back(mate.player.role_id);
  squad->members.push_back(idler.player.role_id);
  Turn(3);
  ASSERT_EQ(mate.Count(KnockoutCmd::kCalled), 1);
  mate.Send(KnockoutCmd::kEnter);
  g.Press("btnGo");
  EXPECT_FALSE(GetMatch()) << "one may still come";
  // After this wait the match begins without the third member.
  g.Pass(31);
  ASSERT_TRUE(GetMatch());
  EXPECT_EQ(GetMatch(), Arena::Of(mate.player));
  EXPECT_FALSE(Arena::Of(idler.player));
  // Two present members, one replacement and three rivals.
  EXPECT_EQ(GetMatch()->fighters.size(), 6u);
  WaitFor(Arena::Match::Fight);
  const auto& things = player.Get<World>().creatures;
  const auto flag = std::ranges::find_if(things, [](const Creature& thing) { return thing.gathers > 0; });
  ASSERT_NE(flag, things.end());
  // Puts the role on the flag, so the test needs no walk before it gathers.
  player.Get<Spot>().at = flag->at;
  CSCollectingReq request;
  request.target_id = flag->id;
  player.Recv(request.msg_type, request.Encode().Bytes());
  g.Pass(3, [&] { return GetMatch()->Find(player.role_id)->gathered > 0; });
  EXPECT_EQ(GetMatch()->Find(player.role_id)->gathered, 1);
  g.Press("btnDetail");
  EXPECT_TRUE(IsOpen("Cross3V3Result"));
}

// Whoever leaves the arena can't return to the same round, but is called to the next one like the
// others.
TEST_F(Knockout, CallsDesertersToTheNextRound) {
  ASSERT_TRUE(Found());
  Turn(0);
  g.Press("btnGo");
  ASSERT_TRUE(IsAt(arena));
  CrossServer::SendOut();
  ASSERT_TRUE(IsAt(kTown.scene_id));
  g.Pass(1);
  // Sends the request past the window and its button, then tells whether a match has taken the
  // player in.
  auto enter = [&] {
    CrossMatchKnockoutCC::Instance->SendEnterRace();
    g.Pass(2);
    return GetMatch() != nullptr;
  };
  EXPECT_FALSE(enter()) << "that round is over";
  Turn(3);
  EXPECT_TRUE(IsOpen("Cross3V3RaceStartView"));
  EXPECT_TRUE(enter());
}

TEST_F(Knockout, CostsSpectatorsDiamondsOnce) {
  Turn(36);  // the semi-final
  // Adds up both kinds of diamonds, as the price may be taken from either.
  const double had = player.attrs[ACTOR_BIND_DIAMOND] + player.attrs[ACTOR_DIAMOND];
  g.Open("CrossMatch3V3#Match3V3");
  g.Advance(0.5);
  g.Press(g.Row("phRight", 1)["btnCheck"]);
  g.Dialog().Ok();
  ASSERT_TRUE(IsAt(arena));
  // A second request while already watching, with a race made up by hand. Its question is
  // confirmed as well, yet the price below must be gone only once.
  CrossMatchKnockoutCC::Instance->Watch({{"stage", 2}, {"left", "a"}, {"right", "b"}}, 1);  // once more
  g.Advance(0.5);
  g.Dialog().Ok();
  g.Pass(1);
  const double price = Cfg("Cross3V3BattleCfg")["watchNeedZs"].Num();
  EXPECT_EQ(player.attrs[ACTOR_BIND_DIAMOND] + player.attrs[ACTOR_DIAMOND], had - price);
  EXPECT_TRUE(Scene::Instance->GetIsWatching());
  WaitFor(Arena::Match::Fight);
  EXPECT_TRUE(IsOpen("Cross3V3RaceOpt1") && IsOpen("Cross3V3RaceOpt2"));
  // Six fighters and the spectator, who is listed among them.
  EXPECT_EQ(GetMatch()->fighters.size(), 7u);
  const double hp = player.attrs[CREATURE_HP_L];
  // Tries both directions with each made-up player: a blow by the spectator costs no health, and a
  // blow of 1e7 against the spectator doesn't either.
  for (Player* fighter : player.server->Get<MadeUpPlayers>().all) {
    const double fighters_hp = fighter->attrs[CREATURE_HP_L];
    StrikePlayer(player, fighter->role_id, 1, 100);
    EXPECT_EQ(fighter->attrs[CREATURE_HP_L], fighters_hp);
    StrikePlayer(*fighter, player.role_id, 1e7, 100);
  }
  EXPECT_EQ(player.attrs[CREATURE_HP_L], hp) << "spectators can't be hurt";

  g.Press("btnExit");
  EXPECT_EQ(g.Dialog().Text(), L("CrossMatch.Tip22"));
  g.Dialog().Ok();
  g.Pass(1);
  ASSERT_TRUE(IsAt(kTown.scene_id));
  g.Advance(1);
  EXPECT_FALSE(Scene::Instance->GetIsWatching()) << "it would never walk again";
  EXPECT_FALSE(IsOpen("Cross3V3RaceOpt1") || IsOpen("Cross3V3RaceOpt2"));
}

// A press on a semi-final would lead to the final.
TEST_F(Knockout, SellsNoSeatAtAnEarlierMatch) {
  Turn(45);  // the final
  CrossMatchKnockoutCC& cc = *CrossMatchKnockoutCC::Instance;
  // The races of a stage have to be fetched before GetRaceInfoByStage can give one to watch.
  cc.SendQueryRace(CrossMatchKnockoutCC::Top4);
  g.Advance(0.5);
  cc.Watch(cc.GetRaceInfoByStage(CrossMatchKnockoutCC::Top4)["left"][1], 1);
  g.Advance(0.5);
  EXPECT_FALSE(g.HasDialog());
  cc.Watch(cc.GetFinal(), 1);
  g.Advance(0.5);
  EXPECT_TRUE(g.HasDialog());
  g.Dialog().Cancel();

  // Turns the clock back to the semi-final, so that the question opens, and then on to the final
  // while it is still unanswered. The stage must therefore be checked again at the answer: no
  // request may go out.
  Turn(36);
  cc.Watch({{"stage", 2}, {"left", "a"}, {"right", "b"}}, 1);
  Turn(45);  // during the question
  g.Dialog().Ok();
  g.Pass(1);
  EXPECT_EQ(g.SentCount(KnockoutCmd::kWatch), 0);
}

// The clock jumps from the first knock-out into the next one.
TEST_F(Knockout, PaysItsAwardsDuringTheNextOne) {
  ASSERT_TRUE(Found());
  player.attrs[ACTOR_BATTLE_POWER] = 4e9;
  Turn(0);
  // The final and its end at minute 54 are skipped altogether. The awards must still arrive once
  // the clock stands at 14:00.
  Turn(36);
  const int64_t had = g.Count(276);
  Turn(120);
  EXPECT_GE(g.Count(276) - had, 50);
}

TEST_F(Knockout, CallsAgainAfterALostLink) {
  ASSERT_TRUE(Found());
  Turn(0);
  Feature::CloseViewByDef("Cross3V3RaceStartView");
  g.Pass(5);
  CSLoginRoleReq enter;
  enter.role_id = player.role_id;
  // Leaving and logging in again stands for the lost link. The window was closed before, so only a
  // new call from the server can open it.
  player.Leave();
  player.Recv(MsgType(ProtocolIDConst::Login, 1), Body(Str("guest"), Int(1)).Bytes());
  player.Recv(enter.msg_type, enter.Encode().Bytes());
  g.Pass(1);
  EXPECT_TRUE(IsOpen("Cross3V3RaceStartView"));
  // By now 5 + 1 + 26 = 32 have passed since the window was closed, more than the 31 after which
  // BeginsWithThePresentMembers finds its match.
  g.Pass(26);
  EXPECT_FALSE(IsOpen("Cross3V3RaceStartView")) << "it has begun";
}

TEST_F(Knockout, HidesTheRedDotOfChallenges) {
  // Pairs of minute and expected dot: shown before the knock-out, hidden while it runs, shown
  // again after the final.
  for (auto [minute, dot] : {std::pair(-30, 1), {0, 0}, {54, 1}}) {
    Turn(minute);
    g.Advance(1);
    EXPECT_EQ(g.Remind("Match3V3"), dot) << minute;
  }
}

TEST_F(Knockout, ShowsTheCurrentStageAndTakesPraise) {
  Turn(20);  // the last sixteen
  g.Open("CrossMatch3V3#Match3V3");
  g.Advance(0.5);
  g.Press(g.Row("phLeft", 1)["btnZan1"]);
  g.Pass(1);
  g.Press("btnRankZan");
  g.Advance(0.5);
  EXPECT_NE(g.Text("richToday").find("1/10"), std::string::npos);
  // One praise is already counted, so three more would make 4/10. One of them is refused with a
  // notice, which leaves 3/10.
  for (int i = 0; i < 3; ++i) g.Pass(3), g.Press(g.Row("phRank", 1)["btnZan"]);
  EXPECT_NE(g.Text("richToday").find("3/10"), std::string::npos) << "no more at once";
  EXPECT_NE(g.Notices().find(L("CrossMatch3V3.Tip32")), std::string::npos);
}

TEST_F(Knockout, OpenWindowsFollowTheNextOneAtMidnight) {
  Turn(20);
  g.Open("CrossMatch3V3#Match3V3");
  g.Advance(0.5);
  g.Press(g.Row("phLeft", 1)["btnZan1"]);
  g.Press("btnRankZan");
  g.Pass(1);
  // 720 minutes after noon is one second past midnight. Both windows are still open and must
  // follow without being reopened.
  Turn(12 * 60);
  g.Advance(1);
  EXPECT_NE(g.Text("richToday").find("0/10"), std::string::npos);
  // Kept for the end of the test: a reopened window must show the same ranking, which proves that
  // the open one was up to date.
  const std::string ranking = g.Text("phRank");
  Feature::CloseViewByDef("Cross3V3RankZan");
  EXPECT_EQ(CrossMatchKnockoutCC::Instance->race_cur.stage, int(CrossMatchKnockoutCC::Top64));
  // Stage 6 has sixteen matches in each half, so row 16 is filled from the first stage. The outer
  // "left" is the half, the inner one a team of the match.
  EXPECT_EQ(g.Text(g.Row("phLeft", 16)["labN1"]),
            CrossMatchKnockoutCC::Instance->GetRaceInfoByStage(6)["left"][16]["left"].Str())
      << "the page shows its first stage";
  g.Press("btnRankZan");
  EXPECT_EQ(g.Text("phRank"), ranking);
}

// --- as a player, who changes servers on the way there and back ---

struct KnockoutOnNet : PlayedClient {};

TEST_F(KnockoutOnNet, IsWatchedAfterALostLink) {
  StartOnNet();
  ASSERT_TRUE(IsThere("落霞镇")) << Place() << logged;
  auto& calendar = Server().Get<ServerCalendar>();
  calendar.SetWeekday(kFriday);
  // (12 * 60 + 45) * 60 + 1 = 45901 seconds after midnight, or 12:45:01.
  calendar.ahead += calendar.Today() + (12 * 60 + 45) * 60 + 1 - calendar.Now();  // the final
  step = 0.005;  // small steps, as the final doesn't wait for a slow machine
  // The client learns of the final only through messages, so each step waits for its data: first
  // the stage, then the race that Watch needs.
  ASSERT_TRUE(Until([] { return CrossMatchKnockoutCC::Instance->race_cur.stage == 1; }));
  CrossMatchKnockoutCC::Instance->SendQueryRace(1);
  ASSERT_TRUE(Until([] { return bool(CrossMatchKnockoutCC::Instance->GetFinal()); }));
  CrossMatchKnockoutCC::Instance->Watch(CrossMatchKnockoutCC::Instance->GetFinal(), 1);
  PressShown("btn_OK");
  ASSERT_TRUE(IsThere("跨服战队竞技场")) << Place() << logged;
  ASSERT_TRUE(Until([] { return Feature::IsOpenByDef("Cross3V3RaceOpt2"); }));
  EXPECT_TRUE(Scene::Instance->GetIsWatching());
  // After the return the client must know again that it is watching, and show the panel with the
  // exit button.
  ComeBack();
  ASSERT_TRUE(Until([] { return Feature::IsOpenByDef("Cross3V3RaceOpt1"); }));
  EXPECT_TRUE(Scene::Instance->GetIsWatching());
  Press("Cross3V3RaceOpt1", "btnExit");
  PressShown("btn_OK");
  ASSERT_TRUE(IsThere("落霞镇")) << Place() << logged;
  EXPECT_FALSE(Scene::Instance->GetIsWatching() || Feature::IsOpenByDef("Cross3V3RaceOpt1"));
}

}  // namespace
