// The values of enchanting, for client and local server. Each piece that is fed to a worn one adds its value, and enough of it buys a star.
// Items have their stars in lucky_value, and the collected value in durability.
#pragma once
#include "core/require.h"
#include "net/common_reader.h"

namespace Devour {

inline Value CfgOf(int item_id) {  // {addValue, allStar}; nil: it can be neither devoured nor enchanted
  return Cfg("EquipSoulDevourCfg")["equipLists"][item_id];
}
// Stars and fusing raise the value of a piece. What it has collected is added.
inline int64_t GetValue(const ItemDataWrapper& item) {
  const Value cfg = CfgOf(item.item_id);
  if (!cfg) return 0;
  const Value star = cfg["allStar"][int(item.lucky_value)];
  return (star ? star["nValue"] : cfg["addValue"])[int(item.fuseLv) + 1].Int() + item.durability;
}
inline int64_t GetNeed(const ItemDataWrapper& item) {  // for its next star; 0: it has all
  return CfgOf(item.item_id)["allStar"][int(item.lucky_value) + 1]["needCount"].Int();
}
inline Value GetStar(int use_type, int stars) {  // {props, defenseDrop}
  for (const Value& row : Cfg("EquipSoulProps"))
    if (row["nId"].Int() == use_type) return row["allStar"][stars];
  return {};
}

}  // namespace Devour
