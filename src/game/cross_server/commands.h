// Messages about results of boss fights and sieges on the cross server.
#pragma once
#include "net/command.h"
#include "net/sent_award.h"

namespace CrossResultCmd {
constexpr int kSys = ProtocolIDConst::CrossServer;

// ResultType, owner of the boss, his job and sex, awards
inline constexpr FromServer<UChar, Str, UChar, UChar, Lot<SentAward>> kOwner{kSys, 13};
// seconds until a siege begins; a bubble counts them down
inline constexpr FromServer<UShort> kSiege{kSys, 14};
}  // namespace CrossResultCmd
