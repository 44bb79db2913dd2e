// Messages of the characters that are written on totems.
#pragma once
#include "net/command.h"
#include "net/common_reader.h"

namespace GreekCmd {
constexpr int kTotems = 8, kSlots = 6;  // kSlots: the characters in each
constexpr int kSys = ProtocolIDConst::Zodiac;
using Chars = Lot<UShort>;    // items, by slot
using All = Lot<Lot<Chars>>;  // by kind (1: totems) and place
inline constexpr FromServer<All> kAll{kSys, 25};
inline constexpr FromServer<UChar, UChar, UChar, UShort> kOne{kSys, 26};    // kind, place, slot, item
inline constexpr FromServer<UChar, UChar, Chars> kPlace{kSys, 27};          // kind, place
inline constexpr FromClient<UChar, UChar, UChar, Series> kPutOn{kSys, 21};  // kind, place, slot, item
inline constexpr FromClient<UChar, UChar, UChar> kTakeOff{kSys, 22};        // kind, place, slot
inline constexpr FromClient<UChar, UChar> kTakeAllOff{kSys, 24};            // kind, place
inline constexpr FromClient<Series, Series, Series> kMix{kSys, 23};
inline constexpr FromServer<bool, Maybe<UShort>> kMixed{kSys, 28};  // success, item id of the new character
inline constexpr FromServer<> kOpened{kSys, 30};
inline constexpr FromClient<RoleAt> kBrowse{kSys, 25};
inline constexpr FromServer<RoleId, All> kBrowsed{kSys, 29};
}  // namespace GreekCmd
