// What other features ask of friends, foes and the like.
#pragma once
#include "core/port.h"

namespace FriendApi {
enum class FriendOperate { Add };
enum class FriendType { Friend };
inline Port<void(FriendOperate operation, FriendType kind, int64_t role_id, const std::string& name,
                 int flag)>
    AskAddOrDeleteSomeBody{"FriendCC.AskAddOrDeleteSomeBody"};
}  // namespace FriendApi
