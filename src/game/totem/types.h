// A player's totems at the local server.
#pragma once
#include "core/list.h"

struct TotemState {
  List<int> worn{12761};  // items, by place; 0: none. The first one stands there from the start
};
