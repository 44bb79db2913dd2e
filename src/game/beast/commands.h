// Messages of incarnations.
#pragma once
#include "net/command.h"

namespace BeastCmd {
constexpr int kSys = ProtocolIDConst::Hero;
struct Place {
  UChar place, level;
  void Io(MsgIo& io) { io(place, level); }
};
struct Layer {
  UChar number;
  Lot<Place> places;
  void Io(MsgIo& io) { io(number, places); }
};
inline constexpr FromServer<Lot<Layer>> kAll{kSys, 44};
inline constexpr FromClient<Char> kRaise{kSys, 41};    // layer
inline constexpr FromServer<Layer> kRaised{kSys, 43};  // the place that has changed
}  // namespace BeastCmd
