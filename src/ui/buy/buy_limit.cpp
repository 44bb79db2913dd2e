/*
 * Answers the dialog's questions from the registered limits, several of which may apply to one
 * item.
 */
#include "ui/buy/buy_limit.h"

#include <algorithm>

std::optional<int64_t> BuyLimit::GetMost(int item_id) {
  for (const Config& limit : All())
    if (limit.most && limit.is_for(item_id)) return limit.most();
  return {};
}

bool BuyLimit::IsByOne(int item_id) {
  return std::ranges::any_of(All(),
                             [&](const Config& limit) { return limit.by_one && limit.is_for(item_id); });
}

// An empty reason doesn't end the search: a later limit for the same item can still refuse.
std::string BuyLimit::GetRefusal(int item_id, int64_t count) {
  for (const Config& limit : All())
    if (limit.refusal && limit.is_for(item_id))
      if (const std::string why = limit.refusal(count); !why.empty()) return why;
  return "";
}
