// The beauties of a role at the local server, without their equipment. One of them may accompany the battle pet.
#pragma once
#include "core/list.h"

struct BeautyState {
  List<int> levels;  // 0: not won yet
  int used = 0;      // 0: none
};
