// What client and server tell each other of whoever has won something across servers.
#pragma once
#include "net/command.h"
#include "net/told_award.h"

namespace CrossResultCmd {
constexpr int kSys = ProtocolIDConst::CrossServer;

// Which kind of result, who owns the boss, his job and sex, what it has left.
inline constexpr FromServer<UChar, Str, UChar, UChar, Lot<ToldAward>> kOwner{kSys, 13};
inline constexpr FromServer<UShort> kSiege{kSys, 14};  // seconds for which its bubble shows
}  // namespace CrossResultCmd
