// The god furnace at the local server. Kills leave points for its slots.
#include "core/global_func.h"
#include "core/require.h"
#include "game/god_furnace/commands.h"
#include "game/shen_wei/api.h"
#include "realm/forge.h"
#include "realm/world.h"

namespace {

using GodFurnaceCmd::kSlots;
// Kept for each player. Both lists are indexed by slot from 1, while messages count from 0.
struct Furnace {
  List<int> levels = List<int>(kSlots);
  List<int64_t> points{0, 200, 200, 200};  // gold raises the first slot
};

// Reads the list of job 1 for every player, whatever their job.
Value LevelsOf(int slot) {
  return Require("scripts/config/server/config/godfurnace/godfurnaceslotlvcfg/GodFurnaceSlot" +
                 std::to_string(slot - 1) + "LvCfg")[1]["job"][1]["lvcfg"];
}

// Adds up all the slots anew and sets the result as one line of attributes, instead of adding the
// latest star to it. Levels 3, 1, 0 and 0 are reported as 4 stars; with no star at all nothing is
// reported.
void TellGains(Player& player) {
  Value attrs = Value::NewTable();
  int stars = 0;
  for (int slot = 1; slot <= kSlots; ++slot) {
    const int level = player.Get<Furnace>().levels[slot];
    AddAttrs(attrs, LevelsOf(slot)[level]["attr"]);
    stars += level;
  }
  SetLineAttrs(player, "GodFurnace", attrs);
  if (stars) WorldEvents::TellDid(player, "furnace", 0, stars);
}

void Tell(Player& player) {
  const Furnace& furnace = player.Get<Furnace>();
  Lot<GodFurnaceCmd::Slot, Char> all;
  for (int slot = 1; slot <= kSlots; ++slot)
    all.Push({Short(furnace.levels[slot]), UInt(furnace.points[slot])});
  player.Send(GodFurnaceCmd::kAll, all);
  TellGains(player);
}

void TellPoints(Player& player, int slot) {
  player.Send(GodFurnaceCmd::kPoints, slot - 1, player.Get<Furnace>().points[slot]);
}

// Every check stands before the first change, so a refused request leaves points and level as they
// were and gets no answer. Past the last star there is no next row, which ends the request as
// well.
void Upgrade(Player& player, int from_0, int) {
  const int slot = from_0 + 1;
  Furnace& furnace = player.Get<Furnace>();
  if (slot > kSlots) return;
  const Value next = LevelsOf(slot)[furnace.levels[slot] + 1];
  if (!next || player.attrs[OBJ_ATTR::CREATURE_LEVEL] < next["needLev"].Num()) return;
  if (slot == 1) {
    if (!Pay(player, next["consume"][1])) return;
  } else {
    const int64_t left = furnace.points[slot] - next["consume"][1]["count"].Int();
    if (left < 0) return;
    furnace.points.Set(slot, left);
    // Goes out before the new level: when the client works out its next offer upon kRaised, it
    // already knows the reduced points.
    TellPoints(player, slot);
  }
  ++furnace.levels.At(slot);
  player.Send(GodFurnaceCmd::kRaised, slot - 1, furnace.levels[slot]);
  TellGains(player);
}

const Answers answers = Answers().Enter(&Tell).On(GodFurnaceCmd::kRaise, &Upgrade);

// Each slot but the first gains 50 points for a boss and 5 for another monster. A boss and two
// others thus bring 60 to each of the three slots, and the client is told after each gain.
const WorldEvents news = WorldEvents().Killed([](Player& player, Kill& kill) {
  for (int slot = 2; slot <= kSlots; ++slot) {
    player.Get<Furnace>().points.At(slot) += kill.is_boss ? 50 : 5;
    TellPoints(player, slot);
  }
});

// With the flag true a slot without a star is at stage 0, the same way the client counts for these
// quests.
template <int kSlot>
int64_t StageOfSlot(Player& player, int64_t) {
  return GlobalFunc::GetStageStar(player.Get<Furnace>().levels[kSlot], true).stage;
}
const ShenWeiMeasure prestige[] = {{ShenWeiQuest::Hallow, StageOfSlot<1>},
                                   {ShenWeiQuest::Sword, StageOfSlot<2>},
                                   {ShenWeiQuest::Book, StageOfSlot<3>}};

}  // namespace
