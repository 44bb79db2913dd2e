// Quests of prestige, for the client and the local server.
#pragma once
#include "game/shen_wei/api.h"

// The progress that finishes a quest. Of equipment `need` is the grade, and ten pieces must have it.
inline int64_t GetPrestigeGoal(int kind, int64_t need) {
  constexpr int kPieces = 10;
  return kind == ShenWeiQuest::BaseEquip ? kPieces : need;
}
