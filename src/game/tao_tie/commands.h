// Messages of the glutton.
#pragma once
#include "net/command.h"

namespace TaoTieCmd {
constexpr int kSys = ProtocolIDConst::GodFurnace;
inline constexpr FromServer<UInt, UInt> kLevel{kSys, 14};  // level, power
inline constexpr FromClient<> kRaise{kSys, 12};
inline constexpr FromServer<Lot<UChar>> kSkills{kSys, 15};     // 1: active
inline constexpr FromClient<Char> kLearn{kSys, 13};            // skill
inline constexpr FromServer<Lot<UChar>> kMeals{kSys, 16};      // that are left today, by kind of food
inline constexpr FromClient<Char, Lot<UChar>> kEat{kSys, 14};  // type of food, places in its list
inline constexpr FromServer<Lot<UChar>> kResets{kSys, 17};     // that are left today, by kind of food
inline constexpr FromClient<Char> kReset{kSys, 15};            // kind of food
inline constexpr FromServer<Unread> kOpened{kSys, 18};
}  // namespace TaoTieCmd
