#pragma once
#include "core/port.h"

namespace Mount {
// Mounts count from 1. Level 0: the role's level is too low, or the mount is one that is bought.
inline Port<int(int mount)> GetLv{"MountCC.GetLv"};
inline Port<Value(int mount)> GetCfg{"MountCC.GetCfg"};  // {MountName, item, needLev}

inline Port<int()> GetRideId{"MountCC.GetRideId"};  // 0: on foot
inline Port<bool()> HasAnyActive{"MountCC.HasAnyActive"};
inline Port<void()> SendRide{"MountCC.SendRide"};
}  // namespace Mount
