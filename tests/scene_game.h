// A scene in a test: the player's role stands on an open field, and the test sends who else is there.
#pragma once
#include "engine/map/zone.h"
#include "game/scene/map/game_map_helper.h"
#include "game/scene/scene.h"
#include "net/messages/system_0_combat.h"
#include "tests/game.h"

struct SceneGame : testing::Test {
  static constexpr Tile kField{100, 80};

  Game g{{"GameMapHelper", "GuajiCtrl", "Scene"}};
  Scene& scene = *Scene::Instance;

  SceneGame() {
    g.Role(OBJ_ATTR::CREATURE_HP_L, 100);
    g.Role(OBJ_ATTR::CREATURE_MAX_HP_L, 100);
    g.Role(OBJ_ATTR::CREATURE_MOVE_SPEED, 200);
    GoTo(1);
  }

  void GoTo(int scene_id, Tile at = kField) {
    SCChangeScene change;
    change.scene_id = scene_id;
    change.pos_x = at.x;
    change.pos_y = at.y;
    g.Recv(change);
    for (int x = 70; x < 130; ++x)
      for (int y = 60; y < 100; ++y) HandleGameMapHandler->GetGameMap()->setZoneInfo(x, y, ZONE_TYPE_NONE);
  }

  MainRole& Own() { return *scene.GetMainRole(); }

  Role& AddRole(int64_t id, Tile at, const std::map<int, double>& attrs = {}) {
    SCVisibleObjEnterRole role;
    role.obj_id = id;
    role.all_name = "s12.路人\\风云会";
    SetAttrs(role.attr, at, attrs);
    g.Recv(role);
    return *scene.GetObj<Role>(id);
  }

  Monster& AddMonster(int64_t id, Tile at, const std::map<int, double>& attrs = {},
                      std::function<void(SCVisibleObjEnter&)> change = nullptr) {
    SCVisibleObjEnter monster;
    monster.entity_type = int(EntityType::Monster);
    monster.obj_id = id;
    monster.all_name = "野猪";
    monster.monster_id = 7;
    SetAttrs(monster.attr, at, attrs);
    if (change) change(monster);
    g.Recv(monster);
    return *scene.GetObj<Monster>(id);
  }

  void Move(int64_t id, Tile to) {
    SCObjMove move;
    move.obj_id = id;
    move.pos_x = to.x;
    move.pos_y = to.y;
    g.Recv(move);
  }

  void SetAttr(int64_t id, int key, double value) {
    SCEntityAttrChange change;
    change.obj_id = id;
    change.attr_list.push_back({UChar(key), value});
    g.Recv(change);
  }

 private:
  static void SetAttrs(AttrTable& table, Tile at, const std::map<int, double>& attrs) {
    using enum OBJ_ATTR::Key;
    std::map<int, double> all = {{ENTITY_X, at.x},
                                 {ENTITY_Y, at.y},
                                 {ENTITY_DIR, 4},
                                 {ENTITY_MODEL_ID, 1},
                                 {CREATURE_HP_L, 100},
                                 {CREATURE_MAX_HP_L, 100},
                                 {CREATURE_MOVE_SPEED, 180},
                                 {CREATURE_ATTACK_SPEED, 800}};
    for (auto [key, value] : attrs) all[key] = value;
    for (auto [key, value] : all) table.Set(key, value);
  }
};
