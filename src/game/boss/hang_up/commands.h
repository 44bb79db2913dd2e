// Messages of hanging up.
#pragma once
#include "net/command.h"
#include "net/sent_award.h"

namespace HangUpCmd {
constexpr int kSys = ProtocolIDConst::Misc2;
using Awards = Lot<SentAward>;
inline constexpr FromClient<UShort> kStart{kSys, 165};  // scene; 0: stops
// whether the role hangs up; 2: also offline
inline constexpr FromServer<bool, UChar> kState{kSys, 155};
inline constexpr FromClient<> kAskFatigue{kSys, 166};
inline constexpr FromServer<UInt> kFatigue{kSys, 203};
// 0: not claimed yet; kills, seconds, fatigue; awards of kills, and of recycled equipment.
inline constexpr FromServer<UChar, UInt, UInt, UInt, Awards, Awards> kReport{kSys, 202};
inline constexpr FromClient<> kClaim{kSys, 167};
inline constexpr FromServer<bool> kClaimed{kSys, 205};
inline constexpr FromServer<UChar> kShut{kSys, 204};  // 1: the server has disabled it
}  // namespace HangUpCmd
