// The owner of a boss at the local server, who gets its loot: the first to strike it, or a rival who was there before, until the role has
// killed him.
//
//   if (!OwnsBoss(player, kill.obj_id)) return Notice(player, "首领归属他人");
#pragma once
#include "realm/world.h"

struct BossOwner {
  int64_t id = 0;  // 0: no owner
  std::string name;
};
BossOwner GetOwner(Player& player, int64_t boss);
void GiveBoss(Player& player, int64_t boss, const Creature& rival);
void ClaimBoss(Player& player, int64_t boss);  // called when the role strikes it
bool OwnsBoss(Player& player, int64_t boss);   // also true without an owner
