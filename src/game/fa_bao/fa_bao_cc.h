// Magic treasures: six of them, each with a level that materials raise, and six places for equipment. Pieces of one stage in all
// places give attributes, from stage 5 on a skill.
#pragma once
#include "feature.h"
#include "game/fa_bao/commands.h"
#include "ui/equip/equip_line.h"
#include "ui/equip/upgrade_line.h"

class FaBaoCC : public BaseProtocol {
  SINGLETON(FaBaoCC)
  static constexpr int kTypes = FaBaoCmd::kTypes, PosCount = FaBaoCmd::kPlaces,
                       SkillMinLevel = FaBaoCmd::kSkillFrom;
  void Init() override;

  void SendLevelup(int type, bool diamonds) { SendProto(FaBaoCmd::kLevelUp, type, diamonds); }
  void SendWearEquip(int type, int pos, const Series& item) { SendProto(FaBaoCmd::kWear, type, pos, item); }

  static Value GetCfgByType(int type);
  static int GetTypeByItemType(int item_type);  // 0: of no treasure
  static int GetShowSkilllevel(int stage) { return std::max(stage - SkillMinLevel + 1, 0); }

  int GetLevel(int type) const { return treasures_[type].level; }
  int GetTotalLevel() const;
  ItemPtr GetFabaoEquip(int type, int pos) const;  // null: the place is empty
  Suit GetSuit(int type) const;
  int GetSuitStage(int type) const;  // of the row that counts; 0: none

 private:
  void RegisterAllProtocols() override;
  struct Treasure {
    int level = 0;
    List<int> equips;  // items, by place
  };
  Treasure* Find(int type) { return type >= 1 && type <= kTypes ? &treasures_[type] : nullptr; }
  Upgrade GetUpgrade(int type) const;
  void OnAll(const List<FaBaoCmd::Treasure>& all);
  void OnChange(int type);

  Treasure treasures_[kTypes + 1];
  Own<EquipLine> lines_[kTypes + 1];
  Own<UpgradeLine> ups_[kTypes + 1];
};
