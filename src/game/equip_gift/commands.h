// What client and server tell each other of equipment that is sold as a gift.
#pragma once
#include "net/command.h"

namespace EquipGiftCmd {
constexpr int kSys = ProtocolIDConst::Misc2;
inline constexpr FromServer<Lot<UChar>> kBought{kSys, 109};  // 1: it was
inline constexpr FromClient<Char> kBuy{kSys, 99};
}  // namespace EquipGiftCmd
