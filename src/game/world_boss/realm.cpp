// The world boss at the local server. Each player sees his own boss, but all of them share their HP. The townsfolk fight, too.
#include "core/require.h"
#include "game/world_boss/commands.h"
#include "game/world_boss/types.h"
#include "realm/activity.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/people.h"
#include "realm/skills.h"

using enum OBJ_ATTR::Key;
using namespace WorldBossCmd;

namespace {

Value BossCfg() { return Cfg("WorldBossCfg"); }

// A type of its own, because a player's state is looked up by type.
struct Demon : SharedFoe {};
// The round to which the count belongs is stored with it, so that an old count can be recognised.
struct Inspired {
  int round = 0, times = 0;
};
struct LastBlow {  // of the server
  std::string name;
};

// Declared ahead, since the functions below use it while its definition needs their addresses.
extern const TimedActivity world_boss;

// The shared HP aren't stored but derived from the ranking: with 1000 HP in the config and 300 and
// 200 points scored, 500 are left. Callers treat 0 and less as fallen.
double GetLife(Player& player) { return BossCfg()["hp"].Num() - world_boss.GetRanking(player).GetSum(); }

// Bonuses last until the end of the round, also for a player who leaves and comes back.
int& GetInspired(Player& player) {
  Inspired& inspired = player.Get<Inspired>();
  const int round = world_boss.GetRanking(player).round;
  // The exchange stores the current round and yields the old one. If they differ, the count is
  // from an earlier round and starts again at 0. The reference returned lets Buy raise the stored
  // count.
  if (std::exchange(inspired.round, round) != round) inspired.times = 0;
  return inspired.times;
}
// Sets the whole percentage anew instead of adding to it, so it can be called repeatedly: with a
// rate of 10 and 3 bonuses it gives 30 each time.
void Inspire(Player& player) {
  const double percent = BossCfg()["gwAddRate"].Num() * GetInspired(player);
  player.Get<Passives>().of_line["WorldBoss"] = {{.percent = percent}};
}
void Buy(Player& player) {
  // Pay stands last because it takes the money. A player who is outside the activity or has all
  // the bonuses is turned away before that.
  if (!world_boss.Has(player) || GetInspired(player) >= BossCfg()["maxTimes"].Int() ||
      !Pay(player, {{"type", tagAwardType::qatBindZS}, {"count", BossCfg()["needZs"]}}))
    return;
  // The count goes up first, as both the passive and the info message are made from it.
  ++GetInspired(player);
  Inspire(player);
  world_boss.TellInfo(player);
}

void Meet(Player& player) {
  constexpr int kAhead = 6;  // tiles from the entrance; the role may revive elsewhere
  // Done before the return below, so that a player who comes back regains his bonuses, which were
  // taken off when he left.
  Inspire(player);
  const double life = GetLife(player);
  if (!world_boss.Has(player) || life <= 0) return;
  Tile at = GetEntry(player.Get<Spot>().scene_id).at;
  at.y += kAhead;
  // Both the full HP and the rest are passed, so a late player meets a boss that is already hurt.
  player.Get<Demon>().Put(player, MakeBoss(int(BossCfg()["nBossId"].Int()), at), BossCfg()["hp"].Num(), life);
}

void Fight(Player& player, double) {
  Demon& demon = player.Get<Demon>();
  const double dealt = demon.TakeDamageDealt(player);
  // If this player has dealt nothing since the last update, the leader of the ranking is named
  // instead.
  player.server->Get<LastBlow>().name = dealt > 0 ? player.name : world_boss.GetRanking(player).GetName(1);
  if (dealt > 0) world_boss.AddPoints(player, dealt);
  // Read after the points are added, so that this blow counts and can end the fight at once.
  const double life = GetLife(player);
  life > 0 ? demon.Show(player, life) : world_boss.End(player);
}

void TellRanks(Player& player, const Ranking& ranking) {
  const Ranking guilds = ranking.OfGuilds();
  const std::string guild = People::Me(player).guild;
  auto tell = [&](int kind, const Ranking& of, const std::string& name) {
    player.Send(kRanks, player.Get<Demon>().GetId(), kind, of.Find(name), of.GetPoints(name),
                of.ListAs<Ranked>());
  };
  tell(Players, ranking, player.name);
  tell(Guilds, guilds, guild);
}

// Awards for the ranks of the player and of its guild.
Value GetAwards(Player& player, int rank, int guild_rank) {
  const Value of_guilds = GetBossGuildAwards(player.Get<ServerCalendar>().GetOpenDays());
  Value all = Value::NewTable();
  // A player without a rank gets nothing for his guild either: with rank 0 and guild rank 1, the
  // second lookup is made with 0.
  for (const Value& awards :
       {GetRankAwards(BossCfg()["awardlist"], rank), GetRankAwards(of_guilds, rank ? guild_rank : 0)})
    for (const Value& award : awards) all.Push(award);
  return all;
}

void TellResult(Player& player, const Ranking& ranking) {
  const bool has_fallen = GetLife(player) <= 0;
  const int rank = ranking.Find(player.name), guild_rank = ranking.OfGuilds().Find(People::Me(player).guild);
  const Value awards = GetAwards(player, rank, guild_rank);
  Give(player, awards);
  // Only a player who has dealt damage is credited with the kill, and only if the boss fell; when
  // time runs out it is nobody's.
  if (rank > 0 && has_fallen) player.Get<Demon>().KillFor(player);
  player.Get<Demon>().Show(player, 0);  // for a player who hasn't struck it
  player.Send(kResult, Result{has_fallen ? player.server->Get<LastBlow>().name : "",
                              {ranking.GetName(1), ranking.GetName(2), ranking.GetName(3)},
                              Short(rank),
                              Short(guild_rank),
                              Lot<ActivityAward>(awards)});
}

// Leaving drops only the passive. The count stays in Inspired, from which Meet restores the bonus
// within the same round.
const TimedActivity world_boss{
    {.type = DAILY_ACTIVITY_TYPE::WORLD_BOSS,
     .scene_id = 1301,
     .npc = 701,
     .dialog = NPC_DIALOG_TYPE::WORLD_BOSS,
     .rival = 3000,
     .seconds_after_end = 60,  // longer than its corpse
     .info =
         [](Player& player, double left) {
           return Body(Info{UInt(left), UChar(GetInspired(player))});
         },
     .entered = &Meet,
     .update = &Fight,
     .tell = &TellRanks,
     .ended = &TellResult,
     .left = [](Player& player) { player.Get<Passives>().of_line.erase("WorldBoss"); }}};

const Answers answers =
    Answers()
        .On(kInspire, &Buy)
        .Sample("ActWorldBossResult", "result",
                {{"lines",
                  Value::List({"最后一击：{wordcolor;ffdc3b;青衫客}", "{wordcolor;ffdc3b;青衫客} 伤害第一名",
                               "{wordcolor;ffdc3b;白衣} 伤害第二名", "{wordcolor;ffdc3b;紫烟} 伤害第三名"})},
                 {"mine", "个人排名：{wordcolor;48eb00;4}    行会排名：{wordcolor;48eb00;无}"},
                 {"awards", Value::List({{{"type", 0}, {"id", 276}, {"count", 5}}})},
                 {"stays", true}});

}  // namespace
