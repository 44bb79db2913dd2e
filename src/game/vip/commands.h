// Messages of the VIP levels.
#pragma once
#include "net/command.h"

namespace VipCmd {
constexpr int kSys = ProtocolIDConst::VIP;
struct Taken {
  Char exclusive, today;
  void Io(MsgIo& io) { io(exclusive, today); }
};
inline constexpr FromClient<> kAsk{kSys, 1};
// by level; an unused count
inline constexpr FromServer<Lot<Taken, Char>, Char> kGifts{kSys, 1};
inline constexpr FromClient<Char, Char> kTake{kSys, 2};  // level, VipGiftType
inline constexpr FromServer<Char, Char> kTaken{kSys, 2};
inline constexpr FromServer<Unread> kBought{kSys, 8}, kBoughtMore{kSys, 9};

struct Stage {
  UChar completed;
  UInt done;  // a bit for each of its quests
  UShort killed;
  UChar awards;     // claimed
  UChar counts[8];  // of the kinds that VipQuest::kCounted names
  void Io(MsgIo& io) {
    io(completed, done, killed, awards);
    for (UChar& count : counts) io(count);
  }
};
inline constexpr FromServer<Stage> kStage{ProtocolIDConst::Misc3, 3};
inline constexpr FromClient<> kClaimStage{ProtocolIDConst::Misc3, 2};
}  // namespace VipCmd
