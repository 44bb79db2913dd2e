// What the hunt and the palace at the server know of grains.
#pragma once
#include "net/common_reader.h"

class Player;

namespace Grains {
constexpr int kLayers = 3, kPlaces = 6, kGrades = 5;
// A grain that nobody has yet, of any place, with further attributes. Luck raises its grade.
ItemPtr Make(Player& player, int layer, bool lucky = false);
int CountStars(Player& player, int layer = 0);  // that are worn; 0: in all layers
}  // namespace Grains
