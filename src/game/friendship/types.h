// Whom a role is sworn to, as the server keeps it: its friends see that it is.
#pragma once
#include <cstdint>

struct SwornTo {
  int64_t role = 0;  // 0: nobody
};
