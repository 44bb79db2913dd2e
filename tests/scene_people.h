// The server's messages about roles and creatures in a scene, for tests and benchmarks.
#pragma once
#include <map>
#include <random>

#include "net/entity.h"
#include "net/messages/system_0.h"
#include "net/messages/system_0_combat.h"
#include "net/messages/system_5.h"

namespace ScenePeople {

using Attrs = std::map<int, double>;

// Starts with defaults and lays attrs over them, so a caller names only what differs:
// {CREATURE_HP_L, 30} gives 30 of 100 HP. Keys without a default are added, and ENTITY_X or
// ENTITY_Y in attrs win over x and y.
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

// monster_id is 7 whatever the type; a test that needs another changes the returned message before
// sending it.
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

// A hit by a skill: the target shows an effect and a number, and loses HP.
template <class Send>
void Strike(const Send& send, int64_t who, int64_t foe, std::mt19937& random) {
  // Each call draws five numbers from random in a fixed order, so the same seed gives the same
  // fight. One more draw in between would change all that follow.
  constexpr int kSkills[] = {2, 3, 4, 6, 8, 10, 11, 15};
  SCPerformSkill skill;
  skill.obj_id = who;
  skill.skill_id = kSkills[random() % std::size(kSkills)];
  skill.skill_level = 1;
  skill.dir = random() % 8;
  send(skill);
  SCAddEffect effect;
  effect.deliverer_obj_id = who;
  effect.obj_id = foe;
  effect.effect_type = int(EffectType::Explode);
  effect.effect_id = 100 + int(random() % 8);
  send(effect);
  SCFightText text;
  text.obj_id = foe;
  text.hurt_value = 1000 + int64_t(random() % 90000);
  send(text);
  SCEntityAttrChange hp;
  hp.obj_id = foe;
  // The new HP lie between 500000 and 999999 and don't depend on the number shown, which is 1000
  // to 90999. So the target never falls to zero, however often it is struck.
  hp.attr_list = {{UChar(OBJ_ATTR::CREATURE_HP_L), 5e5 + double(random() % 500000)}};
  send(hp);
}

}  // namespace ScenePeople
