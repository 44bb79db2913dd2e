// Destiny: four beasts, each with a level that materials raise, and two lines of six pieces, which fit once the beast has reached
// their stage. The equipment line of a beast counts the places of both: 1 to 6 are the normal ones, 7 to 12 those of gods.
#pragma once
#include "feature.h"
#include "game/destiny/commands.h"
#include "game/destiny/types.h"
#include "ui/equip/browsed.h"
#include "ui/equip/equip_line.h"
#include "ui/equip/upgrade_line.h"

class DestinyCC : public BaseProtocol {
  SINGLETON(DestinyCC)
  enum Slot { Dragon = 1, Tiger, Bird, Turtle, Max = Destiny::kBeasts };  // the beasts
  static constexpr int kLines = 2, kPlaces = 6, MaxStar = 10;
  void Init() override;

  void SendUpgrade(int slot, bool diamonds) { SendProto(DestinyCmd::kRaise, slot, diamonds); }
  void SendDress(int slot, int line, const Series& item) { SendProto(DestinyCmd::kWear, slot, line, item); }
  void SendOff(int slot, int line, int pos) { SendProto(DestinyCmd::kTakeOff, slot, line, pos); }
  void SendCompound(int slot, int line, int pos, int stage) {
    SendProto(DestinyCmd::kMix, slot, line, pos, stage);
  }
  void BrowsePlayer(int64_t role_id, int server_id) {
    SendProto(DestinyCmd::kBrowse, otherData_.Ask(role_id, server_id));
  }

  static Value GetSlotCfg(int slot);
  static Value GetCompoundCfg(int slot, int line);  // {allName, allPos}
  static Value GetEquipRandomAttr(int slot, int attr_id);
  static const char* GetKey(int slot);  // of its records
  static std::string GetName(int slot) { return Language("Destiny")["nameList"][slot].Str(); }

  struct SlotData {
    int lv = 0;
    std::array<ItemPtr, kLines * kPlaces + 1> equip;  // by place, from 1
  };
  const SlotData& GetSlotData(int slot) const { return slotData_[size_t(slot)]; }
  const SlotData& GetOtherDestiny(int slot) const { return otherData_[size_t(slot)]; }
  int CountPieces(int slot, int stage, int line) const;  // of at least that stage
  int GetCountByLevel(int slot, int grade) const { return CountPieces(slot, grade, 2); }  // those of gods
  int GetSlotLv(int slot) const { return slotData_[size_t(slot)].lv; }
  // Percent by which the beast raises usual equipment with its mark; 0: unknown mark.
  int GetSlotAddRate(int slot) const {
    return slot <= Max ? int(GetSlotCfg(slot)["allLev"][GetSlotLv(slot)]["addRate"].Int()) : 0;
  }
  static int GetStage(int level) { return GlobalFunc::GetStageStar(level, true).stage; }

 private:
  void RegisterAllProtocols() override;
  using Slots = std::array<SlotData, Max + 1>;
  void OnInfo(const List<DestinyCmd::Beast>& all);
  void OnUpgrade(const DestinyCmd::Raised& raised);
  void OnDress(int slot, int line, int pos, int item_id, int bind);
  void OnCompound(bool has_worked);
  void OnBrowse(int64_t role_id, const List<DestinyCmd::Beast>& all);
  static SlotData MakeSlot(const DestinyCmd::Beast& told);
  void MakeBeast(int slot);
  void OnChange(int slot);
  Upgrade GetUpgrade(int slot) const;
  std::vector<Upgrade> GetCompound(int slot, int line, int pos) const;
  static Suit GetSuit(const SlotData& data, int slot, int line);

  Slots slotData_;
  Browsed<Slots> otherData_;
  struct Beast {
    Own<EquipLine> equip, seen;
    Own<UpgradeLine> ups, compounds[kLines + 1];
  };
  std::array<Beast, Max + 1> beasts_;
};
