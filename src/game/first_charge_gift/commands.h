#pragma once
#include "net/command.h"

namespace FirstChargeGiftCmd {
constexpr int kSys = ProtocolIDConst::Misc2, kDays = ProtocolIDConst::Activity;
inline constexpr FromServer<Lot<Char, Char>> kTiers{kSys, 31};  // 1: claimed
inline constexpr FromClient<Char> kClaim{kSys, 31};             // tier
inline constexpr FromServer<Int> kLeft{kSys, 62};               // seconds

// The second offer, with an award for each day.
inline constexpr FromServer<bool> kHasDays{kDays, 251};
inline constexpr FromServer<Char, bool> kDay{kDays, 252};  // day, whether its award was claimed
inline constexpr FromClient<> kClaimDay{kDays, 158};
}  // namespace FirstChargeGiftCmd
