/*
 * Runs the palace at the server: Challenge puts the role before the next boss, Win records the
 * kill, and TellEnd reports the outcome on the next update. Each win adds a spin. Spin picks a
 * cell and leaves it pending in landed until Claim pays it, and a full wheel gives way to the
 * next. Finished floors give a daily award through PayDaily. All of these share the Palace record
 * of the player, and the tables at the end bind them to messages and world events.
 */
#include "game/god_grain/realm.h"

#include "core/game_math.h"
#include "core/require.h"
#include "game/god_grain/palace/commands.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/dungeon.h"
#include "realm/strength.h"

namespace {

struct Palace {
  int floor = 1, beaten = 0;
  // landed is the cell whose prize is still unpaid, 0 if there is none.
  int spins = 0, wheel = 1, landed = 0;
  // Bit n stands for cell n, so bit 0 is never set: cells 1 and 3 give 10.
  uint32_t won = 0;  // cells
  double paid = 0;   // the day of the last award
  Value brought;     // loot of the last fight
  bool has_died = false;
};

using GodGrainPalaceCmd::kCells;
Value PalaceCfg() { return Cfg("ShenWenDianCfg"); }
Value NextOf(const Palace& palace) {
  return PalaceCfg()["allGrade"][palace.floor]["bossLists"][palace.beaten + 1];
}
bool IsThere(Player& player) { return player.Get<Spot>().fuben_id == PalaceCfg()["nFbId"].Int(); }

void TellProgress(Player& player) {
  player.Send(GodGrainPalaceCmd::kProgress, player.Get<Palace>().floor, player.Get<Palace>().beaten);
}
void TellWheel(Player& player) {
  const Palace& palace = player.Get<Palace>();
  player.Send(GodGrainPalaceCmd::kWheel, palace.spins, palace.won, palace.wheel);
}
double Today(Player& player) { return player.Get<ServerCalendar>().Today(); }
void TellDaily(Player& player) {
  const Palace& palace = player.Get<Palace>();
  // The award belongs to the last finished floor, so a role still on floor 1 is told 0, meaning
  // none.
  player.Send(GodGrainPalaceCmd::kDaily, palace.floor - 1, palace.paid == Today(player));
}

void Challenge(Player& player) {
  const Palace& palace = player.Get<Palace>();
  const Value next = NextOf(palace);
  if (!next || Grains::CountStars(player) < next["nShenWenStar"].Int()) return;
  // A challenge from inside leaves first, so each fight starts with a fresh entry.
  if (IsThere(player)) LeaveDungeon(player);
  EnterDungeon(player, {.id = int(PalaceCfg()["nFbId"].Int())});
  // If the entry didn't take place, no boss is created wherever the role happens to stand.
  if (!IsThere(player)) return;
  constexpr int kFirst = 70, kHarder = 4, kStages = 5;  // levels, and bosses on a floor
  // On floor 3 with 2 stages beaten the level is 70 + 4 * (2 * 5 + 2) = 118.
  const int level = kFirst + kHarder * ((palace.floor - 1) * kStages + palace.beaten);
  const Tile here = player.Get<Spot>().at;
  player.Get<World>().Add(player, MakeGuard(player, int(next["nBossId"].Int()), {here.x, here.y + 6}, level));
}

void Win(Player& player, Kill&) {
  Palace& palace = player.Get<Palace>();
  // Read before the counters move, because the loot belongs to the stage just beaten.
  const Value beaten = NextOf(palace);
  if (!IsThere(player) || !beaten) return;
  ++palace.beaten;
  // After the last stage of a floor the next floor begins at 0. Past the last floor the number
  // stays one above the config, and NextOf finds nothing there.
  if (!NextOf(palace)) ++palace.floor, palace.beaten = 0;
  ++palace.spins;
  Give(player, palace.brought = beaten["showDrop"]);
}

void TellEnd(Player& player, double) {
  Palace& palace = player.Get<Palace>();
  // Runs on every update, so the flag and the loot are cleared as they are read; each end is
  // reported once.
  if (std::exchange(palace.has_died, false)) player.Send(GodGrainPalaceCmd::kLost);
  const Value awards = std::exchange(palace.brought, Value());
  if (!awards) return;
  // Progress goes before kWon, so the victory window already knows whether a next stage follows.
  TellProgress(player);
  TellWheel(player);
  TellDaily(player);
  player.Send(GodGrainPalaceCmd::kWon, awards);
}

void Spin(Player& player) {
  Palace& palace = player.Get<Palace>();
  // A pending prize blocks another spin, which would overwrite it.
  if (palace.spins < 1 || palace.landed) return;
  --palace.spins;
  // Rolls again while the cell is already won. The loop can end because Claim empties a full
  // wheel, so at least one cell is free.
  do palace.landed = GameMath::Rand(1, kCells);
  while (palace.won >> palace.landed & 1);
  player.Send(GodGrainPalaceCmd::kLanded, palace.landed);
}

void Claim(Player& player) {
  Palace& palace = player.Get<Palace>();
  const int cell = std::exchange(palace.landed, 0);
  if (!cell) return;
  Give(player, PalaceCfg()["truntable"][palace.wheel][cell]["reward"]);
  palace.won |= 1u << cell;
  // Bits 1 to 10, which is 2046, matching the cell numbers in won.
  constexpr uint32_t kAll = ((1u << kCells) - 1) << 1;
  if (palace.won == kAll) {  // the next wheel
    palace.won = 0;
    // Wraps round: with 3 wheels, 2 leads to 3 and 3 to 1. max prevents a division by zero when
    // the table is empty.
    palace.wheel = palace.wheel % std::max(int(PalaceCfg()["truntable"].Count()), 1) + 1;
  }
  TellWheel(player);
}

void PayDaily(Player& player) {
  Palace& palace = player.Get<Palace>();
  // The floor is tested first, so a role without a finished floor doesn't use up the day. exchange
  // then records today and compares the earlier date.
  if (palace.floor < 2 || std::exchange(palace.paid, Today(player)) == Today(player)) return;
  Give(player, PalaceCfg()["everyDayAwards"][palace.floor - 1]);
  TellDaily(player);
}

void Tell(Player& player) {
  Claim(player);  // a prize that was won when the link was lost
  TellProgress(player);
  TellWheel(player);
}

const Answers answers = Answers()
                            .Enter(&Tell)
                            .Day(&TellDaily)
                            .Update(&TellEnd)
                            .On(GodGrainPalaceCmd::kTakeDaily, &PayDaily)
                            .On(GodGrainPalaceCmd::kChallenge, &Challenge)
                            .On(GodGrainPalaceCmd::kSpin, &Spin)
                            .On(GodGrainPalaceCmd::kClaim, &Claim)
                            .Sample("GodGrainVictory", "update",
                                    {{"awards", Value::List({{{"type", 7}, {"id", 0}, {"count", 60}},
                                                             {{"type", 0}, {"id", 6397}, {"count", 2}}})}});
// A death elsewhere sets the flag to false, so only one in the palace is reported as a lost fight.
const WorldEvents news = WorldEvents().Killed(&Win).Died(
    [](Player& player, const std::string&) { player.Get<Palace>().has_died = IsThere(player); });

}  // namespace
