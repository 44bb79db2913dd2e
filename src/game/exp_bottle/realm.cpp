/*
 * Plays the server's part of the bottle. Each player has a Bottle, which a new day refills, a kill
 * raises and Drink uses up; after each of these changes Tell sends the whole state, so the client
 * needs no arithmetic on single messages. Drink checks the conditions itself, whatever the window
 * has checked before, and rolls the luck here.
 */
#include "core/require.h"
#include "game/exp_bottle/commands.h"
#include "game/exp_bottle/types.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/fights.h"

using enum OBJ_ATTR::Key;

namespace {

struct Bottle {
  double day = 0;
  // `kills` is the sum of the day and isn't lowered by drinking; CountBottled takes off what the
  // drunk bottles held. Surplus kills therefore count for the next bottle.
  int left = 0, kills = 0;
};

Value BottleCfg() { return Cfg("ExpBottleCfg"); }
// A row of addCirtList: high VIP levels have the second.
int GetRate(Player& player) { return player.attrs[ACTOR_VIP_GRADE] >= 5 ? 2 : 1; }

void Tell(Player& player) {
  const Bottle& bottle = player.Get<Bottle>();
  player.Send(ExpBottleCmd::kInfo, bottle.left, bottle.kills, GetRate(player));
}

void TellOpen(Player& player) {
  player.Send(ExpBottleCmd::kClosed, player.attrs[ACTOR_CIRCLE] > BottleCfg()["maxCircle"].Num());
}

void BeginDay(Player& player) {
  Bottle& bottle = player.Get<Bottle>();
  if (player.Get<ServerCalendar>().IsNewDay(bottle.day)) {
    bottle.left = int(BottleCfg()["maxTimes"].Int());
    bottle.kills = 0;
  }
  // This has to come before Tell, because the client drops the state while it believes the bottle
  // closed.
  TellOpen(player);
  Tell(player);
}

void Drink(Player& player, int pays) {
  constexpr int kTimes = 2;  // factor with luck
  Bottle& bottle = player.Get<Bottle>();
  const Value cfg = BottleCfg(), rate = cfg["addCirtList"][GetRate(player)];
  // Pay comes last, so a drink that is refused for another reason costs nothing. A refusal sends
  // no answer.
  if (bottle.left <= 0 || CountBottled(bottle.kills, bottle.left) < cfg["perKillNum"].Int() ||
      player.attrs[ACTOR_CIRCLE] > cfg["maxCircle"].Num() || (pays && !Pay(player, rate["consume"])))
    return;
  // This also empties the bottle: with 3 a day of 100 kills, 150 kills hold 150 before the first
  // drink and 50 after it.
  --bottle.left;
  const double luck = rate["nShowRate"].Num() + (pays ? rate["addCirtRate"].Num() : 0);
  // A luck of 30 wins for rolls from 0 to just under 30 out of 100.
  const bool is_lucky = player.Get<Fights>().Between(0, 100) < luck;
  AddExp(player, GetBottleExp(int(player.attrs[CREATURE_LEVEL])) * (is_lucky ? kTimes : 1));
  player.Send(ExpBottleCmd::kDrunk, is_lucky ? kTimes : 0);
  Tell(player);
}

const Answers answers =
    Answers().Day(&BeginDay).On(ExpBottleCmd::kDrink, &Drink).On(ExpBottleCmd::kAsk, &Tell);

const WorldEvents news = WorldEvents()
                             .Killed([](Player& player, Kill&) {
                               ++player.Get<Bottle>().kills;
                               Tell(player);
                             })
                             .Did([](Player& player, const std::string& deed, int, int) {
                               if (deed == "circle") TellOpen(player);
                             });

}  // namespace
