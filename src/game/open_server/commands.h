// Messages of the events of a new server. In flags 1 means claimed.
#pragma once
#include "net/command.h"

namespace OpenServerCmd {
constexpr int kSys = ProtocolIDConst::Misc2, kActivity3 = ProtocolIDConst::Activity3;
using Flags = Lot<UChar>;

// Awards for recharging: in total, on a day when as much was spent, and on several days.
inline constexpr FromServer<UInt, UInt> kTotal{kActivity3, 34};  // diamonds; claimed, tier i is bit i - 1
inline constexpr FromClient<UChar> kClaimTotal{kActivity3, 27};
inline constexpr FromServer<Flags> kRebate{kSys, 82};
inline constexpr FromClient<Char> kClaimRebate{kSys, 77};
inline constexpr FromServer<> kSeriesOpen{kSys, 140};
inline constexpr FromServer<UChar, Flags> kSeries{kSys, 137};  // days
inline constexpr FromClient<Char> kClaimSeries{kSys, 119};

struct DaysOfTier {
  Char days;
  Flags claimed;
  void Io(MsgIo& io) { io(days, claimed); }
};
inline constexpr FromServer<Char> kEdition{kSys, 174};  // 0: none is open
inline constexpr FromServer<Lot<DaysOfTier, Char>> kSuccession{kSys, 175};
inline constexpr FromClient<UChar, UChar> kClaimSuccession{kSys, 146};  // tier, row

// Points for killed bosses, and for spent stamina: those of today; claimed, tier i is bit i.
using PointsNews = FromServer<Short, UInt>;
inline constexpr PointsNews kCrusade{kSys, 144};
inline constexpr FromClient<Char> kClaimCrusade{kSys, 125};
inline constexpr PointsNews kConsume{kSys, 173};
inline constexpr FromClient<Char, Char> kClaimConsume{kSys, 145};  // tier, the day's row
inline constexpr FromServer<bool> kConsumeOpen{kSys, 176};

inline constexpr FromServer<Flags> kStars{kSys, 167};
inline constexpr FromClient<Char> kClaimStars{kSys, 138};
inline constexpr FromServer<Flags> kPieces{kSys, 126};
inline constexpr FromClient<Char> kClaimPieces{kSys, 111};

// day i is bit i: days with a login, claimed days
inline constexpr FromServer<UInt, UInt> kLogins{kSys, 138};
inline constexpr FromClient<UChar> kClaimLogin{kSys, 120};  // day
}  // namespace OpenServerCmd
