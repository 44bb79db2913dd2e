/*
 * Builds a scene's record in layers: the ground from its own module or that of its res_id, then
 * the fields of its Config_scenelist row, then doors derived from the ways of other rows. Callers
 * get a copy they may change.
 */
#include "core/scene_table.h"

#include "core/monster_table.h"
#include "core/require.h"
#include "engine/engine.h"
#include "engine/io/files.h"

namespace {

Value GetRow(int scene_id) { return GlobalTable("Config_scenelist")[scene_id]; }

// The module of a scene puts its record into Config.scenes.
Value ReadRecord(int scene_id) {
  const std::string path = "scripts/config/scenes/scene_" + std::to_string(scene_id);
  if (!HasModule(path)) return {};
  Require(path);
  // Copied because the callers overwrite fields, which would otherwise change the loaded table.
  return GlobalTable("Config")["scenes"][scene_id].Copy();
}

Value ReadGround(int scene_id) {
  if (Value own = ReadRecord(scene_id)) return own;
  Value scene = ReadRecord(int(GetRow(scene_id)["res_id"].Int()));
  if (scene)  // these belong to the other scene only
    for (const char* list : {"doors", "monsters", "people", "gathers", "decorations"}) scene.Set(list, {});
  return scene;
}

void AddWays(Value& doors, int scene_id) {
  for (const auto& [id, row] : GlobalTable("Config_scenelist").Pairs())
    for (const Value& way : row["ways"]) {
      if (way["scene"].Int() != scene_id) continue;
      const Value at = row["entry_point"] ? row["entry_point"] : ReadGround(int(id.Int()))["entry_point"];
      // The way is turned into a door here: row 2001 with entry point 98, 20 and a way at 120, 95
      // in scene 1 gives scene 1 a door at 120, 95 that leads to 98, 20 in 2001.
      doors.Push({{"x", way["x"]}, {"y", way["y"]}, {"scene", id}, {"to_x", at["x"]}, {"to_y", at["y"]}});
    }
}

}  // namespace

Value ReadScene(int scene_id) {
  Value scene = ReadGround(scene_id);
  if (!scene) return {};
  for (const auto& [field, value] : GetRow(scene_id).Pairs()) scene.Set(field, value);
  scene.Set("id", scene_id);
  if (scene["type"]) scene.Set("scene_type", scene["type"]);
  // The list may belong to the row itself; without the copy, each read would add the doors to it
  // again.
  Value doors = scene["doors"] ? scene["doors"].Copy() : Value::NewTable();
  AddWays(doors, scene_id);
  scene.Set("doors", doors);
  return scene;
}

std::vector<Tile> GetBlockedTiles(int monster_id, Tile at) {
  const int reach = int(FindMonster(monster_id)["bars"].Int());
  std::vector<Tile> tiles;
  // With bars = 2 and x = 10 this gives x 8 to 12, five tiles in one row; with 0 there are none,
  // not even the gate's own tile.
  for (int x = at.x - reach; reach && x <= at.x + reach; ++x) tiles.push_back({x, at.y});
  return tiles;
}

int GetMapId(int scene_id) {
  const std::string own = "config/map/" + std::to_string(scene_id) + ".map";
  return Engine::Get<FileUtils>().isFileExist(own) ? scene_id : int(GetRow(scene_id)["res_id"].Int(scene_id));
}
