// Messages of the treasure cabinet.
#pragma once
#include "net/command.h"

namespace CabinetCmd {
constexpr int kTiers = 4;
constexpr int kAncientTokens = 2;  // of the last tier, for its bosses
constexpr int kSys = ProtocolIDConst::Misc2;
struct Goods {
  Short item_id;
  UChar count;
  UShort cost;  // tokens
  UChar is_sold;
  void Io(MsgIo& io) { io(item_id, count, cost, is_sold); }
};
inline constexpr FromServer<Int, UChar, Lot<Goods>> kGoods{kSys, 92};  // seconds left, tier
inline constexpr FromClient<UChar> kRefresh{kSys, 86};                 // tier
inline constexpr FromClient<UChar, UChar> kBuy{kSys, 87};              // tier, goods
inline constexpr FromServer<UChar, UChar> kSold{kSys, 93};             // tier, goods
struct Tokens {
  UShort of_tier[kTiers];
  void Io(MsgIo& io) {
    for (UShort& count : of_tier) io(count);
  }
};
inline constexpr FromServer<Tokens> kTokens{kSys, 94};        // earned today
inline constexpr FromServer<UChar, Short> kQuest{kSys, 134};  // quest, kills
inline constexpr FromClient<UChar> kEndQuest{kSys, 116};      // quest
}  // namespace CabinetCmd
