// Blessed equipment: five pieces, of which none is better than another. All of them together give attributes and a skill.
#pragma once
#include "feature.h"
#include "ui/equip/equip_line.h"

class PrayEquipCC : public BaseProtocol {
  SINGLETON(PrayEquipCC)
  static constexpr int EquipCount = 5;
  void Init() override;

  void SendDress(const Series& item) { SendProto(8, item); }
  void SendOff(int slot) { SendProto(9, Char(slot)); }

  ItemPtr GetVo(int slot) const { return list[size_t(slot)]; }  // none: the slot is empty
  Suit GetSuit() const;
  Value GetTotalAttr() const;

 private:
  void RegisterAllProtocols() override;
  void ReadSlot(MsgReader& in);

  std::array<ItemPtr, EquipCount + 1> list;
  Own<EquipLine> line;
};
