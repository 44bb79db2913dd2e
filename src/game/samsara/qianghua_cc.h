// Enchanting: each slot of reincarnation equipment has a level of its own. An attempt may fail, and costs its material then
// too; every few levels the piece that is worn there gives some percent more.
#pragma once
#include "feature.h"
#include "game/samsara/commands.h"
#include "ui/equip/browsed.h"
#include "ui/equip/upgrade_line.h"

class SamsaraQiangHuaCC : public BaseProtocol {
  SINGLETON(SamsaraQiangHuaCC)
  static constexpr int StarCount = 12;  // levels of a stage
  void Init() override;

  void BrowsePlayer(int64_t role_id, int server_id) {
    SendProto(SamsaraEnchantCmd::kBrowse, otherLevelList_.Ask(role_id, server_id));
  }

  int GetLevelBySlot(int slot) const { return levelList_[slot]; }
  int GetOtherLevelBySlot(int slot) const { return otherLevelList_[slot]; }  // of the browsed player

  // nil at level 0 and above the top.
  static Value GetAttrByLevel(int slot, int level);     // {addRate, props}
  static Value GetConsumeByLevel(int slot, int level);  // to reach it: {showRate, consume}

  static std::string FormatLevStr(int level, bool plus = true);  // +5, +1U, +12UU
  std::string GetStageDescByLevel(int slot) const;  // next level with a bonus for the piece; "": none

  Own<UpgradeLine> ups;

 private:
  void RegisterAllProtocols() override;
  Upgrade GetNext(int slot) const;

  List<int> levelList_;
  Browsed<List<int>> otherLevelList_;
};
