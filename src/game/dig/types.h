// What digging costs, for the client and the local server.
#pragma once
#include "core/require.h"

// Items that one dig takes. `row`: the corpse's row of digLists.
inline int64_t CountDigItems(const Value& row) {
  const int64_t each = std::max<int64_t>(Cfg("DigDeadMonsterCfg")["nZuanShi"].Int(), 1);
  return (row["needZs"].Int() + each - 1) / each;
}

struct DigPrice {
  int64_t items = 0, diamonds = 0;
};
// What so many digs cost a role that has `items`: diamonds pay for what is missing.
inline DigPrice GetDigPrice(const Value& row, int64_t digs, int64_t items) {
  const int64_t each = std::max<int64_t>(Cfg("DigDeadMonsterCfg")["nZuanShi"].Int(), 1);
  DigPrice price;
  for (; digs > 0; --digs) {
    const int64_t used = std::min(CountDigItems(row), items - price.items);
    price.items += used;
    price.diamonds += std::max<int64_t>(row["needZs"].Int() - used * each, 0);
  }
  return price;
}
