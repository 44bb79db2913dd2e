/*
 * Takes roles to the cross-server scenes and back, and lets NPCs there lead on to other features.
 * Client commands and guides start a move; ChangeServer, called after it, finds out whether the
 * role changed sides, stores the way home in Origin and tells the client to reconnect.
 * `is_changing_server` then stays true until the role enters again. Guides register in one shared
 * list, which AddGuides and Talk search by the NPC's number.
 */
#include "realm/cross.h"

#include "core/require.h"
#include "net/cross_commands.h"
#include "net/messages/system_0.h"
#include "realm/activity.h"
#include "realm/calendar.h"
#include "realm/dungeon.h"
#include "realm/people.h"
#include "realm/talk.h"

namespace {

std::vector<CrossGuide::Config>& Guides() {
  static std::vector<CrossGuide::Config> guides;
  return guides;
}
const CrossGuide::Config* FindGuide(int npc) {
  const auto guide = std::ranges::find(Guides(), npc, &CrossGuide::Config::npc);
  return guide == Guides().end() ? nullptr : &*guide;
}

int GetCity() { return int(Cfg("CLIENT_GAME_GLOBAL_CFG")["crossServerMainCityID"].Int()); }
int GetHall() { return int(Cfg("SupremeTempleConfig")["TempleSceneId"].Int()); }

void TellState(Player& player) { player.Send(CrossCmd::kThere, IsCross(player.Get<Spot>().scene_id)); }

// --- the way there and back ---

struct Origin {
  Spot home = kTown;
  bool is_changing_server = false;
};

void Go(Player& player, int scene_id) {
  // From a cross-server scene the role only has to be alive; from elsewhere CanEnterDungeon must
  // agree too. It is asked silently, so that the player gets just one notice.
  const bool is_away = IsCross(player.Get<Spot>().scene_id);
  if (player.attrs[OBJ_ATTR::CREATURE_HP_L] <= 0 || !(is_away || CanEnterDungeon(player, false)))
    return Notice(player, "现在无法前往");
  Transfer(player, GetEntry(scene_id));
}

void GoHome(Player& player) {
  if (IsCross(player.Get<Spot>().scene_id)) TransferAlive(player, GetHome(player));
}

// --- guides ---

void AddGuides(Player& player) {
  const int here = player.Get<Spot>().scene_id;
  if (here != GetCity() && here != GetHall()) return;
  for (const Value& row :
       Cfg("CLIENT_CROSS_SERVER_CFG")[here == GetCity() ? "main_left_info" : "zz_left_info"]) {
    const int npc = int(row["data"].Int());
    const Tile at{int(row["x"].Int()), int(row["y"].Int())};
    // A row without a registered guide is left out. NPC 3413 gets model 3, as 3413 % 3 is 2.
    if (FindGuide(npc))
      player.Get<World>().Add(player, {.type = EntityType::Npc,
                                       .kind = npc,
                                       .name = row["person"].Str(),
                                       .home = at,
                                       .at = at,
                                       .attrs = {{OBJ_ATTR::ENTITY_MODEL_ID, double(1 + npc % 3)}}});
  }
}

bool Talk(Player& player, const Creature& npc, const std::string& function) {
  constexpr std::string_view kGo = "go";
  const CrossGuide::Config* guide = FindGuide(npc.kind);
  if (!guide) return false;
  // A function that doesn't start with "go" opens the dialog. "go" alone enters with choice 0;
  // "go", one separator character and 3 enter with choice 3.
  if (!function.starts_with(kGo))
    Say(player, npc, guide->dialog, std::string(kGo),
        guide->extras ? guide->extras(player) : std::vector<int64_t>());
  else if (guide->enter)
    guide->enter(player,
                 function.size() > kGo.size() ? int(Value(function.substr(kGo.size() + 1)).Int()) : 0);
  return true;
}

const Answers ways = Answers()
                         .Enter([](Player& player) {
                           player.Get<Origin>().is_changing_server = false;
                           if (IsCross(player.Get<Spot>().scene_id)) TellState(player);
                           player.Send(CrossCmd::kOpen, true, GetCamp(player));
                         })
                         .On(CrossCmd::kGoToCity, [](Player& player) { Go(player, GetCity()); })
                         .On(CrossCmd::kGoToHall, [](Player& player) { Go(player, GetHall()); })
                         .On(CrossCmd::kGoHome, &GoHome);
const WorldEvents arrivals = WorldEvents().Entered(&AddGuides).Talked(&Talk);

}  // namespace

CrossGuide::CrossGuide(Config config) { Guides().push_back(std::move(config)); }

bool IsCross(int scene_id) { return bool(GlobalTable("Config_scenelist")[scene_id]["cross"]); }
double GetCrossStart(Player& player) {
  constexpr int kDaysBeforeCross = 13;
  return player.Get<ServerCalendar>().opened + kDaysBeforeCross * 86400.;
}
int GetCrossDays(Player& player) {
  // The server's day 14 is day 1 here. Day 10 would give -3, which becomes 0.
  return std::max(player.Get<ServerCalendar>().DaysSince(GetCrossStart(player)), 0);
}
Spot GetTown(Player& player) {
  const int here = player.Get<Spot>().scene_id;
  return !IsCross(here) ? kTown : GetEntry(here == GetHall() ? here : GetCity());
}
bool IsChangingServer(Player& player) { return player.Get<Origin>().is_changing_server; }
Spot GetHome(Player& player) { return player.Get<Origin>().home; }
// Role 7 is in camp 1 + 1 = 2. The camp follows from the id alone, so it needs no storage and
// never changes.
int GetCamp(int64_t role_id) { return 1 + int(role_id % 3); }
int GetCamp(Player& player) { return GetCamp(player.role_id); }

std::string GetNames(Player& player, const Person& who) {
  const int camp = IsCross(player.Get<Spot>().scene_id) ? GetCamp(who.id) : 0;
  return who.name + "\\" + who.guild + "\\" + std::to_string(camp);
}

void TellServer(Player& player) {
  SCCrossServerState state;
  state.state = IsCross(player.Get<Spot>().scene_id);
  player.Send(state);
}

bool ChangeServer(Player& player, const Spot& from) {
  const int here = player.Get<Spot>().scene_id;
  // The role already stands in the new scene, while `from` is the old one. Moves within one side
  // change nothing.
  if (IsCross(from.scene_id) == IsCross(here)) return false;
  // Only the way in sets the home. A role that came out of a dungeon will return to the town, not
  // into that dungeon.
  if (IsCross(here))
    player.Get<Origin>().home = from.fuben_id ? kTown : TimedActivity::GetWayBack(player, from);
  TellServer(player);
  TellState(player);
  SCTransmitBegin begin;
  begin.port = player.server->Get<GamePort>().port;
  begin.ip_str = "127.0.0.1";
  if (begin.port) player.Send(begin);
  // Without a port the client isn't sent away, so the flag must stay false: it would hold the role
  // back until its next Enter.
  return player.Get<Origin>().is_changing_server = begin.port;
}
