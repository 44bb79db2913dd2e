// Messages of worn god grains, and of making new ones.
#pragma once
#include "net/refined_piece.h"

namespace GodGrainCmd {
constexpr int kLayers = 3, kPlaces = 6;
constexpr int kSys = ProtocolIDConst::GodGrain;
struct Grain {
  UChar pos;
  UInt item_id;
  UChar level;
  Lot<AttrRow> stars;
  void Io(MsgIo& io) { io(pos, item_id, level, stars); }
};
struct Layer {
  UChar layer;
  Lot<Grain> grains;
  void Io(MsgIo& io) { io(layer, grains); }
};
inline constexpr FromServer<Lot<Layer>> kAll{kSys, 2};
inline constexpr FromServer<UChar, Grain> kOne{kSys, 1};  // layer
inline constexpr FromServer<> kOpened{kSys, 3};
inline constexpr FromClient<Char, Series> kWear{kSys, 1};  // layer, item
inline constexpr FromClient<Char, Char> kRaise{kSys, 2};   // layer, place
// layer, place, replaced attribute, another grain from the bag, its attribute
inline constexpr FromClient<Char, Char, Char, Series, Char> kExchange{kSys, 3};
inline constexpr FromClient<Char, Short, bool> kMix{kSys, 4};  // layer, count, whether with luck
inline constexpr FromServer<> kMixed{kSys, 19};
}  // namespace GodGrainCmd
