// What an item is by its configuration, and what the layers below ask of items. Features ask ItemData itself.
#pragma once
#include <optional>

#include "core/port.h"

struct ItemDataWrapper;

struct ItemCfg {
  struct Cond {
    int cond, value;  // see ItemKinds::UseCondition
  };

  ItemCfg() = default;  // there is no such item
  explicit ItemCfg(const Value& row);
  std::optional<int> GetLimit(int cond) const;  // the value of the first such condition

  int id = 0, item_id = 0;    // the same
  int type = 0;               // see ItemKinds
  int stype = 0, suitId = 0;  // within most types the grade and the place or suit
  std::string name, desc, descGet;
  int descType = 0;

  // --- how it looks ---
  uint32_t color = 0x48EB00;         // of the name: 0xRRGGBB
  int showQuality = 0, quality = 0;  // 1 to 6, see GameEnum::ITEM_COLOR_GREEN
  int icon = -1, effectId = 0, tipEffectId = 0, light = 0, shape = 0;

  // --- in the bag ---
  int order = 0;                 // higher ones come first
  int dup = 1;                   // so many make a stack
  int colGroup = 0, cdTime = 0;  // those of one group cool down together: ms
  int useType = 0, batchStatus = 0, isConsume = 0, choose_use = 0;
  int dura = 0, time = 0;      // what it holds, and how many seconds it lasts
  int RecyId = 0, shopId = 0;  // what it is melted into, and where it can be bought
  std::string openUi;          // the window that using it opens
  std::vector<Cond> conds;     // of using it
  Value flags;                 // names that are true: flags["denyDestroy"]

  // --- what it gives: {type, value, job} ---
  Value staitcAttrs, extendAttrs;
  int basePlus = 0;   // percent of the base attributes more
  int SpePropId = 0;  // a row of SpeItemAttr, in place of them
  int fusionid = 0;
};
using ItemCfgPtr = std::shared_ptr<const ItemCfg>;

namespace ItemApi {
inline Port<ItemCfgPtr(int item_id)> GetItemConfig{"ItemData.GetItemConfig"};  // never null
inline Port<int(int item_id, bool stuff_as_any)> GetItemJob{"ItemData.GetItemJob"};
inline Port<std::string(const std::shared_ptr<ItemDataWrapper>& item, const ItemCfgPtr& cfg)> GetItemShowName{
    "ItemData.GetItemShowName"};
inline Port<std::shared_ptr<ItemDataWrapper>(const Value& data)> ToItem{"ItemData.ToItem"};
inline Port<std::string(int item_id)> GetItemDesc{"ItemData.GetItemDesc"};  // as the role's profession reads it
inline Port<int(int award_type)> GetVirtualItemId{"ItemData.GetVirtualItemId"};
inline Port<int(int level)> GetZhuLongEffect{"ItemData.GetZhuLongEffect"};
}  // namespace ItemApi

namespace KnapsackEventType {
inline const Event<void(int virtual_item)> KNAPSACK_LECK_ITEM{"KnapsackEventType.KNAPSACK_LECK_ITEM"};
}

namespace BagApi {
enum class ITEM_CHANGE_TYPE { ADD = 1, DEL, CHANGE, LIST };  // LIST: everything may have changed
struct BagChangeEntry {
  ITEM_CHANGE_TYPE change_type = ITEM_CHANGE_TYPE::ADD;
  std::shared_ptr<ItemDataWrapper> data;  // may be missing
  int reason = 0;
};
// Changes that came close together are announced at once.
struct BagChangeNotice {
  std::vector<BagChangeEntry> list;
  const std::vector<BagChangeEntry>& GetChangeDataList() const { return list; }
};
// Than what is worn in its place.
inline Port<bool(const std::shared_ptr<ItemDataWrapper>& item, const ItemCfgPtr& cfg)> GetIsBetter{
    "BagCtrl.GetIsBetter"};
// To where equipment is recycled, or its window; false: the role must walk there first.
inline Port<bool(bool open)> GotoRecycle{"BagCtrl.GotoRecycle"};
inline const Event<void(const std::shared_ptr<BagChangeNotice>& notice)> BAG_ITEM_CHANGE{
    "BagData.BAG_ITEM_CHANGE"};
inline Port<const std::vector<std::shared_ptr<ItemDataWrapper>>*()> GetItemDataList{
    "BagData.GetItemDataList"};  // all of them, unsorted
inline Port<int(int item_id)> GetItemNumInBagById{"BagData.GetItemNumInBagById"};
// Of a price's part, {type, id, count}: how much of that the role has, in the bag or as money, and its name.
inline Port<int64_t(const Value& part)> GetMyOwnCount{"BagData.GetMyOwnCount"};
inline Port<std::string(const Value& part)> GetConsumeName{"BagData.GetConsumeName"};
inline const Event<> STORAGE_ITEM_CHANGE{"BagData.STORAGE_ITEM_CHANGE"};
inline const Event<> STORAGE_ITEM_NUM_CHANGE{"BagData.STORAGE_ITEM_NUM_CHANGE"};
inline const Event<> STORAGE_LOCK_TYPE_CHANGE{"BagData.STORAGE_LOCK_TYPE_CHANGE"};
inline const Event<void(const std::shared_ptr<ItemDataWrapper>& item)> KNAPSACK_ITEM_DELETE{
    "KnapsackEventType.KNAPSACK_ITEM_DELETE"};
inline const Event<void(int item_id, bool worked)> KNAPSACK_ITEM_USE{"KnapsackEventType.KNAPSACK_ITEM_USE"};
// What else a feature calls better than what is worn, or worth a red dot in the bag, beside its lines of equipment.
using ItemTest = std::function<bool(const std::shared_ptr<ItemDataWrapper>& item, const ItemCfgPtr& cfg)>;
inline Port<void(ItemTest test)> RegistCheckNewEquipFunc{"BagCtrl.RegistCheckNewEquipFunc"};
inline Port<void(ItemTest test)> RegistCheckBagRemindFunc{"BagCtrl.RegistCheckBagRemindFunc"};
inline Port<int()> GetEmptyNum{"BagData.GetEmptyNum"};          // free cells
inline Port<void(int item_id)> UseItem{"BagCtrl.SendUseItem"};  // one of them, if there are any
}  // namespace BagApi

// What prices and exchanges are counted in.
namespace MoneyType {
// clang-format off
enum : int {
  Gold, BindDiamond, Coin, Diamond, StorePoint, Honour, ZhanXun, EquipBack, Ticket, RedDiamond, BindCoin, BindGold,
  MoneyTypeStart = 0, MoneyTypeCount = 9
};
// clang-format on
}  // namespace MoneyType
