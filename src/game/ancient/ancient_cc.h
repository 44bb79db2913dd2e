// The worn pieces of the equipment of gods, by AncientSlot. Its EquipLines decide which items fit, and which are better.
#pragma once
#include "feature.h"
#include "game/ancient/ancient_parts.h"
#include "game/ancient/commands.h"
#include "ui/equip/equip_line.h"

class AncientCC : public BaseProtocol, public AncientParts {
  SINGLETON(AncientCC)
  void Init() override;

  ItemPtr GetSlotData(int slot) const;    // null: empty
  int GetCountByLevel(int grade) const;   // worn pieces, from the weapon to the shoes
  static bool CanShow(int slot);          // some open with the days and merges of the server
  static bool IsOpen(const Value& part);  // the same for a part that can be made

  static std::string GetBigImage(int slot);
  static int FindFor(const Value& items, int slot);

  std::vector<int> GetSlotsFor(int item_type) const;  // the worse hand first
  void SendDressReq(int slot, const Series& item) { SendProto(AncientCmd::kWear, slot, item); }
  void SendOffReq(int slot) { SendProto(AncientCmd::kTakeOff, slot); }
  void SendMix(int mix, int place, int row) { SendProto(AncientCmd::kMix, mix, place, row); }
  void SendExchange(int item_id) { SendProto(AncientCmd::kExchange, item_id); }

 private:
  void RegisterAllProtocols() override;
  void Put(const RefinedPiece& piece);
  void OnChange();
  std::map<int, ItemPtr> equip_list_;
  bool is_new_ = false;  // the role has just come to this server
  Own<EquipLine> line_, seals_;
  Own<EquipLine> seen_line_, seen_seals_;  // of another player
};
