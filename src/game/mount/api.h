// What other features ask of mounts.
#pragma once
#include "core/port.h"

namespace Mount {
inline Port<int()> GetRideId{"MountCC.GetRideId"};  // 0: on foot
inline Port<bool()> HasAnyActive{"MountCC.HasAnyActive"};
inline Port<void()> SendRide{"MountCC.SendRide"};
}  // namespace Mount
