// Rules of the welfare by merges, for the client and the local server.
#pragma once
#include "core/growth.h"
#include "core/require.h"

// The rows on offer. Some are added days after a merge, so messages name them by their `index` in the whole list.
inline Value GetXSFLRows(const char* list, int merges, int merged_days) {
  Value offered = Value::NewTable();
  for (const Value& row : CombineRow(Cfg("LimitDrawGiftAct")[list], merges)["allGrade"])
    if (row["combinDay"].Int() <= merged_days) offered.Push(row);
  return offered;
}

// Full days until the limits of the goods are reset: each month after many merges, else each day.
inline int GetXSFLDaysLeft(int merges, int merged_days) {
  constexpr int kManyMerges = 6, kMonth = 30;
  if (merges < kManyMerges) return 0;
  const int day = merged_days % kMonth;
  return day ? kMonth - day : 0;
}
