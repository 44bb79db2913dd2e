// What is known of items without asking the server: configuration, names and colours, attributes and scores,
// who may use them, and the lists of awards that they stand in.
//
//   auto& cfg = ItemData::GetItemConfig(vo->item_id);    // never null
//   if (ItemData::GetIsRune(cfg->type)) ItemData::SetItemColorName(cfg->id, N("labName"));
//
// Everything can be asked on the class. Professions and sexes that aren't given are the main role's.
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
  // Of whatever names an item, as cells and tips are given it: its record or configuration, its bare id, or
  // a row such as {item_id, num} or {id, count, stage}.
  static ItemPtr ToItem(const Value& data);
  static ItemPtr CreateItemBaseVo(const ItemCfgPtr& cfg);
  // Of {type, id, count, bind}. Money and the like are shown as items that stand for them.
  static ItemPtr FormatItemData(const Value& award);
  static int GetVirtualItemId(int award_type);  // 0: none

  // --- names ---
  static const std::string& GetItemName(int item_id) { return GetItemConfig(item_id)->name; }
  // With what its stage, level or slot make of it.
  static std::string GetItemShowName(const ItemPtr& item, const ItemCfgPtr& cfg = nullptr);
  static std::string GetItemNameRich(int item_id) { return FormatItemNameByCfg(GetItemConfig(item_id)); }
  static std::string FormatItemNameByCfg(const ItemCfgPtr& cfg);
  static std::string GetItemDesc(int item_id);
  static Color3B GetItemColor(int item_id);
  static Color3B FormatNameColor(uint32_t rgb);
  static void SetItemColorName(int item_id, const Node& label);
  static void SetItemColorNameByData(const Node& label, const ItemPtr& item, const ItemCfgPtr& cfg = nullptr);
  static int GetZhuLongEffect(int level);  // of dragon casting: the animation around the icon

  // --- what it gives: lists of {type, value} ---
  static Value GetStaitcAttrs(const ItemCfgPtr& cfg, int job = 0);
  static Value GetBasePlusAttrs(const ItemCfgPtr& cfg);
  // `no_extra`: without what only this one item has.
  static int64_t GetItemScore(const ItemCfgPtr& cfg, const ItemPtr& item = nullptr, bool no_extra = false,
                              int job = 0);
  static int64_t GetItemScoreByData(const ItemPtr& item, bool no_extra = false, int job = 0);
  static int64_t GetItemScoreById(int item_id);

  // --- who may use it ---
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
  static bool GetItemUseLimit(int item_id);                                           // used up
  static bool GetIsEquip(int item_id);
  static bool GetIsBossTicket(int item_id);

  // --- awards ---
  static Value GetJobAwards(const Value& awards, int job = 0);  // by whom their items are for
  static Value GetSexAwards(const Value& awards, int sex = -1);
  static Value GetJobAwards2(const Value& awards, int job = 0);  // by their own fields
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
