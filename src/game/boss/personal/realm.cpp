/*
 * Plays the server's part for personal bosses: it keeps each player's entries, purchases and
 * defeated rows, and answers the client's requests. Enter either pays out a sweep at once or
 * remembers the row and puts the boss into the dungeon, where OnKill later reads that row to drop
 * the loot and set the bit. Requests that fail a check get no answer.
 */
#include "core/require.h"
#include "game/boss/personal/commands.h"
#include "game/boss/personal/types.h"
#include "game/dungeon/api.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/drops.h"
#include "realm/dungeon.h"

using enum OBJ_ATTR::Key;

using namespace PersonalBossCmd;

namespace {

constexpr int kEntries = 2, kBuys = 3;

struct PersonalBosses {
  double day = 0;
  List<Left> rows;
  uint32_t killed = 0;  // a bit for each row
  int fights = 0;       // row of the current fight
};

Value Cfg() { return ::Cfg("GameFubenCfg"); }

void BeginDay(Player& player) {
  PersonalBosses& mine = player.Get<PersonalBosses>();
  // Only entries and purchases start anew, and unused ones don't add up. The defeated rows stay,
  // and both messages are sent even if the day isn't new.
  if (player.Get<ServerCalendar>().IsNewDay(mine.day))
    mine.rows = List(Cfg()["fubenList"].Count(), Left{UShort(kEntries), UChar(kBuys)});
  player.Send(kKilled, mine.killed);
  player.Send(kAll, mine.rows);
}

void Enter(Player& player, int row) {
  PersonalBosses& mine = player.Get<PersonalBosses>();
  const Value cfg = Cfg(), boss = cfg["fubenList"][row];
  if (!boss || !CanEnterDungeon(player) || mine.rows[row].entries <= 0 ||
      !CanFightPersonalBoss(boss, int(player.attrs[CREATURE_LEVEL]), int(player.attrs[ACTOR_CIRCLE])))
    return;
  const bool sweeps = CanSweepPersonalBoss(row, mine.killed, player.Get<ServerCalendar>().GetOpenDays());
  // A sweep puts the drops straight into the bag, so room is checked before Pay takes the ticket.
  if (sweeps && !HasRoom(player, boss["drops"])) return;
  if (!Pay(player, {{"type", 0}, {"id", cfg["needItemId"]}, {"count", boss["needCount"]}})) return;
  mine.rows.At(row).entries -= 1;
  player.Send(kOne, row, mine.rows[row]);
  if (sweeps) return Give(player, boss["drops"]);
  // A kill doesn't tell its row, so it is kept here before the boss exists.
  mine.fights = row;
  EnterDungeon(player, {.id = FubenID::PERSONAL_BOSS});
  // Read after EnterDungeon, so that the boss stands 6 tiles from the role's place in the dungeon.
  const Tile at = player.Get<Spot>().at;
  player.Get<World>().Add(player, MakeBoss(int(boss["bossId"].Int()), {at.x, at.y + 6}));
}

void Buy(Player& player, int row) {
  const Value boss = Cfg()["fubenList"][row];
  if (!boss) return;
  Left& left = player.Get<PersonalBosses>().rows.At(row);
  if (left.buys <= 0 || !Pay(player, {{"type", 6}, {"id", 0}, {"count", boss["needZs"]}})) return;
  left.buys -= 1;
  left.entries += 1;
  player.Send(kOne, row, left);
}

void OnKill(Player& player, Kill& kill) {
  PersonalBosses& mine = player.Get<PersonalBosses>();
  // Kills elsewhere must not count: mine.fights still holds the last row then, or 0 before the
  // first fight.
  if (kill.at.fuben_id != FubenID::PERSONAL_BOSS) return;
  for (const Value& drop : Cfg()["fubenList"][mine.fights]["drops"]) PutDown(player, kill.at, drop);
  // Row 3 sets bit 2, the value 4. A second win changes nothing.
  mine.killed |= 1u << (mine.fights - 1);
  player.Send(kKilled, mine.killed);
  WorldEvents::TellDid(player, "personal boss");
}

const Answers answers =
    Answers()
        .Day(&BeginDay)
        .On(kAskAll, [](Player& player) { player.Send(kAll, player.Get<PersonalBosses>().rows); })
        .On(kEnter, &Enter)
        .On(kBuy, &Buy);
const WorldEvents news = WorldEvents().Killed(&OnKill);

}  // namespace
