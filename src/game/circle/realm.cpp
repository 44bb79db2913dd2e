// Rebirth at the local server.
#include "core/require.h"
#include "game/circle/commands.h"
#include "realm/calendar.h"
#include "realm/forge.h"
#include "realm/world.h"

using enum OBJ_ATTR::Key;

namespace {

// Runs when the player enters and after each rebirth, and reads the circle from the attributes.
// The last digit of ACTOR_PROF picks the table, with 1 as the least: 12 gives prop2, and 10 gives
// prop1.
void TellCircle(Player& player) {
  const int prof = std::max(int(player.attrs[ACTOR_PROF]) % 10, 1);
  const std::string path = "scripts/config/server/config/vocation/circleAddProp/prop" + std::to_string(prof);
  if (HasModule(path)) SetLineAttrs(player, "Circle", Require(path)[int(player.attrs[ACTOR_CIRCLE])]);
  if (const int circle = int(player.attrs[ACTOR_CIRCLE])) WorldEvents::TellDid(player, "circle", 0, circle);
}

// Pay stands last in the condition, so a missing row or a low level ends the request before
// anything is taken. The new circle must be stored before TellCircle, which reads it back.
void Rise(Player& player) {
  const int circle = int(player.attrs[ACTOR_CIRCLE]) + 1;
  const Value cfg = Cfg("Circle")["CircleConsumes"][circle];
  const double level = player.attrs[CREATURE_LEVEL];
  if (!cfg || level < cfg["reqLevel"].Num() || !Pay(player, cfg["consumes"])) return;
  if (const double loses = cfg["chgLevel"].Num()) SetLevel(player, int(level - loses));
  player.SetAttr(ACTOR_CIRCLE, circle);
  TellCircle(player);
}

struct Exchanges {
  double day = 0;           // day of these exchanges
  std::map<int, int> made;  // by kind
};

// Counts are cleared when they are next looked at on a new day, not at midnight. Reach them
// through this function, or yesterday's may still count.
Exchanges& Today(Player& player) {
  Exchanges& exchanges = player.Get<Exchanges>();
  if (player.Get<ServerCalendar>().IsNewDay(exchanges.day)) exchanges.made.clear();
  return exchanges;
}

void TellLeft(Player& player) {
  Exchanges& today = Today(player);
  auto left = [&today](int kind) {
    return Cfg("Circle")["Exchange"][kind]["times"].Int() - today.made[kind];
  };
  player.Send(CircleCmd::kLeft, left(1), left(2));
}

void Exchange(Player& player, int kind) {
  const Value row = Cfg("Circle")["Exchange"][kind];
  // The order matters: kind, daily limit and room are checked before Pay takes the price.
  if (!row || Today(player).made[kind] >= row["times"].Int() || !HasRoom(player, row["award"]) ||
      !Pay(player, row["consume"]))
    return;
  ++Today(player).made[kind];
  Give(player, row["award"]);
  TellLeft(player);
}

const Answers answers = Answers()
                            .Enter(&TellCircle)
                            .On(CircleCmd::kRise, &Rise)
                            .On(CircleCmd::kExchange, &Exchange)
                            .On(CircleCmd::kGetLeft, &TellLeft);

}  // namespace
