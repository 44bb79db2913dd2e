#pragma once
#include "net/leads_away.h"

namespace EscortCampCmd {
constexpr int kSys = ProtocolIDConst::CrossServer;
enum State { None, Accepted, Delivered, TooLate };  // of the own cart
inline constexpr FromClient<> kEnter{kSys, 54};
inline constexpr FromServer<UShort, UInt> kTime{kSys, 83};   // seconds until it begins, and until it ends
inline constexpr FromServer<UChar, UChar> kState{kSys, 84};  // State; the camp that is ahead
inline constexpr FromServer<LL> kCart{kSys, 85};             // the own one, in the scene
inline constexpr FromServer<UChar, UChar, UChar> kBrought{kSys, 86};    // carts, by camp
inline constexpr FromClient<UChar> kAskCart{kSys, 55};                  // camp
inline constexpr FromServer<UShort, UShort, UShort> kCartAt{kSys, 87};  // scene, x, y; 0: there is none
inline const LeadsAway away{kEnter};
}  // namespace EscortCampCmd
