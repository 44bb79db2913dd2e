/*
 * Holds the bag twice: a map by series that takes each change at once, and a list in order of
 * arrival that catches up in Sync. A change enters the map, then passes through Tell or Queue to
 * Sync and Notice, so listeners find a list that already contains what they are told. Counts and
 * sorted lists are derived from that list on demand and dropped by OnListChange. Getters note
 * their reads in BagReads, to be compared with later notices. The storage is one plain list, whose
 * changes from the server are announced without batching.
 */
#include "game/bag/bag_data.h"

#include <unordered_set>

#include "core/require.h"
#include "game/ad/api.h"
#include "game/bag/api.h"
#include "game/bag/bag_ctrl.h"
#include "game/bag/item_data.h"
#include "game/equip/api.h"
#include "game/god_furnace/api.h"
#include "game/role/role_data.h"
#include "game/shop/api.h"
#include "game/vip/api.h"
#include "ui/res_path.h"

namespace {

BagData::Items::iterator Find(BagData::Items& list, const Series& series) {
  return std::find_if(list.begin(), list.end(), [&](const ItemPtr& item) { return item->series == series; });
}

// Sort order of the bag window.
bool EquipBefore(const ItemPtr& a, const ItemPtr& b) {
  // Negated fields sort downwards: orders 5 and 3 become -5 and -3, so the item with order 5 comes
  // first.
  const ItemCfgPtr x = ItemData::GetItemConfig(a->item_id), y = ItemData::GetItemConfig(b->item_id);
  return std::tuple(-x->order, -x->stype, int(a->type), -int(a->item_id)) <
         std::tuple(-y->order, -y->stype, int(b->type), -int(b->item_id));
}
bool ItemBefore(const ItemPtr& a, const ItemPtr& b) {
  // Equal items are ordered by count, smaller stacks first, then unbound before bound.
  const ItemCfgPtr x = ItemData::GetItemConfig(a->item_id), y = ItemData::GetItemConfig(b->item_id);
  return std::tuple(-x->order, int(a->type), -int(a->item_id), a->num, int(a->is_bind)) <
         std::tuple(-y->order, int(b->type), -int(b->item_id), b->num, int(b->is_bind));
}

}  // namespace

// --- changes ---

void BagData::Clear() {
  if (grid_data_series_list_.empty() && grid_data_list_.empty() && storage_packs_.empty()) return;
  // The timer of an open batch still fires after this. CloseBatch then finds an empty queue, or
  // closes whatever was queued since.
  CACHE_LIST_.clear();
  grid_data_series_list_.clear();
  grid_data_list_.clear();
  storage_list_.clear();
  storage_packs_.clear();
  OnListChange();
  Notice({{ITEM_CHANGE_TYPE::LIST}});
  DispatchEvent(BagApi::STORAGE_ITEM_CHANGE);
}

void BagData::SetDataList(const Items& list) {
  std::vector<Series> added;
  // A series that is already held keeps its present object, also when it is repeated within the
  // message.
  for (const ItemPtr& item : list)
    if (grid_data_series_list_.emplace(item->series, item).second) added.push_back(item->series);
  Sync(added);
  Notice({{ITEM_CHANGE_TYPE::LIST}});
}

void BagData::AddItem(const ItemPtr& item, int reason) {
  // A series that is already held is treated as an update: it is announced as CHANGE, and the
  // reason is dropped.
  if (!grid_data_series_list_.emplace(item->series, item).second) return BagItemInfoChange(item);
  Queue({ITEM_CHANGE_TYPE::ADD, item, reason}, item->series);
}

void BagData::DelItem(const Series& series) {
  const auto held = grid_data_series_list_.find(series);
  if (held == grid_data_series_list_.end()) return;
  // Queued before the erase, since the entry takes the item from the map. Until the batch closes,
  // GetOneItemBySeries no longer finds the item while GetItemDataList still has it.
  Queue({ITEM_CHANGE_TYPE::DEL, held->second}, series);
  grid_data_series_list_.erase(held);
}

void BagData::ChangeItemNum(const Series& series, int64_t num, int reason) {
  const ItemPtr item = GetOneItemBySeries(series);
  if (!item) return;
  // Has to compare before the new count is written. Going from 3 to 5 plays the animation, going
  // from 5 to 3 doesn't.
  if (num > item->num && Flies(reason)) BagCtrl::Instance->PlayAnimationOnGetItem(item->item_id);
  item->num = num;
  // The announcement may wait for the batch, but the count has already changed, so cached sums and
  // sorted lists are dropped now.
  OnListChange();
  Tell({ITEM_CHANGE_TYPE::CHANGE, item, reason}, series);
}

// The first change in a frame is announced at once. Further ones are announced together, so that windows aren't redrawn for each.
void BagData::Tell(BagApi::BagChangeEntry entry, const Series& series) {
  // An open queue also holds back the first change, which would otherwise overtake earlier ones.
  // If a stack is added and its count then changes in the same frame, listeners get ADD and CHANGE
  // in that order.
  if (has_told_ || !CACHE_LIST_.empty()) return Queue(std::move(entry), series);
  has_told_ = true;
  AddDelayTimer([this] { has_told_ = false; }, 0);
  Sync({series});
  Notice({std::move(entry)});
}

// Queued changes are announced at the next pass of the run loop.
void BagData::Queue(BagApi::BagChangeEntry entry, const Series& series) {
  // Only the first entry starts the timer; later ones join the same batch.
  if (CACHE_LIST_.empty()) AddDelayTimer(ON(CloseBatch), 0);
  CACHE_LIST_.push_back({std::move(entry), series});
}

void BagData::CloseBatch() {
  std::vector<BagApi::BagChangeEntry> told;
  std::vector<Series> changed;
  // The queue is emptied before anyone is told, so changes made by listeners start a new batch
  // with its own timer.
  for (const Change& change : std::exchange(CACHE_LIST_, {})) {
    changed.push_back(change.series);
    told.push_back(change.entry);
  }
  Sync(changed);
  // The queue can be empty if Clear came in between. A notice without entries would tell listeners
  // nothing.
  if (!told.empty()) Notice(told);
  for (const auto& entry : told)
    if (entry.change_type == ITEM_CHANGE_TYPE::ADD && Flies(entry.reason))
      BagCtrl::Instance->PlayAnimationOnGetItem(entry.data->item_id);
}

// Updates the list for these items from grid_data_series_list_, in whatever order they have changed.
void BagData::Sync(const std::vector<Series>& changed) {
  // Holds each changed series until it is dealt with. Whatever the list doesn't contain remains
  // for the second loop.
  std::unordered_set<Series> missing(changed.begin(), changed.end());
  // A held item is replaced in its place by the map's current object, or by null if it was
  // deleted; the nulls are removed below.
  for (ItemPtr& item : grid_data_list_)
    if (missing.erase(item->series)) item = GetOneItemBySeries(item->series);
  std::erase(grid_data_list_, nullptr);
  // Appends new items in order of arrival. The erase lets a series through once even if it changed
  // repeatedly, and one that was added and deleted within the batch yields null and is left out.
  for (const Series& series : changed)
    if (const ItemPtr item = missing.erase(series) ? GetOneItemBySeries(series) : nullptr)
      grid_data_list_.push_back(item);
  OnListChange();
}

void BagData::BagItemInfoChange(const ItemPtr& item) {
  const auto held = grid_data_series_list_.find(item->series);
  if (held == grid_data_series_list_.end()) return;
  // The new object takes the place of the old one but keeps its index.
  item->index = held->second->index;
  held->second = item;
  Tell({ITEM_CHANGE_TYPE::CHANGE, item}, item->series);
}

void BagData::Notice(std::vector<BagApi::BagChangeEntry> list) {
  const auto notice = std::make_shared<BagApi::BagChangeNotice>(std::move(list));
  std::unordered_set<int> known;
  for (const auto& entry : notice->list) {
    // An entry without an item, as sent for LIST, marks the whole bag as changed. `kinds` gets one
    // config for each item id: three stacks of one item give one kind.
    notice->is_all |= !entry.data;
    if (entry.data && known.insert(int(entry.data->item_id)).second)
      notice->kinds.push_back(ItemData::GetItemConfig(entry.data->item_id));
  }
  DispatchEvent(BagApi::BAG_ITEM_CHANGE, notice);
}

// Must follow every change to the list or to a count, or the getters go on answering from old sums
// and orders.
void BagData::OnListChange() {
  counts_.clear();
  is_sorted_ = {};
  Ad::ShowAdBagFull();
}

// --- BagReads ---

BagApi::BagReads::Watch::~Watch() {
  // What was read inside a nested watch also counts for the outer one, which depends on the same
  // items through it.
  current_ = outer_;
  if (!outer_) return;
  outer_->ids_.insert(reads_.ids_.begin(), reads_.ids_.end());
  outer_->all_ |= reads_.all_;
}

// Equipment always counts, as it may have been put on or taken off.
bool BagApi::BagReads::IsTouched(const BagChangeNotice& notice) const {
  return all_ ||
         notice.Concerns([this](const ItemCfg& cfg) { return cfg.dup <= 1 || ids_.contains(cfg.item_id); });
}

// --- the bag ---

int BagData::GetBagGridNum() const {
  return int(Cfg("BagConfig")["default"].Int()) + VipApi::GetAddBagGrid();
}

// The first match decides: a consumable stays in consumeGoods whatever its type. Type 0 and types
// above itEquipMax end up as prop.
BagData::BagType BagData::GetItemBagType(int item_id) {
  const ItemCfgPtr cfg = ItemData::GetItemConfig(item_id);
  if (cfg->isConsume == 1) return consumeGoods;
  if (cfg->type == ItemData::itItemDiamond) return gem;
  return cfg->type && cfg->type <= ItemData::itEquipMax ? equip : prop;
}

// The caller may look at any item, so the read is noted as one of the whole bag. GetItem and
// GetItemNumInBagById note just their id and are touched by fewer changes.
const BagData::Items& BagData::GetItemDataList() const {
  BagApi::BagReads::NoteAll();
  return grid_data_list_;
}

// Returns the cached list itself, which is refilled in place by the first call after a change.
// Code that changes the bag while it goes through the items should take a copy from
// CopyBagListByType.
const BagData::Items& BagData::GetBagItemDataListByBagType(int type) {
  BagApi::BagReads::NoteAll();
  static const Items none;
  if (type <= 0 || type >= kBagTypes) return none;
  Items& list = bag_item_list_[size_t(type)];
  if (is_sorted_[size_t(type)]) return list;
  list.clear();
  for (const ItemPtr& item : grid_data_list_)
    if (GetItemBagType(item->item_id) == type) list.push_back(item);
  std::stable_sort(list.begin(), list.end(), type == equip ? EquipBefore : ItemBefore);
  is_sorted_[size_t(type)] = true;
  return list;
}

BagData::Items BagData::CopyBagListByType(int type, bool sorted) {
  // A single type is already sorted, so `sorted` matters only for type 0.
  if (type) return GetBagItemDataListByBagType(type);
  Items all;
  for (int each = equip; each < kBagTypes; ++each)
    for (const ItemPtr& item : GetBagItemDataListByBagType(each)) all.push_back(item);
  // The sort is stable: items of equal order stay grouped as equip, prop, gem, consumeGoods, each
  // in its own sort order.
  if (sorted)
    std::stable_sort(all.begin(), all.end(), [](const ItemPtr& a, const ItemPtr& b) {
      return ItemData::GetItemConfig(a->item_id)->order > ItemData::GetItemConfig(b->item_id)->order;
    });
  return all;
}

// Reads the map, so it already knows items whose ADD is still queued.
ItemPtr BagData::GetOneItemBySeries(const Series& series) const {
  BagApi::BagReads::NoteAll();
  const auto held = grid_data_series_list_.find(series);
  return held == grid_data_series_list_.end() ? nullptr : held->second;
}

ItemPtr BagData::GetItem(int item_id) const {
  BagApi::BagReads::Note(item_id);
  for (const ItemPtr& item : grid_data_list_)
    if (item->item_id == item_id) return item;
  return nullptr;
}

// `bound` picks the part to count: with 5 bound and 3 free pieces the result is 8 without it, 5
// for true and 3 for false.
int64_t BagData::GetItemNumInBagById(int item_id, std::optional<bool> bound) const {
  BagApi::BagReads::Note(item_id);
  if (counts_.empty())
    for (const ItemPtr& item : grid_data_list_) {
      Count& count = counts_[item->item_id];
      (item->is_bind ? count.bound : count.free) += item->num;
    }
  const auto found = counts_.find(item_id);
  if (found == counts_.end()) return 0;
  if (!bound) return found->second.free + found->second.bound;
  return *bound ? found->second.bound : found->second.free;
}

int64_t BagData::GetItemNumInBagBySeries(const Series& series) const {
  const ItemPtr item = GetOneItemBySeries(series);
  return item ? item->num : 0;
}

std::unordered_map<int, int64_t> BagData::GetItemNumByIdList(const std::vector<int>& ids) const {
  std::unordered_map<int, int64_t> nums;
  for (int id : ids) nums[id] = GetItemNumInBagById(id);
  return nums;
}

// `type` is the type from the item's config here, not a BagType.
BagData::Items BagData::GetBagItemDataListByType(int type, bool relaxed) const {
  Items list;
  for (const ItemPtr& item : GetItemDataList()) {
    const ItemCfgPtr cfg = ItemData::GetItemConfig(item->item_id);
    if (cfg->type == type && !EquipApi::CheckHasLimit(cfg, relaxed)) list.push_back(item);
  }
  return list;
}

// --- prices ---

int64_t BagData::GetMyOwnCount(const Value& part) {
  // Type 0 means an ordinary item, named by its id; other types are values kept outside the bag.
  const int type = int(part["type"].Int());
  if (!type) return Instance ? Instance->GetItemNumInBagById(int(part["id"].Int())) : 0;
  BagApi::BagReads::NoteAll();  // money may change with any loot
  using namespace tagAwardType;
  if (type == qatGFBookValue || type == qatGFSwordValue || type == qatGFBloodValue)
    return GodFurnace::GetMyCount(type);
  return RoleData::Instance->GetManMoneyByAwardType(type);
}

std::string BagData::GetConsumeIcon(const Value& part) {
  const int type = int(part["type"].Int());
  const int id = type ? ItemData::GetVirtualItemId(type) : int(part["id"].Int());
  return ResPath::GetItem(ItemData::GetItemConfig(id)->icon);
}

std::string BagData::GetConsumeName(const Value& part) {
  const int type = int(part["type"].Int());
  if (!type) return ItemData::GetItemName(int(part["id"].Int()));
  // The shop's name goes first, then that of the virtual item, and "-" if the type has neither.
  if (const std::string name = ShopApi::GetAwardTypeName(type); !name.empty()) return name;
  const int id = ItemData::GetVirtualItemId(type);
  return id ? ItemData::GetItemName(id) : "-";
}

// --- the storage ---

void BagData::AddStorageList(int pack_idx, const Items& list) {
  // A pack that arrives again is ignored, so its items aren't listed twice. Clear makes all packs
  // welcome again.
  if (!storage_packs_.insert(pack_idx).second) return;
  storage_list_.insert(storage_list_.end(), list.begin(), list.end());
  DispatchEvent(BagApi::STORAGE_ITEM_CHANGE);
}

void BagData::AddOneStorageItem(const ItemPtr& item) {
  storage_list_.push_back(item);
  DispatchEvent(BagApi::STORAGE_ITEM_CHANGE);
}

void BagData::DelStorageItem(const Series& series) {
  if (const auto at = Find(storage_list_, series); at != storage_list_.end()) storage_list_.erase(at);
  DispatchEvent(BagApi::STORAGE_ITEM_CHANGE);
}

void BagData::ChangeOneStorageItemNum(const Series& series, int64_t num) {
  const auto at = Find(storage_list_, series);
  if (at == storage_list_.end()) return;
  (*at)->num = num;
  DispatchEvent(BagApi::STORAGE_ITEM_NUM_CHANGE);
}

void BagData::SetStorageLockType(LOCKSTATEID state) {
  storage_lock_type = state;
  DispatchEvent(BagApi::STORAGE_LOCK_TYPE_CHANGE);
}

BagData::Items BagData::GetStorageListByType(int type) const {
  Items list;
  for (const ItemPtr& item : storage_list_)
    if (!type || GetItemBagType(item->item_id) == type) list.push_back(item);
  return list;
}

// Sorts the stored list itself, downwards in every field, so larger stacks come first, unlike in
// the bag. No event is sent; the caller has to redraw.
void BagData::SortStorage() {
  auto key = [](const ItemPtr& item) {
    return std::tuple(ItemData::GetItemConfig(item->item_id)->order, int(item->item_id), item->num,
                      int64_t(item->createTimeStamp));
  };
  std::ranges::stable_sort(storage_list_, std::greater(), key);
}

int BagData::GetStorageTotal() const {
  // The number is in the upper 16 bits: 0x00280010 gives 0x28, which is 40. The unsigned cast
  // keeps a set top bit from making the result negative.
  return int(uint32_t(RoleData::Instance->GetAttr(OBJ_ATTR::ACTOR_STALL_GRID_COUNT)) >> 16);
}

// Before the bag exists callers get null here, and a count of 0 from CountItem.
static const BagData::Items* GetItems() {
  return BagData::Instance ? &BagData::Instance->GetItemDataList() : nullptr;
}
static int64_t CountItem(int item_id) {
  return BagData::Instance ? BagData::Instance->GetItemNumInBagById(item_id) : 0;
}
PROVIDE(BagApi::GetItemDataList, GetItems);
PROVIDE(BagApi::GetItemNumInBagById, CountItem);
PROVIDE(BagApi::GetMyOwnCount, BagData::GetMyOwnCount);
PROVIDE(BagApi::GetConsumeName, BagData::GetConsumeName);
PROVIDE(BagApi::GetEmptyNum, BagData::GetEmptyNum);
