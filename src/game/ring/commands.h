// Messages of rings.
#pragma once
#include "net/command.h"
#include "net/common_reader.h"

namespace RingCmd {
constexpr int kSys = ProtocolIDConst::GodFurnace;
struct Ring {
  Short item_id;  // 0: none is worn
  Char is_bind;
  void Io(MsgIo& io) { io(item_id, is_bind); }
};
struct Levels {
  UShort of_ring[5];
  void Io(MsgIo& io) {
    for (UShort& level : of_ring) io(level);
  }
};
inline constexpr FromServer<Lot<Ring, Char>> kAll{kSys, 7};
inline constexpr FromServer<Char, Ring> kOne{kSys, 9};           // slot
inline constexpr FromClient<Char, Char, Series> kWear{kSys, 8};  // slot, always 1, item
// slot, step, whether diamonds pay for what is missing
inline constexpr FromClient<Char, Char, Char> kMix{kSys, 9};
// whether it has worked, of which item, what was made
inline constexpr FromServer<bool, Short, Short> kMixed{kSys, 10};
inline constexpr FromClient<> kRaiseFlame{kSys, 10};
inline constexpr FromClient<Char> kRaise{kSys, 11};     // a special ring
inline constexpr FromServer<Levels> kLevels{kSys, 12};  // of the special ones
inline constexpr FromServer<LL, LL> kThrown{kSys, 11};  // the role with the flame ring, its target
}  // namespace RingCmd
