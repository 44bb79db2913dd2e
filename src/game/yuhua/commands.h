// Messages of feathers.
#pragma once
#include "net/command.h"
#include "net/common_reader.h"

namespace YuHuaCmd {
constexpr int kSlots = 6, kOfGrade = 12;  // kOfGrade: nodes of a grade
constexpr int kSys = ProtocolIDConst::GodFurnace;
struct Slot {
  Short stars;
  Char nodes;
  void Io(MsgIo& io) { io(stars, nodes); }
};
inline constexpr FromServer<Lot<Slot>> kAll{kSys, 23};
inline constexpr FromClient<Char> kAddStar{kSys, 19};           // slot
inline constexpr FromServer<UChar, Short> kStars{kSys, 24};     // slot, stars
inline constexpr FromClient<Char, Char> kActivate{kSys, 20};    // slot, node
inline constexpr FromServer<UChar, UChar> kNodes{kSys, 25};     // slot, nodes
inline constexpr FromClient<Char, Char, Short> kMix{kSys, 21};  // group, entry, count
inline constexpr FromServer<> kMixed{kSys, 26};
inline constexpr FromServer<> kOpened{kSys, 28};
inline constexpr FromClient<RoleAt> kBrowse{kSys, 22};
inline constexpr FromServer<RoleId, Lot<Slot>> kBrowsed{kSys, 27};
}  // namespace YuHuaCmd
