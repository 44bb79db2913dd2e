// The player's bag and storage. Several changes in one frame are applied and announced together, by BAG_ITEM_CHANGE. See BagCtrl for the
// messages.
//
//   if (BagData::Instance->GetItemNumInBagById(id) < count) return;
//   OnBagChange(ON(FlushPanel));    // in windows and controllers
#pragma once
#include <array>

#include "core/object.h"
#include "game/bag/types.h"
#include "net/common_reader.h"
#include "net/messages/system_23.h"
#include "ui/base_data.h"

class BagData : public BaseData {
  SINGLETON(BagData)
  enum BagType { equip = 1, prop, gem, consumeGoods, kBagTypes };
  enum AddReason { NoFly = 1, EquipDrop, CSShake, YuanShen };
  using ITEM_CHANGE_TYPE = BagApi::ITEM_CHANGE_TYPE;
  using Items = std::vector<ItemPtr>;

  // --- changes from the server ---
  void Clear();                         // bag and storage, at each login
  void SetDataList(const Items& list);  // adds what isn't held yet
  void AddItem(const ItemPtr& item, int reason);
  void DelItem(const Series& series);
  void ChangeItemNum(const Series& series, int64_t num, int reason);
  void BagItemInfoChange(const ItemPtr& item);

  // --- the bag ---
  const Items& GetItemDataList() const;  // in the order in which they came
  int GetBagItemCount() const { return int(GetItemDataList().size()); }
  int GetBagGridNum() const;
  int GetEmptyNum() const { return GetBagGridNum() - GetBagItemCount(); }
  static BagType GetItemBagType(int item_id);
  const Items& GetBagItemDataListByBagType(int type);     // sorted
  Items CopyBagListByType(int type, bool sorted = true);  // 0: of all types

  ItemPtr GetOneItemBySeries(const Series& series) const;
  ItemPtr GetItem(int item_id) const;  // the first one; null: none
  bool GetHasItemInBag(int item_id) const { return bool(GetItem(item_id)); }
  int64_t GetItemNumInBagById(int item_id, std::optional<bool> bound = {}) const;
  int64_t GetItemNumInBagBySeries(const Series& series) const;
  std::unordered_map<int, int64_t> GetItemNumByIdList(const std::vector<int>& ids) const;
  // Those that the role may use; `relaxed`: also those for a higher level.
  Items GetBagItemDataListByType(int type, bool relaxed = false) const;

  // --- parts of a price: {type, id, count} ---
  static int64_t GetMyOwnCount(const Value& part);
  static std::string GetConsumeIcon(const Value& part);
  static std::string GetConsumeName(const Value& part);

  // --- the storage ---
  void AddStorageList(int pack_idx, const Items& list);
  void AddOneStorageItem(const ItemPtr& item);
  void DelStorageItem(const Series& series);
  void ChangeOneStorageItemNum(const Series& series, int64_t num);
  void SetStorageLockType(LOCKSTATEID state);
  const Items& GetStorageList() const { return storage_list_; }
  Items GetStorageListByType(int type) const;  // 0: of all types
  void SortStorage();                          // later items are appended
  int GetStorageTotal() const;
  static int GetOneEmptyStorage() { return 1; }  // where items are stored
  LOCKSTATEID storage_lock_type = {};

 private:
  struct Change {
    BagApi::BagChangeEntry entry;
    Series series;
  };
  void Tell(BagApi::BagChangeEntry entry, const Series& series);
  void Queue(BagApi::BagChangeEntry entry, const Series& series);
  void CloseBatch();
  void Sync(const std::vector<Series>& changed);
  void Notice(std::vector<BagApi::BagChangeEntry> list);
  void OnListChange();
  static bool Flies(int reason) { return reason != NoFly && reason != CSShake; }

  Items grid_data_list_, storage_list_;
  std::unordered_map<Series, ItemPtr> grid_data_series_list_;  // ahead of the list while a batch is open
  std::vector<Change> CACHE_LIST_;
  bool has_told_ = false;  // a change was announced in this frame
  struct Count {
    int64_t free = 0, bound = 0;
  };
  mutable std::unordered_map<int, Count> counts_;  // by item; rebuilt on demand after a change
  std::array<Items, kBagTypes> bag_item_list_;     // by type; sorted on demand
  std::array<bool, kBagTypes> is_sorted_{};
  std::set<int> storage_packs_;
};
