// The ShenWeiQuest for a condition {kind, level} of the territory, for client and local server. Kind 1: wings, 2 to 5: beasts of destiny.
#pragma once
#include "game/shen_wei/api.h"

inline int GetXianYuMeasure(int64_t kind) {
  return kind == 1 ? ShenWeiQuest::Wing : ShenWeiQuest::Dragon + int(kind) - 2;
}
