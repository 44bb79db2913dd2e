// Messages of the puzzle, an event of merged servers.
#pragma once
#include "net/command.h"

namespace PuzzleCmd {
constexpr int kSys = ProtocolIDConst::Activity;
struct Task {
  UChar progress;
  bool claimed = false;
  void Io(MsgIo& io) { io(progress, claimed); }
};
inline constexpr FromServer<bool> kOpen{kSys, 67};
inline constexpr FromServer<bool, Lot<Task>> kAll{kSys, 70};    // whether the award for all was claimed
inline constexpr FromServer<UChar, UChar> kProgress{kSys, 68};  // task, progress
inline constexpr FromClient<Char> kClaim{kSys, 40};             // task; 0: the award for all
inline constexpr FromServer<UChar> kClaimed{kSys, 69};          // task; 0: the award for all
}  // namespace PuzzleCmd
