// The wheel of tasks at the local server.
#include "core/bit.h"
#include "core/game_math.h"
#include "core/require.h"
#include "game/turntable/commands.h"
#include "game/turntable/types.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/claims.h"
#include "realm/world.h"

namespace {

constexpr const char* kOwed = "task wheel";

// Progress of one day. `told` is more than a copy for the client: turns are counted from it.
struct TaskWheel {
  Claims deeds;               // of the day
  std::map<int, int> uses;    // of items
  std::vector<int64_t> told;  // progress of the tasks, as sent
  uint32_t won = 0;           // prize i is bit i
  int turned = 0;
};

// Gives an empty value while the event is closed, so callers find neither tasks nor prizes.
Value OfToday(Player& player, const char* list) {
  const int64_t day = GetTurntableDay(player.Get<ServerCalendar>().GetOpenDays());
  return IsOpenDay(player, "CondTurntable") ? Cfg("LimitTimeTurntableCfg")[list][day] : Value();
}

// A task counts one of three things, tried in this order: uses of an item, worn pieces of a type,
// or deeds of the day.
int64_t Measure(Player& player, const Value& task) {
  auto& wheel = player.Get<TaskWheel>();
  if (const Value item = task["itemId"]) return wheel.uses[int(item.Int())];
  if (const Value type = task["type"])
    return std::ranges::count_if(player.Get<Worn>().items, [&](const auto& worn) {
      // Pieces of a higher stype count as well, and empty slots are skipped.
      return worn.second && worn.second->type == type.Int() &&
             ItemRow(int(worn.second->item_id))["stype"].Int() >= task["stype"].Int();
    });
  // A target that names no deed counts kills.
  return wheel.deeds.Count(player,
                           Cfg("LimitTimeTurntableCfg")["Target"][task["nId"]]["deed"].Str(Deed::Kill));
}

// Each finished task gives one turn: with 3 finished and 1 taken, 2 are left. `told` counts from 0
// but the tasks from 1, hence the + 1.
int GetTurns(Player& player) {
  auto& wheel = player.Get<TaskWheel>();
  const Value tasks = OfToday(player, "TaskList");
  int done = 0;
  for (size_t task = 0; task < wheel.told.size(); ++task)
    done += wheel.told[task] >= tasks[int64_t(task) + 1]["value"].Int();
  return std::max(done - wheel.turned, 0);
}

void TellTurns(Player& player) {
  player.Send(TurntableCmd::kTurns, GetTurns(player), player.Get<TaskWheel>().won);
}

void TellTasks(Player& player, bool anew = false) {
  std::vector<int64_t> now;
  List<TurntableCmd::Task> tasks;
  for (const Value& task : OfToday(player, "TaskList")) {
    // A finished task stays finished, also if the player takes the equipment off.
    const auto& told = player.Get<TaskWheel>().told;
    // Before the push, now.size() is the index of this task; after it, the number from 1 that the
    // client gets. If 3 was told and 2 is measured now, 3 stays.
    now.push_back(std::max(Measure(player, task), now.size() < told.size() ? told[now.size()] : 0));
    tasks.Push({UChar(now.size()), LL(now.back())});
  }
  // Deeds are frequent, so unchanged progress is not sent, unless the day or the login calls for
  // it.
  if (player.Get<TaskWheel>().told == now && !anew) return;
  // Must be stored before TellTurns, which counts finished tasks from it.
  player.Get<TaskWheel>().told = now;
  player.Send(TurntableCmd::kTasks, tasks, 0);
  TellTurns(player);
}

void Turn(Player& player) {
  auto& wheel = player.Get<TaskWheel>();
  const Value prizes = OfToday(player, "RewardList");
  std::vector<int> left;
  for (int prize = 1; prizes[prize]; ++prize)
    if (!(wheel.won >> prize & 1)) left.push_back(prize);
  // All checks come before the first change, so a refused request costs no turn.
  if (left.empty() || !GetTurns(player) || !HasRoom(player, {{"count", 1}})) return;
  const int prize = left[size_t(GameMath::Rand(0, int(left.size()) - 1))];
  // Prize 3 sets the value 8; bit 0 is unused, as prizes count from 1.
  wheel.won |= 1u << prize;
  ++wheel.turned;
  // The prize is owed until kTake, or until the day handler pays it, but the turns left are told
  // at once.
  Owe(player, kOwed, prizes[prize]["award"]);
  player.Send(TurntableCmd::kTurned, prize);
  TellTurns(player);
}

const Answers answers = Answers()
                            .Day([](Player& player) {
                              PayOwed(player, kOwed);
                              auto& wheel = player.Get<TaskWheel>();
                              if (wheel.deeds.BeginDay(player)) {
                                // BeginDay has already moved the deeds to the new day, so they are
                                // kept while uses, progress, won prizes and taken turns start
                                // again from nothing.
                                const Claims deeds = wheel.deeds;
                                wheel = {.deeds = deeds};
                              }
                              TellTasks(player, true);
                            })
                            .On(TurntableCmd::kTurn, &Turn)
                            .On(TurntableCmd::kTake, [](Player& player) { PayOwed(player, kOwed); });
const WorldEvents news = WorldEvents().Did([](Player& player, const std::string& deed, int of, int) {
  // Counted before TellTasks measures, so that this use is part of the progress it sends.
  if (deed == "use") ++player.Get<TaskWheel>().uses[of];
  if (IsOpenDay(player, "CondTurntable")) TellTasks(player);
});

}  // namespace
