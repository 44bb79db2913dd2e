// Totems: eight places, four for fierce beasts and four for gods. Totems of the first grade are the material to upgrade them. Four of a
// kind are a suit, with the grade of the lowest.
#pragma once
#include "feature.h"
#include "game/totem/commands.h"
#include "ui/equip/browsed.h"
#include "ui/equip/equip_line.h"
#include "ui/equip/upgrade_line.h"

class TotemCC : public BaseProtocol {
  SINGLETON(TotemCC)
  static constexpr int PosCount = TotemCmd::kPlaces;
  enum Type { Fierce = 1, God };  // each has four places
  void Init() override;

  void SendDress(const Series& item, int pos) { SendProto(TotemCmd::kWear, pos, item); }
  void SendUpOrExchange(int pos, int recipe) { SendProto(TotemCmd::kRaise, pos, recipe); }
  void BrowsePlayer(int64_t role_id, int server_id) {
    SendProto(TotemCmd::kBrowse, otherList_.Ask(role_id, server_id));
  }

  int GetListData(int pos, bool other) const;  // the item; 0: the place is empty
  int GetLevelByPos(int pos, bool other) const;

  static Value GetResolveCfg(const ItemCfg& cfg);  // yield of melting; nil for the first grade
  static Value GetSupremeAttrCfg(const ItemCfgPtr& cfg, int job = 0);
  static Value GetEquipAttrCfg1(const ItemCfgPtr& cfg, int job = 0);  // the other attributes

 private:
  void RegisterAllProtocols() override;
  using Places = List<ItemPtr>;
  static Places ToPieces(const List<int>& items);
  void OnChange();
  EquipLine::Config DescribeLine(const Places& places) const;
  std::vector<Upgrade> GetNext(int pos) const;

  Places list_;
  Browsed<Places> otherList_;
  Own<EquipLine> line_, seen_;
  Own<UpgradeLine> ups_;
};
