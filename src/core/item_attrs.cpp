/*
 * Works out the attributes of an item from its table row. A special row comes first and is
 * returned as it stands, without `basePlus`.
 */
#include "core/item_attrs.h"

#include <cmath>

#include "core/attribute_type.h"
#include "core/require.h"

// Life, attack and defence. Even numbers are percentages of them.
static bool IsBase(int64_t type) {
  using namespace GAME_ATTRIBUTE_TYPE;
  return type == MAX_HP_ADD ||
         (type >= PHYSICAL_ATTACK_MIN_ADD && type <= MAGIC_DEFENCE_MAX_ADD && type % 2 == 1);
}

Value GetItemAttrs(const Value& row) {
  if (const int64_t special = row["SpePropId"].Int()) return Cfg("SpeItemAttr")[special]["props"];
  const double plus = row["basePlus"].Num();
  if (!plus) return row["staitcAttrs"];
  // Raising the row's own attributes would add the bonus again with every call, so the work is
  // done on a copy.
  const Value attrs = row["staitcAttrs"].Copy();
  // The bonus is rounded down for each attribute: 105 with 10 percent gains 10 and becomes 115.
  for (Value attr : attrs)
    if (const double value = attr["value"].Num(); IsBase(attr["type"].Int()))
      attr.Set("value", value + std::floor(value * plus / 100));
  return attrs;
}
