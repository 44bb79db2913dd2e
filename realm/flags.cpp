/*
 * Keeps the holders of an activity's flags on the server and mirrors them into each player's world
 * as creatures. OnKill gives a destroyed flag to the killer's guild, and Update hands one to a
 * ranked guild at intervals. Both change only the shared State; a player sees the result when Show
 * compares his FlagCopy with it. Flags are matched by their position in the config rows, so the
 * order of rows must not change during a round.
 */
#include "realm/flags.h"

namespace {
using Copies = std::map<std::pair<const GuildFlags*, size_t>, FlagCopy>;
}  // namespace

void FlagCopy::Show(Player& player, int kind, Tile at, const std::string& new_holder, bool is_own) {
  World& world = player.Get<World>();
  const Creature* flag = world.Find(id);
  // A standing flag with the right holder stays; a destroyed one is replaced even if the holder is
  // the same.
  if (flag && flag->hp > 0 && holder == new_holder) return;
  if (flag) world.Remove(player, id);
  Creature next = MakeMonster(kind, at);
  next.name += "\\" + new_holder;
  next.respawn_time = 0;
  // Keeps Strike from making the flag fight back.
  next.is_passive = true;
  if (is_own) next.guild = int64_t(player.attrs[OBJ_ATTR::ACTOR_GUILD_ID]);
  *this = {world.Add(player, std::move(next)).id, new_holder};
}

// The handlers keep `this`, which is also the key of the state, so the object must outlive them
// and stay where it is.
GuildFlags::GuildFlags(Config config) : config_(std::move(config)) {
  WorldEvents()
      .Killed([this](Player& player, Kill& kill) { OnKill(player, kill); })
      .Renamed([this](Player& player, const NewName& name) {
        for (std::string& holder : Get(player).holders)
          if (name.is_guild) name.Replace(holder);
      });
}

GuildFlags::State& GuildFlags::Get(Server& server) const {
  State& state = server.Get<std::map<const GuildFlags*, State>>()[this];
  const int round = config_.activity.GetRanking(server).round;
  // A new round clears the holders and restarts the interval.
  if (state.round != round)
    state = {.round = round,
             .holders = std::vector<std::string>(config_.rows().Count()),
             .rest = config_.capture_interval};
  return state;
}

std::string GuildFlags::GetHolder(Player& player, size_t flag) const {
  const auto& holders = Get(player).holders;
  return flag <= holders.size() ? holders[flag - 1] : "";
}
int GuildFlags::Count(Player& player, const std::string& guild) const {
  return int(std::ranges::count(Get(player).holders, guild));
}

void GuildFlags::Show(Player& player) const {
  if (player.Get<Spot>().scene_id != config_.scene_id) return;
  size_t index = 0;
  for (const Value& row : config_.rows()) {
    const std::string holder = Get(player).holders[index];
    player.Get<Copies>()[{this, index++}].Show(player, int(row["nMonsterId"].Int()),
                                               {int(row["freshPos"][1].Int()), int(row["freshPos"][2].Int())},
                                               holder, holder == config_.activity.GetGuild(player));
  }
}

void GuildFlags::OnKill(Player& player, const Kill& kill) const {
  if (!config_.activity.Has(player) || kill.at.scene_id != config_.scene_id) return;
  size_t index = 0;
  for (const Value& row : config_.rows()) {
    std::string& holder = Get(player).holders[index++];
    const std::string guild = config_.activity.GetGuild(player);
    // The holder changes only for the matching monster, and points are due only if another guild
    // or nobody held it.
    if (row["nMonsterId"].Int() == kill.monster_id && std::exchange(holder, guild) != guild)
      config_.activity.AddPoints(player, config_.points);
  }
}

void GuildFlags::Update(Server& server, double elapsed) const {
  State& state = Get(server);
  const auto guilds = config_.activity.GetRanking(server).OfGuilds().places;
  // Time also runs while no guild is ranked, so the first one may get a flag at once.
  if ((state.rest -= elapsed) > 0 || guilds.empty()) return;
  state.rest = config_.capture_interval;
  // Flags and guilds take turns separately: with 3 flags and 2 guilds, turn 2 gives the third flag
  // to the first guild, and turn 3 the first flag to the second.
  state.holders[state.turn % state.holders.size()] = guilds[state.turn % guilds.size()].name;
  ++state.turn;
}
