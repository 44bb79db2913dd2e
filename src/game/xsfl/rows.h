// Rules of the welfare by merges, for the client and the local server.
#pragma once
#include "core/growth.h"
#include "core/require.h"

inline Value GetXSFLRowsOf(const char* list, int merges) {
  return CombineRow(Cfg("server/config/activity/welfare/LimitDrawGiftAct")[list], merges)["allGrade"];
}

// The rows on offer. Some are added days after a merge, so messages name them by their `index`, the place in the whole list.
inline Value GetXSFLRows(const char* list, int merges, int merged_days) {
  Value offered = Value::NewTable();
  int index = 0;
  for (const Value& row : GetXSFLRowsOf(list, merges)) {
    ++index;
    if (row["combinDay"].Int() > merged_days) continue;
    Value numbered = row.Copy();
    numbered.Set("index", index);
    offered.Push(numbered);
  }
  return offered;
}

// The limits of the goods are reset each month after many merges, else each day.
inline bool AreXSFLGoodsMonthly(int merges) {
  constexpr int kManyMerges = 6;
  return merges >= kManyMerges;
}
// Full days until then.
inline int GetXSFLDaysLeft(int merges, int merged_days) {
  constexpr int kMonth = 30;
  if (!AreXSFLGoodsMonthly(merges)) return 0;
  const int day = merged_days % kMonth;
  return day ? kMonth - day : 0;
}
