// Whether new roles wear already what somebody of their level does. Who tries things out begins with an empty slot for each.
#pragma once
#include <deque>
#include <string>

struct Outfit {  // player.server->Get<Outfit>(); that of the player itself: whether it has been looked after
  bool is_worn = false;
  std::deque<std::string> later;  // windows that it will find things for, one after the other
};
