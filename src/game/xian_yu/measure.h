// What layers of the territory ask for, {kind, level}, for client and local server: the wings are kind 1, the beasts of destiny follow.
#pragma once
#include "game/shen_wei/api.h"

inline int GetXianYuMeasure(int64_t kind) {
  return kind == 1 ? ShenWeiQuest::Wing : ShenWeiQuest::Dragon + int(kind) - 2;
}
