// A cart that follows a role at the local server: it takes the same way, more slowly, and waits if the role is too far ahead. If it is
// near, it comes along through doors.
//
//   struct Carriage : Cart {};
//   player.Get<Carriage>().kind = 448;
//   player.Get<Carriage>().Come(player);             // again in each scene that the role enters
//   player.Get<Carriage>().Follow(player, elapsed);  // in Update
#pragma once
#include <deque>

#include "realm/world.h"

Tile FindPlaceBeside(const Spot& spot);  // a free tile next to it

struct Cart {
  int kind = 0;  // row of StdMonster; 0: no cart
  int64_t id = 0;
  Spot spot = {.scene_id = 0};       // its place, also while the role is in another scene; 0: none yet
  std::map<int, double> attrs = {};  // further ones, by OBJ_ATTR
  std::deque<Tile> trail = {};       // tiles that the owner has passed
  int next_scene = 0;                // behind the door that the owner has reached with the cart near; 0: none

  void Come(Player& player);
  void Follow(Player& player, double elapsed);
  void Leave(Player& player);
  bool IsNear(Player& player, Tile at) const;  // near enough to hand it over there
};
