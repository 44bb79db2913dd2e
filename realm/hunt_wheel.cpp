/*
 * Runs prize wheels whose keys are earned by deeds during a timed event. Deeds reach thresholds
 * that give keys, Draw turns a key into a random prize not won before, and the prize is only owed
 * until the player claims it or BeginDay pays it. Progress is kept per player and event, while the
 * log of wins is shared by all players through the server's memory.
 */
#include "realm/hunt_wheel.h"

#include <bit>
#include <deque>

#include "core/bit.h"
#include "core/game_math.h"
#include "core/require.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/claims.h"
#include "realm/people.h"
#include "realm/world.h"

namespace {

struct Hunts : Claims {
  uint32_t won = 0;  // prize i is bit i - 1
  double start = 0;  // of the event that this belongs to
};
struct HuntWheels {
  std::map<int, Hunts> all;  // by event
};
struct Wins {
  std::deque<std::pair<std::string, Value>> list{
      {"青衫客", {{"id", 408}, {"count", 2}}}, {"柳如烟", {{"id", 277}, {"count", 20}}}};  // the newest first
};
struct HuntLogs {
  std::map<int, Wins> all;
};

Hunts& Get(Player& player, const HuntWheelLine::Config& line) {
  return player.Get<HuntWheels>().all[line.event];
}
std::string GetOwed(const HuntWheelLine::Config& line) { return std::string("hunts of ") + line.table; }

int GetKeys(Player& player, const HuntWheelLine::Config& line) {
  const int64_t hunts = Get(player, line).Count(player, line.deed);
  const Value cfg = Cfg(line.table), unmerged = cfg["perDrawlist0"];
  int keys = 0;
  // The separate thresholds, if the table has them, hold while the server has no merges.
  for (const Value& need : unmerged && !player.Get<ServerCalendar>().merges ? unmerged : cfg["perDrawlist"])
    keys += hunts >= need.Int();
  // Keys aren't stored: each prize won uses one up. With thresholds 10, 30 and 60, 35 hunts give
  // two keys, and after one prize one is left.
  return keys - std::popcount(Get(player, line).won);
}

void TellKeys(Player& player, const HuntWheelLine::Config& line) {
  const Hunts& hunts = Get(player, line);
  const int keys = GetKeys(player, line);
  if (line.deed == Deed::Hunt)
    player.Send(line.commands.keys, keys, hunts.won, hunts.Count(player, line.deed));
  else
    player.Send(line.commands.keys, keys, hunts.won);
}

void TellLog(Player& player, const HuntWheelLine::Config& line) {
  constexpr int kAll = 2;
  List<WheelWin> wins;
  for (const auto& [name, prize] : player.server->Get<HuntLogs>().all[line.event].list)
    wins.Push({name, UShort(prize["id"].Int()), UShort(prize["type"].Int()), UShort(prize["count"].Int())});
  player.Send(line.commands.log, kAll, wins);
}

void BeginDay(Player& player, const HuntWheelLine::Config& line) {
  // Comes before the check of the day, so a prize left unclaimed is still paid when the event is
  // over.
  PayOwed(player, GetOwed(line));
  const int day = TimedEvent::GetDay(player, line.event);
  if (!day) return;
  Hunts& hunts = Get(player, line);
  // A new run of the event clears the count and the prizes; on later days of the same run both
  // stay.
  if (player.Get<ServerCalendar>().IsNewEvent(hunts.start, day)) {
    hunts.Begin(player);
    hunts.won = 0;
  }
  TellKeys(player, line);
  TellLog(player, line);
}

void Draw(Player& player, const HuntWheelLine::Config& line) {
  const Value cfg = Cfg(line.table), pool = CombineRow(player, cfg["combineTimesCfg"])["Pool"];
  if (!TimedEvent::GetDay(player, line.event) || GetKeys(player, line) <= 0 ||
      !HasRoom(player, {{"count", 1}}))
    return;
  // DrawPrize sets the bit in won, which is what uses up the key, so it must come after all the
  // refusals above.
  const int prize = DrawPrize(Get(player, line).won, int(pool.Count()));
  if (!prize) return;
  // A pool entry either has a list of awards or is itself the award; the log shows the first of a
  // list.
  const Value awards = pool[prize]["awards"] ? pool[prize]["awards"] : pool[prize];
  Owe(player, GetOwed(line), awards);
  player.Send(line.commands.drawn, prize);
  TellKeys(player, line);
  auto& wins = player.server->Get<HuntLogs>().all[line.event].list;
  wins.emplace_front(player.name, awards[1] ? awards[1] : awards);
  if (wins.size() > size_t(cfg["maxLogNum"].Int())) wins.pop_back();
}

}  // namespace

int DrawPrize(uint32_t& won, int count) {
  // With won = 0b101 and count 4, prizes 2 and 4 are left, each equally likely; drawing 4 makes
  // won 0b1101. Count can't exceed the 32 bits of won.
  std::vector<int> left;
  for (int prize = 1; prize <= count; ++prize)
    if (!HasBit(won, prize)) left.push_back(prize);
  if (left.empty()) return 0;
  const int prize = left[size_t(GameMath::Rand(0, int(left.size()) - 1))];
  won = bit::_setBitValue(won, prize, true);
  return prize;
}

HuntWheelLine::HuntWheelLine(const Config& line) {
  Answers()
      .Day([line](Player& player) { BeginDay(player, line); })
      .On(line.commands.draw, [line](Player& player) { Draw(player, line); })
      .On(line.commands.claim, [line](Player& player) {
        // The others get the log at the claim, not at the draw, and only if something was owed.
        if (PayOwed(player, GetOwed(line)))
          for (Player* other : People::Others(player)) TellLog(*other, line);
        TellLog(player, line);
      });
  WorldEvents().Did([line](Player& player, const std::string& deed, int, int) {
    if (deed == line.deed && TimedEvent::GetDay(player, line.event)) TellKeys(player, line);
  });
}
