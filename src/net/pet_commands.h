// Commands for the role's companions, which several features use: the battle pet, cute pets, beauties and their gifts.
#pragma once
#include "net/command.h"

namespace PetCmd {
constexpr int kSys = ProtocolIDConst::Hero;

// A cute pet or a beauty goes with the battle pet.
enum Companion { Cute = 1, Beauty = 2 };
enum { Use = 1, Rest = 2 };
inline constexpr FromClient<Char, Char, Char> kUse{kSys, 34};  // Companion, number, Use or Rest
inline constexpr FromServer<Char, Char> kUsed{kSys, 35};       // Companion, number; 0: none

inline constexpr FromServer<Lot<Lot<UChar>>> kGifts{kSys, 37};  // by kind, whether each was bought
inline constexpr FromClient<UChar, UChar> kBuyGift{kSys, 36};   // kind, row
enum Award { Not, Able, Got };
inline constexpr FromServer<Char> kGiftAward{kSys, 47};  // an Award
inline constexpr FromClient<> kClaimGiftAward{kSys, 44};
}  // namespace PetCmd
