// The carnival's packs and bargains, for the client and the local server.
#pragma once
#include "core/require.h"

// The rank that a benefit pack needs. Numbers above the highest rank need none.
inline int GetBenefitRank(const Value& pack) {
  constexpr int kHighest = 5;
  const int rank = int(pack["condition"][1].Int());
  return rank > kHighest ? 0 : rank;
}

// The awards of a ring pack: a list, or a single one.
inline Value GetRingAwards(const Value& pack) {
  const Value awards = pack["reward"];
  return awards["id"] ? Value::List({awards}) : awards;
}

// The bargains of a day. The days after openDay are counted from 1 again.
namespace BargainSets {
inline bool IsEarly(int day) { return day <= Cfg("PreferentialGiftCfg")["openDay"].Int(); }
inline int GetFirst(int day) {  // the day that is counted as 1 on that day
  return IsEarly(day) ? 1 : int(Cfg("PreferentialGiftCfg")["openDay"].Int()) + 1;
}
inline Value GetSet(int day) {  // {giftList, freeGift}
  const Value cfg = Cfg("PreferentialGiftCfg"), sets = cfg["recyclGift"];
  if (IsEarly(day)) return cfg["SixGift"][day];
  const int64_t turn = (day - GetFirst(day)) / std::max<int64_t>(cfg["perDay"].Int(), 1);
  return sets.Empty() ? Value() : sets[turn % int64_t(sets.Count()) + 1];
}
}  // namespace BargainSets
