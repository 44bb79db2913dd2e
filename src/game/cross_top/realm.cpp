// The summit at the local server: a contest every twenty minutes, by the clock. The townsfolk fight there, too.
#include <cmath>

#include "core/common_const.h"
#include "core/open_time.h"
#include "core/require.h"
#include "game/cross_top/commands.h"
#include "net/cross_commands.h"
#include "realm/activity.h"
#include "realm/arena.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/claims.h"
#include "realm/dungeon.h"
#include "realm/fight_mode.h"
#include "realm/fights.h"
#include "realm/people.h"

using enum OBJ_ATTR::Key;
using namespace CrossTopCmd;

namespace {

// Of the 1200 seconds from start to start, a contest takes 1140 and the pause 60.
constexpr double kEvery = 1200, kRest = 60;  // seconds from start to start, and between two contests
// Must stay below kRest, or roles would not be sent home before the next contest starts.
constexpr double kStay = 15;                 // seconds after the end, until all go home
constexpr double kRival = 1.5;               // points that the best of the townsfolk gains in a second
// Points for beating someone, and the number of ranks sent along with a role's own.
constexpr int kBeat = 50, kShown = 5;
constexpr const char* kPlace = "summit";

// The one contest of the server. Advance drives it by the clock: number tells when a new one is
// due, stays counts down after the end, and told adds up the time since the ranks were last sent.
struct Contest {
  double number = 0;  // counted from 1970 on
  bool is_open = false;
  double stays = 0, told = 0;  // seconds
  Ranking ranking;
};
struct Climber {    // a role
  double lies = 0;  // seconds since its death
};

Value GetCfg() { return Cfg("TopHuaShanCfg"); }
int GetSceneId() { return int(GetCfg()["nSceneId"].Int()); }
Contest& Get(Server& server) { return server.Get<Contest>(); }
bool IsThere(Player& player) { return player.Get<Spot>().scene_id == GetSceneId(); }

// All roles there are in one match, in which the dead revive automatically.
Spot GetPlace() {
  Spot spot = GetEntry(GetSceneId());
  spot.match = -1;  // unused by arenas
  return spot;
}

// Changes at the moment of a start: 3000 seconds give 2, and 3600 give 3.
double GetNumber(Server& server) { return std::floor(server.Get<ServerCalendar>().Now() / kEvery); }
// At 3000 seconds, 600 of the current round are gone, so 1200 - 60 - 600 = 540 are left. In the
// pause the result is zero or negative, which Advance takes as closed.
double GetLeft(Server& server) {
  const double now = server.Get<ServerCalendar>().Now();
  return kEvery - kRest - std::fmod(now, kEvery);
}

void TellOpen(Player& player) { player.Send(kOpen, Get(player).is_open); }
void TellRank(Player& player) {
  const Ranking& ranking = Get(player).ranking;
  player.Send(kRanks, ranking.Find(player.name), ranking.GetPoints(player.name),
              ranking.ListAs<Ranked>(kShown));
}

// --- the contest ---

void Begin(Server& server) {
  Contest& contest = Get(server);
  contest.number = GetNumber(server);
  contest.ranking = {};
  // The townsfolk start with the points they would have by now, in case the server comes up in the
  // middle of a contest. After 600 seconds the first has 900 and the second 720.
  const double since = std::fmod(server.Get<ServerCalendar>().Now(), kEvery);
  // Falls by a fifth from one to the next: 1.5, 1.2, 0.96 points in a second.
  double points_per_second = kRival;
  for (const Person* who : People::All(server))
    if (who->is_townsman)
      contest.ranking.Add(
          {.name = who->name, .points = since * points_per_second, .points_per_second = points_per_second}),
          points_per_second *= 0.8;
}

void End(Server& server) {
  Contest& contest = Get(server);
  contest.stays = kStay;
  // Points have grown since the last sort, and both the awards and the winner's name depend on the
  // places.
  contest.ranking.Sort();
  const Value awards = CombineRow(server, GetCfg()["rankAwards"])["awardLists"];
  for (Person* who : People::All(server)) {  // also roles that are offline
    if (who->is_townsman || who->Get<Spot>().scene_id != GetSceneId()) continue;
    Arena::Award(*who, GetRankAwards(awards, contest.ranking.Find(who->name)));
    // An offline role has its award by now, but there is no client to tell.
    if (!who->player) continue;
    TellRank(*who->player);
    who->player->Send(kWinner, contest.ranking.GetName(1));
  }
}

// Hands the server the go-home message as if the role's client had sent it, so leaving takes the
// usual path.
void SendHome(Player& player) {
  constexpr auto kHome = CrossCmd::kGoHome;
  player.Recv(MsgType(kHome.sys_id, kHome.cmd_id), "");
}

void Advance(Server& server, double elapsed) {
  constexpr double kNews = 2;
  Contest& contest = Get(server);
  // Comes before the test for opening, so a contest that opens in this call already has its new
  // ranking.
  if (contest.number != GetNumber(server)) Begin(server);
  // Two clocks must agree: the round has time left, and the opening hours of the activity include
  // this moment.
  const bool is_open =
      GetLeft(server) > 0 &&
      OpenTime::IsOpen(Cfg("StdActivityCfg")[int(DAILY_ACTIVITY_TYPE::CROSS_TOP)]["tOpenTime"],
                       server.Get<ServerCalendar>().Now());
  // The exchange stores the new state before TellOpen reads it, and returns the old one, so the
  // news and End come once for a change and not on each call.
  if (std::exchange(contest.is_open, is_open) != is_open) {
    for (Player* one : People::InGame(server)) TellOpen(*one);
    if (!is_open) End(server);
  }
  // Goes on falling below 0, which Update reads as the sign to send roles home; End sets it to
  // kStay again.
  contest.stays -= elapsed;
  if (!is_open) return;
  for (Ranking::Place& place : contest.ranking.places) place.points += place.points_per_second * elapsed;
  // Points grow on each call, but sorting and sending wait until two seconds have added up.
  if ((contest.told += elapsed) < kNews) return;
  contest.told = 0;
  contest.ranking.Sort();
  for (Player* one : People::InGame(server))
    if (IsThere(*one)) TellRank(*one);
}

void Update(Player& player, double elapsed) {
  constexpr double kLies = 3;
  // The time is added just while the role lies dead on the summit, because the earlier conditions
  // cut the expression short. OnScene sets it back to 0.
  if (IsThere(player) && !IsAlive(player) && (player.Get<Climber>().lies += elapsed) >= kLies)
    Revive(player, GetPlace());
  const Contest& contest = Get(player);
  if (IsThere(player) && !contest.is_open && contest.stays <= 0)
    SendHome(player);  // also a role that comes back after the end
}

// --- roles in the contest ---

void Enter(Player& player) {
  const Value cfg = GetCfg();
  // A closed contest is the one refusal with a notice here. The client has already explained the
  // limits of power and circle, and a role on the summit has no need to enter again.
  if (!Get(player).is_open) return Notice(player, cfg["openDesc"].Str());
  if (player.attrs[ACTOR_BATTLE_POWER] < cfg["needBattle"].Num() ||
      player.attrs[ACTOR_CIRCLE] < cfg["needCricle"].Num() || IsThere(player))
    return;
  if (!CanEnterDungeon(player)) return;
  Transfer(player, GetPlace());
}

// The fight mode is "all" there, and the previous one elsewhere.
void OnScene(Player& player) {
  Climber& climber = player.Get<Climber>();
  climber.lies = 0;
  // Runs for any other scene too, so the fight mode is given back whichever way the role left.
  if (!IsThere(player)) return FightMode::Reset(player, kPlace);
  FightMode::Set(player, kPlace, GameEnum::ATTACK_MODE_ALL);
  // The message holds an unsigned number, and in the pause the time left is negative.
  player.Send(kTime, std::max(GetLeft(player), 0.));
  TellRank(player);
}

const WorldEvents news =
    WorldEvents()
        .Entered(&OnScene)
        .Did([](Player& player, const std::string& deed, int, int) {
          // Fights in the seconds between the end and the way home give no points, so the ranking
          // stays as it was awarded.
          if (deed != "beat" || !IsThere(player) || !Get(player).is_open) return;
          Get(player).ranking.Add({.name = player.name, .points = kBeat});
          TellRank(player);
        })
        .Renamed([](Player& player, const NewName& name) { Get(player).ranking.Rename(name); });

const Answers answers =
    Answers()
        .Enter([](Player& player) {
          // A role may come in before Advance has run for the first time; without this it would be
          // sent an empty ranking.
          if (Get(player).ranking.places.empty()) Begin(player);
          TellOpen(player);
          TellRank(player);
        })
        .UpdateAll(&Advance)
        .Update(&Update)
        .On(kEnter, &Enter)
        .On(kAskAll, [](Player& player) { player.Send(kAll, Get(player).ranking.ListAs<Ranked>(50)); })
        .Sample("CrossTopRank", "rank",
                {{"list", Value::List({{{"rank", 1}, {"name", "青衫客"}, {"point", 1530}},
                                       {{"rank", 2}, {"name", "白衣"}, {"point", 1224}},
                                       {{"rank", 3}, {"name", "紫烟"}, {"point", 979}},
                                       {{"rank", 4}, {"name", "过客"}, {"point", 783}}})}});

}  // namespace
