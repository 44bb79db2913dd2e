// Dragon casting at the local server.
#include "core/growth.h"
#include "core/require.h"
#include "game/zhu_long/commands.h"
#include "game/zhu_long/types.h"
#include "realm/forge.h"

namespace {

// Nil means that there is no such level. This covers a line outside 1 to 7, a missing config and a
// level past the last one. The row is rebuilt because the config calls the attributes props and
// the forge reads attr.
Value GetRow(int line, int place, int level) {
  if (line < 1 || line > DragonCasting::kParts) return {};
  const Value row = DragonCasting::GetCfg(line)["allPos"][place]["allLev"][level];
  return row ? Value{{"consume", row["consume"]}, {"attr", row["props"]}} : Value();
}

void TellSuits(Player& player, int line, int slot);

// Both groups of a part share one line of 2 * 6 = 12 slots, the second group taking 7 to 12.
const LevelLine casting{.name = "ZhuLong",
                        .lines = DragonCasting::kParts,
                        .slots = DragonCasting::kGroups * DragonCasting::kPlaces,
                        .cmds = ZhuLongCmd::kLevels,
                        .row = &GetRow,
                        .done = &TellSuits};

// Updates the bonuses for the lowest level of each group.
void TellSuits(Player& player, int, int) {
  // Adds up all parts anew, whichever one changed, so no earlier bonus has to be subtracted.
  Value attrs = Value::NewTable();
  for (int line = 1; line <= casting.lines; ++line)
    for (int group = 1; group <= 2; ++group) {
      // Starts at the largest int so that the first place always lowers it. Levels 3, 5 and 2 give
      // 2, and one uncast place gives 0.
      int lowest = std::numeric_limits<int>::max();
      for (const Value& place : Cfg("CastDragonCfg")["suitPos"][group])
        lowest = std::min(lowest, casting.GetLevels(player)[{line, int(place.Int())}]);
      AddAttrs(attrs, GetReached(DragonCasting::GetCfg(line)[group == 1 ? "suitLists" : "godSuits"],
                                 lowest)["props"]);
    }
  SetLineAttrs(player, "ZhuLongSuit", attrs);
}

const Answers answers = casting.Answer();

}  // namespace
