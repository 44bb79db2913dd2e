// What other features ask of sworn friendship.
#pragma once
#include "core/port.h"

namespace Friendship {
constexpr double kAway = 3 * 86400;  // after which one may part with the other for nothing
inline Port<int()> GetShipLv{"FriendshipCC.GetShipLv"};
}  // namespace Friendship
