// Layers of the secret places, for the client and the local server.
#pragma once
#include <algorithm>

#include "core/growth.h"

// {bossId, drops} by layer. One place has others by the merges of the server, and changes its bosses daily in turn.
inline Value GetPlaceLayers(const Value& cfg, int merges, int day) {
  if (!cfg["BossList"][1]["dayList"]) return cfg["BossList"];
  const Value days = CombineRow(cfg["BossList"], merges)["dayList"];
  const int64_t count = int64_t(days.Count());
  return count ? days[(std::max(day, 1) - 1) % count + 1]["layer"] : Value();
}
