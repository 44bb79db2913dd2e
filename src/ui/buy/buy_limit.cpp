#include "ui/buy/buy_limit.h"

std::optional<int64_t> BuyLimit::GetMost(int item_id) {
  for (const Config& limit : All())
    if (limit.most && limit.is_for(item_id)) return limit.most();
  return {};
}

std::string BuyLimit::GetRefusal(int item_id, int64_t count) {
  for (const Config& limit : All())
    if (limit.refusal && limit.is_for(item_id))
      if (const std::string why = limit.refusal(count); !why.empty()) return why;
  return "";
}
