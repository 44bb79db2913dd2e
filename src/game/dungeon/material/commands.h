// Messages of the dungeons of materials. All requests are one message, which begins with its Handle.
#pragma once
#include "net/command.h"

namespace MaterialCmd {
constexpr int kSys = ProtocolIDConst::Misc;
enum Handle { Enter = 1, GetInfo, GetAward };
struct Times {
  Char won;  // 0: never yet
  Char today;
  void Io(MsgIo& io) { io(won, today); }
};
// Handle, dungeon, how often its award is taken: once or twice.
inline constexpr FromClient<UChar, Maybe<UChar>, Maybe<UChar>> kHandle{kSys, 172};
inline constexpr FromServer<Lot<Times>> kTimes{kSys, 141};   // by dungeon
inline constexpr FromServer<Char, Char> kKilled{kSys, 125};  // fuben id, monsters killed so far
inline constexpr FromServer<UChar> kWon{kSys, 139};          // dungeon
inline constexpr FromServer<Unread> kSwept{kSys, 147};       // its award comes with kWon
}  // namespace MaterialCmd
