/*
 * Both messages share number 216: marks come in, a claim goes out.
 */
#pragma once
#include "net/event_commands.h"

namespace DirectPurchaseCmd {
inline constexpr FromServer<PackMarks> kPacks{ProtocolIDConst::Misc, 216};
inline constexpr FromClient<UChar> kClaim{ProtocolIDConst::Misc, 216};  // pack
}  // namespace DirectPurchaseCmd
