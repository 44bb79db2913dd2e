// All scenes, for the client and the local server: rows of the table Config_scenelist. Most of them are built on another scene (res_id),
// whose record in scripts/config/scenes has the other fields. The fields of the row take precedence.
//
//   [2001] = {res_id = 2, name = "龙渊一层", type = 1, entry_point = {x = 98, y = 20},
//             ways = {{scene = 1, x = 120, y = 95}},                              -- doors elsewhere that lead here
//             doors = {{x = 100, y = 4, scene = 1, to_x = 100, to_y = 92}}},      -- those that lead away
#pragma once
#include <vector>

#include "core/value.h"
#include "engine/map/path_finder.h"

// {id, name, scene_type, width, height, entry_point, doors, ...}; nil: there is no such scene.
Value ReadScene(int scene_id);
// The tiles that a gate blocks while it stands. A gate is a monster with `bars` in StdMonster: so many tiles to each side.
std::vector<Tile> GetBlockedTiles(int monster_id, Tile at);
// The scene whose map it uses: its own id if it has a map, else its res_id.
int GetMapId(int scene_id);
