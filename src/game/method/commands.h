// Messages of methods, those of wings and those of mounts.
#pragma once
#include "net/common_reader.h"
#include "net/worn_piece.h"

namespace MethodCmd {
constexpr int kSys = ProtocolIDConst::General;
inline constexpr WornNews kWings{kSys, 69};
inline constexpr WornNews kMounts{kSys, 70};
inline constexpr FromClient<Series> kWearAtWings{kSys, 69};
inline constexpr FromClient<Series> kWearAtMounts{kSys, 70};
inline constexpr FromClient<UChar, UChar> kRaise{kSys, 73};  // Method::Line, place
}  // namespace MethodCmd
