// The god furnace: four slots, which rise star by star, ten a stage. Gold raises the first one, and points of its own each of the
// others.
#pragma once
#include "feature.h"
#include "game/god_furnace/commands.h"
#include "ui/equip/upgrade_line.h"

class GodFurnaceCC : public BaseProtocol {
  SINGLETON(GodFurnaceCC)
  enum Slot { Hallow = 1, Sword, Book, Blood, Max = GodFurnaceCmd::kSlots };
  void Init() override;

  void SendUpgrade(int slot) { SendProto(GodFurnaceCmd::kRaise, slot - 1, 0); }

  int GetSlotData(int slot) const { return slotData_[slot]; }  // its level
  int GetStageBySlot(int slot) const { return GlobalFunc::GetStageStar(GetSlotData(slot)).stage; }
  int64_t GetMyCount(int award_type) const;  // points
  static Value GetCfg(
      int slot);  // {needLev, model of each stage, job = {{lvcfg = {{name, needLev, attr, consume}}}}}

 private:
  void RegisterAllProtocols() override;
  void OnInfo(const List<GodFurnaceCmd::Slot>& all);
  void OnUpdate(int slot, int level);
  void OnConsume(int slot, int64_t points);
  void CheckConds();  // conditions on the stages of the first slots
  Upgrade GetUpgrade(int slot) const;

  List<int> slotData_;
  std::map<int, int64_t> consume_;  // points by award type
  Own<UpgradeLine> ups_[Max + 1];
};
