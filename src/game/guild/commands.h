// Messages of guilds; the lists are in guild_msg.h.
#pragma once
#include "net/command.h"
#include "net/common_reader.h"
#include "net/messages/general_cmd.h"

namespace GuildCmd {
constexpr int kSys = ProtocolIDConst::General;
inline constexpr FromClient<> kAskList{kSys, GeneralCmd.GuildList};
inline constexpr FromClient<Str> kFound{kSys, GeneralCmd.GuildFound};             // name
inline constexpr FromClient<Int> kApply{kSys, GeneralCmd.GuildApply};             // guild
inline constexpr FromClient<RoleId, bool> kAnswer{kSys, GeneralCmd.GuildAnswer};  // role id, accepted
// SOCIAL_MASK_DEF; 0: out
inline constexpr FromClient<RoleId, UChar> kSetPosition{kSys, GeneralCmd.GuildPosition};
inline constexpr FromClient<> kImpeach{kSys, GeneralCmd.GuildImpeach};
inline constexpr FromClient<Series> kPutIn{kSys, GeneralCmd.GuildPut};  // into the store
inline constexpr FromClient<Series> kTakeOut{kSys, GeneralCmd.GuildTake};
inline constexpr FromClient<Series> kDestroy{kSys, GeneralCmd.GuildDestroy};
}  // namespace GuildCmd
