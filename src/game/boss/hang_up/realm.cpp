// Hanging up at the local server. There are no fights while the player is away: the gains are calculated when he comes back.
#include "core/require.h"
#include "game/boss/hang_up/commands.h"
#include "game/boss/hang_up/types.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/fights.h"
#include "realm/people.h"
#include "realm/world.h"

using enum OBJ_ATTR::Key;
using namespace HangUpCmd;

namespace {

// One player's state. Start fills it, ComeBack adds up the time offline, and End clears the place
// and turns that time into the report, which waits until Claim pays it.
struct HangUp {
  Value place;  // nil: the role doesn't hang up
  bool works_offline = false;
  double seconds_per_kill = 0;
  double left_at = 0;  // 0: online
  double away = 0;     // seconds offline
  double day = 0;
  int64_t fatigue = 0;  // of that day
  struct {
    bool waits = false;
    int64_t kills = 0, fatigue = 0;
    double time = 0;
    Value killed = Value::NewTable(), recycled = Value::NewTable();  // awards
  } report;
};

Value HangCfg() { return Cfg("OfflineHangCfg"); }

// Offline it needs automatic recycling, a right of barons, as the bag would soon be full.
bool WorksOffline(Player& player) {
  constexpr int kBaron = 2;
  return player.attrs[ACTOR_NOBILITY_LEVEL] >= kBaron;
}

// --- gains ---

double GetKillTime(Player& player, const Value& place) {
  constexpr int kMax[] = {CREATURE_PHYSICAL_ATTACK_MAX, CREATURE_MAGIC_ATTACK_MAX,
                          CREATURE_WIZARD_ATTACK_MAX};
  // The last digit of ACTOR_PROF picks the attack: 12 gives 2, the magic attack. The clamp keeps
  // the index inside kMax, so 10 gives 0 and then 1.
  const int prof = std::clamp(int(player.attrs[ACTOR_PROF]) % 10, 1, 3);
  return GetHangUpTime(place, player.attrs[kMax[prof - 1]]);
}

// Scales awards for a hundred kills to `kills`. The list counts from 1 and `kinds` from 0, hence i
// + 1. Multiplying comes before dividing: 12 for a hundred and 45 kills give 540 / 100 = 5. With 8
// kills, 96 / 100 is 0 and the award is left out.
Value GetGains(const Value& of_hundred, const std::vector<std::pair<int, int>>& kinds, int64_t kills) {
  Value awards = Value::NewTable();
  for (size_t i = 0; i < kinds.size(); ++i)
    if (const int64_t count = of_hundred[i + 1].Int() * kills / 100)
      awards.Push({{"type", kinds[i].first}, {"id", kinds[i].second}, {"count", count}});
  return awards;
}

void TellReport(Player& player) {
  const auto& report = player.Get<HangUp>().report;
  player.Send(kReport, !report.waits, report.kills, report.time, report.fatigue, report.killed,
              report.recycled);
}

// Hanging up online leaves `away` at 0, so there are no kills and no report. Start refuses while a
// report waits, so an unclaimed one is not replaced here.
void Reckon(Player& player, const Value& place) {
  HangUp& hang = player.Get<HangUp>();
  const int64_t each = place["nAddFatigue"].Int(), room = HangCfg()["maxFatigue"].Int() - hang.fatigue;
  int64_t kills = int64_t(hang.away / hang.seconds_per_kill);
  // Rounds up, so a last boss is still killed when less than its fatigue is left: with 5 left and
  // 2 for each, (5 + 2 - 1) / 2 = 3 kills, ending 1 above the limit. Testing `each` avoids a
  // division by zero.
  if (each > 0) kills = std::min(kills, (room + each - 1) / each);
  if (kills <= 0) return;
  hang.fatigue += kills * each;
  hang.report = {.waits = true,
                 .kills = kills,
                 .fatigue = kills * each,
                 .time = hang.away,
                 .killed = GetGains(place["expect"], {{19, 0}, {18, 0}, {1, 0}, {0, 8911}, {0, 8453}}, kills),
                 .recycled = GetGains(place["recycled"], {{18, 0}, {1, 0}}, kills)};
  TellReport(player);
}

void Claim(Player& player) {
  auto& report = player.Get<HangUp>().report;
  // Room is needed for the awards of kills alone, as the recycled ones are gold and experience.
  // `waits` is cleared before giving, so a second claim pays nothing.
  const bool can = report.waits && HasRoom(player, report.killed);
  if (can) {
    report.waits = false;
    Give(player, report.killed);
    Give(player, report.recycled);
  }
  player.Send(kClaimed, can);
}

// --- start and end ---

void TellState(Player& player) {
  const bool is_on = bool(player.Get<HangUp>().place);
  // The 2 must match kLeaves in the client's OnState, which opens the countdown.
  player.Send(kState, is_on, is_on && player.Get<HangUp>().works_offline ? 2 : 0);
}

void TellFatigue(Player& player) { player.Send(kFatigue, player.Get<HangUp>().fatigue); }

void End(Player& player) {
  HangUp& hang = player.Get<HangUp>();
  // Taking the place out first makes a second End return at once and lets TellState say that it is
  // over. Reckon works with the copy.
  const Value place = std::exchange(hang.place, {});
  if (!place) return;
  player.Get<Fights>().hangs_up = false;
  TellState(player);
  Reckon(player, place);
}

Value FindPlace(Player& player, int scene_id) {
  const int level = int(player.attrs[CREATURE_LEVEL]), circle = int(player.attrs[ACTOR_CIRCLE]);
  for (const Value& row : HangCfg()["hangLists"])
    if (row["nSceneId"].Int() == scene_id && HasHangUpLevel(row["needLev"], level, circle)) return row;
  return {};
}

void Start(Player& player, int scene_id) {
  if (!scene_id) return End(player);
  HangUp& hang = player.Get<HangUp>();
  const Value place = FindPlace(player, scene_id);
  if (!place || hang.report.waits || hang.fatigue >= HangCfg()["maxFatigue"].Int() ||
      player.Get<Spot>().fuben_id || player.attrs[CREATURE_HP_L] <= 0)
    return Notice(player, "现在无法挂机");
  hang.place = place;
  // Both values are fixed at the start, so a later change of nobility or attack doesn't alter the
  // gains.
  hang.works_offline = WorksOffline(player);
  hang.seconds_per_kill = GetKillTime(player, place);
  hang.away = 0;
  player.Get<Fights>().hangs_up = true;
  // The place must be set before the transfer, because the handler of Entered ends hanging up in a
  // scene that doesn't match it.
  Transfer(player, GetEntry(scene_id));
  TellState(player);
}

// After less than a minute only the link was lost, and the role goes on.
void ComeBack(Player& player) {
  constexpr double kLost = 60;
  HangUp& hang = player.Get<HangUp>();
  player.Send(kShut, 0);
  TellReport(player);
  // On a first login left_at is 0, and `away` must then be 0 and not the whole time of the clock.
  const double left_at = std::exchange(hang.left_at, 0);
  const double away = left_at ? player.Get<ServerCalendar>().Now() - left_at : 0;
  if (!hang.place) return;
  // Short breaks add up as well: 20 seconds and later 3600 make 3620. For a role that works online
  // only nothing is added, so a long absence ends without a report.
  if (hang.works_offline) hang.away += away;
  away < kLost ? TellState(player) : End(player);
}

const Value gains = Value::List({240000, 3600, 3200000, 12, 30}), back = Value::List({800, 640000});

const Answers answers =
    Answers()
        .Sample("BossGuaJiDesc", "info",
                {{"place",
                  {{"nSceneId", 13},
                   {"expect", gains},
                   {"recycled", back},
                   {"rateDesc", "以上为每击杀100只首领的预计收益"},
                   {"nAddFatigue", 2},
                   {"nKillTime", 20000}}}})
        .Sample("BossVIPGuaJiResult", "result",
                {{"kills", gains}, {"recycled", back}, {"count", 3}, {"time", 3725}})
        .Enter(&ComeBack)
        .Leave([](Player& player) { player.Get<HangUp>().left_at = player.Get<ServerCalendar>().Now(); })
        .Day([](Player& player) {
          HangUp& hang = player.Get<HangUp>();
          // A new day resets the fatigue alone; a report that waits stays as it is.
          if (player.Get<ServerCalendar>().IsNewDay(hang.day)) hang.fatigue = 0;
          TellFatigue(player);
        })
        .On(kStart, &Start)
        .On(kAskFatigue, &TellFatigue)
        .On(kClaim, &Claim);
// Entering another scene ends hanging up, whatever led the role there. Entering the same scene
// again changes nothing.
const WorldEvents news = WorldEvents().Entered([](Player& player) {
  const Value place = player.Get<HangUp>().place;
  if (place && place["nSceneId"].Int() != player.Get<Spot>().scene_id) End(player);
});

}  // namespace
