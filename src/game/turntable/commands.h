// Messages of the wheel that is earned by daily tasks.
#pragma once
#include "net/command.h"

namespace TurntableCmd {
constexpr int kSys = ProtocolIDConst::Misc;
struct Task {
  UChar index;
  LL done;
  void Io(MsgIo& io) { io(index, done); }
};
// turns left, won prizes: prize i is bit i
inline constexpr FromServer<UChar, Int> kTurns{kSys, 217};
inline constexpr FromClient<> kTurn{kSys, 217};
inline constexpr FromServer<UChar> kTurned{kSys, 218};  // prize
inline constexpr FromClient<> kTake{kSys, 218};
inline constexpr FromServer<Lot<Task>, Char> kTasks{kSys, 219};
}  // namespace TurntableCmd
