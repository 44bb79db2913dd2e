#pragma once
#include "core/require.h"
#include "net/worn_piece.h"

namespace GloveEquipCmd {
constexpr int kPlaces = 6, kOfSuit = 3;  // places; those of each suit
constexpr int kSys = ProtocolIDConst::General;
inline constexpr WornNews kAll{kSys, 71};
inline constexpr FromClient<UChar> kRaise{kSys, 71};  // place

// {item, props, consume} of a place; nil above the top stage.
inline Value GetLevel(int place, int stage) { return Cfg("GloveEquipCfg")["allLev"][place][stage]; }
}  // namespace GloveEquipCmd
