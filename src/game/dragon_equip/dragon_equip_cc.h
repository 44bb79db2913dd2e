// Rebirth (涅槃): levels for slots that have slain enough dragons. Each level costs a material, which comes from melted drawings.
// Slots count from 0, as in messages.
#pragma once
#include "feature.h"
#include "game/dragon_equip/commands.h"
#include "ui/equip/slot_line.h"

class DragonEquipCC : public BaseProtocol {
  SINGLETON(DragonEquipCC)
  void Init() override;

  void SendMix(int slot, int level) { SendProto(DragonEquipCmd::kRaise, slot, level); }
  int GetFlag(int slot) const { return line->GetWornLevel(slot); }
  static std::string GetPrefix(int level);  // before item names

  Own<SlotLine> line;

 private:
  void RegisterAllProtocols() override;
  void AskSlain(Upgrade& up) const;
};
