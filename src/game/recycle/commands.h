// Messages of melting equipment.
#pragma once
#include "game/recycle/melting.h"
#include "net/command.h"
#include "net/common_reader.h"

namespace MeltCmd {
inline constexpr FromClient<UChar, Lot<Series>> kMelt{ProtocolIDConst::Equip, 41};  // Operation
// Carries no data; the client answers it with a sound.
inline constexpr FromServer<> kMelted{ProtocolIDConst::Equip, 38};
inline constexpr FromServer<Lot<MeltSet>> kSettings{ProtocolIDConst::Bag, 36};
// The same list as kSettings in the other direction, with the classes that have a setting.
inline constexpr FromClient<Lot<MeltSet>> kSave{ProtocolIDConst::Bag, 38};
}  // namespace MeltCmd
