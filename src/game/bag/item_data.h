// What the client itself knows of items: configuration, names and colours, attributes and scores, conditions
// of use, and lists of awards.
//
//   auto& cfg = ItemData::GetItemConfig(vo->item_id);    // never null
//   if (ItemData::GetIsRune(cfg->type)) ItemData::SetItemColorName(cfg->id, N("labName"));
//
// All functions are static. Profession and sex default to those of the main role.
#pragma once
#include <unordered_map>

#include "core/object.h"
#include "engine/base/geometry.h"
#include "game/bag/types.h"
#include "net/item_type.h"

class Node;
using ItemPtr = std::shared_ptr<ItemDataWrapper>;

class ItemData : public Object, public ItemKinds {
  SINGLETON(ItemData)

  static const ItemCfgPtr& GetItemConfig(int item_id);

  // --- records ---
  // Accepts all descriptions of an item: a record, a configuration, an id, or a row such as {item_id, num} or
  // {id, count, stage}.
  static ItemPtr ToItem(const Value& data);
  static ItemPtr CreateItemBaseVo(const ItemCfgPtr& cfg);
  // The same for an award {type, id, count, bind}. Money is represented by an item.
  static ItemPtr FormatItemData(const Value& award);
  static int GetVirtualItemId(int award_type);  // 0: none

  // --- names ---
  static const std::string& GetItemName(int item_id) { return GetItemConfig(item_id)->name; }
  // The name may depend on stage, level and slot.
  static std::string GetItemShowName(const ItemPtr& item, const ItemCfgPtr& cfg = nullptr);
  static std::string GetItemNameRich(int item_id) { return FormatItemNameByCfg(GetItemConfig(item_id)); }
  static std::string FormatItemNameByCfg(const ItemCfgPtr& cfg);
  static std::string GetItemDesc(int item_id);
  static Color3B GetItemColor(int item_id);
  static Color3B FormatNameColor(uint32_t rgb);
  static void SetItemColorName(int item_id, const Node& label);
  static void SetItemColorNameByData(const Node& label, const ItemPtr& item, const ItemCfgPtr& cfg = nullptr);
  static int GetZhuLongEffect(int level);  // animation around the icon, by level of dragon casting

  // --- attributes: lists of {type, value} ---
  static Value GetStaitcAttrs(const ItemCfgPtr& cfg, int job = 0);  // what counts for a profession
  // `no_extra`: without attributes that only this one item has.
  static int64_t GetItemScore(const ItemCfgPtr& cfg, const ItemPtr& item = nullptr, bool no_extra = false,
                              int job = 0);
  static int64_t GetItemScoreByData(const ItemPtr& item, bool no_extra = false, int job = 0);
  static int64_t GetItemScoreById(int item_id);

  // --- conditions of use ---
  struct LevelLimit {
    int level = 0, circle = 0;
  };
  static LevelLimit GetItemLevel(int item_id);
  static int GetItemJob(int item_id, bool stuff_as_any = false);  // 0: any
  static int GetItemSex(int item_id);                             // -1: any
  static std::optional<int> GetItemLimit(int item_id, int cond) {
    return GetItemConfig(item_id)->GetLimit(cond);
  }
  static bool CheckItemIsLimitUseByIdAndPlayTip(int item_id);
  static bool CheckItemCanUse(const ItemPtr& item, const ItemCfgPtr& cfg = nullptr);  // from the bag
  static bool GetItemUseLimit(int item_id);                                           // no uses left
  static bool GetIsEquip(int item_id);
  static bool GetIsBossTicket(int item_id);

  // --- awards ---
  static Value GetJobAwards(const Value& awards, int job = 0);  // by the conditions of their items
  static Value GetSexAwards(const Value& awards, int sex = -1);
  static Value GetJobAwards2(const Value& awards, int job = 0);  // by their fields `job` and `sex`
  static Value GetSexAwards2(const Value& awards, int sex = -1);
  static Value FilterSex(const Value& awards, int sex = -1) { return GetSexAwards2(awards, sex); }

  std::unordered_map<int, int> item_use_limit_t;  // how often an item may still be used

 private:
  static ItemCfgPtr Load(int item_id);
  static std::string GetLineName(const ItemDataWrapper& item, const ItemCfgPtr& cfg);
  static int64_t GetPlainScore(const ItemCfgPtr& cfg, int job);
  std::unordered_map<int, ItemCfgPtr> item_config_list_;
  std::unordered_map<int64_t, int64_t> score_list_;  // by job and item
};
