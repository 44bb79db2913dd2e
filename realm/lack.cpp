/*
 * Walks an item's conditions in table order and returns the text for the first one that the role
 * fails.
 */
#include "realm/lack.h"

#include "core/language.h"
#include "net/item_type.h"
#include "realm/bag.h"

using enum OBJ_ATTR::Key;

std::string GetLack(Player& player, int item_id) {
  for (const Value& cond : ItemRow(item_id)["conds"]) {
    const int64_t value = cond["value"].Int();
    const int key = int(cond["cond"].Int());
    if (key == ItemKinds::ucLevel && player.attrs[CREATURE_LEVEL] < double(value))
      return L("LimitTip.Tip1", {value});
    if (key == ItemKinds::ucMinCircle && player.attrs[ACTOR_CIRCLE] < double(value))
      return L("LimitTip.Tip2", {value});
    // Value 0 suits every profession; the last digit of ACTOR_PROF counts, so 12 passes for 2.
    if (key == ItemKinds::ucJob && value && int(player.attrs[ACTOR_PROF]) % 10 != value)
      return "职业不符，无法使用";
  }
  return "";
}
