// Strengthening: each of the ten usual slots has a level, whatever is worn in it. A level costs strengthening stones and may
// fail; all slots together make a suit. Slots count from 1, in requests from 0.
#pragma once
#include "feature.h"
#include "ui/equip/suit.h"
#include "ui/equip/upgrade_line.h"

struct SCEquipstrengthenInfo;
struct SCEquipstrengthenResult;
struct SCOneKeyStrengthenEquipResult;

class QianghuaCtrl : public BaseController {
  SINGLETON(QianghuaCtrl)
  static constexpr int StarCount = 12;  // levels of a stage
  void Init() override;

  static void SendEquipStrengthen(int slot, bool diamonds);

  // --- levels ---
  int GetLevel(int slot) const { return strengthen_list_[slot]; }
  static std::string FormatLevStr(int level);  // +5, +1S, +12SS
  int GetAllStrengthLevel() const;             // the lowest
  int GetStrengthMinLevelCount(int level) const;

  // --- attributes and price of a level; nil above the top ---
  static Value GetStrengthenAttrCfg(int slot, int level, int job = 0);
  static Value GetStrengthenConsume(int slot, int level);  // to reach the level

  Suit GetSuit() const;
  Own<UpgradeLine> ups;

 private:
  Upgrade GetUpgrade(int slot) const;
  void OnInfo(SCEquipstrengthenInfo& msg);
  void OnResult(SCEquipstrengthenResult& msg);
  void OnOneKey(SCOneKeyStrengthenEquipResult& msg);

  List<int> strengthen_list_;
};
