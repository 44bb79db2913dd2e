// The scenes that there are, for client and local server: rows of the table Config_scenelist. Most stand on the ground of
// another one, whose record (scripts/config/scenes) tells the rest; whatever the row says counts.
//
//   [2001] = {res_id = 2, name = "龙渊一层", type = 1, entry_point = {x = 98, y = 20},
//             ways = {{scene = 1, x = 120, y = 95}},                              -- doors elsewhere that lead here
//             doors = {{x = 100, y = 4, scene = 1, to_x = 100, to_y = 92}}},      -- those that lead away
#pragma once
#include <vector>

#include "core/value.h"
#include "engine/map/path_finder.h"

// {id, name, scene_type, width, height, entry_point, doors, ...}; nothing: there is no such scene.
Value ReadScene(int scene_id);
// Past a gate nobody gets while it stands: these tiles, of a monster whose row in StdMonster says how far it reaches to each side
// (bars = 4).
std::vector<Tile> GetBarred(int monster_id, Tile at);
// Whose map it has: its own, when there is one, else that of its ground.
int GetMapId(int scene_id);
