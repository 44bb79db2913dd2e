// Messages of the pig dungeon.
#pragma once
#include "net/leads_away.h"

namespace PigCmd {
constexpr int kSys = ProtocolIDConst::Misc2;
enum Claim { Free = 1, Double, GiveUp };
enum State { Runs, Over, Claimed };
// visits left today; the window opens; the quest is over
inline constexpr FromServer<Char, bool, bool> kVisits{kSys, 33};
inline constexpr FromClient<> kEnter{kSys, 32};
inline constexpr FromServer<UInt, UInt, Char, Char> kRun{kSys, 35};  // gained, lost, State, wave
inline constexpr FromClient<LL> kThunder{kSys, 33};                  // monster
inline constexpr FromServer<> kThundered{kSys, 36};
inline constexpr FromClient<Char> kClaim{kSys, 34};  // Claim
inline const LeadsAway away{kEnter};
}  // namespace PigCmd
