// What client and server tell each other of the gifts of equipment.
#pragma once
#include "net/command.h"

namespace EquipGiftCmd {
inline constexpr FromServer<Lot<UChar>> kBought{ProtocolIDConst::Misc2, 109};  // by gift
inline constexpr FromClient<Char> kBuy{ProtocolIDConst::Misc2, 99};
}  // namespace EquipGiftCmd
