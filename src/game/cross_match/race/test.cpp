/*
 * Plays the point race from the client's side, from a challenge on the page to the prize at home.
 * PointRace runs the client against the local realm, so a button press travels to the server code
 * and back. Staged and RacePage instead feed in messages by number with g.Recv, which gives them
 * full control of content and order. RaceCalendar checks stage and round against a written
 * timetable, and RaceOnNet goes through one challenge as a played client. Luck decides fights with
 * the realm, so those tests accept a victory as well as a defeat.
 */
#include "boot/modules.h"
#include "game/cross_match/race/auto_pk_manager.h"
#include "game/cross_match/team/teams_cc.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"
#include "realm/people.h"
#include "realm/world.h"
#include "tests/boot/played_client.h"
#include "tests/game.h"
#include "tests/scene_game.h"
#include "tests/second_client.h"

namespace {

using enum OBJ_ATTR::Key;

constexpr int kSys = ProtocolIDConst::CrossServer, kArena = 903;

// --- as a player ---

struct PointRace : testing::Test {
  Game g{AllModules().game};
  Player& player = g.UseRealm();
  SecondClient mate{player.server, "故人"};
  CrossMatch3V3CC& cc = *CrossMatch3V3CC::Instance;

  // In a team with a friend and one of the townsfolk.
  PointRace() {
    IsAt(kTown.scene_id);
    g.Advance(1);
    CrossMatchTeamCC& team = *CrossMatchTeamCC::Instance;
    team.SendCreate();
    // Automatic acceptance is on before the mate asks to join, so no request waits for an answer.
    // The wait below ends early once all three are in.
    team.SendSetAuto(true);
    g.Advance(0.5);
    mate.Send(ArenaTeamCmd::kThree.join, player.role_id);
    g.Pass(30, [&] { return team.GetMyTeamCount() == 3; });
  }
  bool IsAt(int scene_id) {
    return g.Until([&] { return SceneApi::GetSceneId() == scene_id; });
  }
  static bool HasMainUi() { return Node(ViewKey("MainUi")->view_obj->GetRealRootNode()).IsVisible(); }
  // Leaves the player in the arena with the fight on show, which the tests build on. A failed
  // ASSERT ends only this helper, and the calling test goes on.
  void Challenge() {
    g.Open("CrossMatch3V3#PointRace");
    g.Advance(0.5);  // until the ranking has arrived
    g.Press("btnDo");
    if (g.HasDialog()) g.Dialog().Tick(), g.Dialog().Ok();  // the next team is below the own one
    ASSERT_TRUE(IsAt(kArena));
    g.Advance(0.5);
    ASSERT_TRUE(Feature::IsOpenByDef("CrossMatch3V3PROpt"));
    EXPECT_FALSE(HasMainUi());
    EXPECT_EQ(Scene::Instance->GetRoleCount(), int(AutoPKManager::Instance->GetFighters().size()));
  }
  static bool HasResult() {
    return Feature::IsOpenByDef("Cross3V3PRWinView") || Feature::IsOpenByDef("Cross3V3PRFailView");
  }
  void ExpectHome() {
    ASSERT_TRUE(IsAt(kTown.scene_id));
    g.Advance(1);
    EXPECT_TRUE(HasMainUi());
    EXPECT_FALSE(HasResult() || Feature::IsOpenByDef("CrossMatch3V3PROpt"));
    EXPECT_TRUE(AutoPKManager::Instance->GetFighters().empty());
  }
};

TEST_F(PointRace, CanBeWatchedOrSkippedAndPaysOnce) {
  const double honour = player.attrs[ACTOR_CROSS_HONOR];
  g.Open("CrossMatch3V3#PointRace");
  EXPECT_NE(g.Text("richCount").find("10"), std::string::npos);
  mate.got.clear();
  Challenge();
  ASSERT_EQ(cc.challengeResult.myTeam.size(), 3u);
  EXPECT_EQ(cc.challengeResult.myTeam[1].name, mate.player.name);
  EXPECT_EQ(mate.Count(ArenaTeamCmd::kMembersOfThree), 1) << "its team has more points";
  for (int i = 0; i < 80 && !HasResult(); ++i) g.Advance(1);
  ASSERT_TRUE(HasResult());
  EXPECT_EQ(Feature::IsOpenByDef("Cross3V3PRWinView"), cc.challengeResult.isWin);
  const auto& winners = cc.challengeResult.isWin ? cc.challengeResult.myTeam : cc.challengeResult.otherTeam;
  for (const auto& fighter : AutoPKManager::Instance->GetFighters())
    EXPECT_TRUE(fighter->row.camp == winners[0].camp || !fighter->IsAlive());
  g.Press("btn1");
  ExpectHome();
  const double prize = player.attrs[ACTOR_CROSS_HONOR] - honour;
  EXPECT_EQ(prize, cc.challengeResult.isWin ? 100 : 30);

  Challenge();
  // The role is in the arena already, where the realm ignores a request. Hence the count goes from
  // 10 to 8 after two challenges, not to 7, and the second prize is paid once.
  cc.SendChallenge(1);  // another one right away
  g.Press("btnPass");
  EXPECT_TRUE(HasResult());
  EXPECT_TRUE(HasMainUi());
  g.Advance(10);  // the result closes by itself
  ExpectHome();
  g.Pass(5, [] { return Feature::IsOpenByDef("CrossMatch3V3#PointRace"); });
  EXPECT_NE(g.Text("richCount").find("8"), std::string::npos) << g.Text("richCount");
  EXPECT_EQ(player.attrs[ACTOR_CROSS_HONOR] - honour - prize, cc.challengeResult.isWin ? 100 : 30);
}

TEST_F(PointRace, EndsAfterATransferOrAClosedResult) {
  // Two ways out that skip the result's button: a transfer during the fight, and closing every
  // view once the result shows. Both must lead to the same state as btn1.
  Challenge();
  Transfer(player, kTown);
  ExpectHome();
  Challenge();
  g.Press("btnPass");
  ViewManager::Instance->CloseAllView();
  ExpectHome();
}

TEST_F(PointRace, SellsOneChallengePerPress) {
  const double diamonds = player.attrs[ACTOR_BIND_DIAMOND] + player.attrs[ACTOR_DIAMOND];
  const int had = cc.challengeCount;
  g.Open("CrossMatch3V3#PointRace");
  g.Press("btnAdd");
  g.Dialog().Ok();
  g.Advance(0.5);
  EXPECT_FALSE(g.HasDialog()) << "there is nothing to press again";
  EXPECT_EQ(cc.challengeCount, had + 1);
  EXPECT_EQ(player.attrs[ACTOR_BIND_DIAMOND] + player.attrs[ACTOR_DIAMOND],
            diamonds - Cfg("Cross3V3BattleCfg")["needZs"].Num());
}

// After random actions, either the fight shows or everything else, and a change of scene closes the result.
TEST_F(PointRace, ShowsTheFightOrTheGame) {
  // The fixed seed repeats the same run, and done lists the indices of the acts so far, which a
  // failure prints. With eight acts each index is one digit: 0157 means a fight, the arena, a skip
  // and a wait.
  std::mt19937 random{5};
  const Body fight(Char(1), Char(1), Str("甲"), UInt(900), UInt(5), UInt(5), UInt(0), UInt(0), UInt(1),
                   UInt(1), UChar(0), UChar(1), Char(1), Str("乙"), UInt(1), UInt(1), UChar(0), UChar(1));
  const std::function<void()> acts[] = {[&] { g.Recv(kSys, 36, fight); },
                                        [&] { Transfer(player, GetEntry(kArena)); },
                                        [&] { Transfer(player, kTown); },
                                        [&] { ViewManager::Instance->CloseAllView(); },
                                        [&] { cc.EndPointRace(); },
                                        [&] {
                                          if (Feature::IsOpenByDef("CrossMatch3V3PROpt") && !HasResult())
                                            g.Press("btnPass");
                                        },
                                        [&] {
                                          if (HasResult()) g.Press("btn1");
                                        },
                                        [&] { g.Advance(double(random() % 12)); }};
  std::string done;
  for (int i = 0; i < 150; ++i) {
    const size_t act = random() % std::size(acts);
    done += std::to_string(act);
    acts[act]();
    g.Pass(1);
    // Fighters on stage are the measure for everything else: with them the fight's view is open
    // and the main UI and the player's own model are hidden, without them the reverse.
    const bool is_staged = !AutoPKManager::Instance->GetFighters().empty();
    ASSERT_EQ(Feature::IsOpenByDef("CrossMatch3V3PROpt"), is_staged) << done;
    ASSERT_EQ(HasMainUi(), !is_staged) << done;
    ASSERT_EQ(Scene::Instance->GetMainRole()->GetModel()->IsVisible(), !is_staged) << done;
    ASSERT_FALSE((act == 1 || act == 2) && HasResult()) << done;
  }
}

// --- any messages in any order ---

struct Staged : SceneGame {
  // Reports the scene as loaded at once, because a fight that arrives during loading puts up no
  // fighters until then.
  Staged() : SceneGame({"CrossMatchCtrl", "AutoPKManager", "FightCtrl"}) {
    Object::Fire(SceneEventType::SCENE_LOADING_STATE_QUIT);
  }
  CrossMatch3V3CC& cc = *CrossMatch3V3CC::Instance;

  // Own fighters come with rising health, 1000, 2000 and 3000 for the default hp. The others bring
  // no health at all.
  void Fight(bool wins, int own, int others, int hp = 1000) {
    Body fight{Char(wins), Char(own)};
    for (int i = 0; i < own; ++i)
      fight.Add(Str("甲"), UInt(hp * (i + 1)), UInt(5), UInt(5), UInt(0), UInt(0), UInt(1), UInt(1), UChar(0),
                UChar(1 + i % 3));
    fight.Add(Char(others));
    for (int i = 0; i < others; ++i) fight.Add(Str("乙"), UInt(1), UInt(1), UChar(0), UChar(1 + i % 3));
    g.Recv(kSys, 36, fight);
  }
  size_t Count() const { return AutoPKManager::Instance->GetFighters().size(); }
};

TEST_F(Staged, TheWinningSideIsStronger) {
  for (bool wins : {true, false}) {
    Fight(wins, 3, 3);
    const auto &winners = wins ? cc.challengeResult.myTeam : cc.challengeResult.otherTeam,
               &losers = wins ? cc.challengeResult.otherTeam : cc.challengeResult.myTeam;
    // Losers all have 1000 health and an attack of 125 to 167, about an eighth and a sixth of it,
    // even where the message gave own fighters 2000 and 3000. Among the winners exactly one has
    // twice that attack, 250 to 334, and the third has eight times the health and is super.
    int strong = 0;
    for (const PointRaceFighter& fighter : winners) strong += fighter.atkMin == 250 && fighter.atkMax == 334;
    EXPECT_EQ(strong, 1);
    EXPECT_EQ(winners[2].hp, 8000);
    EXPECT_TRUE(winners[2].super && !winners[1].super);
    for (const PointRaceFighter& fighter : losers)
      EXPECT_TRUE(fighter.hp == 1000 && fighter.atkMin == 125 && fighter.atkMax == 167 && !fighter.super);
  }
}

// There may be more fighters than places, or none.
TEST_F(Staged, AcceptsAnyNumberOfFighters) {
  for (auto [own, others] : {std::pair(9, 2), {0, 3}, {3, 0}, {0, 0}}) {
    Fight(true, own, others);
    EXPECT_EQ(Count(), size_t(own + others)) << "of the last fight alone";
    g.Advance(5);
    Feature::CloseViewByDef("Cross3V3PRWinView");
  }
}

// With nobody in reach no blow can end the fight, so time must: the result is still absent after
// 62 seconds and there by 65. The tiles are set again every quarter of a second because fighters
// may move in between.
TEST_F(Staged, EndsWhenFightersCannotReachEachOther) {
  Fight(true, 1, 1);
  auto pass = [&](int seconds) {  // keeps the fighters apart
    for (int i = 0; i < 4 * seconds; ++i) {
      for (Role* role : scene.GetRoleList())
        role->SetLogicPos(role->GetName() == "甲" ? Tile{75, 65} : Tile{110, 90});
      g.Advance(0.25);
    }
  };
  pass(62);
  EXPECT_FALSE(Feature::IsOpenByDef("Cross3V3PRWinView"));
  pass(3);
  EXPECT_TRUE(Feature::IsOpenByDef("Cross3V3PRWinView"));
}

TEST_F(Staged, WaitsForTheSceneToLoad) {
  // The stub never finishes loading, so the test itself decides when the scene is ready. The fight
  // received meanwhile must be kept, not dropped: no fighter before the QUIT event, two after it.
  g.Stub(MapLoadingApi::StartLoad, [](int, SceneType, Fn<void()>) {});
  Object::Fire(SceneEventType::SCENE_LOADING_STATE_ENTER, 1, SceneType{}, 0);
  Fight(true, 1, 1);
  EXPECT_EQ(Count(), 0u);
  Object::Fire(SceneEventType::SCENE_LOADING_STATE_QUIT);
  EXPECT_EQ(Count(), 2u);
}

// --- the knock-out's calendar ---

TEST(RaceCalendar, TellsStageAndRound) {
  Game g{{"CrossMatchCtrl"}};
  auto time = [](int from_day, int to_day, int from, int to) {
    return Value{{"week_start", from_day}, {"week_end", to_day}, {"hour_start", from},
                 {"minute_start", 0},      {"hour_end", to},     {"minute_end", 0}};
  };
  Cfg("Cross3V3BattleCfg")
      .Set("stageTime", Value::List({{{"stage", 6},
                                      {"timeIn", time(5, 5, 10, 20)},
                                      {"round", Value::List({time(0, 0, 11, 12), time(0, 0, 14, 15)})}},
                                     {{"stage", 5},
                                      {"timeIn", time(6, 1, 10, 20)},
                                      {"round", Value::List({time(0, 0, 11, 12)})}}}));
  // A round keeps its number after its end until the next begins: on day 5 round 1 runs from 11 to
  // 12 and still counts at 13. The closing minute belongs to the stage, so day 1 at 20:00 is in,
  // while day 5 at 20:01 is out.
  const struct {
    int day, hour, minute, stage, round;
  } cases[] = {{5, 9, 59, 0, 0}, {5, 10, 0, 6, 0}, {5, 11, 0, 6, 1}, {5, 12, 0, 6, 1},
               {5, 13, 0, 6, 1}, {5, 15, 0, 6, 2}, {5, 20, 1, 0, 0}, {6, 23, 59, 5, 0},
               {7, 12, 0, 0, 0}, {1, 0, 0, 5, 0},  {1, 20, 0, 5, 1}};
  constexpr int kMonday = 21;  // of December 2026
  for (const auto& at : cases) {
    // Day 1 falls on the 21st, so day 5 is the 25th, a Friday, and day 7 the 27th.
    g.Time(TimeUtil::GetTime({2026, 12, kMonday - 1 + at.day, at.hour, at.minute}));
    const RaceStage now = GetCurStageAndRound();
    EXPECT_EQ(std::pair(now.stage, now.round), std::pair(at.stage, at.round))
        << at.day << " " << at.hour << ":" << at.minute;
  }
}

// --- the page ---

struct RacePage : testing::Test {
  Game g{{"CrossMatchCtrl"}};
  RacePage() { g.Recv(kSys, 46, Char(1)); }
  static Body Team(int rank, int name) {
    return Body(Str("队" + std::to_string(name)), UShort(rank), UInt(5), UInt(1), UInt(1));
  }
  // risen: by so many ranks since the first list
  void List(int own_place, int count, int risen = 0, double wait = 0.5) {
    // The own rank is left out of the others: place 4 with four others gives 1, 2, 3 and 5. With
    // risen at 1, rank 2 is held by the team named 3, which was third in the first list.
    Body others;
    for (int i = 1; i <= count; ++i) {
      const int rank = i < own_place ? i : i + 1;
      others.Add(Team(rank, rank + risen));
    }
    g.Recv(
        kSys, 37, Char(own_place),
        own_place ? Team(own_place, own_place + risen) : Body(Str(""), UShort(0), UInt(0), UInt(0), UInt(0)),
        Char(count), others);
    g.Advance(wait);
  }
  bool Challenges(int rank) {
    g.Press("btnDo");
    while (g.HasDialog()) g.Dialog().Ok(), g.Advance(0.5);
    return g.SentCount(RaceCmd::kChallenge) && g.Sent(RaceCmd::kChallenge) == Body(UShort(rank));
  }
};

TEST_F(RacePage, ChallengesTheNextTeamUnlessOneWasChosen) {
  // Without a choice the target is the rank after the own one, or the first when the own team is
  // the last. A choice survives a new list unless the own team now stands there; then the next
  // rank, 5 after 4, is taken.
  g.Open("CrossMatch3V3#PointRace");
  g.Press("btnDo");
  EXPECT_EQ(g.SentCount(RaceCmd::kChallenge), 0) << "there is nobody";
  List(5, 4);
  EXPECT_TRUE(Challenges(1)) << "the own one is the last";
  List(1, 4);
  EXPECT_TRUE(Challenges(2));
  g.Press("phPos4");
  List(1, 4);
  EXPECT_TRUE(Challenges(4)) << "the player's choice stays";
  List(4, 4);
  EXPECT_TRUE(Challenges(5)) << "but not the own team";
}

TEST_F(RacePage, TheListMayMoveUnderTheChosenTeam) {
  g.Open("CrossMatch3V3#PointRace");
  List(5, 4);
  // The choice belongs to the team named 3, not to the third place. That team climbs to rank 2 and
  // then 1, and the challenge must name its rank from the newest list.
  g.Press("phPos3");
  List(5, 4, 1);
  EXPECT_TRUE(Challenges(2));
  g.Advance(1);
  List(5, 4, 2, 0);
  // List waited 0 seconds, so the page still shows the old ranks at this tap.
  g.Tap(g.N("btnDo"));
  g.Dialog().Ok();
  EXPECT_EQ(g.Sent(RaceCmd::kChallenge), Body(UShort(1))) << "a press before the page shows the new list";
}

// --- with the change to the other server and back ---

struct RaceOnNet : PlayedClient {};

TEST_F(RaceOnNet, ShowsTheFightThereAndLeadsHome) {
  StartOnNet();
  ASSERT_TRUE(IsInScene()) << logged;
  ASSERT_TRUE(IsThere("落霞镇")) << Place();
  Feature::OpenViewByDef("CrossMatch3V3#Team");
  Press("CrossMatch3V3#Team#AllTeam", "btnCreate");
  PressShown("btn_OK");
  Feature::OpenViewByDef("CrossMatch3V3#PointRace");
  Press("CrossMatch3V3#PointRace", "btnDo");
  PressShown("btn_OK");
  Press("CrossMatch3V3PROpt", "btnPass");
  // Which of the two result views opens depends on luck, so the stored result picks the one to
  // press.
  const bool wins = CrossMatch3V3CC::Instance->challengeResult.isWin;
  Press(wins ? "Cross3V3PRWinView" : "Cross3V3PRFailView", "btn1");
  ASSERT_TRUE(IsThere("落霞镇")) << Place() << logged;
}

}  // namespace
