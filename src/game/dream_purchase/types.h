// The packs for sale, for the client and the local server.
#pragma once
#include "core/growth.h"
#include "core/process.h"
#include "core/require.h"

// {Recharge, OriPrice, award} each. After the first merge packs change on the day on which their window opens again. Those without
// awards for so many merges are left out.
inline Value GetDreamPacks(const Value& cfg, int merges, int merged_days) {
  const int64_t first_day = Cfg("GameCond")["CondId194"]["CombineOpenDayRange"][1].Int();
  const bool is_merged = merges > 1 || merged_days >= first_day;
  Value packs = Value::NewTable();
  for (const Value& row : cfg["Recharge"]) {
    if (row["diff"] && row["diff"].Int() != CHARGE_DIFFERENT_TYPE) continue;
    const Value award =
        is_merged ? CombineRow(row["combinAwards"], std::max(merges, 1))["awards"] : row["Reward"];
    if (award[1])
      packs.Push({{"Recharge", row["Recharge"]}, {"OriPrice", row["OriPrice"]}, {"award", award}});
  }
  return packs;
}
