// Messages of titles.
#pragma once
#include "net/command.h"

namespace TitleCmd {
constexpr int kSys = ProtocolIDConst::Title;
struct Title {
  UChar id;
  UInt left;  // seconds; 0: it stays
  void Io(MsgIo& io) { io(id, left); }
};
inline constexpr FromClient<> kAsk{kSys, 1};
inline constexpr FromServer<Lot<Title>> kAll{kSys, 1};
inline constexpr FromServer<Title> kGained{kSys, 3};
inline constexpr FromServer<UChar> kEnded{kSys, 4};
inline constexpr FromClient<UChar, UChar> kWear{kSys, 2};  // 1: puts it on, 2: takes it off; title
inline constexpr FromServer<Unread> kWorn{kSys, 2};        // comes as an attribute, too
inline constexpr FromClient<UChar> kActivate{kSys, 3};     // title
}  // namespace TitleCmd
