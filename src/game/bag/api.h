// What the layers below ask of items and of the bag. Features ask ItemData itself.
#pragma once
#include "core/port.h"
#include "game/bag/types.h"

namespace ItemApi {
inline Port<ItemCfgPtr(int item_id)> GetItemConfig{"ItemData.GetItemConfig"};  // never null
inline Port<int(int item_id, bool stuff_as_any)> GetItemJob{"ItemData.GetItemJob"};
inline Port<std::string(const std::shared_ptr<ItemDataWrapper>& item, const ItemCfgPtr& cfg)> GetItemShowName{
    "ItemData.GetItemShowName"};
inline Port<std::shared_ptr<ItemDataWrapper>(const Value& data)> ToItem{"ItemData.ToItem"};
inline Port<std::string(int item_id)> GetItemDesc{
    "ItemData.GetItemDesc"};  // as the role's profession reads it
inline Port<int(int award_type)> GetVirtualItemId{"ItemData.GetVirtualItemId"};
inline Port<Value(const Value& awards)> GetMyAwards{
    "ItemData.GetMyAwards"};  // without those for another sex or profession
inline Port<int(int level)> GetZhuLongEffect{"ItemData.GetZhuLongEffect"};
}  // namespace ItemApi

namespace KnapsackEventType {
inline const Event<void(int virtual_item)> KNAPSACK_LECK_ITEM{"KnapsackEventType.KNAPSACK_LECK_ITEM"};
}

namespace BagApi {
// Than what is worn in its place.
inline Port<bool(const std::shared_ptr<ItemDataWrapper>& item, const ItemCfgPtr& cfg)> GetIsBetter{
    "BagCtrl.GetIsBetter"};
inline Port<void(float x, float y)> TrainingRoomFlyExp{
    "BagCtrl.TrainingRoomFlyExp"};  // from there on the screen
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
inline Port<void(ItemTest test)> RegistCheckNewEquipFunc{"BagCtrl.RegistCheckNewEquipFunc"};
inline Port<void(ItemTest test)> RegistCheckBagRemindFunc{"BagCtrl.RegistCheckBagRemindFunc"};
inline Port<int()> GetEmptyNum{"BagData.GetEmptyNum"};          // free cells
inline Port<void(int item_id)> UseItem{"BagCtrl.SendUseItem"};  // one of them, if there are any
}  // namespace BagApi
