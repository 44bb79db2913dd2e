// Messages of the gifts and tiers of a merged server. Bits: row i is bit i.
#pragma once
#include "net/event_commands.h"

namespace CombineServerCmd {
constexpr int kSys = ProtocolIDConst::Misc, kEvents = ProtocolIDConst::Activity;

// claimed today: the common award, that of nobles
inline constexpr FromServer<UChar, UChar> kLogin{kSys, 230};
inline constexpr FromClient<UChar> kClaimLogin{kSys, 230};     // 1: common, 2: for nobles
inline constexpr FromServer<UInt, UChar> kBigGift{kSys, 231};  // diamonds recharged, whether it was claimed
inline constexpr FromClient<> kClaimBigGift{kSys, 231};
inline constexpr FromServer<UInt, UInt> kFull{kSys, 233};  // claimed by bits; diamonds recharged
inline constexpr FromClient<UChar> kClaimFull{kSys, 233};
// diamonds recharged today, days with a recharge, claimed by bits
inline constexpr FromServer<UInt, UInt, UInt> kRebate{kSys, 234};
inline constexpr FromClient<UChar> kClaimRebate{kSys, 234};

struct DayBargains {
  UChar day;
  UInt had;                        // see GetBit
  static constexpr int kEach = 6;  // gifts for sale, then as many free ones
  static int GetBit(int kind, int gift) { return gift + (kind - 1) * kEach; }
  void Io(MsgIo& io) { io(day, had); }
};
inline constexpr FromServer<Lot<DayBargains>> kBargains{kSys, 235};
inline constexpr FromClient<UChar, UChar, UChar> kBuyBargain{kSys, 235};  // BargainDay::Kind, gift, day
inline constexpr FromServer<UInt> kGifts{kSys, 236};                      // bought by bits
inline constexpr FromClient<UChar> kBuyGift{kSys, 236};
inline constexpr FromServer<UInt> kWorks{kSys, 237};  // exchanged by bits
inline constexpr FromClient<UChar> kExchangeWork{kSys, 237};
inline constexpr FromServer<PackMarks> kRings{kSys, 240};
inline constexpr FromClient<UChar> kClaimRing{kSys, 240};

// diamonds recharged; the chosen award by tier
inline constexpr FromServer<UInt, Lot<UChar>> kFeedback{kEvents, 72};
inline constexpr FromServer<UInt> kFeedbackPaid{kEvents, 73};           // diamonds recharged
inline constexpr FromClient<UChar, UChar> kClaimFeedback{kEvents, 41};  // tier, award
// diamonds spent, claimed by bits
inline constexpr FromServer<Short, UInt> kSpent{kEvents, 151};
inline constexpr FromClient<Char> kClaimSpent{kEvents, 89};
}  // namespace CombineServerCmd
