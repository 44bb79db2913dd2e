/*
 * Defines the messages of the packs: marks to the client, claims to the server.
 */
#pragma once
#include "net/event_commands.h"

namespace DreamPurchaseCmd {
inline constexpr FromServer<PackMarks> kPacks{ProtocolIDConst::Misc, 228};
inline constexpr FromClient<UChar> kClaim{ProtocolIDConst::Misc, 228};  // pack
}  // namespace DreamPurchaseCmd
