// Messages of the growth standard.
#pragma once
#include "game/shen_wei/api.h"
#include "net/command.h"

namespace StandardCmd {
constexpr int kSys = ProtocolIDConst::Misc2;
struct Rung {
  UChar flag;   // 1: claimed
  Short quota;  // awards that are left for all players
  void Io(MsgIo& io) { io(flag, quota); }
};
// What a ladder measures, a ShenWeiQuest.
inline int GetKind(int ladder) {
  using enum ShenWeiQuest::Kind;
  constexpr int kKinds[] = {Level, Pet, Wing, Dragon, Tiger, Bird, Turtle, Strength};
  return kKinds[ladder - 1];
}
inline constexpr FromServer<Lot<Lot<Rung>>> kAll{kSys, 81};  // by ladder
inline constexpr FromClient<UChar> kAsk{kSys, 76};           // ladder
inline constexpr FromServer<UChar, Lot<UShort>> kQuotas{kSys, 80};
inline constexpr FromClient<UChar, UChar> kClaim{kSys, 75};  // ladder, rung
// 0: done; ladder, rung, quota
inline constexpr FromServer<UChar, UChar, UChar, Short> kClaimed{kSys, 79};
}  // namespace StandardCmd
