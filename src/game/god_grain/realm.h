// Grains at the local server, for the hunt and the palace.
#pragma once
#include "net/common_reader.h"

class Player;

namespace Grains {
constexpr int kLayers = 3, kPlaces = 6, kGrades = 5;
// A new grain of a random place, with further attributes. Luck raises its grade.
ItemPtr Make(Player& player, int layer, bool lucky = false);
int CountStars(Player& player, int layer = 0);  // of worn grains; layer 0: of all layers
}  // namespace Grains
