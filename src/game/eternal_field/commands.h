// Messages of the fields of totems and of the ascended.
#pragma once
#include "net/boss_layers.h"
#include "net/leads_away.h"

namespace EternalFieldCmd {
constexpr int kKing = 5;  // in the field of the ascended: place of the boss that costs no kill
constexpr int kSys = ProtocolIDConst::CrossServer;
struct Field {
  FromClient<> ask;
  FromClient<UChar> enter;       // layer
  FromClient<UShort> call_back;  // monster
  FromClient<> buy;              // a kill
  FromServer<Bosses<"#*tc">> bosses;
  FromServer<Bosses<"Lptc">> boss;
  FromServer<Char, Char, Char> counts;  // kills left; bosses called back and kills bought today
  constexpr Field(int asks, int tells)
      : ask{kSys, asks},
        enter{kSys, asks + 1},
        call_back{kSys, asks + 2},
        buy{kSys, asks + 3},
        bosses{kSys, tells},
        boss{kSys, tells + 1},
        counts{kSys, tells + 2} {}
};
inline constexpr Field kTotems{86, 131}, kAscended{93, 137};
// 1: loot of a king, at his place; layer, milliseconds until it falls
inline constexpr FromServer<UChar, UChar, UInt> kFalls{kSys, 140};
inline const LeadsAway away{kTotems.enter, kAscended.enter};
}  // namespace EternalFieldCmd
