// What the local server knows of a player's beauties, beside what they wear. One of them may be with the battle pet.
#pragma once
#include "core/list.h"

struct BeautyState {
  List<int> levels;  // 0: not won yet
  int used = 0;      // 0: none
};
