// Messages of looks and footprints.
#pragma once
#include "net/command.h"

namespace DressCmd {
constexpr int kSys = ProtocolIDConst::Dress;
struct Look {
  UChar id, level, is_worn;
  UInt left;  // seconds; 0: for good
  Lot<UChar> parts;
  void Io(MsgIo& io) { io(id, level, is_worn, left, parts); }
};
struct Shown {
  UInt of_kind[4];  // their ids
  void Io(MsgIo& io) {
    for (UInt& id : of_kind) io(id);
  }
};
inline constexpr FromClient<UChar> kAsk{kSys, 3};                        // kind
inline constexpr FromServer<UChar, Lot<Look>> kLooks{kSys, 3};           // kind
inline constexpr FromClient<UChar, UChar, Maybe<Char>> kRaise{kSys, 2};  // kind, look, part
// kind, look, level, seconds left
inline constexpr FromServer<UChar, UChar, UChar, UInt> kRaised{kSys, 2};
inline constexpr FromServer<UChar, UChar, UChar, UChar> kPartRaised{kSys, 9};  // kind, look, part, level
inline constexpr FromClient<UChar, UChar> kShow{kSys, 4};                      // kind, look
inline constexpr FromServer<Shown> kShown{kSys, 4};
inline constexpr FromServer<Unread> kWorn{kSys, 1};  // comes with kShown
}  // namespace DressCmd

namespace FootprintCmd {
constexpr int kSys = ProtocolIDConst::Dress;
struct Footprint {
  UChar index, level, is_worn;
  UInt left;  // always 0, as footprints don't end
  void Io(MsgIo& io) { io(index, level, is_worn, left); }
};
// The first field is always the same kind.
inline constexpr FromClient<UChar> kAsk{kSys, 7};
inline constexpr FromServer<UChar, Lot<Footprint>> kAll{kSys, 6};
inline constexpr FromClient<UChar, Char> kRaise{kSys, 5};
inline constexpr FromServer<UChar, UChar, UChar, UInt> kRaised{kSys, 5};  // footprint, level, seconds left
inline constexpr FromClient<UChar, Char, Char> kWear{kSys, 6};            // footprint, whether it is worn
inline constexpr FromServer<UChar, UChar, UChar> kWorn{kSys, 7};
}  // namespace FootprintCmd
