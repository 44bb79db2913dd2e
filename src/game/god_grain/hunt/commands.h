// Messages of the hunt for god grains.
#pragma once
#include "net/refined_piece.h"

namespace GodGrainHuntCmd {
constexpr int kSys = ProtocolIDConst::GodGrain;
struct Grain {
  UShort item_id, count;
  Lot<AttrRow> stars;
  void Io(MsgIo& io) { io(item_id, count, stars); }
};
struct Stored {
  Series series;
  Grain grain;
  void Io(MsgIo& io) { io(series, grain); }
};
inline constexpr FromClient<Char> kDraw{kSys, 11};  // kind
inline constexpr FromServer<Lot<Grain>> kDrawn{kSys, 14};
inline constexpr FromServer<UInt> kTimes{kSys, 17};  // this week
inline constexpr FromClient<> kGetStore{kSys, 12};
inline constexpr FromServer<Lot<Stored, UShort>> kStore{kSys, 15};
inline constexpr FromClient<Series> kTake{kSys, 15};  // a zero series: all
inline constexpr FromClient<Lot<Series, Short>> kMelt{kSys, 16};
inline constexpr FromServer<Lot<Series, UShort>> kGone{kSys, 18};  // from the store
inline constexpr FromServer<Lot<bool>> kClaimed{kSys, 16};         // by row
inline constexpr FromClient<Char> kClaim{kSys, 13};                // row
inline constexpr FromClient<Char> kExchange{kSys, 14};             // row
}  // namespace GodGrainHuntCmd
