// Messages of the shops of a new server. Packs and goods are named by their row.
#pragma once
#include "net/command.h"

namespace OpenServerShopCmd {
constexpr int kSys = ProtocolIDConst::Misc2, kDays = ProtocolIDConst::Misc;
using Counts = Lot<UChar>;  // how often each was bought

inline constexpr FromServer<Counts> kGifts{kSys, 47};
inline constexpr FromClient<Char> kBuyGift{kSys, 41};

struct Pack {
  UChar row;
  UShort count;
  void Io(MsgIo& io) { io(row, count); }
};
inline constexpr FromServer<Lot<Pack>, UChar> kPacks{kSys, 139};  // purchases, result (0: just bought)
inline constexpr FromClient<UChar> kBuyPack{kSys, 121};

inline constexpr FromServer<Counts> kLooks{kSys, 85};
inline constexpr FromClient<UChar> kBuyLook{kSys, 80};
inline constexpr FromServer<UInt> kRings{kSys, 131};  // bought, row i is bit i
inline constexpr FromClient<UChar> kBuyRing{kSys, 114};
inline constexpr FromServer<UInt> kBenefits{kSys, 145};  // bought, row i is bit i
inline constexpr FromClient<Char> kBuyBenefit{kSys, 126};

// Bargains of each day, and the free gifts for buying them.
struct DayBargains {
  Counts sold, free;
  void Io(MsgIo& io) { io(sold, free); }
};
inline constexpr FromClient<> kAskBargains{kDays, 16};
// by day, beginning with the first on sale
inline constexpr FromServer<Lot<DayBargains>> kBargains{kDays, 16};
inline constexpr FromClient<UChar, UChar, UChar> kBuyBargain{kDays, 17};     // day, BargainDay::Kind, gift
inline constexpr FromServer<UChar, UChar, UChar> kBargainBought{kDays, 17};  // day, kind, gift
}  // namespace OpenServerShopCmd
