// Gems: each of the ten usual slots has five places for them, whatever is worn there. The player opens a place before it takes
// a gem, and a slot takes one of each kind. Three gems make a higher one. Slots and places count from 1.
#pragma once
#include "feature.h"
#include "game/stone/types.h"
#include "net/messages/system_7.h"
#include "ui/equip/upgrade_line.h"

class StoneCtrl : public BaseController {
  SINGLETON(StoneCtrl)
  static constexpr int kSlots = GemPlaces::kSlots, kPlaces = GemPlaces::kPlaces;
  void Init() override;

  static void SendEquipInlayGemReq(int slot, int place, const Series& gem);
  static void SendEquipUnloadStoneReq(int slot, int place);
  static void EquipOpeningReq(int slot, int place);

  // --- gems that are set ---
  using Stones = SCEquipInsetInfo::Stones;
  const Stones& GetInfoBySlot(int slot) const { return equip_inset_info_[slot]; }
  Value GetSlotAttrs(int slot) const;  // the sum of its gems
  int GetAllStoneLevel() const;

  // --- gems in the bag, the highest first ---
  static std::vector<ItemPtr> GetBagStoneCfgList();
  std::vector<ItemPtr> GetBagListByEquipSlot(int slot) const;  // of kinds that the slot lacks
  // True if the bag has a better gem for the slot; `only_empty`: one for an empty place.
  bool isEquipBestStone(int slot, bool only_empty = false) const;
  bool hasBestStone(int slot, int place) const;  // the same for one place; always true if it is empty

  // --- places ---
  static Value GetPlaceCfg(int place) { return Cfg("EquipInlayUnlockCondition")["allGird"][place]; }
  bool CanOpenSlot4(int slot) const;  // a circle of rebirth opens it

  Own<UpgradeLine> mix;

 private:
  static bool IsOffered(int group);  // by the age of the server
  static std::vector<Upgrade> GetRecipes(int group);
  static void SendMixGemReq(int group, int recipe, int count);
  void OnInfo(SCEquipInsetInfo& msg);
  void OnInset(SCEquipInsetResult& msg);
  void OnUnload(SCEquipUnloadStoneResult& msg);
  void OnOpening(SCEquipOpeningResult& msg);
  void OnMix(SCStonrMixResult& msg);
  SCEquipInsetInfo::Stone* Find(int slot, int place);
  void OnChange(int slot, Name key, const Value& news);

  List<Stones> equip_inset_info_;
};
