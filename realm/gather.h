// Things that roles gather at the local server: ore, chests, flags. Gathering takes some seconds, and is interrupted when the role moves or
// dies.
//
//   player.Get<World>().Add(player, MakeThing(5101, {98, 24}, 3));  // only for this player
//   static const WorldEvents ores = WorldEvents().Gathered([](Player& player, const Creature& thing) {
//     if (thing.kind == 5101) Give(player, awards);
//   });
//
// Permanent ones are listed in the row of the scene: gathers = {{id = 5101, x = 98, y = 24, seconds = 3, for_all = true}}. All players in
// the scene share those with `for_all`; of these, those with `in_match` only exist in matches (arena.h). Rows without `for_all` can have
// `count` and `range`: so many things, within so many tiles.
#pragma once
#include "realm/world.h"

Creature MakeThing(int kind, Tile at, double seconds);  // `kind` is a row of StdMonster
