// Messages of battlefields.
#pragma once
#include "net/boss_layers.h"
#include "net/leads_away.h"

namespace BattlefieldCmd {
constexpr int kSys = ProtocolIDConst::Misc2;
// Updates name common bosses by their number, bosses of guilds by their monster.
struct Battlefield {
  FromClient<UChar> enter, enter_guild;  // boss
  FromClient<> ask, ask_guild;
  FromServer<Bosses<"*t">> bosses, guild_bosses;
  FromServer<Bosses<"pt">> boss;
  FromServer<Bosses<"mt">> guild_boss;
  constexpr Battlefield(int requests, int answers)
      : enter{kSys, requests},
        enter_guild{kSys, requests + 2},
        ask{kSys, requests + 1},
        ask_guild{kSys, requests + 3},
        bosses{kSys, answers},
        guild_bosses{kSys, answers + 2},
        boss{kSys, answers + 1},
        guild_boss{kSys, answers + 3} {}
};
inline constexpr Battlefield kAncient{170, 213}, kRein{174, 217};
inline const LeadsAway away{kAncient.enter, kAncient.enter_guild, kRein.enter, kRein.enter_guild};
}  // namespace BattlefieldCmd
