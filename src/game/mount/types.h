// The levels of mounts, for the client and the local server: a mount comes with some level of its rider, and grows with him.
#pragma once
#include "core/require.h"

inline int GetMountLevel(int mount, int role_level) {
  const Value row = Cfg("MountCfg")[mount];
  return row ? std::max(role_level - int(row["needLev"].Int()) + 1, 0) : 0;
}

inline int CountMounts(int role_level) {  // that such a rider has
  int count = 0;
  while (GetMountLevel(count + 1, role_level) > 0) ++count;
  return count;
}
