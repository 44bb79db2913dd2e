// Messages of infusion.
#pragma once
#include "net/command.h"
#include "net/common_reader.h"

namespace ZhuLingCmd {
constexpr int kSys = ProtocolIDConst::Equip;
inline constexpr FromServer<Lot<UShort>> kAll{kSys, 54};       // levels, by slot
inline constexpr FromServer<bool> kOpened{kSys, 56};           // whether it has opened
inline constexpr FromClient<UChar, UChar> kRaise{kSys, 54};    // slot from 0, 0
inline constexpr FromServer<UChar, UShort> kRaised{kSys, 53};  // slot from 0, level
inline constexpr FromClient<RoleAt> kBrowse{kSys, 55};
inline constexpr FromServer<RoleId, Lot<UShort>> kBrowsed{kSys, 55};
}  // namespace ZhuLingCmd
