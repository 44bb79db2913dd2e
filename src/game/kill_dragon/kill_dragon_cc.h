// Slaying dragons (屠龙): pieces of the ten usual slots are forged anew with drawings. Each slot has a level, which shows on the piece in it.
// Slots count from 0, as in messages.
#pragma once
#include "feature.h"
#include "game/kill_dragon/commands.h"
#include "ui/equip/slot_line.h"

class KillDragonCC : public BaseProtocol {
  SINGLETON(KillDragonCC)
  void Init() override;

  void SendMix(int slot, int level) { SendProto(KillDragonCmd::kRaise, slot, level); }

  int GetFlag(int slot) const { return line->GetWornLevel(slot); }
  int GetMinLevelCount(int level) const;  // slots that have reached it
  static int GetDragonIcon(int item_id, int level);

  Own<SlotLine> line;

 protected:
  void RegisterAllProtocols() override;
};
