// What both sides reckon: which rows of the welfare hold after so many merges, and for how long.
#pragma once
#include "core/growth.h"
#include "core/require.h"

// Those that are on offer; some come days after a merge. Messages number them by their `index` in the whole list.
inline Value GetXSFLRows(const char* list, int merges, int merged_days) {
  Value offered = Value::NewTable();
  for (const Value& row : CombineRow(Cfg("LimitDrawGiftAct")[list], merges)["allGrade"])
    if (row["combinDay"].Int() <= merged_days) offered.Push(row);
  return offered;
}

// Full days until the goods can be had anew: after many merges they last a month, else a day.
inline int GetXSFLDaysLeft(int merges, int merged_days) {
  constexpr int kManyMerges = 6, kMonth = 30;
  if (merges < kManyMerges) return 0;
  const int day = merged_days % kMonth;
  return day ? kMonth - day : 0;
}
