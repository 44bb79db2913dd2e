// The worn equipment of the ten usual slots: weapon, dress and so on. `line` (ui/equip/equip_line.h) adds what fits, what is better, and
// the red dots.
#pragma once
#include <set>

#include "game/equip/api.h"
#include "ui/base_data.h"
#include "ui/equip/equip_line.h"

class EquipData : public BaseData {
  SINGLETON(EquipData)
  // clang-format off
  enum EquipSlot {
    itWeaponPos = 0, itDressPos = 1, itHelmetPos = 2, itNecklacePos = 3, itLeftBraceletPos = 4,
    itRightBraceletPos = 5, itLeftRingPos = 6, itRightRingPos = 7, itGirdlePos = 8, itShoesPos = 9,
    itBaseEquipMaxPos = 9, itWarmBloodDivineswordPos = 10, itWarmBloodEquipMaxPos = 17, itHandedDownWeaponPos = 18,
    itHandedDownEquipMaxPos = 27, itMaxEquipPos = 27
  };
  // clang-format on
  static constexpr int EquipCount = 10;  // base slots
  enum EQUIP_HAND_POS { LEFT, RIGHT };
  enum CHANGE_EQUIP_REASON { DEL = 1, TAKE_OFF, PUT_ON };
  void Init() override;

  // --- slots ---
  static int GetEquipSlotByType(int item_type, int hand = LEFT);  // -1: not for these slots
  static EQUIP_HAND_POS GetEquipHandPos(int slot);
  static int GetExample(int slot, int stage);

  // --- worn pieces ---
  const std::map<int, ItemPtr>& GetEquipData() const { return equip_list_; }
  ItemPtr GetEquipDataBySolt(int slot) const;
  ItemPtr GetEquipBySeries(const Series& series) const;
  int GetAllBaseEquipMinJie(int stage) const;  // number of base slots with at least that stage

  // --- changes by the server ---
  void SetDataList(const std::vector<ItemPtr>& list);
  void PutOnEquip(const ItemPtr& item);
  void TakeOff(const Series& series, CHANGE_EQUIP_REASON reason);
  void Change(int slot, const EquipApi::EquipForged& forged);

  // --- what the role can wear ---
  using Skip = std::set<int>;  // of ItemKinds::UseCondition
  static bool CanEquip(const ItemPtr& item, const Skip& skip = {});
  static bool CheckHasLimit(const ItemCfgPtr& cfg, bool skip_level = false);
  struct Better {
    int slot;
    EQUIP_HAND_POS hand;
  };
  std::optional<Better> GetIsBetterEquip(const ItemPtr& item, const Skip& skip = {}) const;
  // The best of the bag for each base slot that can do better.
  std::map<int, ItemPtr> GetBestEquipList() const;

  // --- pairs of items that belong together ---
  static Value GetEquipSuitCfg(int suit_id);
  struct SuitPair {
    int partner = 0;  // its item; 0: none
    int place = 0, partner_place = 0;
    Value level;
  };
  struct Wearer {
    int sex, job;
    static Wearer Me();
  };
  static std::vector<Value> GetSuitLevels(int suit_id, const Wearer& who = Wearer::Me());
  static SuitPair GetEquipSuitOther(int suit_id, int item_id, const Wearer& who = Wearer::Me());
  int CheckActiveSuit(const ItemPtr& item) const;  // the partner that is worn; 0: none

  Own<EquipLine> line;

 private:
  static int64_t GetBonus(const ItemPtr& item);
  static int64_t GetRank(const ItemPtr& item);
  static bool Beats(const ItemPtr& item, const ItemPtr& worn);
  std::vector<int> GetSlotsFor(int item_type) const;
  void Refresh(int slot);
  void OnEquipInfoChange(int index);
  void Tell(CHANGE_EQUIP_REASON reason, int slot, const ItemPtr& last = nullptr);

  std::map<int, ItemPtr> equip_list_;  // by slot
};
