// Messages of ring wraiths.
#pragma once
#include "net/command.h"
#include "net/common_reader.h"

namespace RingWraithCmd {
constexpr int kLines = 2;
// Rings use the same system number, with commands such as 10 to 12, so numbers here must stay
// apart from theirs.
constexpr int kSys = ProtocolIDConst::GodFurnace;
struct Wraith {
  bool active = false;
  UChar level;
  void Io(MsgIo& io) { io(active, level); }
};
// No line is sent with a wraith, so only its place in the list tells which it is.
inline constexpr FromServer<Lot<Wraith>> kAll{kSys, 19};
inline constexpr FromServer<UChar, Wraith> kOne{kSys, 20};  // line
inline constexpr FromServer<bool> kOpened{kSys, 21};
inline constexpr FromClient<Char> kAwake{kSys, 16};  // line
inline constexpr FromClient<Char> kRaise{kSys, 17};  // line
inline constexpr FromClient<RoleAt> kBrowse{kSys, 18};
inline constexpr FromServer<RoleId, Lot<Wraith>> kBrowsed{kSys, 22};
}  // namespace RingWraithCmd
