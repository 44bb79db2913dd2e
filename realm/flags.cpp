#include "realm/flags.h"

namespace {
struct Sight {  // a flag in a player's world
  int64_t id = 0;
  std::string holder;
};
using Sights = std::map<std::pair<const GuildFlags*, size_t>, Sight>;
}  // namespace

GuildFlags::GuildFlags(Config config) : config_(std::move(config)) {
  WorldNews(ProtocolIDConst::Activity).Killed([this](Player& player, Kill& kill) { OnKill(player, kill); });
}

GuildFlags::State& GuildFlags::Get(Player& player) const {
  State& state = player.server->Get<std::map<const GuildFlags*, State>>()[this];
  const int round = config_.activity.GetRanking(player).round;
  if (state.round != round)
    state = {
        .round = round, .holders = std::vector<std::string>(config_.rows().Count()), .rest = config_.pause};
  return state;
}

std::string GuildFlags::GetHolder(Player& player, size_t flag) const {
  const auto& holders = Get(player).holders;
  return flag <= holders.size() ? holders[flag - 1] : "";
}
int GuildFlags::Count(Player& player, const std::string& guild) const {
  return int(std::ranges::count(Get(player).holders, guild));
}

// Whoever has taken one, it stands again at once.
void GuildFlags::Show(Player& player) const {
  if (player.Get<Spot>().scene_id != config_.scene_id) return;
  World& world = player.Get<World>();
  size_t index = 0;
  for (const Value& row : config_.rows()) {
    const std::string holder = Get(player).holders[index];
    Sight& sight = player.Get<Sights>()[{this, index++}];
    const Creature* flag = world.Find(sight.id);
    if (flag && flag->hp > 0 && sight.holder == holder) continue;
    if (flag) world.Remove(player, sight.id);
    Creature next = MakeMonster(int(row["nMonsterId"].Int()),
                                {int(row["freshPos"][1].Int()), int(row["freshPos"][2].Int())});
    next.name += "\\" + holder;
    next.back = 0;
    next.only_stands = true;
    if (holder == config_.activity.GetGuild(player))
      next.guild = int64_t(player.attrs[OBJ_ATTR::ACTOR_GUILD_ID]);
    sight = {world.Add(player, std::move(next)).id, holder};
  }
}

void GuildFlags::OnKill(Player& player, const Kill& kill) const {
  if (!config_.activity.Has(player) || kill.at.scene_id != config_.scene_id) return;
  size_t index = 0;
  for (const Value& row : config_.rows()) {
    std::string& holder = Get(player).holders[index++];
    const std::string guild = config_.activity.GetGuild(player);
    if (row["nMonsterId"].Int() == kill.monster_id && std::exchange(holder, guild) != guild)
      config_.activity.AddPoints(player, config_.points);
  }
}

void GuildFlags::GoOn(Player& anyone, double elapsed) const {
  State& state = Get(anyone);
  const auto guilds = config_.activity.GetRanking(anyone).OfGuilds().places;
  if ((state.rest -= elapsed) > 0 || guilds.empty()) return;
  state.rest = config_.pause;
  state.holders[state.turn % state.holders.size()] = guilds[state.turn % guilds.size()].name;
  ++state.turn;
}
