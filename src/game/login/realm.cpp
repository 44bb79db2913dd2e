#include "net/messages/system_0.h"
#include "realm/answers.h"

// Lets every role in: a scene to stand in, the role itself, then what each feature tells it.
static void LetIn(Player& player, CSLoginRoleReq& request) {
  player.Send(SCLoginRoleAck());

  SCChangeScene scene;
  scene.scene_name = scene.map_name = "古城";
  scene.scene_id = 1;
  scene.pos_x = scene.pos_y = 50;
  player.Send(scene);

  SCCreateMainRole role;
  role.obj_id = 1;
  role.all_name = "剑客\\\\0";
  for (auto [key, value] :
       std::initializer_list<std::pair<int, double>>{{OBJ_ATTR::ENTITY_ID, request.role_id},
                                                     {OBJ_ATTR::ENTITY_X, 50},
                                                     {OBJ_ATTR::ENTITY_Y, 50},
                                                     {OBJ_ATTR::CREATURE_LEVEL, 100},
                                                     {OBJ_ATTR::CREATURE_HP_L, 8000},
                                                     {OBJ_ATTR::CREATURE_MAX_HP_L, 10000},
                                                     {OBJ_ATTR::CREATURE_MOVE_SPEED, 300},
                                                     {OBJ_ATTR::ACTOR_PROF, 1},
                                                     {OBJ_ATTR::ACTOR_CIRCLE, 3},
                                                     {OBJ_ATTR::ACTOR_DIAMOND, 50000}})
    role.attr.Set(key, value);
  player.Send(role);
  player.Enter();
}

static const Answers answers = Answers().On(&LetIn);
