// Infusion: each of the ten usual slots has a level, which counts while a good enough piece is worn there. At some levels a slot
// brings a skill, too. Slots count from 0, as messages do.
#pragma once
#include "feature.h"
#include "ui/equip/upgrade_line.h"

class ZhuLingCC : public BaseProtocol {
  SINGLETON(ZhuLingCC)
  static constexpr int kSlots = 10, StarCount = 12;  // levels of a stage
  void Init() override;

  void SendZhuLing(int slot, bool flag) { SendProto(54, UChar(slot), UChar(flag)); }
  void BrowsePlayer(int64_t role_id, int server_id);

  int GetVo(int slot, bool other = false) const { return (other ? otherList : list)[slot + 1]; }
  static bool IsGoodEnough(int slot, const ItemPtr& worn) {
    return worn && ItemData::GetItemConfig(worn->item_id)->stype >= GetSlotLimit(slot);
  }

  // --- levels ---
  static Value GetAttrCfg(int slot, int level);  // level 0 reads as the first
  static std::string FormatLv(int level, bool plus = true);
  static std::string GetLvColor(int level);
  static int GetSlotLimit(int slot);  // the grade that a piece must have

  Own<UpgradeLine> ups;

 protected:
  void RegisterAllProtocols() override;

 private:
  Upgrade GetUpgrade(int slot) const;
  static List<int> ReadLevels(MsgReader& in);

  List<int> list, otherList;
  int64_t browsed_ = 0;  // whose the latter are
};
