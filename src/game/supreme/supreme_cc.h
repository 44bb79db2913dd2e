// Supreme equipment: ten pieces beside the usual ones, upgraded in their slots. The first piece of each kind costs shards.
#pragma once
#include "feature.h"
#include "game/supreme/commands.h"
#include "ui/equip/browsed.h"
#include "ui/equip/equip_line.h"
#include "ui/equip/upgrade_line.h"

class SupremeCC : public BaseProtocol {
  SINGLETON(SupremeCC)
  static constexpr int kSlots = SupremeCmd::kSlots;
  void Init() override;

  void SendExchange(int item_id) { SendProto(SupremeCmd::kExchange, item_id); }
  void SendMix(int slot, int row) { SendProto(SupremeCmd::kMix, slot, row); }
  void SendDressReq(int slot, const Series& item);
  void SendOffReq(int slot);
  void BrowsePlayer(int64_t role_id, int server_id) {
    SendProto(SupremeCmd::kBrowse, other_list_.Ask(role_id, server_id));
  }

  ItemPtr GetSlotData(int slot) const { return equip_list_[slot]; }  // null: empty
  static std::vector<int> GetSlotBySuitId(int kind);
  static int GetIconAnim(const ItemCfgPtr& cfg);  // the number of its animation

 private:
  void RegisterAllProtocols() override;
  void Put(const RefinedPiece& piece);
  void OnChange();
  std::vector<Upgrade> GetNext(int slot) const;
  static std::vector<Suit> MakeSuits(const List<ItemPtr>& pieces);

  List<ItemPtr> equip_list_;
  Browsed<List<ItemPtr>> other_list_;
  bool is_new_ = false;  // the next list replaces all pieces
  Own<EquipLine> line_, seen_;
  Own<UpgradeLine> mix_, offers_;
};
