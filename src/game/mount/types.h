// Mounts, for the client and the local server. Most come with some level of their rider, and grow with him; some by an item, and
// only look different.
#pragma once
#include "core/require.h"

// 0: it doesn't come with a level, or hasn't yet.
inline int GetMountLevel(int mount, int role_level) {
  const int64_t first = Cfg("MountCfg")[mount]["needLev"].Int();
  return first ? std::max(role_level - int(first) + 1, 0) : 0;
}

inline int CountMounts(int role_level) {  // that such a rider has
  int count = 0;
  while (GetMountLevel(count + 1, role_level) > 0) ++count;
  return count;
}

// A mount's number is also how it looks, ACTOR_MOUNT_APPEARANCE. Flying swords have others there.
inline bool IsMountLook(int look) { return bool(Cfg("MountCfg")[look]); }
