// Heart demons: six of them. Each has to be woken, has a level that its own material raises, and wears ten pieces once the demons
// before it wear all of theirs. Essence makes a worn piece stronger. The equipment line counts the places of all demons, 100 for
// each: 203 is the third one of the second demon.
#pragma once
#include "feature.h"
#include "game/xin_mo/commands.h"
#include "game/xin_mo/types.h"
#include "ui/equip/browsed.h"
#include "ui/equip/equip_line.h"
#include "ui/equip/upgrade_line.h"

class XinMoCC : public BaseProtocol {
  SINGLETON(XinMoCC)
  static constexpr int SlotCount = kDemons, EquipCount = XinMoCmd::kPlaces;
  void Init() override;

  void SendDress(int slot, const Series& item) { SendProto(XinMoCmd::kWear, slot, item); }
  void SendUp(int slot, bool diamonds) { SendProto(XinMoCmd::kRaise, slot, diamonds); }
  void SendJingHua(int slot, int pos, const Series& stone) { SendProto(XinMoCmd::kRefine, slot, pos, stone); }
  void SendActive(int slot) { SendProto(XinMoCmd::kWake, slot); }
  void BrowsePlayer(int64_t role_id, int server_id) {
    SendProto(XinMoCmd::kBrowse, others_.Ask(role_id, server_id));
  }

  // --- tables ---
  static int PlaceOf(int slot, int pos) { return slot * 100 + pos; }
  static int GetSlotByItemType(int item_type);
  static int GetItemModel(int slot, int pos) { return PlaceOf(slot, pos); }
  static std::string GetName(int slot) { return Language("XinMo")["Name"][slot].Str(); }
  static Value GetStoneCfg(int item_id);                       // nil: not a stone
  static Value GetJingHuaAttr(const ItemPtr& piece, int job);  // what its essence adds
  static int GetCap(const ItemPtr& piece) { return ItemData::GetItemConfig(piece->item_id)->fusionid; }

  // --- the demons ---
  struct Demon {
    bool is_active = false;
    int lv = 0;
    std::array<ItemPtr, EquipCount + 1> equips;  // by position, from 1; fuseLv: stones that it has had
  };
  const Demon& GetVo(int slot) const { return list_[size_t(slot)]; }
  const Demon& GetOther(int slot) const { return others_[size_t(slot)]; }  // of the browsed player
  int GetFirstActive() const;                                              // 0: none
  int GetTotalLv() const;
  int GetEquipIndex() const;       // number of demons that may wear pieces
  static int GetCountByCombine();  // number of demons that can be woken, by the days since the last merge
  bool IsDue(int slot) const;      // its cell asks to wake it
  // Woken demons stay when the days begin anew with another merge.
  bool IsShown(int slot) const { return slot <= GetCountByCombine() || GetVo(slot).is_active; }
  std::vector<ItemPtr> GetAllStone(int slot) const;  // essence for its pieces, in the bag
  bool CanJingHua(int slot) const;
  bool CanJingHua(int slot, int pos) const;
  Value GetTotalAttr() const;

 private:
  void RegisterAllProtocols() override;
  using Demons = std::array<Demon, SlotCount + 1>;
  std::vector<Upgrade> GetUpgrade(int slot) const;
  static Demon MakeDemon(bool is_awake, const XinMoCmd::Seen& told);
  void OnDress(int slot, const XinMoCmd::Piece& told);
  void OnUp(int slot, int level);
  void OnJingHua(int slot, int pos, int stones, int rate);
  void OnInfo(const List<XinMoCmd::Demon>& all);
  void OnActive(int slot);
  void OnOther(int64_t role_id, const List<XinMoCmd::Seen>& all);
  void OnChange();

  Demons list_;
  Browsed<Demons> others_;
  Own<EquipLine> line_, seen_;
  Own<UpgradeLine> ups_;
};
