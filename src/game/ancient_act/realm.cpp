// The events with targets at the local server.
#include "game/ancient_act/commands.h"
#include "game/ancient_act/targets.h"
#include "game/combine_target/api.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/charge.h"
#include "realm/claims.h"

using enum OBJ_ATTR::Key;

namespace {

// What sets one event apart. The functions below serve all three and ask `kind` where days,
// measures or claims differ.
struct TargetLine {
  TargetCmd::Commands commands;
  Value (*table)(int merges);
  int kind;
  enum { Ancient, Gods, Artifact };
};
struct Prizes {
  std::set<std::pair<int, double>> claimed;  // by event, and the day on which its phase began
};

int GetDay(Player& player, const TargetLine& line) {
  const auto& calendar = player.Get<ServerCalendar>();
  return line.kind == TargetLine::Artifact ? calendar.GetOpenDays() : calendar.GetMergedDays();
}
Value GetPhase(Player& player, const TargetLine& line) {
  return Targets::GetPhase(line.table(player.Get<ServerCalendar>().merges), GetDay(player, line));
}
// Dates the phase by its first day. On day 4 of a phase that began on day 3 the age is 86400
// seconds, so the key is yesterday's date: it stays the same through the phase and changes with
// the next.
std::pair<int, double> GetRound(Player& player, const TargetLine& line) {
  const int64_t first = Targets::GetDays(GetPhase(player, line))[1].Int();
  const double age = double(GetDay(player, line) - first) * 86400;
  return {line.kind, player.Get<ServerCalendar>().Today() - age};
}

// Must agree with the client's GetTarget, or a prize that the window offers is refused here.
int64_t Measure(Player& player, const TargetLine& line, const Value& table, int kind) {
  if (line.kind == TargetLine::Artifact) {
    const int quest = Targets::GetQuest(kind);
    return quest ? ShenWeiMeasure::Get(player, quest) : int64_t(player.attrs[ACTOR_BATTLE_POWER]);
  }
  if (line.kind == TargetLine::Ancient && kind == Targets::kCircle)
    return int64_t(player.attrs[ACTOR_CIRCLE]);
  const int day = int(table["Target"][kind]["targetIndex"].Int());
  // Goals of a later day count 0 until that day comes.
  return day <= player.Get<ServerCalendar>().GetMergedDays() ? CombineTarget::Measure(player, day) : 0;
}

void Tell(Player& player, const TargetLine& line) {
  player.Send(line.commands.claimed, player.Get<Prizes>().claimed.contains(GetRound(player, line)));
}

void Claim(Player& player, const TargetLine& line) {
  const Value table = line.table(player.Get<ServerCalendar>().merges), phase = GetPhase(player, line);
  auto& claimed = player.Get<Prizes>().claimed;
  // The request carries no data, so phase, earlier claim, room and targets are all tested here
  // before anything changes.
  if (!phase || claimed.contains(GetRound(player, line)) || !HasRoom(player, phase["awards"])) return;
  for (const Value& target : Targets::GetList(phase))
    if (Measure(player, line, table, int(target["nId"].Int())) < Targets::GetNeed(target)) return;
  // Recorded before Tell, which looks it up to send 1.
  claimed.insert(GetRound(player, line));
  GiveReward(player, phase["awards"]);
  Tell(player, line);
}

// Registers at start-up. Each day the state is sent again, which frees the client for a new phase.
// `line` is captured by copy, because the list ends with the loop.
const bool answers = [] {
  for (const TargetLine& line :
       {TargetLine{TargetCmd::kAncient, &Targets::GetAncient, TargetLine::Ancient},
        TargetLine{TargetCmd::kGods, &Targets::GetGods, TargetLine::Gods},
        TargetLine{TargetCmd::kArtifact, &Targets::GetArtifact, TargetLine::Artifact}})
    Answers()
        .Day([line](Player& player) { Tell(player, line); })
        .On(line.commands.claim, [line](Player& player) { Claim(player, line); });
  return true;
}();

}  // namespace
