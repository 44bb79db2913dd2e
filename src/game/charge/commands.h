// Messages of awards for recharging.
#pragma once
#include "net/command.h"

namespace ChargeCmd {
constexpr int kSys = ProtocolIDConst::Misc;

inline constexpr FromClient<> kAskToday{kSys, 89};
// claimed tiers as bits, amount paid, channel
inline constexpr FromServer<UInt, UInt, UChar> kToday{kSys, 89};
inline constexpr FromClient<UChar> kClaimToday{kSys, 88};       // index of the row
inline constexpr FromServer<Lot<UChar>> kSuccession{kSys, 90};  // states of the days

inline constexpr FromClient<> kAskFirst{kSys, 92};
// bits of the tiers that are reached; from the ninth on: claimed
inline constexpr FromServer<UInt> kFirst{kSys, 92};
inline constexpr FromClient<UChar> kClaimFirst{kSys, 93};
}  // namespace ChargeCmd

// Grades of a recharge, with awards for the days on which they were reached.
namespace ChargeDaysCmd {
constexpr int kSys = ProtocolIDConst::Activity3;
struct Grade {
  Char index;            // the variant of the table
  Lot<Char, Char> days;  // 1: claimed
  void Io(MsgIo& io) { io(index, days); }
};
inline constexpr FromServer<Lot<Grade, Char>> kAll{kSys, 39};
inline constexpr FromClient<UChar, UChar> kClaim{kSys, 31};  // grade, day
inline constexpr FromServer<Char, Char> kClaimed{kSys, 40};  // grade, day
}  // namespace ChargeDaysCmd

// The same after merges: two versions of the base grades, and the further grades.
namespace CombineDaysCmd {
constexpr int kSys = ProtocolIDConst::Misc2;
using Grades = Lot<Lot<Char, Char>, Char>;  // their days; 1: claimed
struct Days {
  UShort count, claimed;  // day i is bit i
  void Io(MsgIo& io) { io(count, claimed); }
};
inline constexpr FromServer<Grades> kFirst{kSys, 147};
inline constexpr FromClient<UChar, UChar> kClaimFirst{kSys, 127};    // grade, day
inline constexpr FromServer<UChar, UChar> kFirstClaimed{kSys, 146};  // grade, day
inline constexpr FromServer<UChar> kSecondOpen{kSys, 194};  // row of its table; 0: the first version holds
inline constexpr FromServer<Grades> kSecond{kSys, 192};
inline constexpr FromClient<UChar, UChar> kClaimSecond{kSys, 160};    // grade, day
inline constexpr FromServer<UChar, UChar> kSecondClaimed{kSys, 193};  // grade, day
inline constexpr FromServer<UChar> kFurtherOpen{kSys, 196};           // merges
inline constexpr FromServer<Lot<Days>> kFurther{kSys, 195};
inline constexpr FromServer<UChar, Days> kFurtherOne{kSys, 197};     // grade
inline constexpr FromClient<UChar, UChar> kClaimFurther{kSys, 161};  // grade, day
}  // namespace CombineDaysCmd
