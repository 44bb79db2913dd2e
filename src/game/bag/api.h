// What other features ask of items and the bag.
#pragma once
#include "core/port.h"

namespace ItemApi {
inline Port<bool(int item_type)> GetIsGodGrain{"ItemData.GetIsGodGrain"};
inline Port<bool(int item_type)> GetIsAncientType{"ItemData.GetIsAncientType"};
inline Port<bool(int item_type)> GetIsSupreme{"ItemData.GetIsSupreme"};
}  // namespace ItemApi

struct ItemDataWrapper;

namespace BagApi {
enum class ITEM_CHANGE_TYPE { ADD = 1, DEL, CHANGE, LIST };  // LIST: everything may have changed
struct BagChangeEntry {
  ITEM_CHANGE_TYPE change_type = ITEM_CHANGE_TYPE::ADD;
  std::shared_ptr<ItemDataWrapper> data;  // may be missing; of counts only series and num
  int reason = 0;
};
// Changes that came close together are announced at once.
struct BagChangeNotice {
  std::vector<BagChangeEntry> list;
  const std::vector<BagChangeEntry>& GetChangeDataList() const { return list; }
};
inline const EventId BAG_ITEM_CHANGE{"BagData.BAG_ITEM_CHANGE"};  // std::shared_ptr<BagChangeNotice>
}  // namespace BagApi
