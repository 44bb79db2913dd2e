// What roles gather at the local server: ore, chests, flags. It takes a while, and ends when the role walks away or falls.
//
//   player.Get<World>().Add(player, MakeThing(5101, {98, 24}, 3));  // the player's own
//   PutForAll(player, 2101, MakeThing(5102, {90, 30}, 5));          // whoever is first has it
//   static const WorldNews ores = WorldNews().Gathered([](Player& player, const Creature& thing) {
//     if (thing.kind == 5101) Give(player, awards);
//   });
//
// Those that always lie about stand in the scene's row: gathers = {{id = 5101, x = 98, y = 24, seconds = 3, for_all = true}},
// with `in_match` only for matches that are fought there (arena.h).
#pragma once
#include "realm/world.h"

Creature MakeThing(int kind, Tile at, double seconds);  // `kind` is a row of StdMonster

// To all who are in that scene, and who come there. The next one lies there `thing.back` seconds after it was gathered.
int64_t PutForAll(Player& player, int scene_id, Creature thing);
void TakeFromAll(Player& player, int scene_id, int64_t id);  // for good
