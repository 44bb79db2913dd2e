// What lies on the ground at the local server until somebody takes it, for the player whose world it is.
//
//   const int64_t box = PutDown(player, spot, {{"type", 0}, {"id", 1181}}, 0, [](Player& player) { Own(player); });
//   if (!LiesThere(player, box)) ...  // taken, or the role has gone elsewhere
#pragma once
#include "realm/world.h"

// Near the spot. It can be taken after so many seconds. `taken`: what happens then, in place of putting it into the bag; such a
// thing lies there for as long as the role stays.
int64_t PutDown(Player& player, Spot spot, const Value& award, double lock = 0,
                std::function<void(Player&)> taken = {});
bool LiesThere(Player& player, int64_t id);
void TakeAway(Player& player, int64_t id);

struct MoreDrops {  // player.Get<MoreDrops>(): how much more monsters leave to this role
  int percent = 0;
};
