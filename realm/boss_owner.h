// Whose a boss is at the local server, and so who may take what it leaves: whoever strikes it first, unless a rival was there before.
// From him the role has it once he has fallen.
//
//   if (!OwnsBoss(player, kill.obj_id)) return Notice(player, "首领归属他人");
#pragma once
#include "realm/world.h"

struct BossOwner {
  int64_t id = 0;  // 0: it is nobody's
  std::string name;
};
BossOwner GetOwner(Player& player, int64_t boss);
void GiveBoss(Player& player, int64_t boss, const Creature& rival);
void ClaimBoss(Player& player, int64_t boss);  // the role has struck it
bool OwnsBoss(Player& player, int64_t boss);   // or nobody does
