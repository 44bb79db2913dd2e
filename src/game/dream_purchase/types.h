// What a pack holds, for the client and the local server.
#pragma once
#include "core/growth.h"
#include "core/require.h"

// After the first merge packs change on the day on which their window opens again.
inline Value GetDreamPackAwards(const Value& pack, int merges, int merged_days) {
  const int64_t first_day = Cfg("GameCond")["CondId194"]["CombineOpenDayRange"][1].Int();
  const bool is_merged = merges > 1 || merged_days >= first_day;
  return is_merged ? CombineRow(pack["combinAwards"], std::max(merges, 1))["awards"] : pack["Reward"];
}
