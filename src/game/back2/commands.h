// Messages of the second event for returning players.
#pragma once
#include "net/command.h"
#include "net/common_reader.h"

namespace Back2Cmd {
constexpr int kSys = ProtocolIDConst::Activity, kDays = ProtocolIDConst::Activity2;

inline constexpr FromServer<UInt> kHistory{kSys, 103};           // diamonds recharged before
inline constexpr FromServer<ServerTime, bool> kGift{kSys, 105};  // start; today's was claimed
inline constexpr FromClient<> kClaimGift{kSys, 60};

// Awards for reaching a level: bit i is the row with index i.
struct LevelCommands {
  FromServer<UInt> claimed;
  FromClient<Char> claim;  // index
};
inline constexpr LevelCommands kLevels{{kSys, 104}, {kSys, 59}}, kVips{{kSys, 106}, {kSys, 61}};

inline constexpr FromServer<Lot<UChar>> kCharged{kDays, 52};  // by counted day; 1: claimed
inline constexpr FromClient<Char> kClaimDay{kDays, 33};
}  // namespace Back2Cmd
