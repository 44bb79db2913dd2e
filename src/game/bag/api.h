// Items and the bag, for the layers below. Features call ItemData itself.
#pragma once
#include "core/port.h"
#include "game/bag/types.h"

namespace ItemApi {
inline Port<ItemCfgPtr(int item_id)> GetItemConfig{"ItemData.GetItemConfig"};  // never null
inline Port<int(int item_id, bool stuff_as_any)> GetItemJob{"ItemData.GetItemJob"};
inline Port<std::string(const std::shared_ptr<ItemDataWrapper>& item, const ItemCfgPtr& cfg)> GetItemShowName{
    "ItemData.GetItemShowName"};
inline Port<std::shared_ptr<ItemDataWrapper>(const Value& data)> ToItem{"ItemData.ToItem"};
// The power of its attributes; `no_extra`: without those that only this one item has.
inline Port<int64_t(const std::shared_ptr<ItemDataWrapper>& item, bool no_extra, int job)> GetItemScoreByData{
    "ItemData.GetItemScoreByData"};
inline Port<std::string(int item_id)> GetItemDesc{"ItemData.GetItemDesc"};  // for the role's profession
inline Port<int(int award_type)> GetVirtualItemId{"ItemData.GetVirtualItemId"};
// Without awards for another sex or profession, unless a single one is left.
inline Port<Value(const Value& awards)> GetMyAwards{"ItemData.GetMyAwards"};
inline Port<int(int level)> GetZhuLongEffect{"ItemData.GetZhuLongEffect"};
}  // namespace ItemApi

namespace KnapsackEventType {
inline const Event<void(int virtual_item)> KNAPSACK_LECK_ITEM{"KnapsackEventType.KNAPSACK_LECK_ITEM"};
}

namespace BagApi {
// Better than the worn item in its place. `early`: also if the role can't wear it yet.
inline Port<bool(const std::shared_ptr<ItemDataWrapper>& item, const ItemCfgPtr& cfg, bool early)>
    GetIsBetter{"BagCtrl.GetIsBetter"};
// Experience flies from there to the bottom of the screen.
inline Port<void(float x, float y)> TrainingRoomFlyExp{"BagCtrl.TrainingRoomFlyExp"};
// Whether equipment can be recycled where the role stands; `open` opens the window. If not, offers to
// teleport the role there.
inline Port<bool(bool open)> GotoRecycle{"BagCtrl.GotoRecycle"};
inline const Event<void(const std::shared_ptr<BagChangeNotice>& notice)> BAG_ITEM_CHANGE{
    "BagData.BAG_ITEM_CHANGE"};
// All items, unsorted.
inline Port<const std::vector<std::shared_ptr<ItemDataWrapper>>*()> GetItemDataList{
    "BagData.GetItemDataList"};
inline Port<int(int item_id)> GetItemNumInBagById{"BagData.GetItemNumInBagById"};
// For a part of a price, {type, id, count}: how much of it the role has, in the bag or as money, and its
// name.
inline Port<int64_t(const Value& part)> GetMyOwnCount{"BagData.GetMyOwnCount"};
inline Port<std::string(const Value& part)> GetConsumeName{"BagData.GetConsumeName"};
inline const Event<> STORAGE_ITEM_CHANGE{"BagData.STORAGE_ITEM_CHANGE"};
inline const Event<> STORAGE_ITEM_NUM_CHANGE{"BagData.STORAGE_ITEM_NUM_CHANGE"};
inline const Event<> STORAGE_LOCK_TYPE_CHANGE{"BagData.STORAGE_LOCK_TYPE_CHANGE"};
inline const Event<void(const std::shared_ptr<ItemDataWrapper>& item)> KNAPSACK_ITEM_DELETE{
    "KnapsackEventType.KNAPSACK_ITEM_DELETE"};
inline const Event<void(int item_id, bool worked)> KNAPSACK_ITEM_USE{"KnapsackEventType.KNAPSACK_ITEM_USE"};
// Further tests, beside those of equipment lines: whether an item is better than the worn one, and whether it gets a red dot in the bag.
inline Port<void(ItemTest test)> RegistCheckNewEquipFunc{"BagCtrl.RegistCheckNewEquipFunc"};
inline Port<void(ItemTest test)> RegistCheckBagRemindFunc{"BagCtrl.RegistCheckBagRemindFunc"};
inline Port<int()> GetEmptyNum{"BagData.GetEmptyNum"};          // free cells
inline Port<void(int item_id)> UseItem{"BagCtrl.SendUseItem"};  // one of them, if there are any
}  // namespace BagApi
