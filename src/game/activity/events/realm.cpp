// The puzzle of merged servers at the local server.
#include "core/require.h"
#include "game/activity/events/commands.h"
#include "game/activity/events/types.h"
#include "realm/calendar.h"
#include "realm/claims.h"
#include "realm/world.h"

using namespace PuzzleCmd;

namespace {

// A type of its own, so that player.Get finds the puzzle's claims apart from others.
struct Puzzle : Claims {};
// Shares the numbering with the tasks, so a puzzle must have fewer than 31 of them.
constexpr int kAllTasks = 31;  // the claim of the award for all

Value GetPuzzle(Player& player) { return CombineRow(player, Cfg("HappyPuzzleCfg")["combineTimesCfg"]); }
bool IsOpen(Player& player) {
  const int day = player.Get<ServerCalendar>().GetMergedDays();
  return day >= 1 && day <= kPuzzleDays;
}
int GetProgress(Player& player, int task) {
  const std::string deed = GetPuzzle(player)["questList"][task]["deed"].Str();
  // The message carries progress in one byte. As Claim compares this capped value too, nValue must
  // not exceed 255.
  return int(std::min<int64_t>(player.Get<Puzzle>().Count(player, deed), 255));
}

void Tell(Player& player) {
  const auto& puzzle = player.Get<Puzzle>();
  const int count = int(GetPuzzle(player)["questList"].Count());
  Lot<Task> tasks;
  // The client takes a task's position in this list as its number, so none may be left out.
  for (int task = 1; task <= count; ++task) tasks.Push({UChar(GetProgress(player, task)), puzzle.Has(task)});
  player.Send(kAll, puzzle.Has(kAllTasks), tasks);
}

void Claim(Player& player, int task) {
  auto& puzzle = player.Get<Puzzle>();
  const Value cfg = GetPuzzle(player), row = cfg["questList"][task];
  // One bit for each task, starting at bit 1. Two tasks give (2 << 2) - 2 = 6, which is bits 1 and
  // 2.
  const uint32_t all = (2u << cfg["questList"].Count()) - 2;
  // Task 0 needs the claims of all tasks; a number without a row is never reached.
  const bool is_reached =
      task ? row && GetProgress(player, task) >= row["nValue"].Int() : (puzzle.bits & all) == all;
  if (IsOpen(player) &&
      puzzle.Claim(player, task ? task : kAllTasks, is_reached, task ? row["awards"] : cfg["finishAwards"]))
    player.Send(kClaimed, task);
}

const Answers answers = Answers()
                            .Day([](Player& player) {
                              player.Send(kOpen, IsOpen(player));
                              // Must precede Tell, which would otherwise send the claims of the
                              // previous merge.
                              player.Get<Puzzle>().BeginMerge(player);
                              Tell(player);
                            })
                            .On(kClaim, &Claim);
const WorldEvents deeds = WorldEvents().Did([](Player& player, const std::string& deed, int, int) {
  int task = 0;
  // The count includes rows with other deeds, so it stays the task's number. Several tasks may
  // share one deed.
  for (const Value& row : IsOpen(player) ? GetPuzzle(player)["questList"] : Value())
    if (++task; row["deed"].Str() == deed) player.Send(kProgress, task, GetProgress(player, task));
});

}  // namespace
