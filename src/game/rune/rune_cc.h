// Runes: eight slots with one each, which rise by stages for materials. Three, five and all eight of a stage make combos stronger. Spare
// runes are melted into materials.
#pragma once
#include "feature.h"
#include "game/rune/commands.h"
#include "ui/equip/equip_line.h"
#include "ui/equip/upgrade_line.h"

class RuneCC : public BaseProtocol {
  SINGLETON(RuneCC)
  static constexpr int MaxCount = RuneCmd::kSlots, SuitCount[] = {3, 5, MaxCount};
  void Init() override;

  void SendDress(const Series& item, int slot) { SendProto(RuneCmd::kWear, item, slot); }
  void SendOff(int slot) { SendProto(RuneCmd::kTakeOff, slot); }
  void SendUpgrade(int slot) { SendProto(RuneCmd::kRaise, slot); }
  void SendResolve(const std::vector<Series>& items) { SendProto(RuneCmd::kMelt, items); }

  // --- worn runes ---
  ItemPtr GetVo(int slot) const;  // null: the slot is empty
  int GetSuitLv() const;          // the stage that all eight have reached
  int GetReachCount(int stage) const;

  // --- tables ---
  static std::vector<Value> GetSuitCfg(int stage);  // for three, five and eight runes; empty above the top
  std::string GetSuitTitle(int stage) const;
  std::string GetSuitDesc(int stage) const;             // a line for each
  static Value GetEquipNextCfg(int slot, int item_id);  // nil at the top
  static Value GetMixCfg(int slot, int item_id);        // the same in the mix window
  static bool CheckCond(const Value& need);

  Own<EquipLine> line;
  Own<UpgradeLine> ups, mixes;

 private:
  void RegisterAllProtocols() override;
  Upgrade GetUpgrade(int slot) const;
  Upgrade GetMix(int slot) const;
  void OnResult(int slot, int item_id);
  void OnChange();

  std::map<int, ItemPtr> list_;
};
