// The equipment of gods: what the role wears of it, in slots numbered as its messages do. What fits and what is better follows
// from the lines.
#pragma once
#include "feature.h"
#include "ui/equip/equip_line.h"

class AncientCC : public BaseProtocol {
  SINGLETON(AncientCC)
  // clang-format off
  enum AncientSlot {
    Weapon, Dress, Helmet, Necklace, BraceletLeft, BraceletRight, RingLeft, RingRight, Girdle, Shoes, medal,
    seal1, seal6 = 16, huangGuan, jinZan, chop, drum, cloak, tuLongWeapon, tuLongShoes = 31, hat, shield, dragonHeart,
    dragonSoul, kSlots
  };
  // clang-format on
  void Init() override;

  ItemPtr GetSlotData(int slot) const;  // none: it is empty
  static bool CanShow(int slot);        // some open with the days and mergers of the server

  void SendDressReq(int slot, const Series& item) { SendProto(5, UChar(slot), item); }
  void SendOffReq(int slot) { SendProto(6, UChar(slot)); }

 private:
  void RegisterAllProtocols() override;
  void ReadSlot(MsgReader& in);
  void OnChange();
  std::vector<int> GetSlotsFor(int item_type) const;

  std::map<int, ItemPtr> equip_list;
  Own<EquipLine> line, seals;
  Own<EquipLine> seen_line, seen_seals;  // of another player
};
