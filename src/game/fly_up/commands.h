#pragma once
#include "net/command.h"
#include "net/common_reader.h"

namespace FlyUpCmd {
constexpr int kPlaces = 10, kOfSuit = 5;  // places; those of each suit
constexpr int kSword = 1, kRobe = 6;      // places that change the role's look
constexpr int kSys = ProtocolIDConst::Zodiac;
using Stages = Lot<UChar, Char>;  // of the pieces, by place; 0: there is none

inline constexpr FromClient<> kRaise{kSys, 17};
inline constexpr FromServer<UShort, bool> kLevel{kSys, 20};  // level, whether it has just risen
inline constexpr FromServer<Stages> kPieces{kSys, 21};
inline constexpr FromServer<> kOpened{kSys, 22};
inline constexpr FromClient<Char> kRaisePiece{kSys, 18};   // place
inline constexpr FromServer<Char, Char> kPiece{kSys, 23};  // place, stage
inline constexpr FromClient<UShort> kExchange{kSys, 19};   // item
inline constexpr FromClient<RoleAt> kBrowse{kSys, 20};
inline constexpr FromServer<RoleId, Stages> kBrowsed{kSys, 24};
}  // namespace FlyUpCmd
