// Mounts, for the client and the local server. Most come at some level of the role, and grow with it. Some are bought with an item, and
// only look different.
#pragma once
#include "core/require.h"

// 0: the role's level is too low, or the mount is bought.
inline int GetMountLevel(int mount, int role_level) {
  const int64_t first = Cfg("MountCfg")[mount]["needLev"].Int();
  return first ? std::max(role_level - int(first) + 1, 0) : 0;
}

inline int CountMounts(int role_level) {  // without bought ones
  int count = 0;
  while (GetMountLevel(count + 1, role_level) > 0) ++count;
  return count;
}

// ACTOR_MOUNT_APPEARANCE holds the number of a mount, or another one for a flying sword.
inline bool IsMountLook(int look) { return bool(Cfg("MountCfg")[look]); }
