// Talents: six slots, which points raise. Each makes the role stronger against one profession, or harder to hurt for it.
#pragma once
#include "feature.h"
#include "game/gods/commands.h"
#include "ui/equip/upgrade_line.h"

class TalentCC : public BaseProtocol {
  SINGLETON(TalentCC)
  static constexpr int kSlots = TalentCmd::kTalents;
  void Init() override;

  void SendUpgrade(int slot) { SendProto(TalentCmd::kRaise, slot); }
  void SendReset() { SendProto(TalentCmd::kReset); }
  void SendGetEx() { SendProto(TalentCmd::kAsk); }

  int GetPoints() const { return talentPoint_; }
  int GetSlotData(int slot) const { return slotData_[slot]; }  // its level
  bool GetActivated() const;                                   // any

  Own<UpgradeLine> ups;

 private:
  void RegisterAllProtocols() override;
  Upgrade GetUpgrade(int slot) const;

  int talentPoint_ = 0;
  List<int> slotData_;
};
