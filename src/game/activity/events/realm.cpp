// The puzzle of a merged server: its tasks are what the player does anyway.
#include "core/require.h"
#include "realm/calendar.h"
#include "realm/claims.h"
#include "realm/world.h"

namespace {

struct Puzzle : Claims {
  bool has_all = false;
};

constexpr int kDays = 7;  // since the merge
const char* const kDeeds[] = {Deed::Login, Deed::Kill, Deed::Boss, "strengthen"};

Value GetPuzzle(Player& player) { return CombineRow(player, Cfg("HappyPuzzleCfg")["combineTimesCfg"]); }
bool IsOpen(Player& player) {
  const int day = player.Get<ServerCalendar>().GetMergedDays();
  return day >= 1 && day <= kDays;
}
int GetProgress(Player& player, int task) {
  return int(std::min<int64_t>(player.Get<Puzzle>().Count(player, kDeeds[task - 1]), 255));
}

void Tell(Player& player) {
  const auto& puzzle = player.Get<Puzzle>();
  const int count = int(GetPuzzle(player)["questList"].Count());
  Body tasks{UChar(puzzle.has_all), UChar(count)};
  for (int task = 1; task <= count; ++task)
    tasks.Add(Body(UChar(GetProgress(player, task)), UChar(puzzle.Has(task))));
  player.Send(70, tasks);
}

void Claim(Player& player, MsgReader& in) {
  const int task = in.Char();
  auto& puzzle = player.Get<Puzzle>();
  const Value cfg = GetPuzzle(player), row = cfg["questList"][task];
  const uint32_t all = (2u << cfg["questList"].Count()) - 2;
  if (!IsOpen(player)) return;
  if (task &&
      !puzzle.Claim(player, task, row && GetProgress(player, task) >= row["nValue"].Int(), row["awards"]))
    return;
  if (!task) {
    constexpr int kAll = 31;  // beyond the tasks
    if (!puzzle.Claim(player, kAll, (puzzle.bits & all) == all, cfg["finishAwards"])) return;
    puzzle.has_all = true;
  }
  player.Send(69, UChar(task));
}

const Answers answers = Answers(ProtocolIDConst::Activity)
                            .Day([](Player& player) {
                              player.Send(67, UChar(IsOpen(player)));
                              player.Get<Puzzle>().BeginMerge(player);
                              Tell(player);
                            })
                            .On(40, &Claim);
const WorldNews news = WorldNews(ProtocolIDConst::Activity)
                           .Killed([](Player& player, Kill& kill) {
                             if (kill.is_boss) WorldNews::TellDid(player, Deed::Boss);
                           })
                           .Did([](Player& player, const std::string& deed, int, int) {
                             const auto found = std::ranges::find(kDeeds, deed);
                             if (!IsOpen(player) || found == std::end(kDeeds)) return;
                             const int task = int(found - kDeeds) + 1;
                             player.Send(68, UChar(task), UChar(GetProgress(player, task)));
                           });

}  // namespace
