// What client and server tell each other of the gifts and tiers of a merged server. Bits: row i is bit i.
#pragma once
#include "net/event_commands.h"

namespace CombineServerCmd {
constexpr int kSys = ProtocolIDConst::Misc, kEvents = ProtocolIDConst::Activity;

// claimed today: everybody's award, the nobles'
inline constexpr FromServer<UChar, UChar> kLogin{kSys, 230};
inline constexpr FromClient<UChar> kClaimLogin{kSys, 230};     // 1, 2: which of these
inline constexpr FromServer<UInt, UChar> kBigGift{kSys, 231};  // recharged, in diamonds; it was claimed
inline constexpr FromClient<> kClaimBigGift{kSys, 231};
inline constexpr FromServer<UInt, UInt> kFull{kSys, 233};  // claimed by bits; recharged, in diamonds
inline constexpr FromClient<UChar> kClaimFull{kSys, 233};
// recharged today, on how many days; claimed by bits
inline constexpr FromServer<UInt, UInt, UInt> kRebate{kSys, 234};
inline constexpr FromClient<UChar> kClaimRebate{kSys, 234};

struct DayBargains {
  UChar day;
  UInt had;  // bits: six that are sold, then those that come with them
  void Io(MsgIo& io) { io(day, had); }
};
inline constexpr FromServer<Lot<DayBargains>> kBargains{kSys, 235};
inline constexpr FromClient<UChar, UChar, UChar> kBuyBargain{kSys, 235};  // BargainDay::Kind, gift, day
inline constexpr FromServer<UInt> kGifts{kSys, 236};                      // had by bits
inline constexpr FromClient<UChar> kBuyGift{kSys, 236};
inline constexpr FromServer<UInt> kWorks{kSys, 237};  // had by bits
inline constexpr FromClient<UChar> kExchangeWork{kSys, 237};
inline constexpr FromServer<PackMarks> kRings{kSys, 240};
inline constexpr FromClient<UChar> kClaimRing{kSys, 240};

// recharged, in diamonds; the chosen award by tier
inline constexpr FromServer<UInt, Lot<UChar>> kFeedback{kEvents, 72};
inline constexpr FromServer<UInt> kFeedbackPaid{kEvents, 73};           // recharged, in diamonds
inline constexpr FromClient<UChar, UChar> kClaimFeedback{kEvents, 41};  // tier, award
// as tiers count it; claimed by bits
inline constexpr FromServer<Short, UInt> kSpent{kEvents, 151};
inline constexpr FromClient<Char> kClaimSpent{kEvents, 89};
}  // namespace CombineServerCmd
