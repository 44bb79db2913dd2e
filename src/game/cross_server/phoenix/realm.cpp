/*
 * Counts a player's revivals and awards on the phoenix slope for one day and enforces their
 * limits. Both counts are read through GetToday, which clears them on a new day before OnKilled or
 * CallBack compares them with the config. After a count changes, TellTimes sends both to the
 * client.
 */
#include "core/require.h"
#include "game/cross_server/phoenix/commands.h"
#include "realm/bag.h"
#include "realm/boss.h"
#include "realm/calendar.h"
#include "realm/drops.h"

namespace {

Value GetCfg() { return Cfg("LuoFengPoCfg"); }

struct Slope {
  int revives = 0, awards = 0;  // of today
  double day = 0;
};
Slope& GetToday(Player& player) {
  Slope& slope = player.Get<Slope>();
  if (player.Get<ServerCalendar>().IsNewDay(slope.day)) slope.revives = slope.awards = 0;
  return slope;
}

void TellTimes(Player& player) {
  const Slope& slope = GetToday(player);
  player.Send(PhoenixCmd::kUsed, slope.revives, slope.awards);
}

// The first kills of the day also drop an award for taking part.
void OnKilled(Player& player, int, int) {
  Slope& slope = GetToday(player);
  // Kills past the limit leave here, so they neither drop the award nor send the counts again.
  // With a limit of 2, the third kill gets none.
  if (slope.awards >= GetCfg()["joinAwardTimes"].Int()) return;
  ++slope.awards;
  PutDown(player, player.Get<Spot>(), {{"type", 0}, {"id", 2852}, {"count", 1}});
  TellTimes(player);
}

const BossLine slope{{.enter = PhoenixCmd::kEnter,
                      .list = PhoenixCmd::kBosses,
                      .query = PhoenixCmd::kAskBosses,
                      .update = PhoenixCmd::kBoss,
                      .layers = [](Player&) { return Value::List({GetCfg()}); },
                      .item_cost = [](const Value&, const Value& boss) { return boss["consumes"][1]; },
                      .tombs = true,
                      .killed = &OnKilled}};

void CallBack(Player& player, int monster) {
  Slope& today = GetToday(player);
  // Revive stands last because || stops at the first true test: in the wrong scene or with no
  // revival left it isn't called. A revival is counted only when it succeeds.
  if (player.Get<Spot>().scene_id != GetCfg()["nSceneId"].Int() ||
      today.revives >= GetCfg()["reliveTimes"].Int() ||
      !slope.Revive(player, monster, GetCfg()["reliveConsumes"]))
    return;
  ++today.revives;
  TellTimes(player);
}

const Answers slope_answers = Answers().Day(&TellTimes).On(PhoenixCmd::kCallBack, &CallBack);

}  // namespace
