// The rankings of support, for the client and the local server.
#pragma once
#include "core/growth.h"
#include "core/require.h"

namespace SupportRanking {
enum Type { ZS = 1, Back, Kill, Dream, kTypes = Dream };  // diamonds, logins, bosses, hunts

// Extra loot in percent, by the rank in donated diamonds.
inline int64_t GetMoreLoot(int rank) {
  for (const Value& row : Cfg("SponsorCfg")["SponsorRank"])
    if (RankRange::Of(row).Has(rank)) return row["addDrop"].Int();
  return 0;
}
// The first place wins the title; that of treasure hunters goes to every role with enough hunts.
inline bool WinsTitle(int type, int64_t value, int rank) {
  constexpr int64_t kMaster = 200;
  return type == Dream ? value >= kMaster : rank == 1;
}
}  // namespace SupportRanking
