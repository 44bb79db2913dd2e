// Messages of totems.
#pragma once
#include "net/command.h"
#include "net/common_reader.h"

namespace TotemCmd {
constexpr int kPlaces = 8;
constexpr int kSys = ProtocolIDConst::Zodiac;
using Places = Lot<UShort, Char>;  // their items; 0: the place is empty

inline constexpr FromServer<Places> kAll{kSys, 16};
inline constexpr FromServer<Char, UShort> kOne{kSys, 17};  // place, item
inline constexpr FromServer<> kOpened{kSys, 18};
inline constexpr FromClient<Char, Series> kWear{kSys, 14};  // place, item
inline constexpr FromClient<Char, Char> kRaise{kSys, 15};   // place, recipe
inline constexpr FromClient<Lot<Series, Char>> kMelt{kSys, 26};
inline constexpr FromClient<RoleAt> kBrowse{kSys, 16};
inline constexpr FromServer<RoleId, Places> kBrowsed{kSys, 19};
}  // namespace TotemCmd
