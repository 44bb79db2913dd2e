// The server's messages about who is in a scene, for tests and benchmarks.
#pragma once
#include <map>

#include "net/entity.h"
#include "net/messages/system_0.h"

namespace ScenePeople {

using Attrs = std::map<int, double>;

inline void SetAttrs(AttrTable& table, int x, int y, const Attrs& attrs) {
  using enum OBJ_ATTR::Key;
  Attrs all = {{ENTITY_X, x},
               {ENTITY_Y, y},
               {ENTITY_DIR, 4},
               {ENTITY_MODEL_ID, 1},
               {CREATURE_HP_L, 100},
               {CREATURE_MAX_HP_L, 100},
               {ACTOR_PROF, 1},
               {CREATURE_MOVE_SPEED, 180},
               {CREATURE_ATTACK_SPEED, 800}};
  for (auto [key, value] : attrs) all[key] = value;
  for (auto [key, value] : all) table.Set(key, value);
}

inline SCVisibleObjEnterRole Role(int64_t id, int x, int y, const Attrs& attrs = {},
                                  const std::string& name = "s12.路人\\风云会") {
  SCVisibleObjEnterRole role;
  role.obj_id = id;
  role.all_name = name;
  role.name_color = 0xffffffff;
  SetAttrs(role.attr, x, y, attrs);
  return role;
}

inline SCVisibleObjEnter Creature(EntityType type, int64_t id, int x, int y, const Attrs& attrs = {},
                                  const std::string& name = "野猪") {
  SCVisibleObjEnter creature;
  creature.entity_type = int(type);
  creature.obj_id = id;
  creature.all_name = name;
  creature.name_color = 0xffff8a80;
  creature.monster_id = 7;
  SetAttrs(creature.attr, x, y, attrs);
  return creature;
}

inline SCObjMove Move(int64_t id, int x, int y) {
  SCObjMove move;
  move.obj_id = id;
  move.pos_x = x;
  move.pos_y = y;
  return move;
}

inline SCChangeScene ChangeScene(int scene_id, int x, int y) {
  SCChangeScene change;
  change.scene_id = scene_id;
  change.pos_x = x;
  change.pos_y = y;
  return change;
}

}  // namespace ScenePeople
