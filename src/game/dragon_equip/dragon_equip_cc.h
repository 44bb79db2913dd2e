// Rebirth: what was forged anew by slaying dragons can be reborn, as often as its slot has slain. Each time asks for a material,
// which superfluous drawings are melted into. Slots count from 0, as messages do.
#pragma once
#include "feature.h"
#include "game/dragon_equip/commands.h"
#include "ui/equip/slot_line.h"

class DragonEquipCC : public BaseProtocol {
  SINGLETON(DragonEquipCC)
  void Init() override;

  void SendMix(int slot, int level) { SendProto(DragonEquipCmd::kRaise, slot, level); }
  int GetFlag(int slot) const { return line->GetWornLevel(slot); }
  static std::string GetPrefix(int level);  // of the names of pieces

  Own<SlotLine> line;

 private:
  void RegisterAllProtocols() override;
  void AskSlain(Upgrade& up) const;
};
