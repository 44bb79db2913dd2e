// Messages about chats, in addition to those in net/messages/system_9.h.
#pragma once
#include "net/command.h"
#include "net/common_reader.h"

namespace ChatCmd {
constexpr int kSys = ProtocolIDConst::Chat;
inline constexpr FromServer<Unread> kHorns{kSys, 8};            // number of horns, as in the bag
inline constexpr FromServer<UChar> kClear{kSys, 9};             // channel
inline constexpr FromServer<RoleId> kBanned{kSys, 10};          // all messages of that role are removed
inline constexpr FromServer<Str, Int> kBannedByName{kSys, 11};  // name, number of messages to remove; 0: all
// provider, channel, report for the operator
inline constexpr FromServer<Char, Char, Str> kReport{kSys, 12};
}  // namespace ChatCmd
