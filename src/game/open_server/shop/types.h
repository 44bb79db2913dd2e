// The bargains of a day, for the client and the local server. The days after openDay are counted from 1 again.
#pragma once
#include "core/require.h"

namespace BargainSets {
inline bool IsEarly(int day) { return day <= Cfg("PreferentialGiftCfg")["openDay"].Int(); }
inline int GetFirst(int day) {  // the day that is counted as 1 on that day
  return IsEarly(day) ? 1 : int(Cfg("PreferentialGiftCfg")["openDay"].Int()) + 1;
}
inline Value GetSet(int day) {  // {giftList, freeGift}
  const Value cfg = Cfg("PreferentialGiftCfg"), sets = cfg["recyclGift"];
  if (IsEarly(day)) return cfg["SixGift"][day];
  const int64_t turn = (day - GetFirst(day)) / cfg["perDay"].Int(1);
  return sets.Empty() ? Value() : sets[turn % int64_t(sets.Count()) + 1];
}
}  // namespace BargainSets
