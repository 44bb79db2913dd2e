// What the server tells of chats, beside the messages of net/messages/system_9.h.
#pragma once
#include "net/command.h"
#include "net/common_reader.h"

namespace ChatCmd {
constexpr int kSys = ProtocolIDConst::Chat;
inline constexpr FromServer<Unread> kHorns{kSys, 8};            // how many the role has: the bag knows
inline constexpr FromServer<UChar> kClear{kSys, 9};             // channel
inline constexpr FromServer<RoleId> kBanned{kSys, 10};          // what they have said goes
inline constexpr FromServer<Str, Int> kBannedByName{kSys, 11};  // name, how many of the last lines go; 0: all
// provider, channel, what the operator has to know
inline constexpr FromServer<Char, Char, Str> kReport{kSys, 12};
}  // namespace ChatCmd
