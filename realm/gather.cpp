/*
 * Lets roles gather things over time, both things of their own and things shared by all on the
 * same ground. BeginGathering notes the target and the tile, and Gather counts down at each update
 * until it calls Take and reports the deed. Shared things live in the server's Commons, while each
 * player's World holds what that player sees, so adding or removing one must be repeated for
 * everyone on the ground.
 */
#include "realm/gather.h"

#include "core/scene_table.h"
#include "net/messages/system_5.h"
#include "realm/people.h"

using enum OBJ_ATTR::Key;

namespace {

struct Gathering {  // what a role gathers now
  int64_t id = 0;
  Tile from;
  double left = 0;  // seconds
  int dir = 0;
};

// A scene and the match there, 0: none. The players on it share their gather objects.
using Ground = std::pair<int, int>;
Ground GroundOf(Player& player) { return {player.Get<Spot>().scene_id, player.Get<Spot>().match}; }
struct Common {
  Creature thing;
  double away = 0;  // seconds until it respawns
};
struct Commons {
  std::map<Ground, std::list<Common>> of_ground;
};

// The list is built from the scene's rows when a ground is first asked for. Things marked in_match
// are left out on a ground whose match is 0.
std::list<Common>& CommonsOf(Player& player, const Ground& ground) {
  auto& all = player.server->Get<Commons>().of_ground;
  const auto [found, is_new] = all.try_emplace(ground);
  if (is_new)
    for (const Value& row : ReadScene(ground.first)["gathers"]) {
      if (!row["for_all"] || (row["in_match"] && !ground.second)) continue;
      const Tile at{int(row["x"].Int()), int(row["y"].Int())};
      Common& common = found->second.emplace_back(MakeThing(int(row["id"].Int()), at, row["seconds"].Num(3)));
      common.thing.id = NewId(player, common.thing.type);
    }
  return found->second;
}

std::vector<Player*> AllIn(Server& server, const Ground& ground) {
  std::vector<Player*> all = People::InGame(server);
  std::erase_if(all, [&](Player* who) { return GroundOf(*who) != ground; });
  return all;
}

void TellTime(Player& player, double seconds) {
  SCCollectingPer told;
  told.dir = player.Get<Gathering>().dir;
  told.time = int(seconds * 1000);
  player.Send(told);
}

void EndGathering(Player& player) {
  // Only the id is cleared: TellTime still needs dir for its message, where time 0 ends the
  // gathering.
  player.Get<Gathering>().id = 0;
  TellTime(player, 0);
}

void BeginGathering(Player& player, CSCollectingReq& request) {
  constexpr int kReach = 2;
  const Creature* thing = player.Get<World>().Find(request.target_id);
  const Tile at = player.Get<Spot>().at;
  // A refused request gets no answer and leaves a gathering in progress as it is.
  if (!thing || !thing->gathers || player.attrs[CREATURE_HP_L] <= 0 || Distance(thing->at, at) > kReach)
    return;
  player.Get<Gathering>() = {thing->id, at, thing->gathers, request.dir};
  TellTime(player, thing->gathers);
}

void Take(Player& player, const Creature& thing) {
  const Ground ground = GroundOf(player);
  auto& commons = CommonsOf(player, ground);
  const auto common = std::ranges::find(commons, thing.id, [](const Common& each) { return each.thing.id; });
  // Not among the shared things, so it belongs to this player's World alone, which also handles
  // its respawn.
  if (common == commons.end()) {
    player.Get<World>().Remove(player, thing.id);
    return player.Get<World>().ScheduleRespawn(player, thing);
  }
  // Others who were gathering the same thing no longer find it in their World, and their next
  // Gather ends without a gain.
  for (Player* who : AllIn(player, ground)) who->Get<World>().Remove(*who, thing.id);
  if (thing.respawn_time > 0)
    common->away = thing.respawn_time;
  else
    commons.erase(common);
}

void Gather(Player& player, double elapsed) {
  Gathering& now = player.Get<Gathering>();
  if (!now.id) return;
  const Creature* found = player.Get<World>().Find(now.id);
  if (!found || player.attrs[CREATURE_HP_L] <= 0 || !(player.Get<Spot>().at == now.from))
    return EndGathering(player);
  // With 3 seconds and updates of 1 second, left goes to 2, 1 and 0, and the third update
  // completes it.
  if ((now.left -= elapsed) > 0) return;
  // A copy is needed, because Take removes the thing from the World that the pointer leads into.
  const Creature thing = *found;
  EndGathering(player);
  Take(player, thing);
  WorldEvents::TellGathered(player, thing);
  WorldEvents::TellDid(player, "gather", thing.kind);
}

void RespawnCommons(Server& server, double elapsed) {
  auto& all = server.Get<Commons>().of_ground;
  // Grounds of matches are dropped when empty, and built afresh if entered again. Those without a
  // match stay, so their respawn times run on.
  std::erase_if(all,
                [&](const auto& entry) { return entry.first.second && AllIn(server, entry.first).empty(); });
  for (auto& [ground, commons] : all)
    for (Common& common : commons)
      if (common.away > 0 && (common.away -= elapsed) <= 0)
        for (Player* who : AllIn(server, ground)) who->Get<World>().Add(*who, common.thing);
}

void ShowCommons(Player& player) {
  // Things still away are skipped; RespawnCommons adds them for everyone present when their time
  // is up.
  for (const Common& common : CommonsOf(player, GroundOf(player)))
    if (common.away <= 0) player.Get<World>().Add(player, common.thing);
}

const Answers gatherings = Answers().On(&BeginGathering).Update(&Gather).UpdateAll(&RespawnCommons);
const WorldEvents entering = WorldEvents().Entered(&ShowCommons);

}  // namespace

Creature MakeThing(int kind, Tile at, double seconds) {
  Creature thing = MakeMonster(kind, at);
  thing.type = EntityType::GatherMonster;
  // BeginGathering refuses things with 0 here, so this also marks what can be gathered.
  thing.gathers = seconds;
  return thing;
}
