// A scene in a test: the player's role stands on an open field, and the test sends the messages about all
// others.
#pragma once
#include "engine/map/zone.h"
#include "game/scene/map/game_map_helper.h"
#include "game/scene/scene.h"
#include "net/messages/system_0_combat.h"
#include "tests/game.h"
#include "tests/scene_people.h"

struct SceneGame : testing::Test {
  static constexpr Tile kField{100, 80};

  Game g;
  // Declared after g, as the instance has to exist before this pointer is followed.
  Scene& scene = *Scene::Instance;

  // Static, as it runs while g is still being built. The test's own modules come before the four
  // for the scene.
  static std::vector<std::string> With(std::vector<std::string> modules) {
    modules.insert(modules.end(), {"GameMapHelper", "MapLoading", "GuajiCtrl", "Scene"});
    return modules;
  }
  explicit SceneGame(const std::vector<std::string>& modules = {}) : g(With(modules)) {
    g.Role(OBJ_ATTR::CREATURE_HP_L, 100);
    g.Role(OBJ_ATTR::CREATURE_MAX_HP_L, 100);
    g.Role(OBJ_ATTR::CREATURE_MOVE_SPEED, 200);
    g.Recv(ScenePeople::ChangeScene(1, kField.x, kField.y));
    // Clears 60 by 40 tiles with kField in the middle: x from 70 to 129, y from 60 to 99. It
    // follows the change of scene, as it writes into the map that is in use then.
    for (int x = 70; x < 130; ++x)
      for (int y = 60; y < 100; ++y) HandleGameMapHandler->GetGameMap()->setZoneInfo(x, y, ZONE_TYPE_NONE);
  }

  MainRole& Own() { return *scene.GetMainRole(); }

  Role& AddRole(int64_t id, Tile at, const ScenePeople::Attrs& attrs = {}) {
    g.Recv(ScenePeople::Role(id, at.x, at.y, attrs));
    return *scene.GetObj<Role>(id);
  }
  // change is called just before the message is sent, so it can replace whatever Creature has
  // filled in, attributes included.
  Monster& AddMonster(int64_t id, Tile at, const ScenePeople::Attrs& attrs = {},
                      const std::function<void(SCVisibleObjEnter&)>& change = nullptr) {
    SCVisibleObjEnter monster = ScenePeople::Creature(EntityType::Monster, id, at.x, at.y, attrs);
    if (change) change(monster);
    g.Recv(monster);
    return *scene.GetObj<Monster>(id);
  }
  void Move(int64_t id, Tile to) { g.Recv(ScenePeople::Move(id, to.x, to.y)); }
  void PutBack(Tile to) {  // the player's own role
    SCRestPos back;
    back.pos_x = to.x;
    back.pos_y = to.y;
    g.Recv(back);
  }
  void SetAttr(int64_t id, int key, double value) {
    SCEntityAttrChange change;
    change.obj_id = id;
    change.attr_list.push_back({UChar(key), value});
    g.Recv(change);
  }
};
