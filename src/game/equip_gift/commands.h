/*
 * Names the two messages for gifts: the server's list of states and the client's request to buy.
 */
#pragma once
#include "net/command.h"

namespace EquipGiftCmd {
constexpr int kSys = ProtocolIDConst::Misc2;
inline constexpr FromServer<Lot<UChar>> kBought{kSys, 109};  // 1: bought
inline constexpr FromClient<Char> kBuy{kSys, 99};
}  // namespace EquipGiftCmd
