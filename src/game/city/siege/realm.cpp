// The siege at the local server. First the gate of the palace must be broken, once for all players. The guild whose flag stands before the
// throne at the end wins the city.
#include "core/require.h"
#include "game/city/siege/commands.h"
#include "game/city/siege/siege.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/flags.h"
#include "realm/guild_names.h"
#include "realm/people.h"

using enum OBJ_ATTR::Key;
using namespace SiegeCmd;

namespace {

// Gate and door lie on column 30 of the city, the door 11 tiles beyond the gate, so the way to the
// palace leads through the gate.
constexpr int kCity = 1451, kPalace = 1452, kGate = 14510, kGuard = 14511;
constexpr Tile kGateAt{30, 47}, kPalaceAt{30, 58};
// Told by TellPay and paid by PayOnce, so the two must go on sharing this value.
constexpr int kPrestige = 2;

// The two objects refer to each other. throne takes siege when it is built, while siege names
// throne only inside its callbacks, so siege has to be defined first.
extern const TimedActivity siege;
extern const GuildFlags throne;

struct GateNotice {  // of a player
  // Whether the role stood before the gate at the last look; TellWay compares it with the present.
  bool waits = false;
};
struct Gate {      // of the server
  // Holding a round instead of a flag shuts the gate again by itself: when the ranking moves on to
  // a new round, the numbers differ and IsBroken turns false.
  int broken = 0;  // round in which it was broken
};
bool IsBroken(Player& player) { return player.server->Get<Gate>().broken == siege.GetRanking(player).round; }

// Runs at each update once the gate is broken and works in steps. While a living gate stands in
// this player's world, a call only removes it; a later call finds none and opens the door. From
// then on the search of the doors ends it early, so the door is added once.
void OpenPalace(Player& player) {
  World& world = player.Get<World>();
  if (player.Get<Spot>().scene_id != kCity ||
      std::ranges::any_of(world.doors, [](const Door& door) { return door.to.scene_id == kPalace; }))
    return;
  // Another player may have broken the gate, so the one in this world can still have all its hp.
  // Returning right after the removal also ends the loop over a list that Remove may change.
  for (const Creature& who : world.creatures)
    if (who.kind == kGate && who.hp > 0) return world.Remove(player, who.id);
  world.Open(player, {kPalaceAt, GetEntry(kPalace), "皇宫"});
  if (Distance(player.Get<Spot>().at, kPalaceAt) <= 1) Transfer(player, GetEntry(kPalace));  // it waits there
}

// Places the gate in the world of a player who enters the city. Whoever comes after it was broken
// gets none, and Fight opens the door for them at the next update.
void Come(Player& player) {
  if (player.Get<Spot>().scene_id != kCity || IsBroken(player)) return;
  Creature gate = MakeMonster(kGate, kGateAt);
  gate.respawn_time = 0;
  gate.is_passive = true;
  player.Get<World>().Add(player, std::move(gate));
}

// Tells a role that stands before the gate why it can't go on.
void TellWay(Player& player) {
  const Spot& spot = player.Get<Spot>();
  const bool waits = spot.scene_id == kCity && Distance(spot.at, kGateAt) <= 2;
  // Only the step from away to near gives the notice, not each update spent there. At {30, 46},
  // one tile from the gate, it comes once, and again only after the role has been more than 2
  // tiles away.
  if (waits && !player.Get<GateNotice>().waits) Notice(player, "击破城门才能进入皇宫");
  player.Get<GateNotice>().waits = waits;
}

// The update of the siege for one player. Points grow with the time passed, not with the number of
// calls: 3 seconds bring 6 points, or 15 while the player's guild holds the throne.
void Fight(Player& player, double elapsed) {
  constexpr double kStays = 2, kHolds = 5;  // points per second
  IsBroken(player) ? OpenPalace(player) : TellWay(player);
  throne.Show(player);
  const bool holds = throne.GetHolder(player, 1) == siege.GetGuild(player);
  siege.AddPoints(player, elapsed * (holds ? kHolds : kStays));
}

void TellPoints(Player& player, const Ranking& ranking) {
  player.Send(kGuilds, ranking.OfGuilds().ListAs());
  if (siege.Has(player)) siege.TellInfo(player);
}

int GetExp(Player& player) { return GetExpShare(player, 20000); }
void TellPay(Player& player, int seconds) {
  // With 0 seconds the message ends after that field, as the other two are optional. Otherwise it
  // names the same amounts that PayOnce adds.
  seconds ? player.Send(kNextPay, seconds, GetExp(player), kPrestige) : player.Send(kNextPay, 0);
}
void PayOnce(Player& player) {
  AddExp(player, GetExp(player));
  player.SetAttr(ACTOR_SHENWEI_EXP, player.attrs[ACTOR_SHENWEI_EXP] + kPrestige);
}

// The first siege of a server gives more, and so does the first one after a merge.
Value AwardsOfPost(Player& player) {
  const auto& calendar = player.Get<ServerCalendar>();
  const Value first = Cfg("GuildConfig")["SbkSignUpTime"];
  // The count of merges is tested first because the days since a merge are 0 without one, and 0
  // would pass the comparison with combineDay.
  const bool is_first = calendar.GetOpenDays() <= first["openDay"].Int() ||
                        (calendar.merges && calendar.GetMergedDays() <= first["combineDay"].Int());
  const Value awards = Cfg("GuildSiegeConfig")[is_first ? "firstAwards" : "CommonAwards"];
  const int post = People::Me(player).GetPosition();
  // The leader is picked out first, as the next line only tells posts above a common member from
  // the rest.
  if (post == int(SOCIAL_MASK_DEF::GUILD_LEADER)) return awards["LeaderAwards"];
  return awards[post > int(SOCIAL_MASK_DEF::GUILD_COMMON) ? "cityMemAwards" : "memAwards"];
}

// Ends the siege for one player. If no guild holds the throne, the city keeps its former owner.
// Otherwise the winner is stored in CityOwner, where the answers about the city and the check of
// the leader's title read it. Awards for the player's own rank go to losers too; those for the
// post are added for the winning guild.
void TellResult(Player& player, const Ranking& ranking) {
  const std::string winner = throne.GetHolder(player, 1);
  if (!winner.empty()) player.server->Get<CityOwner>().guild = winner;
  const int rank = ranking.Find(player.name);
  Value awards = Value::NewTable();
  // Puts single awards into one flat list, so that the bag and the result message get the same
  // ones.
  auto add = [&](const Value& list) {
    for (const Value& award : list) awards.Push(award);
  };
  add(GetRankAwards(Cfg("GuildSiegeConfig")["rankAwards"], rank));
  if (winner == siege.GetGuild(player)) add(AwardsOfPost(player));
  Give(player, awards);
  player.Send(kResult, winner, ranking.OfGuilds().GetResult(rank, awards));
}

// Seconds left of the running siege, 0 if none runs. FindSiege passes over sieges that have ended,
// so a started one has a positive rest: 300 five minutes before its end.
double GetRest(Server& server) {
  const auto& calendar = server.Get<ServerCalendar>();
  const auto next = FindSiege(calendar.Now(), calendar.GetOpenDays(), calendar.GetMergedDays());
  return next && next->start <= calendar.Now() ? next->end - calendar.Now() : 0;
}

const TimedActivity siege{
    {.type = DAILY_ACTIVITY_TYPE::SBK,
     .scene_id = kCity,
     .seconds = 600,
     .rival = 3,
     .other_scenes = {kPalace},
     .guilds = GuildNames::Rivals(),
     .needs_guild = true,
     .is_open = &GetRest,
     .update_all = [](Server& server, double elapsed) { throne.Update(server, elapsed); },
     .info =
         [](Player& player, double left) {
           return Body(Info{throne.GetHolder(player, 1), UInt(left)});
         },
     .entered = &Come,
     .update = &Fight,
     .pay_interval = 20,
     .pay = &PayOnce,
     .tell_pay = &TellPay,
     .tell = &TellPoints,
     .ended = &TellResult}};

const GuildFlags throne{
    {.activity = siege,
     .scene_id = kPalace,
     .rows =
         [] {
           // The flag is a creature of this kind; striking it down is how a guild takes the
           // throne.
           return Value::List({{{"nMonsterId", 443}, {"freshPos", Value::List({25, 33})}}});
         },
     .points = 300,
     .capture_interval = 120}};

// Storing the round opens the way for all players: their next Fight sees it through IsBroken. In
// the killer's own world the gate has no hp left, so OpenPalace goes straight to the door.
void OnKill(Player& player, Kill& kill) {
  if (!siege.Has(player)) return;
  if (kill.monster_id == kGuard) siege.AddPoints(player, 20);
  if (kill.monster_id != kGate) return;
  player.server->Get<Gate>().broken = siege.GetRanking(player).round;
  siege.AddPoints(player, 100);
}

const WorldEvents news =
    WorldEvents().Killed(&OnKill).Did([](Player& player, const std::string& deed, int, int) {
      constexpr int kFall = 30;
      if (deed == "beat") siege.AddPoints(player, kFall);
    });

const Answers answers =
    Answers()
        .On(kAskStanding,
            [](Player& player) {
              // The ranking of players is keyed by name, here as in TellResult.
              player.Send(ActivityCmd::kSiegeStanding, siege.GetRanking(player).GetStanding(player.name));
            })
        .Sample(
            "ActSBKResult", "result",
            {{"lines",
              Value::List({"皇城之主：{wordcolor;ffdc3b;听雨阁}", "{wordcolor;ffdc3b;听雨阁} 积分第一名",
                           "{wordcolor;ffdc3b;凌云阁} 积分第二名", "{wordcolor;ffdc3b;铁血盟} 积分第三名"})},
             {"mine", "我的排名：{wordcolor;48eb00;4}"},
             {"awards", Value::List({{{"type", 0}, {"id", 634}, {"count", 2}}})}})
        .Sample("ActSBKAward", "award",
                {{"seconds", 20}, {"desc", "下次奖励"}, {"award", "在场奖励：{wordcolor;ffdc3b;2万} 经验"}});

}  // namespace
