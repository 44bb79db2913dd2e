// Messages of guilds; the lists are in guild_msg.h.
#pragma once
#include "net/command.h"
#include "net/common_reader.h"

namespace GuildCmd {
constexpr int kSys = ProtocolIDConst::General;
inline constexpr FromClient<> kAskList{kSys, 48};
inline constexpr FromClient<Str> kFound{kSys, 50};            // name
inline constexpr FromClient<Int> kApply{kSys, 51};            // guild
inline constexpr FromClient<RoleId, bool> kAnswer{kSys, 52};  // role id, accepted
// SOCIAL_MASK_DEF; 0: out
inline constexpr FromClient<RoleId, UChar> kSetPosition{kSys, 53};
inline constexpr FromClient<> kImpeach{kSys, 54};
inline constexpr FromClient<Series> kPutIn{kSys, 56};  // into the store
inline constexpr FromClient<Series> kTakeOut{kSys, 57};
inline constexpr FromClient<Series> kDestroy{kSys, 58};
}  // namespace GuildCmd
