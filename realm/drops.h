// What lies on the ground at the local server until somebody takes it, for the player whose world it is.
//
//   const int64_t box = PutDown(player, spot, {{"type", 0}, {"id", 1181}}, [](Player& player) { Own(player); });
//   if (!LiesThere(player, box)) ...  // taken, or the role has gone elsewhere
#pragma once
#include "realm/world.h"

// Near the spot. `taken`: what happens in place of putting it into the bag; such a thing lies there for as long as the role stays.
// `lock`: seconds in which nobody can take it.
int64_t PutDown(Player& player, Spot spot, const Value& award, std::function<void(Player&)> taken = {},
                double lock = 0);
bool LiesThere(Player& player, int64_t id);
void TakeAway(Player& player, int64_t id);
