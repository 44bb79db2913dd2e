// What other features ask of sworn friendship.
#pragma once
#include "core/port.h"

namespace Friendship {
inline Port<int()> GetShipLv{"FriendshipCC.GetShipLv"};
}  // namespace Friendship
