// Messages of the stones in the equipment of gods.
#pragma once
#include "net/command.h"
#include "net/common_reader.h"

namespace AncientRockCmd {
constexpr int kSys = ProtocolIDConst::Ancient;
struct Stone {
  Char pos;       // hole of the piece
  Short item_id;  // 0: the hole is empty
  void Io(MsgIo& io) { io(pos, item_id); }
};
inline constexpr FromServer<Lot<Lot<Stone>>> kAll{kSys, 14};       // by piece
inline constexpr FromServer<Char, Stone> kOne{kSys, 13};           // piece
inline constexpr FromClient<Char, Char, Series> kPutIn{kSys, 16};  // piece, place, item
inline constexpr FromClient<Char, Char> kTakeOut{kSys, 17};        // piece, place
inline constexpr FromClient<Series> kMix{kSys, 18};
inline constexpr FromServer<> kMixed{kSys, 16};
inline constexpr FromServer<> kOpened{kSys, 15};
}  // namespace AncientRockCmd
