// Sworn friends, for the client and the local server.
#pragma once
#include "core/require.h"

// The title for the first pair of the ranking: {fisrtTitleId, desc}
inline Value GetBestPairTitle() {
  constexpr int kPairs = 10;
  return Cfg("RankTitleConfig")[kPairs];
}

// The sworn friend of a role at the local server. Lists of friends show whether there is one.
struct SwornTo {
  int64_t role = 0;  // 0: none
};
