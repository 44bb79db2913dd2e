// Strengthening of golden equipment: each of its slots has a level, whatever is worn in it. It costs the usual stones, and may
// fail.
#pragma once
#include "feature.h"
#include "game/golden_equip/commands.h"
#include "ui/equip/browsed.h"
#include "ui/equip/suit.h"
#include "ui/equip/upgrade_line.h"

class GoldenEquipStrengthCC : public BaseProtocol {
  SINGLETON(GoldenEquipStrengthCC)
  void Init() override;
  void BrowsePlayer(int64_t role_id, int server_id) {
    SendProto(GoldenStrengthCmd::kBrowse, other_levels_.Ask(role_id, server_id));
  }

  int GetLevel(int slot, bool of_other = false) const {
    return of_other ? other_levels_[slot] : levels_[slot];
  }
  // Nil before the first level and above the top.
  static Value GetStrengthenAttrCfg(int slot, int level);
  static Value GetStrengthenConsume(int slot, int level);  // to reach it: {consume, showRate}
  Suit GetSuit() const;

  Own<UpgradeLine> ups;

 private:
  void RegisterAllProtocols() override;
  Upgrade GetNext(int slot) const;

  List<int> levels_;
  Browsed<List<int>> other_levels_;
};
