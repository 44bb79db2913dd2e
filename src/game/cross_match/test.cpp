// What holds in every arena, however the player comes, fights and goes.
#include <random>

#include "boot/modules.h"
#include "game/cross_match/fight/arena_fight.h"
#include "game/cross_match/race/race_cc.h"
#include "game/cross_server/api.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"
#include "realm/arena.h"
#include "realm/calendar.h"
#include "realm/dungeon.h"
#include "tests/game.h"
#include "tests/second_client.h"
#include "tests/told_arena.h"

namespace {

using enum OBJ_ATTR::Key;

constexpr int kSys = ProtocolIDConst::CrossServer;

std::string ListOpen(std::initializer_list<const char*> windows) {
  std::string open;
  for (const char* window : windows)
    if (Feature::IsOpenByDef(window)) open += std::string(window) + " ";
  return open;
}

// --- at the local server ---

struct Arenas : testing::Test {
  Game g{AllModules().game};
  Player& player = g.UseRealm();
  const int64_t id = player.role_id;
  SecondClient other{player.server, "故人"};  // stays at home, and keeps the server going
  int hour = 0;

  Arenas() {
    Turn(0);
    for (int found_team : {17, 65}) Ask(found_team);
  }
  template <class... F>
  void Ask(int cmd, const F&... fields) {
    player.Recv(MsgType(kSys, cmd), Body(fields...).Bytes());
  }
  // So many minutes after the next knock-out has begun, on a Friday.
  void Turn(int minute) {
    constexpr int kFriday = 5, kEvery = 2;
    auto& calendar = player.Get<ServerCalendar>();
    hour += kEvery;
    if (hour >= 24) hour = 0;
    if (!hour || hour == kEvery) calendar.SetWeekday(kFriday);
    calendar.ahead += calendar.Today() + hour * 3600 + minute * 60 + 1 - calendar.Now();
    g.Time(calendar.Now());
    g.Advance(0.5);
  }
  // The others go on meanwhile.
  void LoseLink(double seconds) {
    player.Leave();
    for (; seconds > 0; seconds -= 0.1) other.player.Live(0.1);
    player.Recv(MsgType(ProtocolIDConst::Login, 1), Body(Str("guest"), Int(1)).Bytes());
    CSLoginRoleReq enter;
    enter.role_id = id;
    player.Recv(enter.msg_type, enter.Encode().Bytes());
  }

  // --- what the player sees, and what there should be ---

  struct Seen {
    std::string panels;
    bool has_main_ui = true, has_role = true, watches = false;
    bool operator==(const Seen&) const = default;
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
  // What has just changed may take a moment.
  void Check() {
    for (int i = 0; i < 10; ++i) {
      g.Advance(0.3);
      if (SceneApi::GetSceneId() == player.Get<Spot>().scene_id && See() == Expect()) break;
    }
    ASSERT_EQ(SceneApi::GetSceneId(), player.Get<Spot>().scene_id);
    ASSERT_EQ(See(), Expect());
    const Arena::Match* match = Arena::Of(player);
    if (!match) {
      if (Expect() != Seen()) return;
      EXPECT_EQ(int(player.attrs[ACTOR_PK_MODE]), GameEnum::ATTACK_MODE_PEACE);
      EXPECT_EQ(player.attrs[ACTOR_CAMP], 0);
      EXPECT_EQ(ListOpen({"CrossMatch1V1Result", "Cross3V3Result", "Cross5V5WinView", "Cross5V5FailView",
                          "Cross3V3PRWinView", "Cross3V3PRFailView"}),
                "");
      return;
    }
    const std::string panels = See().panels;
    const size_t last = panels.rfind(' ', panels.size() - 2) + 1;
    const ArenaFight& fight = *ArenaFight::OfView(panels.substr(last, panels.size() - 1 - last));
    EXPECT_EQ(int(fight.GetState()), int(match->state));
    if (match->state == Arena::Match::End) return;  // then the client counts by itself
    EXPECT_NEAR(fight.GetLeft(), match->left, 1.6);
  }
};

TEST_F(Arenas, ShowTheirPanelsThereAloneWhateverHappens) {
  std::mt19937 random{3};
  const std::pair<const char*, std::function<void()>> acts[] = {
      {"duel", [&] { Ask(12), g.Advance(6); }},
      {"knock-out", [&] { Turn(0), Ask(30); }},
      {"watch", [&] { Turn(36), Ask(39, UChar(2)); }},
      {"challenge", [&] { Ask(27, UShort(1)); }},
      {"battle", [&] { Turn(1), Ask(75), g.Advance(6), Ask(76); }},
      {"summit", [&] { Turn(2), Ask(79); }},
      {"out", [&] { Ask(2); }},
      {"home", [&] { Transfer(player, kTown); }},
      {"close", [&] { ViewManager::Instance->CloseAllView(); }},
      {"fall",
       [&] {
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
  EXPECT_EQ(seen.size(), 6u) << "it was everywhere";
}

// --- against a server that says anything in any order ---

struct ArenaNews : ToldArena {
  ArenaNews() : ToldArena({"CrossMatchCtrl", "Cross5V5Ctrl", "ActivityCtrl"}) {}
};

// Messages, scenes and closed windows, against a plain model of where the role is and what it has been told.
TEST_F(ArenaNews, ShowInTheirOwnArenaAlone) {
  struct Kind {
    std::string table, side, strip, result;
    std::vector<std::pair<int, Body>> begins;
    std::pair<int, Body> ends;
    bool waits_there = false;  // its panels show before it has begun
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
    if (step < 3) kind.fights = true;
    for (Kind& left : kinds)
      if (before != scene_id && before == left.GetScene()) left.fights = false;
    g.Advance(1);
    for (const Kind& each : kinds) {
      const bool is_there = scene_id == each.GetScene(),
                 shows = is_there && (each.fights || each.waits_there);
      ASSERT_EQ(Feature::IsOpenByDef(each.side) && Feature::IsOpenByDef(each.strip), shows)
          << each.table << " " << done;
      ASSERT_TRUE(is_there || !Feature::IsOpenByDef(each.result)) << each.table << " " << done;
    }
  }
}

}  // namespace
