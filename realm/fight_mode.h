// In which mode a role fights other players, where the place decides that. On its way from one such place to another it has the mode
// of the new one, whichever of the two hears of it first, and its own again when it has left both:
//
//   FightMode::Set(player, "summit", GameEnum::ATTACK_MODE_ALL);
//   FightMode::Reset(player, "summit");
#pragma once
#include "core/common_const.h"
#include "realm/answers.h"

struct FightMode {
  std::string place;  // "": the player decides
  double own = 0;

  static void Set(Player& player, const std::string& place, int mode) {
    double& now = player.attrs[OBJ_ATTR::ACTOR_PK_MODE];
    FightMode& decided = player.Get<FightMode>();
    if (decided.place.empty()) decided.own = now;
    decided.place = place;
    if (now != mode) player.SetAttr(OBJ_ATTR::ACTOR_PK_MODE, mode);
  }
  template <class Who>
  static void Reset(Who& who, const std::string& place) {  // a Player, or a Person who is away
    FightMode& decided = who.template Get<FightMode>();
    if (decided.place != place) return;
    decided.place.clear();
    who.SetAttr(OBJ_ATTR::ACTOR_PK_MODE, decided.own);
  }
};
