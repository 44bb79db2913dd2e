// Grains at the local server, for the hunt and the palace.
#pragma once
#include "game/god_grain/commands.h"
#include "net/common_reader.h"

class Player;

namespace Grains {
using GodGrainCmd::kLayers, GodGrainCmd::kPlaces;
constexpr int kGrades = 5;
// A new grain of a random place, with further attributes. Luck raises its grade.
ItemPtr Make(Player& player, int layer, bool lucky = false);
ItemPtr MakeOf(Player& player, int item_id);    // this grain, with further attributes
int CountStars(Player& player, int layer = 0);  // of worn grains; layer 0: of all layers
}  // namespace Grains
