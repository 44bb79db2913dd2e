#include "core/common_const.h"
#include "net/messages/system_0.h"
#include "realm/answers.h"

namespace {

constexpr int64_t kOnlyRole = 1001;  // for who doesn't say with which one it comes

// Lets every role in: the role itself, then what each feature tells it, among it a scene to stand in.
void LetIn(Player& player, CSLoginRoleReq& request) {
  player.role_id = request.role_id ? int64_t(request.role_id) : kOnlyRole;
  player.Send(SCLoginRoleAck());

  SCCreateMainRole role;
  role.obj_id = 1;
  role.all_name = "剑客\\\\0";
  player.attrs.insert({{OBJ_ATTR::ENTITY_ID, player.role_id},
                       {OBJ_ATTR::CREATURE_LEVEL, 100},
                       {OBJ_ATTR::CREATURE_HP_L, 8000},
                       {OBJ_ATTR::CREATURE_MAX_HP_L, 10000},
                       {OBJ_ATTR::CREATURE_MOVE_SPEED, 300},
                       {OBJ_ATTR::ACTOR_PROF, 1},
                       {OBJ_ATTR::ACTOR_CIRCLE, 3},
                       {OBJ_ATTR::ACTOR_DIAMOND, 50000}});
  for (auto [key, value] : player.attrs) role.attr.Set(key, value);
  player.Send(role);
  player.Enter();
}

void SellDiamonds(Player& player, int money, int) {
  player.SetAttr(OBJ_ATTR::ACTOR_DIAMOND,
                 player.attrs[OBJ_ATTR::ACTOR_DIAMOND] + money * COMMON_CONSTS::RMB_DIAMOND);
}

const Answers answers = Answers().On(&LetIn).Paid(&SellDiamonds);

}  // namespace
