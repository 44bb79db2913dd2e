// The PK mode of a role in places that fix it, such as arenas. Reset restores the player's own mode, unless another place has called Set
// since:
//
//   FightMode::Set(player, "summit", GameEnum::ATTACK_MODE_ALL);
//   FightMode::Reset(player, "summit");
#pragma once
#include "core/common_const.h"
#include "realm/answers.h"

struct FightMode {
  std::string place;  // "": the player chooses
  double own = 0;

  static void Set(Player& player, const std::string& place, int mode) {
    double& now = player.attrs[OBJ_ATTR::ACTOR_PK_MODE];
    FightMode& decided = player.Get<FightMode>();
    if (decided.place.empty()) decided.own = now;
    decided.place = place;
    if (now != mode) player.SetAttr(OBJ_ATTR::ACTOR_PK_MODE, mode);
  }
  template <class Who>
  static void Reset(Who& who, const std::string& place) {  // a Player, or an offline Person
    FightMode& decided = who.template Get<FightMode>();
    if (decided.place != place) return;
    decided.place.clear();
    who.SetAttr(OBJ_ATTR::ACTOR_PK_MODE, decided.own);
  }
};
