// What client and server tell each other of the palace of god grains.
#pragma once
#include "net/command.h"

namespace GodGrainPalaceCmd {
constexpr int kSys = ProtocolIDConst::GodGrain;
struct Award {
  UChar type;
  Int id, count;
  void Io(MsgIo& io) { io(type, id, count); }
};
inline constexpr FromServer<Short, Short> kProgress{kSys, 4};  // floor, stages of it that are done
inline constexpr FromClient<> kChallenge{kSys, 7};
inline constexpr FromServer<Lot<Award, Char>> kWon{kSys, 12};
inline constexpr FromServer<> kLost{kSys, 13};
inline constexpr FromServer<UChar, UInt, UChar> kWheel{
    kSys, 5};  // turns that are left, cells that were won, which wheel
inline constexpr FromClient<> kSpin{kSys, 9};
inline constexpr FromServer<UChar> kLanded{kSys, 6};        // cell
inline constexpr FromClient<> kClaim{kSys, 10};             // what the wheel has landed on
inline constexpr FromServer<UChar, bool> kDaily{kSys, 11};  // floor, whether its award was taken today
inline constexpr FromClient<> kTakeDaily{kSys, 6};
}  // namespace GodGrainPalaceCmd
