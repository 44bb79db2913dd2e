// The immortal territory at the local server: each week has another round.
#include "core/require.h"
#include "game/xian_yu/commands.h"
#include "game/xian_yu/measure.h"
#include "realm/bag.h"
#include "realm/boss.h"
#include "realm/calendar.h"
#include "realm/claims.h"
#include "realm/dungeon.h"
#include "realm/people.h"

using enum OBJ_ATTR::Key;

namespace {

constexpr int kWeek = 7;
Value GetCfg() { return Cfg("XianYuTerritoryCfg"); }

// Open days 1 to 7 give round 1, days 8 to 14 round 2, and after the last round the first one
// follows. With 5 rounds, day 36 gives 35 / 7 % 5 = 0, so round 1 again. The lower limit of 1
// avoids a division by zero when no rounds are configured.
int GetRound(Player& player) {
  return 1 + (player.Get<ServerCalendar>().GetOpenDays() - 1) / kWeek %
                 std::max(int(GetCfg()["allType"].Count()), 1);
}
Value GetLayers(Player& player) { return GetCfg()["allType"][GetRound(player)]["allGrade"]; }

// The layers are looked up through a function because they depend on the round of the day.
const BossLine bosses{
    {.list = XianYuCmd::kBosses,
     .query = XianYuCmd::kAskBosses,
     .update = XianYuCmd::kBoss,
     .layers = &GetLayers,
     .boss_row = [](Player& player, const Value& layer) { return CombineRow(player, layer["combineList"]); },
     .points = ACTOR_DOMINION_POWER}};

void TellRound(Player& player) {
  const auto& calendar = player.Get<ServerCalendar>();
  const double now = calendar.Now();
  // Open day 1 has 6 more days, day 7 has none, and day 8 starts again with 6.
  const int more = kWeek - 1 - (calendar.GetOpenDays() - 1) % kWeek;  // days after today
  // The rest of today plus the whole days after it.
  player.Send(XianYuCmd::kRound, GetRound(player), TimeUtil::NowDayTimeEnd(now) - now + more * 86400);
}

void Enter(Player& player, int layer) {
  // The condition is {kind, level}, counted from 1.
  const Value row = GetLayers(player)[layer], cond = row["enterCond"];
  if (!row || !CanEnterDungeon(player) || player.Get<Spot>().scene_id == row["nSceneId"].Int() ||
      player.attrs[ACTOR_DOMINION_POWER] < GetCfg()["minPower"].Num())
    return;
  const bool is_let_in = ShenWeiMeasure::Get(player, GetXianYuMeasure(cond[1].Int())) >= cond[2].Int();
  // Payment is tried only if the level is too low, and after the other checks, so that a refused
  // entry costs nothing.
  if (!is_let_in && !Pay(player, {{"type", tagAwardType::qatBindZS}, {"id", 0}, {"count", row["enterZs"]}}))
    return Notice(player, "钻石不足");
  bosses.Enter(player, layer, 1);
}

// Stamina comes back a point at a time.
struct Recovery {
  double next = 0;  // by the server's clock; 0: stamina is full
};

// Works from the clock, not from the number of calls, so a long gap gives all its points at once.
// Say that 1100 seconds have passed since the pause began at 7 points: next lies 740 seconds back,
// which makes 1 + floor(740 / 360) = 3 points, so 10.
void Recover(Player& player, double) {
  constexpr double kPause = 360;  // seconds
  double& next = player.Get<Recovery>().next;
  const double now = player.Get<ServerCalendar>().Now(), power = player.attrs[ACTOR_DOMINION_POWER],
               most = Cfg("GodDomainCfg")["maxPower"].Num();
  // Forgets the old time, so that a full pause starts when stamina is next used.
  if (power >= most) return void(next = 0);
  if (now < next) return;
  // With next at 0 the pause only begins now, so there is no point yet.
  const double points = next ? 1 + std::floor((now - next) / kPause) : 0;
  if (points) player.SetAttr(ACTOR_DOMINION_POWER, std::min(power + points, most));
  // Moves on by whole pauses from the old time and not from now, so the seconds already waited for
  // the next point aren't lost.
  next = next ? next + points * kPause : now + kPause;
  // The attribute holds whole seconds counted from the game's own offset. The client converts them
  // back for its countdown.
  player.SetAttr(ACTOR_DOMINION_POWER_NEXT_TIME, std::floor(next) - COMMON_CONSTS::SERVER_TIME_OFFSET);
}

const Answers answers = Answers().Day(&TellRound).On(XianYuCmd::kEnter, &Enter).Update(&Recover);

}  // namespace
