// Ring wraiths at the local server. The evil one is active from the start.
#include "core/global_func.h"
#include "core/require.h"
#include "game/ring/types.h"
#include "game/ring_wraith/commands.h"
#include "realm/forge.h"
#include "realm/people.h"

namespace {

using RingWraithCmd::kLines;
using RingWraithCmd::Wraith;
struct Wraiths {
  // Both lines have an entry from the start, so lines[1] and lines[2] can be read before either
  // wraith has been raised.
  List<Wraith> lines{{true}, {}};
};

Value GetCfg(int line) { return Cfg("RingwraithsCfg")["allType"][line]; }

// A worn ring (Normal) gives the stype of its item, or 0 for an empty slot. The other kinds have a
// level, from which GetStageStar derives the stage.
int64_t GetRingStage(Player& player, const Value& part) {
  enum { Normal = 1, Flame };
  Rings& rings = player.Get<Rings>();
  const int64_t kind = part["type"].Int(), slot = part["slot"].Int();
  if (kind == Normal) {
    const ItemPtr worn = rings.worn[int(slot)];
    return worn ? ItemRow(worn->item_id)["stype"].Int() : 0;
  }
  const double level =
      kind == Flame ? player.attrs[OBJ_ATTR::ACTOR_FLAME_RING_LEVEL] : rings.levels[size_t(slot)];
  return GlobalFunc::GetStageStar(int(level), true).stage;
}

// Works out the gains anew from the stored levels instead of adding a difference, so it can run on
// entry as well as after a change. The skill follows the lower level: 15 and 31 count as 15.
void TellGains(Player& player) {
  Value attrs = Value::NewTable();
  for (int line = 1; line <= kLines; ++line)
    AddAttrs(attrs, GetCfg(line)["allLev"][player.Get<Wraiths>().lines[line].level]["props"]);
  SetLineAttrs(player, "RingWraith", attrs);
  const auto& lines = player.Get<Wraiths>().lines;
  const int stage = GlobalFunc::GetStageStar(std::min<int>(lines[1].level, lines[2].level), true).stage;
  const Value skill = Cfg("RingwraithsCfg")["suitSkill"][stage];
  player.Get<Passives>().of_line["RingWraith"] = {
      {.rate = skill["rate"].Num(), .percent = skill["value"].Num()}};
}

// The new state is stored first because TellGains reads the levels back from Wraiths. Awake and
// Raise both end here.
void Set(Player& player, int line, Wraith wraith) {
  player.Get<Wraiths>().lines.Set(line, wraith);
  player.Send(RingWraithCmd::kOne, line, wraith);
  TellGains(player);
}

void Awake(Player& player, int line) {
  // The range check stands first, as the line comes from a message and is used as an index right
  // after it.
  if (line < 1 || line > kLines || player.Get<Wraiths>().lines[line].active) return;
  for (const Value& part : GetCfg(line)["part"])
    if (GetRingStage(player, part) < Cfg("RingwraithsCfg")["needLev"].Int()) return;
  Set(player, line, {true});
}

void Raise(Player& player, int line) {
  if (line < 1 || line > kLines) return;
  const Wraith wraith = player.Get<Wraiths>().lines[line];
  // A missing row for the next level means that the wraith is at the top. Pay comes last in the
  // condition, so nothing is charged for an inactive wraith or one at the top.
  const Value next = GetCfg(line)["allLev"][wraith.level + 1];
  if (wraith.active && next && Pay(player, next["consume"]))
    Set(player, line, {true, UChar(wraith.level + 1)});
}

void Browse(Player& player, Person& who) {
  player.Send(RingWraithCmd::kBrowsed, who.id, who.Get<Wraiths>().lines);
}

const Answers answers = Answers()
                            .Enter([](Player& player) {
                              player.Send(RingWraithCmd::kAll, player.Get<Wraiths>().lines);
                              TellGains(player);
                            })
                            .On(RingWraithCmd::kAwake, &Awake)
                            .On(RingWraithCmd::kRaise, &Raise)
                            .On(RingWraithCmd::kBrowse, &Browse);

}  // namespace
