// Value objects: the data of scene objects. Each scene object is built on one, and writes changes of its
// attributes into it. Windows also use those of roles, for models and browsed players.
#pragma once
#include <array>

#include "core/common_const.h"
#include "net/entity.h"
#include "net/messages/system_0.h"
#include "net/obj_attr.h"

struct BaseVo {
  virtual ~BaseVo() = default;

  int64_t obj_id = COMMON_CONSTS::INVALID_OBJID;  // below 0: created by the client
  int64_t obj_key = 0;                            // key among objects of its type; 0: obj_id
  EntityType entity_type = EntityType(-1);
  std::string name;
  int pos_x = 0, pos_y = 0;  // tile at its creation
  int dir = 4;               // see GameMath::Dir

  // By the keys of OBJ_ATTR; 0 until set. Few are fractions: GetAttr<double>(OBJ_ATTR::ACTOR_HP_PER).
  template <class T = int64_t>
  T GetAttr(int key) const {
    if (unsigned(key) >= attrs_.size()) return T();
    const double value = attrs_[unsigned(key)];
    if constexpr (std::is_same_v<T, int>)
      return int(std::clamp(value, -2e9, 2e9));  // the server may send any value
    return T(value);
  }
  void SetAttr(int key, double value) {
    if (unsigned(key) < attrs_.size()) attrs_[unsigned(key)] = value;
  }

 private:
  std::array<double, OBJ_ATTR::MAX> attrs_{};
};

struct DecorationVo : BaseVo {
  int decoration_id = 0;
};

struct EffectObjVo : BaseVo {
  int64_t deliverer_obj_id = 0;  // the object that caused it
  EffectType effect_type = EffectType::None;
  int effect_id = 0;
  int target_pos_x = 0, target_pos_y = 0;  // end of its flight
  double remain_time = 0;                  // ms
};

struct FallItemVo : BaseVo {
  int item_id = 0, item_num = 0, item_type = 0;
  int level = 0, zhuanshen_level = 0, quanghua_level = 0;
  int icon_id = 0, effectID = 0, isBao = 0, is_remind = 0;
  uint32_t color = 0;
  double lock_time = 0;                   // on the game clock; no pickup before
  double fall_time = 0, expire_time = 0;  // on the server's clock
};

struct GatherVo : BaseVo {
  int gather_id = 0, param = 0;
};

// Buffs with an effect in the client; all others are only shown.
namespace BUFF_TYPE {
constexpr int PARALYSIS = 61;  // can't move or attack
}
namespace BUFF_GROUP {
constexpr int HIDE = 90;  // half transparent
}

// A character has at most one buff of each type and group.
struct BuffVo {
  int buff_id = 0, buff_type = 0, buff_group = 0;
  double buff_time = 0;  // its end, on the game clock
  std::string buff_name;
  double buff_value = 0;
  int buff_cycle = 0, buff_icon = 0;
  std::vector<BuffAttr> buff_attr_list;
};

struct CharacterVo : BaseVo {
  uint32_t name_color = 0;               // 0xAARRGGBB
  std::vector<EffectEntry> effect_list;  // shown from the start
  std::vector<BuffVo> buff_list;
};

struct MonsterVo : CharacterVo {
  std::string owner_name;
  int64_t owner_obj_id = 0;  // of pets, heroes and servants
  int monster_race = 0, monster_id = 0;
  int boss_id = 0;  // of a tomb: the dead boss
  MONSTER_TYPE monster_type = MONSTER_TYPE::COMMON;
  int is_hide_name = 0;

  std::string ascription;  // the owner of a boss
  int ascriptionID = 0;
  int64_t belongGuildID = -1;  // -1: none
  int destiny = 0;
  int disAppearTime = 0, digLastTime = 0;  // seconds from digTimeGet on
  double digTimeGet = 0;
  bool dropShowLock = false;
  std::vector<DropEntry> dropShow;
};

struct NpcVo : CharacterVo {
  int npc_id = 0, npc_type = 0;
  int task_state = 0;  // the mark above it
  int is_special_model = 0;
};

struct SpecialVo : BaseVo {
  int model_id = 0;
};

// Sprites that follow a character or fly through the scene: alive, with a speed of a tile a second.
struct SpriteVo : CharacterVo {
  SpriteVo() {
    SetAttr(OBJ_ATTR::CREATURE_HP_L, 1);
    SetAttr(OBJ_ATTR::CREATURE_MOVE_SPEED, 1000);
  }
  int64_t owner_obj_id = 0;
};
struct FireObjVo : SpriteVo {};
struct PickupSpriteVo : SpriteVo {};
struct FollowSpriteVo : SpriteVo {};

struct RoleVo : CharacterVo {
  RoleVo() { name_color = 0xFFFFFFFF; }  // the scene chooses the colour
  int64_t role_id = 0;
  std::string guild_name;
  std::string camp_index = "0";  // "0": none
  int name_color_state = 0;
  int relationShip = 0;
};

struct MainRoleVo : RoleVo {
  int server_id = 0, primary_server_id = 0;  // where the role plays; its home server
  int scene_id = 0, scene_type = 0;
  std::string scene_name, map_name;
  int fb_id = 0;  // of the dungeon
  int64_t pet_obj_id = 0;
  int64_t create_time = 0;
  bool isMain = false;
};
