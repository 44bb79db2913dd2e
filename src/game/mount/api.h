// What other features ask of mounts.
#pragma once
#include "core/port.h"

namespace Mount {
// They count from 1. At level 0 the role hasn't it yet.
inline Port<int(int mount)> GetLv{"MountCC.GetLv"};
inline Port<Value(int mount)> GetCfg{"MountCC.GetCfg"};  // {MountName, item, needLev}

inline Port<int()> GetRideId{"MountCC.GetRideId"};  // 0: on foot
inline Port<bool()> HasAnyActive{"MountCC.HasAnyActive"};
inline Port<void()> SendRide{"MountCC.SendRide"};
}  // namespace Mount
