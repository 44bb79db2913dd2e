#include "core/require.h"
#include "game/dungeon/api.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/drops.h"
#include "realm/dungeon.h"

using enum OBJ_ATTR::Key;

namespace {

constexpr int kEntries = 2, kBuys = 3, kSweepDay = 7;

struct PersonalBosses {
  double day = 0;
  struct Left {
    int entries = kEntries, buys = kBuys;
  };
  std::map<int, Left> rows;
  uint32_t killed = 0;  // a bit for each
  int fights = 0;       // which of them now
};

Value Cfg() { return ::Cfg("GameFubenCfg"); }

Body Describe(Player& player, int row) {
  const PersonalBosses::Left& left = player.Get<PersonalBosses>().rows[row];
  return Body(UShort(left.entries), UChar(left.buys));
}

void TellAll(Player& player) {
  const int count = int(Cfg()["fubenList"].Count());
  Body rows;
  for (int row = 1; row <= count; ++row) rows.Add(Describe(player, row));
  player.Send(138, UChar(count), rows);
}

void BeginDay(Player& player) {
  PersonalBosses& mine = player.Get<PersonalBosses>();
  if (player.Get<ServerCalendar>().IsNewDay(mine.day)) mine.rows.clear();
  player.Send(19, UInt(mine.killed));
  TellAll(player);
}

// Who has beaten it once needn't fight it again, later on.
bool CanSweep(Player& player, int row) {
  return player.Get<PersonalBosses>().killed >> (row - 1) & 1 &&
         player.Get<ServerCalendar>().GetOpenDays() >= kSweepDay;
}

void Enter(Player& player, MsgReader& in) {
  const int row = in.UChar();
  PersonalBosses& mine = player.Get<PersonalBosses>();
  const Value cfg = Cfg(), boss = cfg["fubenList"][row];
  if (!boss || !CanEnterDungeon(player) || player.Get<Spot>().fuben_id || mine.rows[row].entries <= 0 ||
      player.attrs[CREATURE_LEVEL] < boss["needLev"].Num() ||
      player.attrs[ACTOR_CIRCLE] < boss["needCircle"].Num())
    return;
  const bool sweeps = CanSweep(player, row);
  if (sweeps && !HasRoom(player, boss["drops"])) return;
  if (!Pay(player, {{"type", 0}, {"id", cfg["needItemId"]}, {"count", boss["needCount"]}})) return;
  --mine.rows[row].entries;
  player.Send(140, UChar(row), Describe(player, row));
  if (sweeps) return Give(player, boss["drops"]);
  mine.fights = row;
  EnterDungeon(player, {.id = FubenID::PERSONAL_BOSS});
  const Tile at = player.Get<Spot>().at;
  player.Get<World>().Add(player, MakeBoss(int(boss["bossId"].Int()), {at.x, at.y + 6}));
}

void Buy(Player& player, MsgReader& in) {
  const int row = in.UChar();
  const Value boss = Cfg()["fubenList"][row];
  PersonalBosses::Left& left = player.Get<PersonalBosses>().rows[row];
  if (!boss || left.buys <= 0 || !Pay(player, {{"type", 6}, {"id", 0}, {"count", boss["needZs"]}})) return;
  --left.buys;
  ++left.entries;
  player.Send(140, UChar(row), Describe(player, row));
}

void OnKill(Player& player, Kill& kill) {
  PersonalBosses& mine = player.Get<PersonalBosses>();
  if (kill.at.fuben_id != FubenID::PERSONAL_BOSS) return;
  for (const Value& drop : Cfg()["fubenList"][mine.fights]["drops"]) PutDown(player, kill.at, drop);
  mine.killed |= 1u << (mine.fights - 1);
  player.Send(19, UInt(mine.killed));
  WorldNews::TellDid(player, "personal boss");
}

const Answers answers = Answers(ProtocolIDConst::Misc)
                            .Day(&BeginDay)
                            .On(140, [](Player& player, MsgReader&) { TellAll(player); })
                            .On(141, &Enter)
                            .On(143, &Buy);
const WorldNews news = WorldNews(ProtocolIDConst::Misc).Killed(&OnKill);

}  // namespace
