// Heavenly demons: a ladder of layers, in each of which five orbs rise to level 10 step by step, and six pieces of equipment that
// get stars. Pieces of one grade in all slots give more.
#pragma once
#include "feature.h"
#include "game/tian_mo/commands.h"
#include "ui/equip/equip_line.h"
#include "ui/equip/upgrade_line.h"

class TianMoCC : public BaseProtocol {
  SINGLETON(TianMoCC)
  static constexpr int SlotCount = TianMoCmd::kOrbs, EquipCount = TianMoCmd::kPlaces, kTop = TianMoCmd::kTop;
  void Init() override;

  void SendDress(int slot, const Series& item) { SendProto(TianMoCmd::kWear, slot, item); }
  void SendEquipUp(int slot) { SendProto(TianMoCmd::kAddStar, slot); }
  void SendUp() { SendProto(TianMoCmd::kClimb); }

  int GetLayer() const { return layer_; }
  int GetLevel(int slot) const { return levels_[slot]; }
  ItemPtr GetEquipVo(int slot) const { return pieces_[slot]; }
  Value GetTotalAttr() const;
  // An orb's attributes, now and at the next level: {name, attrs, next}.
  Value GetTip(int slot) const;

  static Value GetLvAttr(int layer, int level, int slot);
  static std::string GetLayerName(int layer) { return Cfg("TianMoSystemConfig")["layerName"][layer].Str(); }
  static Value GetStarCfg(const ItemCfg& cfg, int star) {  // {AttrInc, consume}
    return Cfg("TianMoSystemConfig")["equipUpStar"][cfg.suitId][cfg.stype][star];
  }
  static int GetItemModel(int stage, int slot) {
    return int(Cfg("TianMoSystemConfig")["model"][slot][stage].Int());
  }

 private:
  void RegisterAllProtocols() override;
  static Value GetPieceAttrs(const ItemPtr& piece);
  Upgrade GetUpgrade() const;
  std::vector<Upgrade> GetEquipUp(int slot) const;
  void Take(const TianMoCmd::Piece& told);
  void OnInfo(int now, const List<int>& orbs);
  void OnChange();

  int layer_ = 0;         // 0: the server hasn't told yet
  List<int> levels_;      // of the orbs
  List<ItemPtr> pieces_;  // fuseLv: their stars
  Own<EquipLine> line_;
  Own<UpgradeLine> ups_, stars_;
};
