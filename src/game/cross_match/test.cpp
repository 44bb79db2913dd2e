// Tests for all arenas: panels that show only inside, and payments that happen once.
#include <random>

#include "boot/modules.h"
#include "game/cross_match/fight/arena_fight.h"
#include "game/cross_match/five/commands.h"
#include "game/cross_match/knockout/commands.h"
#include "game/cross_match/one/commands.h"
#include "game/cross_match/race/race_cc.h"
#include "game/cross_match/team/commands.h"
#include "game/cross_match/team/squads.h"
#include "game/cross_match/team/types.h"
#include "game/cross_server/api.h"
#include "game/cross_top/commands.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"
#include "net/cross_commands.h"
#include "realm/arena.h"
#include "realm/calendar.h"
#include "realm/dungeon.h"
#include "realm/fights.h"
#include "tests/game.h"
#include "tests/second_client.h"
#include "tests/told_arena.h"

namespace {

using enum OBJ_ATTR::Key;

constexpr int kSys = ProtocolIDConst::CrossServer;

// Every name is followed by a space and they keep the order of the argument, so the strings in
// Expect need the same order and the trailing space.
std::string ListOpen(std::initializer_list<const char*> windows) {
  std::string open;
  for (const char* window : windows)
    if (Feature::IsOpenByDef(window)) open += std::string(window) + " ";
  return open;
}

// --- at the local server ---

struct Arenas : testing::Test {
  // The order of these members matters: the player comes from the game, and the id and the second
  // client come from the player.
  Game g{AllModules().game};
  Player& player = g.UseRealm();
  const int64_t id = player.role_id;
  SecondClient other{player.server, "故人"};  // stays in town, and keeps the server running
  int hour = 0;

  // The player leads a team in both arenas from the start, so a test that wants to found one has
  // to dismiss it first.
  Arenas() {
    Turn(0);
    for (const auto& arena : {ArenaTeamCmd::kThree, ArenaTeamCmd::kFive}) Ask(arena.found);
  }
  template <class... F, class... A>
  void Ask(const FromClient<F...>& cmd, const A&... fields) {
    ::Ask(player, cmd, fields...);
  }
  // Sets the clock to this many minutes after the start of the next knock-out, on a Friday.
  void Turn(int minute) {
    // Each call moves on by two hours, so no two calls in a row share a slot. As the second call,
    // Turn(36) gives 4:36:01; the extra second puts the clock past the boundary. The weekday is
    // set on the first call, which lands on hour 2, and when the hours wrap to 0.
    constexpr int kFriday = 5, kEvery = 2;
    auto& calendar = player.Get<ServerCalendar>();
    hour += kEvery;
    if (hour >= 24) hour = 0;
    if (!hour || hour == kEvery) calendar.SetWeekday(kFriday);
    calendar.ahead += calendar.Today() + hour * 3600 + minute * 60 + 1 - calendar.Now();
    // The client's clock has to follow the server's, as both count down to the same times.
    g.Time(calendar.Now());
    g.Advance(0.5);
  }
  // The server keeps running for the others.
  void LoseLink(double seconds) {
    player.Leave();
    // Only updates of the other player move the server on while this one is away, about 20 of them
    // for 2 seconds. The same role then logs in again and has to find its place.
    for (; seconds > 0; seconds -= 0.1) other.player.Update(0.1);
    player.Recv(MsgType(ProtocolIDConst::Login, 1), Body(Str("guest"), Int(1)).Bytes());
    CSLoginRoleReq enter;
    enter.role_id = id;
    player.Recv(enter.msg_type, enter.Encode().Bytes());
  }

  // --- shown and expected panels ---

  struct Seen {
    std::string panels;
    // The defaults describe a role outside all arenas, so Seen() stands for that state, and Expect
    // lists only what differs.
    bool has_main_ui = true, has_role = true, watches = false;
    bool operator==(const Seen&) const = default;
    // Lets a failed comparison print both sides, naming just what departs from the defaults.
    friend std::ostream& operator<<(std::ostream& out, const Seen& seen) {
      return out << seen.panels << (seen.has_main_ui ? "" : "no main interface ")
                 << (seen.has_role ? "" : "no role ") << (seen.watches ? "watches" : "");
    }
  };
  static Seen See() {
    return {ListOpen({"CrossMatch1V1Opt1", "CrossMatch1V1Opt2", "Cross3V3RaceOpt1", "Cross3V3RaceOpt2",
                      "Cross5V5Opt1", "Cross5V5Opt2", "CrossMatch3V3PROpt", "CrossTopOpt"}),
            Node(ViewKey("MainUi")->view_obj->GetRealRootNode()).IsVisible(),
            Scene::Instance->GetMainRole()->GetModel()->IsVisible(), Scene::Instance->GetIsWatching()};
  }
  // Works out the client's view from the server's state alone, so that See can be compared with
  // it. The scene decides first. In the scene of three against three the match decides too:
  // without one the main interface and the role are hidden, with one a camp below 0 marks a
  // watcher. Find must know the player, watching or not.
  Seen Expect() {
    const int here = player.Get<Spot>().scene_id;
    const Arena::Match* match = Arena::Of(player);
    if (here == Cfg("TopHuaShanCfg")["nSceneId"].Int()) return {"CrossTopOpt "};
    if (here == Cfg("Cross1V1BattleCfg")["nSceneId"].Int()) return {"CrossMatch1V1Opt1 CrossMatch1V1Opt2 "};
    if (here == Cfg("Cross5V5BattleCfg")["nSceneId"].Int()) return {"Cross5V5Opt1 Cross5V5Opt2 "};
    if (here != Cfg("Cross3V3BattleCfg")["nSceneId"].Int()) return {""};
    if (!match) return {"CrossMatch3V3PROpt ", false, false};
    return {.panels = "Cross3V3RaceOpt1 Cross3V3RaceOpt2 ", .watches = match->Find(id)->camp < 0};
  }
  // Waits a moment, as a change may take time to show.
  void Check() {
    // Polls for up to 3 seconds and stops once client and server agree. The assertions after the
    // loop repeat the comparison, so that a lasting difference is reported with both values.
    for (int i = 0; i < 10; ++i) {
      g.Advance(0.3);
      if (SceneApi::GetSceneId() == player.Get<Spot>().scene_id && See() == Expect()) break;
    }
    // A failed ASSERT leaves only this function, so callers that must stop have to ask HasFailure.
    ASSERT_EQ(SceneApi::GetSceneId(), player.Get<Spot>().scene_id);
    ASSERT_EQ(See(), Expect());
    const Arena::Match* match = Arena::Of(player);
    if (!match) {
      // Some scenes have panels but no match, and there the checks end. Outside all arenas, the
      // peace mode, the neutral camp and the closed result windows must be back.
      if (Expect() != Seen()) return;
      EXPECT_EQ(int(player.attrs[ACTOR_PK_MODE]), GameEnum::ATTACK_MODE_PEACE);
      EXPECT_EQ(player.attrs[ACTOR_CAMP], 0);
      EXPECT_EQ(ListOpen({"CrossMatch1V1Result", "Cross3V3Result", "Cross5V5WinView", "Cross5V5FailView",
                          "Cross3V3PRWinView", "Cross3V3PRFailView"}),
                "");
      return;
    }
    EXPECT_EQ(SceneApi::GetSceneType(), SceneType::Activity) << "a scroll would lead it out by itself";
    const std::string panels = See().panels;
    // Cuts out the last name. In "Cross5V5Opt1 Cross5V5Opt2 " of 26 characters, the search starts
    // at 24, before the final space, and finds the one at 12, so the name starts at 13 and has 12
    // characters. With a single name the search fails, and npos + 1 wraps to 0.
    const size_t last = panels.rfind(' ', panels.size() - 2) + 1;
    const ArenaFight& fight = *ArenaFight::OfView(panels.substr(last, panels.size() - 1 - last));
    // Compares plain numbers, so both enums have to list their states with the same values.
    EXPECT_EQ(int(fight.GetState()), int(match->state));
    if (match->state == Arena::Match::End) return;  // the client then counts on its own
    EXPECT_NEAR(fight.GetLeft(), match->left, 1.6);
  }
};

TEST_F(Arenas, ShowTheirPanelsOnlyInside) {
  // The fixed seed gives the same run each time, so a failure can be repeated.
  std::mt19937 random{3};
  // Each act may come in any state, also where the server refuses it. None of them states a
  // result: Check compares both sides after every act.
  const std::pair<const char*, std::function<void()>> acts[] = {
      {"duel", [&] { Ask(DuelCmd::kWait), g.Advance(6); }},
      {"knock-out", [&] { Turn(0), Ask(KnockoutCmd::kEnter); }},
      {"watch", [&] { Turn(36), Ask(KnockoutCmd::kWatch, 2); }},
      {"challenge", [&] { Ask(RaceCmd::kChallenge, 1); }},
      {"battle", [&] { Turn(1), Ask(BattleCmd::kMatch), g.Advance(6), Ask(BattleCmd::kEnter); }},
      {"summit", [&] { Turn(2), Ask(CrossTopCmd::kEnter); }},
      {"out", [&] { Ask(CrossCmd::kGoHome); }},
      {"home", [&] { Transfer(player, kTown); }},
      {"close", [&] { ViewManager::Instance->CloseAllView(); }},
      {"fall",
       [&] {
         // Only a fighter or watcher in a match can fall here, and the 4 seconds leave time for
         // what follows.
         if (Arena::Of(player)) player.SetAttr(CREATURE_HP_L, 0), g.Advance(4);
       }},
      {"short cut", [&] { LoseLink(2); }},
      {"long cut", [&] { LoseLink(200); }},
      {"wait", [&] { g.Advance(double(random() % 15)); }}};
  std::set<std::string> seen;
  std::string done;
  for (int i = 0; i < 120; ++i) {
    const auto& [name, act] = acts[random() % std::size(acts)];
    done += std::string(name) + ", ";
    act();
    Check();
    if (HasFailure()) FAIL() << done;
    seen.insert(See().panels);
  }
  // Expect knows six different panel strings, counting the empty one, so this proves that the
  // random walk reached each kind of place.
  EXPECT_EQ(seen.size(), 6u) << "it was everywhere";
}

// --- payments and awards ---

// Diamonds and honour change once, even if a request is sent twice, or it or its answer gets lost.
struct ArenaDeals : Arenas {
  // The round passed to both functions is the number of the Way, 0 to 2. A deal that works once
  // per row uses it to pick a fresh row.
  struct Deal {
    const char* what;
    std::function<void(int round)> press;      // up to the touch that sends the request
    std::function<int64_t(int round)> change;  // of diamonds and honour
    bool is_sold_again = false;                // a repeated request is a new deal
  };
  // The order counts: the values index kWays and the lists of rows.
  enum Way { Twice, LostRequest, LostAnswer };

  int64_t GetWealth() const {
    int64_t sum = 0;
    for (int key : {ACTOR_DIAMOND, ACTOR_BIND_DIAMOND, ACTOR_CROSS_HONOR}) sum += int64_t(player.attrs[key]);
    return sum;
  }
  // Gives each deal the same start: in town, checked, and without an open window.
  void GoHome() {
    if (player.Get<Spot>().scene_id != kTown.scene_id) Transfer(player, kTown);
    Check();
    ViewManager::Instance->CloseAllView();
    g.Advance(0.5);
  }
  // Makes the awards of the day ready to claim.
  void WinABattle() {
    Turn(1);
    Ask(BattleCmd::kMatch), g.Advance(6), Ask(BattleCmd::kEnter);
    // Waits for the fight itself, as hits before it would not count towards the kills needed.
    g.Pass(30, [&] { return Arena::Of(player) && Arena::Of(player)->state == Arena::Match::Fight; });
    ASSERT_TRUE(Arena::Of(player));
    const Arena::Match& match = *Arena::Of(player);
    g.Pass(60, [&] {
      // Loops over a copy, since a strike may change the list of fighters.
      for (const Arena::Fighter& fighter : std::vector(match.fighters))
        if (fighter.camp != match.Find(id)->camp) StrikePlayer(player, fighter.id, 1e7, 100);
      return match.Find(id)->kills >= 5;
    });
    Arena::AddPoints(player, 1000);
    g.Pass(130, [&] { return match.state == Arena::Match::End; });
    GoHome();
  }

  // Presses the button, takes the requests it produced and lets them arrive, get lost or go
  // unanswered. Then wealth must have changed by exactly the expected amount. Unless the deal can
  // be bought again, the same bytes are finally sent once more and must change nothing.
  void Play(const Deal& deal, Way way) {
    constexpr const char* kWays[] = {"twice", "the request is lost", "the answer is lost"};
    SCOPED_TRACE(deal.what + std::string(", ") + kWays[way]);
    GoHome();
    deal.press(way);
    auto& sent = g.net.sent;
    std::vector<std::pair<int, std::string>> requests;
    auto take = [&] {
      // Copies everything sent since Touch noted `before`, because `sent` is cut below and the
      // copies are needed for the repeat.
      requests.assign(sent.begin() + std::ptrdiff_t(before), sent.end());
      ASSERT_FALSE(requests.empty());
    };
    take();
    int64_t had = wealth;
    if (way == LostRequest) {
      // Dropping the messages before any time passes keeps them from the server. After the new
      // login wealth must be untouched, and the player presses again.
      sent.resize(before);
      LoseLink(2);
      g.Advance(4);
      EXPECT_EQ(GetWealth(), had);
      GoHome();
      deal.press(way);
      take();
      had = wealth;  // includes the prizes of the last bracket
    } else if (way == LostAnswer) {
      sent.resize(before);
      // The server gets the requests while the client's receiver is an empty function, so the deal
      // is done but the client never hears of it. The receiver must be back before the new login,
      // or its answers would be lost too.
      const auto hears = std::exchange(g.net.on_recv, [](int, uint32_t, std::string_view) {});
      for (const auto& [type, body] : requests) player.Recv(type, body);
      g.net.on_recv = hears;
      LoseLink(2);
    }
    g.Advance(1);
    Check();
    const int64_t change = deal.change(way);
    EXPECT_EQ(GetWealth() - had, change);
    if (deal.is_sold_again) return;
    for (const auto& [type, body] : requests) player.Recv(type, body);
    g.Advance(1);
    EXPECT_EQ(GetWealth() - had, change) << "again";
  }
  // The touch that sends the request.
  void Touch(const std::function<void()>& touch) {
    // The wait lets earlier traffic go out, so that `before` and `wealth` describe the moment just
    // ahead of the touch. The touch must not advance the game, or the requests could no longer be
    // held back.
    g.Advance(0.5);
    before = g.net.sent.size();
    wealth = GetWealth();
    touch();
  }
  void Accept() {
    Touch([&] { g.Dialog().Ok(); });
  }
  size_t before = 0;
  int64_t wealth = 0;
};

TEST_F(ArenaDeals, HappenOnceDespiteLostMessages) {
  WinABattle();
  // WinABattle can stop at a failed ASSERT, and without its awards the deals below would fail for
  // the wrong reason.
  if (HasFailure()) return;
  auto costs = [](const char* table, const char* price) {
    return [=](int) { return -Cfg(table)[price].Int(); };
  };
  auto founds = [&](const char* page, FromClient<> dismiss) {
    // Copies the arguments, because the function is stored in a deal and runs long after this call
    // has returned. The old team is dismissed in each round, which leaves room for a new one.
    return [=, this](int) {
      Ask(dismiss);
      g.Open(std::string(page) + "#Team#AllTeam");
      g.Press("btnCreate");
      Accept();
    };
  };
  // An award can be claimed once, so every round takes another row. The same rows have to be given
  // to `gains`.
  auto claims = [&](const char* window, const char* button, std::vector<int> rows) {
    return [=, this](int round) {
      g.Open(window);
      Touch([&] { g.Click(g.Row("phList", rows[size_t(round)])[button]); });
    };
  };
  auto gains = [this](const char* table, std::vector<int> rows) {
    return [=, this](int round) {
      // Reads the expected award from the table as the server's number of merges selects it, so
      // the test survives new amounts.
      const Value list = Cfg("Cross5V5BattleCfg")[table][rows[size_t(round)]]["awardList"];
      return GetMergeAwards(list, player.Get<ServerCalendar>().merges)[1]["count"].Int();
    };
  };
  // Three stages of three ranks with three stars make 27, and FiveLevel::Of(27) is stage 3, rank
  // 3, 3 stars. Stages 1 to 3 are thus reached, one for each round.
  constexpr int kGold = 27;  // the end of the third stage
  ArenaSquad::Find(player, id, 5)->level = kGold;
  const Deal deals[] = {
      {"a challenge",
       [&](int) {
         g.Open("CrossMatch3V3#PointRace");
         g.Press("btnAdd");
         Accept();
       },
       costs("Cross3V3BattleCfg", "needZs"), true},
      {"the prize of a race", [&](int) { Touch([] { CrossMatch3V3CC::Instance->SendChallenge(1); }); },
       [&](int) {
         GoHome();  // the prize is given there
         return CrossMatch3V3CC::Instance->challengeResult.isWin ? 100 : 30;
       },
       true},
      {"a seat",
       [&](int) {
         Turn(0);  // a new bracket, then its semi-final
         Turn(36);
         g.Open("CrossMatch3V3#Match3V3");
         g.Advance(0.5);
         g.Press(g.Row("phRight", 1)["btnCheck"]);
         Accept();
       },
       costs("Cross3V3BattleCfg", "watchNeedZs")},
      {"the award of a stage", claims("Cross5V5AwardStage", "btnDo", {1, 2, 3}),
       gains("duanAwards", {1, 2, 3})},
      {"the award of a day", claims("Cross5V5AwardDay", "phItem", {1, 3, 4}), gains("tagetLists", {1, 3, 4})},
      {"a team of three", founds("CrossMatch3V3", ArenaTeamCmd::kThree.dismiss),
       costs("Cross3V3BattleCfg", "createNeedZs")},
      {"a team of five", founds("Cross5V5", ArenaTeamCmd::kFive.dismiss),
       costs("Cross5V5BattleCfg", "needZs")}};
  // One player goes through all deals in turn, so wealth is compared with its value just before
  // each touch, not with a fixed sum.
  for (const Deal& deal : deals)
    for (Way way : {Twice, LostRequest, LostAnswer}) Play(deal, way);
}

// --- any messages in any order ---

struct ArenaNews : ToldArena {
  ArenaNews() : ToldArena({"CrossMatchCtrl", "Cross5V5Ctrl", "ActivityCtrl"}) {}
};

// Random messages, scenes and closed windows, compared with a simple model.
TEST_F(ArenaNews, ShowOnlyInTheirOwnArena) {
  // The strings and messages are fixed for each arena; `fights` is the model's only changing
  // state.
  struct Kind {
    std::string table, side, strip, result;
    std::vector<std::pair<int, Body>> begins;
    std::pair<int, Body> ends;
    bool waits_there = false;  // its panels show before the fight
    bool fights = false;
    int GetScene() const { return int(Cfg(table)["nSceneId"].Int()); }
  };
  Kind kinds[] = {{"Cross1V1BattleCfg",
                   "CrossMatch1V1Opt1",
                   "CrossMatch1V1Opt2",
                   "CrossMatch1V1Result",
                   {{23, Body(UChar(60))}, {24, Body(UChar(60))}},
                   {26, Body(UChar(1), UChar(0))}},
                  {"Cross3V3BattleCfg",
                   "Cross3V3RaceOpt1",
                   "Cross3V3RaceOpt2",
                   "Cross3V3Result",
                   {{40, Body(UChar(60))}, {41, Body(UChar(60))}},
                   {42, Body(UChar(2), Int(1), Int(2), UChar(0))}},
                  {"Cross5V5BattleCfg",
                   "Cross5V5Opt1",
                   "Cross5V5Opt2",
                   "Cross5V5WinView",
                   {{109, Body(Int(60))}, {110, Body(Int(60))}},
                   {112, Body(UChar(1), Str("甲"), UChar(3))},
                   true}};
  std::mt19937 random{7};
  std::string done;
  for (int i = 0; i < 600; ++i) {
    Kind& kind = kinds[random() % 3];
    // Steps 0 and 1 begin a fight, 2 ends it, 3 enters its scene, 4 goes to scene 1 or 2 and 5
    // closes all windows. In `done`, "13" means that the second arena's scene was entered.
    const int step = int(random() % 6);
    done += std::to_string(&kind - kinds) + std::to_string(step) + " ";
    const int before = scene_id;
    switch (step) {
      case 0:
      case 1: g.Recv(kSys, kind.begins[size_t(step)].first, kind.begins[size_t(step)].second); break;
      case 2: g.Recv(kSys, kind.ends.first, kind.ends.second); break;
      case 3: Enter(kind.GetScene()); break;
      case 4: Enter(1 + int(random() % 2)); break;
      default: ViewManager::Instance->CloseAllView();
    }
    // A message counts even when the role is elsewhere: the panels stay hidden then, but must show
    // as soon as it enters. The end of a fight counts as well, so it doesn't hide them.
    if (step < 3) kind.fights = true;
    // Only leaving forgets the fight. Entering the same scene again keeps it, because `before`
    // then equals the new scene.
    for (Kind& left : kinds)
      if (before != scene_id && before == left.GetScene()) left.fights = false;
    g.Advance(1);
    for (const Kind& each : kinds) {
      const bool is_there = scene_id == each.GetScene(),
                 shows = is_there && (each.fights || each.waits_there);
      ASSERT_EQ(Feature::IsOpenByDef(each.side) && Feature::IsOpenByDef(each.strip), shows)
          << each.table << " " << done;
      // Checked in one direction only: a result must not be open elsewhere, but inside its own
      // arena it may be open or closed.
      ASSERT_TRUE(is_there || !Feature::IsOpenByDef(each.result)) << each.table << " " << done;
    }
  }
}

}  // namespace
