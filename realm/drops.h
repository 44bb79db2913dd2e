// Loot on the ground at the local server (src/game/drop/realm.cpp). Each player sees only his own.
//
//   const int64_t box = PutDown(player, spot, {{"type", 0}, {"id", 1181}}, 0, [](Player& player) { Own(player); });
//   if (!LiesThere(player, box)) ...  // picked up, or the role has left the scene
#pragma once
#include "realm/world.h"

// Puts it near the spot. It can be picked up after `lock` seconds, and disappears some time later. `taken` replaces the default of putting
// it into the bag; such loot stays until the role leaves the scene.
int64_t PutDown(Player& player, Spot spot, const Value& award, double lock = 0,
                std::function<void(Player&)> taken = {});
bool LiesThere(Player& player, int64_t id);
void TakeAway(Player& player, int64_t id);

struct MoreDrops {  // player.Get<MoreDrops>(): bonus on items of the table RealmDrops
  int percent = 0;
};
