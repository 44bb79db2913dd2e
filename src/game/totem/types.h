// What the local server knows of a player's totems.
#pragma once
#include "core/list.h"

struct TotemState {
  List<int> worn;  // items, by place; 0: none
};
