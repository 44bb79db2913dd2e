// The sworn friend of a role at the local server. Lists of friends show whether there is one.
#pragma once
#include <cstdint>

struct SwornTo {
  int64_t role = 0;  // 0: none
};
