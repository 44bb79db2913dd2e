#pragma once
#include "core/port.h"

namespace Friendship {
constexpr int kCircle = 4;           // that both friends need
constexpr double kAway = 3 * 86400;  // seconds offline, after which breaking off with that friend is free
inline Port<int()> GetShipLv{"FriendshipCC.GetShipLv"};
inline Port<bool()> HasGiftAward{"FriendshipCC.HasGiftAward"};  // a gift that friends share can be claimed
}  // namespace Friendship
