// What client and server tell each other of the second event for players who return.
#pragma once
#include "net/command.h"
#include "net/common_reader.h"

namespace Back2Cmd {
constexpr int kSys = ProtocolIDConst::Activity, kDays = ProtocolIDConst::Activity2;

inline constexpr FromServer<UInt> kHistory{kSys, 103};           // diamonds that were charged before
inline constexpr FromServer<ServerTime, bool> kGift{kSys, 105};  // when it began; today's was claimed
inline constexpr FromClient<> kClaimGift{kSys, 60};

// Awards for a level that the role reaches: the row whose index is i is bit i.
struct LevelCommands {
  FromServer<UInt> claimed;
  FromClient<Char> claim;  // index
};
inline constexpr LevelCommands kLevels{{kSys, 104}, {kSys, 59}}, kVips{{kSys, 106}, {kSys, 61}};

inline constexpr FromServer<Lot<UChar>> kCharged{kDays, 52};  // by day that counts: 1 was claimed
inline constexpr FromClient<Char> kClaimDay{kDays, 33};
}  // namespace Back2Cmd
