// A cart that a role leads at the local server: it goes where its owner has gone before, slower than that, and waits when it is left
// behind. Through a door it comes along if it is near.
//
//   struct Carriage : Cart {};
//   player.Get<Carriage>().kind = 448;
//   player.Get<Carriage>().Come(player);             // and again in each scene that its owner enters
//   player.Get<Carriage>().Follow(player, elapsed);  // again and again
#pragma once
#include <deque>

#include "realm/world.h"

Tile FindPlaceBeside(const Spot& spot);  // where whoever comes along stands

struct Cart {
  int kind = 0;  // its row in StdMonster; 0: there is none
  int64_t id = 0;
  Spot spot = {};                    // where it is, also while nobody sees it
  std::map<int, double> attrs = {};  // further ones, by OBJ_ATTR
  std::deque<Tile> trail = {};       // of its owner
  bool comes_along = true;           // through the door

  void Come(Player& player);
  void Follow(Player& player, double elapsed);
  void Leave(Player& player);
  bool IsNear(Player& player, Tile at) const;  // whoever stands there can take it
};
