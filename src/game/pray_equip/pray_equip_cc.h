// Blessed equipment: five pieces of one grade. The complete set gives attributes and a skill.
#pragma once
#include "feature.h"
#include "game/pray_equip/commands.h"
#include "ui/equip/equip_line.h"

class PrayEquipCC : public BaseProtocol {
  SINGLETON(PrayEquipCC)
  static constexpr int EquipCount = PrayEquipCmd::kPlaces;
  void Init() override;

  void SendDress(const Series& item) { SendProto(PrayEquipCmd::kWear, item); }
  void SendOff(int slot) { SendProto(PrayEquipCmd::kTakeOff, slot); }

  ItemPtr GetVo(int slot) const { return list_[slot]; }  // null: the slot is empty
  Suit GetSuit() const;
  Value GetTotalAttr() const;

 private:
  void RegisterAllProtocols() override;
  void Put(int slot, int64_t item_id);

  List<ItemPtr> list_;
  Own<EquipLine> line_;
};
