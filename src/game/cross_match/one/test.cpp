/*
 * Plays one-against-one arena matches and checks both the state kept by the realm and the windows
 * that the client shows. Duel joins a client to a realm, so that a test presses buttons, lets time
 * pass and then reads the match through Arena. Told instead feeds single messages to the client,
 * to check orders and timings that a normal match wouldn't produce. DuelOnNet goes the same way
 * with touches on the screen, from the town through a match to the shop. Most steps take effect
 * only after time has passed, so the order of sending, waiting and checking matters throughout.
 */
#include "boot/modules.h"
#include "game/activity/api.h"
#include "game/cross_match/api.h"
#include "game/cross_match/one/one_cc.h"
#include "game/cross_server/api.h"
#include "game/dungeon/api.h"
#include "game/mainui/api.h"
#include "game/scene/obj/character.h"
#include "game/scene/scene.h"
#include "game/skill/api.h"
#include "net/messages/system_5.h"
#include "realm/arena.h"
#include "realm/bag.h"
#include "realm/dungeon.h"
#include "realm/fights.h"
#include "tests/boot/played_client.h"
#include "tests/game.h"
#include "tests/second_client.h"
#include "tests/told_arena.h"

namespace {

using enum OBJ_ATTR::Key;

// The system number of the messages that Told feeds in; the command number after it picks the
// message.
constexpr int kSys = ProtocolIDConst::CrossServer;

// Each test starts with the role in town, since the constructor waits for that scene before the
// body runs.
struct Duel : testing::Test {
  // Has to stay above player, whose initializer already calls it.
  Game g;
  Player& player = g.UseRealm();
  const int arena = int(Cfg("Cross1V1BattleCfg")["nSceneId"].Int());

  explicit Duel(Size frame = {}) : g(AllModules().game, false, frame) {
    IsAt(kTown.scene_id);
    g.Advance(1);
  }
  // Waits for the scene instead of asking once, so it can directly follow whatever starts the
  // move. False means that the role didn't arrive in time.
  bool IsAt(int scene_id) {
    return g.Until([&] { return SceneApi::GetSceneId() == scene_id; });
  }
  // Packs the open windows into one string in a fixed order, so one comparison also proves that
  // the others are closed: "12" means both side panels without the result, and "" means none of
  // the three.
  static std::string Panels() {
    std::string open;
    for (auto [panel, letter] :
         {std::pair("CrossMatch1V1Opt1", "1"), {"CrossMatch1V1Opt2", "2"}, {"CrossMatch1V1Result", "R"}})
      if (Feature::IsOpenByDef(panel)) open += letter;
    return open;
  }
  // This only joins the queue; the match comes later, so callers must let time pass. While the
  // role waits, the same button cancels instead.
  void Queue() {
    g.Open("CrossMatch#Match1V1");
    g.Press("btnMatch");
  }
  // Null while the role is in no match, so waits test the pointer before the state. Looked up anew
  // on each call, because one match can end and another begin in between.
  const Arena::Match* GetMatch() { return Arena::Of(player); }
  // Queues until a made-up rival comes and the fight begins.
  void Begin() {
    Queue();
    g.Pass(20, [&] { return GetMatch() && GetMatch()->state == Arena::Match::Fight; });
    // A failed ASSERT leaves only this helper and not the test that called it, so a test that
    // calls it in a loop has to ask HasFatalFailure.
    ASSERT_TRUE(GetMatch());
    ASSERT_TRUE(IsAt(arena));
    g.Advance(1);
  }
  // Takes the first fighter other than the player, which is enough with one on each side, and
  // gives 0 if there is none. Call it only during a match, as the fighters are read without a null
  // test.
  int64_t GetRival() const {
    for (const Arena::Fighter& fighter : Arena::Of(const_cast<Player&>(player))->fighters)
      if (fighter.id != player.role_id) return fighter.id;
    return 0;
  }
  // Ends when FindFoe no longer yields the foe. If the foe may not be fought at all, because the
  // fight hasn't begun or the striker isn't in the match, it ends without a blow, and the first
  // test relies on that.
  void StrikeDown(Player& who, int64_t foe) {
    while (FindFoe(who, foe)) StrikePlayer(who, foe, 1e6, 100);
  }
};

// Both clients see the same fight and result.
TEST_F(Duel, LetsTwoClientsSeeAndStrikeEachOther) {
  SecondClient other(player.server, "故人"), stranger(player.server, "路人");
  stranger.player.Get<Spot>() = GetEntry(arena);  // in the same scene, but not in the match
  Queue();
  EXPECT_EQ(g.Text("btnMatch"), "取消匹配");
  other.Send(DuelCmd::kWait);
  g.Pass(2);
  // The same pointer on both sides shows that the two were matched with each other and not each
  // with a made-up rival.
  ASSERT_EQ(GetMatch(), Arena::Of(other.player));
  ASSERT_TRUE(GetMatch() && IsAt(arena));
  EXPECT_TRUE(SceneApi::GetRole(other.player.role_id));
  StrikeDown(other.player, player.role_id);
  EXPECT_TRUE(IsAlive(player)) << "it hasn't begun";
  g.Pass(6, [&] { return GetMatch()->state == Arena::Match::Fight; });

  // Unlike StrikeDown, this goes in as a client's attack message, so it also covers the handling
  // of the request.
  CSNearAttackReq blow;
  blow.obj_id = player.role_id;
  const double had = player.attrs[CREATURE_HP_L];
  // Standing on the same tile rules out distance as the reason for a blow that does nothing.
  other.player.Get<Spot>().at = player.Get<Spot>().at;
  other.Send(blow);
  EXPECT_LT(player.attrs[CREATURE_HP_L], had);
  StrikeDown(stranger.player, player.role_id);
  EXPECT_TRUE(IsAlive(player)) << "not of this match";
  StrikeDown(other.player, player.role_id);
  EXPECT_FALSE(IsAlive(player));
  g.Pass(1);
  EXPECT_FALSE(g.Enabled("btn_fuhuodian")) << "the revival is automatic";
  // One second and three more make four since the death. The tests allow the same four seconds
  // between two kills of one rival.
  g.Pass(3);
  EXPECT_TRUE(IsAlive(player));
  EXPECT_EQ(Panels(), "12") << "they survive the change of scene";

  StrikeDown(player, other.player.role_id);
  g.Pass(4);
  StrikeDown(player, other.player.role_id);
  // Forgets what came before, so that the count of kEnd covers only the end of this match.
  other.got.clear();
  g.Pass(100, [&] { return GetMatch()->state == Arena::Match::End; });
  g.Advance(1);
  EXPECT_EQ(Panels(), "12R");
  // Each kill is worth 10 points. The player was struck down once and the rival twice, so the
  // sides have 10 and 20, which makes 30 together and the player the winner.
  EXPECT_EQ(GetMatch()->Score(0) + GetMatch()->Score(1), 30);
  ASSERT_EQ(other.Count(DuelCmd::kEnd), 1);
  EXPECT_EQ(other.Last(DuelCmd::kEnd)[0], 2) << "it has lost";
  EXPECT_EQ(g.Text(g.Row("phList", 1)["labHonor"]), "100");
  // A role starts with 1000 points and the winner gains 20, so the row shows the new total and
  // then the gain.
  EXPECT_EQ(g.Text(g.Row("phList", 1)["labIntegral"]), "1020+20");

  const auto is_warned = [this] { return g.Notices().find("5秒后将自动退出场景") != std::string::npos; };
  // The return comes 30 seconds after the end and the warning when 5 are left, so the 6 seconds
  // passed afterwards reach beyond it.
  g.Pass(31, is_warned);
  EXPECT_TRUE(is_warned());
  g.Pass(6);
  ASSERT_TRUE(IsAt(kTown.scene_id));
  g.Advance(1);
  EXPECT_EQ(Panels(), "");
  EXPECT_EQ(other.player.Get<Spot>().scene_id, kTown.scene_id);
  EXPECT_EQ(int(player.attrs[ACTOR_PK_MODE]), GameEnum::ATTACK_MODE_PEACE);
}

// The size has to be known when the game is built, so the parameter goes through the constructor
// of Duel. The test library sets it before the fixture is constructed.
struct DuelOnScreens : Duel, testing::WithParamInterface<Size> {
  DuelOnScreens() : Duel(GetParam()) {}
};

TEST_P(DuelOnScreens, NothingCoversTheFlagsSeenFromTheCamps) {
  Begin();
  const std::vector<Gather*> flags = Scene::Instance->GetGatherList();
  ASSERT_EQ(flags.size(), 2u);
  const Tile camp = player.Get<Spot>().at;
  // Looks from the own camp and from its mirror image on the far side of the first flag. With a
  // camp at x 18 and a flag at x 26, the second place is 2 * 26 - 18 = 34.
  for (int x : {camp.x, 2 * flags[0]->GetLogicPos().x - camp.x}) {
    SCRestPos there;
    there.pos_x = x;
    there.pos_y = camp.y;
    g.Recv(there);
    g.Advance(0.5);
    for (const Gather* flag : flags) {
      // Aims 40 above the point on which the flag stands. Find gives the widget that would take a
      // touch there, so null means that the touch reaches the scene.
      const Point at = RenderUnit::Instance->WorldToScreen(flag->GetRealPos() + Point{0, 40});
      const XWidget* over = Engine::Get<TouchRouter>().Find(at);
      // The message is built only when the check fails, so over isn't null when its name is read.
      EXPECT_FALSE(over) << "from " << x << ": " << over->getName();
      EXPECT_TRUE(Mainui::IsSceneTap(at.x, at.y));
    }
  }
}
// One screen of 16:9 and a longer one of 20:9.
INSTANTIATE_TEST_SUITE_P(, DuelOnScreens, testing::Values(Size{1280, 720}, Size{2400, 1080}));

TEST_F(Duel, APressOnAFlagTakesIt) {
  Begin();
  // Raises the event of a selection without touching the screen, so this covers what follows a
  // press. Whether the press gets through is checked by NothingCoversTheFlagsSeenFromTheCamps.
  Object::Fire(ObjectEventType::BE_SELECT, Scene::Instance->GetGatherList()[0], "scene");
  g.Pass(10, [&] { return GetMatch()->Find(player.role_id)->gathered > 0; });
  EXPECT_EQ(GetMatch()->Find(player.role_id)->gathered, 1);
}

// Skills also hit around, push and burn rivals.
TEST_F(Duel, AWeakRoleCanDefeatItsRivalToo) {
  Begin();
  // StrikeDown passes 1e6 where this passes 0.01. No time passes between the blows, so the rival
  // can't recover, and 80 of them have to take at least 1/80 of its health each on average.
  for (int i = 0; i < 80; ++i) StrikePlayer(player, GetRival(), 0.01, 100);
  EXPECT_FALSE(FindFoe(player, GetRival()));
}

TEST_F(Duel, SkillsWorkOnRivals) {
  SecondClient other(player.server, "故人");
  Queue();
  other.Send(DuelCmd::kWait);
  g.Pass(8, [&] { return GetMatch() && GetMatch()->state == Arena::Match::Fight; });
  ASSERT_TRUE(GetMatch());
  // Indexing the map creates the entry, which is how the role gets the skill. Ids without a table
  // row are left out.
  for (int id = 1; id <= 50; ++id)  // of all classes
    if (SkillApi::GetSkillCfg(id)) player.Get<Skills>().all[id];
  int pushed = 0, burnt = 0;
  for (const auto& [id, skill] : player.Get<Skills>().all) {
    // Each round starts alike, with the rival on the next tile at full health and the player with
    // full mana and no cooldowns. Otherwise a skill could fail because of the one used before it.
    Person& who = *People::Find(player, other.player.role_id);
    other.player.Get<Spot>().at = {player.Get<Spot>().at.x + 1, player.Get<Spot>().at.y};
    who.SetAttr(CREATURE_HP_L, who.Attr(CREATURE_MAX_HP_L));
    player.SetAttr(CREATURE_MP, player.attrs[CREATURE_MAX_MP]);
    // This runs inside a loop over the same map, so it may change values but must not add or
    // remove skills.
    for (auto& [other_id, each] : player.Get<Skills>().all) each.cooldown = 0;
    player.Get<Skills>().cooldown = 0;
    const Tile at = other.player.Get<Spot>().at;
    CSUseSkillReq request;
    request.skill_id = id;
    request.obj_id = who.id;
    player.Recv(request.msg_type, request.Encode().Bytes());
    // Read after the blow itself has landed, so health lost in the next 1.5 seconds is the work of
    // burning.
    const double after = who.Attr(CREATURE_HP_L);
    pushed += !(other.player.Get<Spot>().at == at);
    g.Pass(1.5);
    burnt += who.Attr(CREATURE_HP_L) < after;
    // A burn that lasted into the next round would be counted for a skill that doesn't burn.
    player.Get<Fights>().burns.clear();
  }
  // Not all skills push or burn, so one of each kind is enough.
  EXPECT_GT(pushed, 0);
  EXPECT_GT(burnt, 0);
}

TEST_F(Duel, GivesHonourAndPoints) {
  g.Open("CrossMatch#Match1V1");
  g.Advance(0.5);
  EXPECT_NE(g.Text("richInfo").find("1000"), std::string::npos) << g.Text("richInfo");
  const double honour = player.attrs[ACTOR_CROSS_HONOR];
  Begin();
  // The rival must be alive again before the next kill, or StrikeDown would end without a blow.
  // Three kills at 10 points make the 30 checked below.
  for (int i = 0; i < 3; ++i) StrikeDown(player, GetRival()), g.Pass(4);
  g.Press("btnDetail");
  g.Advance(0.5);
  EXPECT_EQ(Panels(), "12R");
  EXPECT_EQ(g.Text(g.Row("phList", 1)["labPoint"]), "30");
  // Closed here so that the rows read after the match come from the window that its end opens.
  Feature::CloseViewByDef("CrossMatch1V1Result");
  // The points go to the player's side, so it is the winner and the second row belongs to the
  // loser.
  Arena::AddPoints(player, 100);  // the rival strikes back
  g.Pass(100, [&] { return GetMatch()->state == Arena::Match::End; });
  g.Advance(1);
  const Node rival = g.Row("phList", 2);
  EXPECT_EQ(g.Text(rival["labHonor"]), "20");
  // The total of a made-up rival isn't fixed, so only the loss at the end of the text is compared.
  EXPECT_TRUE(g.Text(rival["labIntegral"]).ends_with("-10")) << g.Text(rival["labIntegral"]);
  Feature::CloseViewByDef("CrossMatch1V1Result");
  // Once the match is over the button leaves at once, while during the fight it asks for
  // confirmation first.
  g.Press("btnExit");  // without waiting for the end of the countdown
  g.Pass(1);
  EXPECT_TRUE(player.server->Get<MadeUpPlayers>().all.empty());
  ASSERT_TRUE(IsAt(kTown.scene_id));
  EXPECT_EQ(player.attrs[ACTOR_CROSS_HONOR], honour + 100);
  g.Open("CrossMatch#Match1V1");
  g.Advance(0.5);
  EXPECT_NE(g.Text("richInfo").find("1020"), std::string::npos) << g.Text("richInfo");
  // A role that hasn't fought has 10 matches, as DoesNotInterruptAnotherFight checks, so one match
  // leaves 9.
  EXPECT_NE(g.Text("richCount").find("9"), std::string::npos) << g.Text("richCount");
}

TEST_F(Duel, TheRankingPaysInTheMonthShownOnThePage) {
  // The role finishes a match first, so that it has a result to be ranked by.
  Begin();
  g.Pass(100, [&] { return GetMatch()->state == Arena::Match::End; });
  auto& calendar = player.Get<ServerCalendar>();
  // Dates of the next year lie ahead on whatever day the test runs, so the clock is only moved
  // forward.
  const int year = TimeUtil::GetCalendar(calendar.Now()).year + 1;
  // Moves the clock to noon of the given day by adding the distance from now to ahead, begins that
  // day for the player and returns the honour gained by it. Later calls need later dates.
  const auto begin = [&](int month, int day) {
    calendar.ahead +=
        TimeUtil::GetTime({.year = year, .month = month, .day = day, .hour = 12}) - calendar.Now();
    const double had = player.attrs[ACTOR_CROSS_HONOR];
    player.BeginDay();
    return player.attrs[ACTOR_CROSS_HONOR] - had;
  };
  // Only sets the date for the next line, which makes this the first day of the server; the gain
  // is ignored.
  begin(1, 28);
  calendar.SetOpenDays(1);
  // From 28 January to 1 February are just 4 days, too few for the first awards, so they wait
  // until March. ShowsTheMonthOfTheNextAwards checks the same limit on the client.
  EXPECT_EQ(begin(2, 1), 0);
  EXPECT_GT(begin(3, 1), 0);
}

// In a bracket, winners go on without going home.
TEST_F(Duel, LeadsFromOneMatchToTheNext) {
  Begin();
  const Arena::Match* first = GetMatch();
  const Arena cup = Arena({.fuben_id = 12, .scene_id = arena, .camps = {{18, 26}, {34, 26}}, .size = 2});
  // The role is still in its first match, so this must change nothing.
  cup.Begin(player, {{player.role_id}, {}});
  EXPECT_EQ(GetMatch(), first) << "it still fights";
  g.Pass(100, [&] { return GetMatch()->state == Arena::Match::End; });
  cup.Begin(player, {{player.role_id, 901}, {}});  // with one of the townsfolk
  ASSERT_TRUE(GetMatch());
  // The player and 901 fill the first camp of two. The second was given empty and gets two made-up
  // rivals, which makes 4.
  EXPECT_EQ(GetMatch()->fighters.size(), 4);
  g.Pass(2);
  // All fighters but the player are made up, which makes 3. A fourth would be the rival left over
  // from the first match.
  EXPECT_EQ(player.server->Get<MadeUpPlayers>().all.size(), 3) << "those of the first have gone";
  CrossServer::SendOut();
  g.Pass(2);
  EXPECT_EQ(player.Get<Spot>().scene_id, kTown.scene_id);
  EXPECT_EQ(int(player.attrs[ACTOR_PK_MODE]), GameEnum::ATTACK_MODE_PEACE);
  EXPECT_EQ(player.attrs[ACTOR_CAMP], 0);
}

TEST_F(Duel, DoesNotInterruptAnotherFight) {
  Queue();
  // The role enters while it still waits in the queue. It has to drop out of the queue without
  // being pulled from the dungeon and without losing one of its 10 matches.
  EnterDungeon(player, {.id = FubenID::SkyDungeon, .seconds = 100, .bosses = {681}});
  // Enough health for the boss to outlast the 8 seconds, so the dungeon fight is still going on
  // when the checks run.
  for (Creature& foe : player.Get<World>().creatures) foe.hp = 1e9;
  g.Pass(8);
  EXPECT_FALSE(CrossMatchCC::Instance->match_1v1_ing);
  EXPECT_EQ(CrossMatchCC::Instance->remindCount, 10) << "it hasn't run away";
}

// Leaving in any way removes all effects of the arena.
TEST_F(Duel, EndsForPlayersWhoLeave) {
  const std::pair<const char*, std::function<void()>> ways[] = {
      {"by its button", [&] { g.Press("btnExit"), g.Dialog().Ok(); }},
      {"elsewhere", [&] { Transfer(player, GetEntry(2)); }},
      {"dead", [&] {
         // The only made-up player is the rival, since each round ends with a check that none is
         // left. The role then leaves while dead, so the check for life below also covers its
         // revival.
         StrikeDown(*player.server->Get<MadeUpPlayers>().all.front(), player.role_id);
         CrossServer::SendOut();
       }}};
  for (const auto& [how, leave] : ways) {
    SCOPED_TRACE(how);
    Begin();
    // Without a match the ways of leaving would have nothing to leave.
    if (HasFatalFailure()) return;
    const double honour = player.attrs[ACTOR_CROSS_HONOR];
    leave();
    g.Pass(2);
    EXPECT_FALSE(GetMatch());
    EXPECT_EQ(Panels(), "");
    EXPECT_TRUE(IsAlive(player));
    EXPECT_EQ(int(player.attrs[ACTOR_PK_MODE]), GameEnum::ATTACK_MODE_PEACE);
    EXPECT_EQ(player.attrs[ACTOR_CROSS_HONOR], honour) << "deserters have none";
    EXPECT_TRUE(player.server->Get<MadeUpPlayers>().all.empty());
    // The second way ends in another scene, so the role is brought back to where Begin expects it.
    Transfer(player, kTown);
    IsAt(kTown.scene_id);
    g.Advance(1);
  }
}

// Arenas and the cross-server city bring the role back to the field in which it was.
TEST_F(Duel, LeavesTheFieldThatItHasComeBackTo) {
  constexpr int kField = 1653, kCrossField = 3011;
  const auto go = [&](int scene_id) {
    ASSERT_TRUE(VisitScene(player, scene_id));
    ASSERT_TRUE(IsAt(scene_id));
    g.Advance(1);
  };
  // Both ways end with the role one SendOut away from the field, so the loop can finish them
  // alike.
  const std::pair<const char*, std::function<void()>> ways[] = {{"an arena", [&] { Begin(); }},
                                                                {"a cross-server field", [&] {
                                                                   CrossServer::SendEnter(CrossServer::LH);
                                                                   g.Pass(2);
                                                                   go(kCrossField);
                                                                   FubenMulti::SendExitReq(0);
                                                                   g.Pass(2);
                                                                 }}};
  for (const auto& [from, leave] : ways) {
    SCOPED_TRACE(from);
    // Each round ends in town, so the role has to go to the field anew.
    go(kField);
    leave();
    CrossServer::SendOut();
    ASSERT_TRUE(IsAt(kField));
    g.Pass(2);
    // The field was the place to return to a moment ago. The button must now lead on to the town
    // and not back to the same field.
    g.Press("btnExit");
    g.Dialog().Ok();
    g.Pass(2);
    EXPECT_EQ(player.Get<Spot>().scene_id, kTown.scene_id);
  }
}

// The match goes on without a player who doesn't come back.
TEST_F(Duel, WaitsOnlyAWhileForALostLink) {
  SecondClient other(player.server, "故人");
  Queue();
  other.Send(DuelCmd::kWait);
  g.Pass(8, [&] { return GetMatch() && GetMatch()->state == Arena::Match::Fight; });
  ASSERT_TRUE(GetMatch());
  const int64_t id = other.player.role_id;
  // The other player is dead when its link is lost, so its health at the end shows that it was
  // revived while away.
  StrikeDown(player, id);
  other.player.Leave();
  EXPECT_FALSE(SceneApi::GetRole(id));
  // Leaves room for the rest of the fight, for which other tests allow 100 seconds, and for the 30
  // seconds before the return.
  g.Pass(130, [&] { return !GetMatch(); });
  // The player has left, so its state is read through People.
  Person& who = *People::Find(player, id);
  EXPECT_EQ(who.Get<Spot>().scene_id, kTown.scene_id);
  EXPECT_GT(who.Attr(CREATURE_HP_L), 0);
  EXPECT_EQ(int(who.Attr(ACTOR_PK_MODE)), GameEnum::ATTACK_MODE_PEACE);
}

// --- any messages in any order ---

struct Told : ToldArena {
  const int arena = int(Cfg("Cross1V1BattleCfg")["nSceneId"].Int());
  Told() : ToldArena({"CrossMatchCtrl", "ActivityCtrl"}) {}
  // The value travels as one byte, so it must be within 0 to 255. Half a second passes as well,
  // which counts towards any countdown that the message starts.
  void Recv(int cmd, int value) { g.Recv(kSys, cmd, UChar(value)), g.Advance(0.5); }
  static bool HasPanels() {
    return Feature::IsOpenByDef("CrossMatch1V1Opt1") && Feature::IsOpenByDef("CrossMatch1V1Opt2");
  }
};

TEST_F(Told, PanelsShowOnlyInTheArena) {
  // The panels need both word of a fight and the arena scene, in either order. Here the word comes
  // first and the scene second; further down it is the other way round.
  Recv(23, 5);
  EXPECT_FALSE(HasPanels());
  Enter(arena);
  EXPECT_TRUE(HasPanels());
  Enter(arena);  // after a respawn
  EXPECT_TRUE(HasPanels());
  Enter(1);
  EXPECT_FALSE(HasPanels());
  Enter(arena);
  // Leaving the arena has also wiped out the word of the fight, so the scene alone isn't enough.
  EXPECT_FALSE(HasPanels()) << "no fight has been told of";
  Recv(24, 60);
  EXPECT_TRUE(HasPanels());
  g.Recv(kSys, 26, UChar(1), UChar(0));
  g.Advance(1);
  EXPECT_TRUE(Feature::IsOpenByDef("CrossMatch1V1Result"));
  Enter(1);
  EXPECT_FALSE(HasPanels() || Feature::IsOpenByDef("CrossMatch1V1Result"));
  // Longer than the 30 seconds to the return, so a countdown that went on after leaving would show
  // up in left.
  g.Advance(40);
  EXPECT_EQ(left, 0) << "it has left already";
}

TEST_F(Told, CountsDownToTheFightAndToTheReturn) {
  std::vector<int> counted;
  CrossMatchCC::Instance->Bind(OtherEventType::MAINUI_SHOW_COUNTDOWN,
                               [&](int seconds) { counted.push_back(seconds); });
  scene_id = arena;
  // Two seconds are too short for the countdown, which starts when 3 are left. With five it is
  // shown, and the event comes once with 3 and not again for 2 and 1.
  Recv(23, 2);
  g.Advance(3);
  EXPECT_EQ(counted, std::vector<int>());
  Recv(23, 5);
  g.Advance(5);
  EXPECT_EQ(counted, std::vector{3});
  g.Recv(kSys, 26, UChar(0), UChar(0));
  // 29 and then 2 more seconds enclose the 30 after which the client asks to leave, and the last
  // check shows that it asks once.
  g.Advance(29);
  EXPECT_EQ(left, 0);
  g.Advance(2);
  EXPECT_EQ(left, 1);
}

TEST_F(Told, TheMarkOfASharedButtonStaysUntilNobodyWaits) {
  const auto button = XUI::CreateLayout(0, 0, 80, 80);
  bool is_folded = false;
  g.Stub(Mainui::GetVisibleIcon, [&](const std::string& window) {
    return window == "CrossMatch" && !is_folded ? button.get() : nullptr;
  });
  CrossMatchCC& owner = *CrossMatchCC::Instance;
  // A second mark on the same button, beside the one that message 21 switches.
  Own<MatchingMark> others = owner.New<MatchingMark>(std::vector<std::string>{"Cross5V5", "CrossMatch"});
  auto has_mark = [&] {
    // Looks for visible children, because a mark may be hidden without being removed.
    return std::ranges::any_of(button->getChildren(), [](auto& child) { return child->isVisible(); });
  };
  Recv(21, 1);
  others->Set(true);
  Recv(21, 0);
  EXPECT_TRUE(has_mark()) << "the other arena's";
  others->Set(false);
  EXPECT_FALSE(has_mark());
  Recv(21, 1);
  // The lookup now gives null, so the mark has to be taken off the button on which it was put
  // earlier.
  is_folded = true;  // the match is found while the icons are hidden
  Recv(21, 0);
  EXPECT_FALSE(has_mark());
}

TEST_F(Told, AsksForAMatchOnceIfAllowed) {
  const int64_t least = Cfg("Cross1V1BattleCfg")["needBattle"].Int();
  g.Open("CrossMatch#Match1V1");
  // Returns how many requests have been sent since the start, not just by this click. The second 1
  // below thus means that the repeated press sent nothing.
  auto press = [&] { return g.Click("btnMatch"), g.SentCount(DuelCmd::kWait); };
  EXPECT_EQ(press(), 0) << "closed";
  g.Recv(kSys, 20, UChar(1), UInt(0), UInt(0));
  g.Role(ACTOR_BATTLE_POWER, double(least - 1));
  EXPECT_EQ(press(), 0);
  g.Role(ACTOR_BATTLE_POWER, double(least));
  EXPECT_EQ(press(), 0) << "no match is left";
  g.Recv(kSys, 28, UChar(2));
  EXPECT_EQ(press(), 1);
  g.Advance(1);
  EXPECT_EQ(press(), 1);
  Recv(21, 1);
  g.Click("btnMatch");
  EXPECT_EQ(g.SentCount(DuelCmd::kCancel), 1) << "one can stop at once";
}

TEST_F(Told, ShowsTheMonthOfTheNextAwards) {
  // The first awards come on the first of a month at least 7 days after the opening. 25 March is 7
  // days before 1 April, so April counts; 26 March is 6 days before it, so May does. Later awards
  // follow monthly, and on the first itself the next month is shown already.
  const struct {
    TimeUtil::Calendar opened, now;
    int year, month;
  } cases[] = {{{2026, 3, 25}, {2026, 3, 30}, 2026, 4},   {{2026, 3, 26}, {2026, 3, 30}, 2026, 5},
               {{2026, 2, 27}, {2026, 5, 1}, 2026, 6},    {{2026, 12, 10}, {2026, 12, 11}, 2027, 1},
               {{2026, 12, 28}, {2026, 12, 29}, 2027, 2}, {{2025, 12, 28}, {2026, 3, 1}, 2026, 4}};
  for (const auto& at : cases) {
    g.Time(TimeUtil::GetTime(at.now));
    // The message counts the opening time from SERVER_TIME_OFFSET, so the offset is taken off
    // before sending.
    g.Recv(kSys, 20, UChar(1), UInt(0),
           UInt(TimeUtil::GetTime(at.opened) - COMMON_CONSTS::SERVER_TIME_OFFSET));
    const TimeUtil::Calendar award = CrossMatchCC::Instance->Get1V1AwardYearMonth();
    EXPECT_EQ(std::pair(award.year, award.month), std::pair(at.year, at.month))
        << at.opened.month << " " << at.now.month;
  }
}

// --- as a player ---

struct DuelOnNet : PlayedClient {
  // Searches depth first for a shown text that matches in full, and gives an empty Node if there
  // is none. Hidden widgets are passed over, as they couldn't be pressed.
  static Node FindText(const std::string& text, XNode* among) {
    auto* words = dynamic_cast<XTextWidget*>(among);
    if (words && words->getString() == text && words->isShown()) return among;
    for (auto& child : among->getChildren())
      if (Node found = FindText(text, child.get())) return found;
    return {};
  }
  // Presses a button that has no room at the top and is in the menu instead.
  void PressMore(const std::string& name) {
    // Taps again until the menu is open, so one tap without effect doesn't fail the test.
    ASSERT_TRUE(Until([this] {
      Touch({1121, 635});
      Wait(0.5);
      return Feature::IsOpenByDef("MainUiSubIconView");
    }));
    PressFound(
        [=]() -> Node {
          const Node label = FindText(name, &Engine::Get<GameScene>());
          // The label isn't the button itself; the first child of its parent is pressed.
          return label ? label.As()->getParent()->getChildren()[0].get() : nullptr;
        },
        name);
  }
  void PressText(const std::string& text) {
    Wait(0.5);  // until the new page has moved into place
    PressFound([=] { return FindText(text, &Engine::Get<GameScene>()); }, text);
  }
};

TEST_F(DuelOnNet, GivesHonourThatCanBeSpent) {
  StartOnNet();
  ASSERT_TRUE(IsInScene()) << logged;
  ASSERT_TRUE(IsThere("落霞镇")) << Place();
  // Starting from zero makes the later sums exact: 100 for the win, and 50 after the purchase.
  Server().SetAttr(ACTOR_CROSS_HONOR, 0);
  PressMore("跨服竞技");
  Wait(1);
  Press("CrossMatch#Match1V1", "btnMatch");
  ASSERT_TRUE(IsThere("跨服竞技场")) << Place() << logged;
  ComeBack();
  ASSERT_TRUE(Until([] { return Feature::IsOpenByDef("CrossMatch1V1Opt1"); })) << "the link was lost";
  step = 0.05;
  auto strike = [&] {  // taps the rival; the role then fights by itself
    const Arena::Match* match = Arena::Of(Server());
    // Also true when the match is gone or over, so that the wait doesn't run on in vain. The kills
    // are therefore checked once more after it.
    if (!match || match->state == Arena::Match::End) return true;
    const Arena::Fighter& own = *match->Find(Server().role_id);
    // A rival that the client has no object for at the moment is skipped, and the next call tries
    // again.
    for (const Arena::Fighter& fighter : match->fighters)
      if (const auto* rival = Scene::Instance->GetObj<Character>(fighter.id);
          rival && fighter.camp != own.camp)
        TouchGround(rival->GetLogicPos());
    Wait(1);
    return own.kills > 0;
  };
  ASSERT_TRUE(Until(strike)) << logged;
  ASSERT_GT(Arena::Of(Server())->Find(Server().role_id)->kills, 0);
  Arena::AddPoints(Server(), 100);  // the rival strikes back
  ASSERT_TRUE(Until([] { return Feature::IsOpenByDef("CrossMatch1V1Result"); }));
  Wait(1);
  Feature::CloseViewByDef("CrossMatch1V1Result");
  Press("CrossMatch1V1Opt1", "btnExit");
  ASSERT_TRUE(IsThere("落霞镇")) << Place();
  EXPECT_EQ(Server().attrs[ACTOR_CROSS_HONOR], 100);

  constexpr int kGoods = 577;  // costs 50
  // Compared with the count before, so goods that the role already owns don't matter.
  const int64_t had = Count(Server(), {{"id", kGoods}});
  PressMore("商城");
  PressText("荣誉");
  PressText(ItemData::GetItemName(kGoods));
  Press("Shop#Honour", "btn_OK");
  EXPECT_TRUE(Until([&] { return Count(Server(), {{"id", kGoods}}) > had; }));
  EXPECT_EQ(Server().attrs[ACTOR_CROSS_HONOR], 50);
}

}  // namespace
