// God grains: three layers of six places. A grain has a level, which materials raise, and up to three further attributes with
// stars; the stars of a layer open the next one. Its equipment line counts the places of all layers, from 1 to 18.
//
// Grains are made of materials, or hunted (hunt/), and their stars lead through the palace (palace/).
#pragma once
#include "feature.h"
#include "game/god_grain/commands.h"
#include "ui/equip/equip_line.h"
#include "ui/equip/upgrade_line.h"

class GodGrainCC : public BaseProtocol {
  SINGLETON(GodGrainCC)
  using Star = ItemDataWrapper::Star;
  static constexpr int kLayers = GodGrainCmd::kLayers, SlotCount = GodGrainCmd::kPlaces;
  void Init() override;

  void SendDress(int layer, const Series& item) { SendProto(GodGrainCmd::kWear, layer, item); }
  void SendUp(int layer, int pos) { SendProto(GodGrainCmd::kRaise, layer, pos); }
  void SendExchange(int slot, const Star& mine, const ItemPtr& donor, const Star& star);
  void SendMix(int layer, int count, bool lucky) { SendProto(GodGrainCmd::kMix, layer, count, lucky); }

  // --- places ---
  static int GetSlot(int layer, int pos) { return (layer - 1) * SlotCount + pos; }
  static int GetLayer(int slot) { return (slot - 1) / SlotCount + 1; }
  static int GetPos(int slot) { return (slot - 1) % SlotCount + 1; }
  static int GetLayerByType(int item_type) { return item_type - ItemKinds::itGodGrain1 + 1; }
  static std::string GetLayerName(int layer) { return Language("GodGrain")["LayerName"][layer].Str(); }

  // --- worn pieces ---
  Suit GetSuit(int layer) const;
  ItemPtr GetVo(int slot) const { return worn_[slot]; }  // null: the place is empty
  int GetLayerStar(int layer) const;
  int GetTotalStar() const;
  std::string GetLack(int layer) const;  // why the layer is closed; "": it is open
  EquipLine& GetLine() const { return *line_; }

  // --- any grain ---
  static ItemPtr MakeGrain(int item_id, const List<AttrRow>& stars);
  static int GetAttrMaxStar(const ItemPtr& grain);
  static int GetAttrTotalStar(const ItemPtr& grain);
  static bool ItemCompare(const ItemPtr& a, const ItemPtr& b);  // a comes first: grade, layer, place, stars
  static Value GetLvCfg(int layer, int pos, int level);         // {props, consume, recycleReward}
  static Value GetRecycleAward(const ItemPtr& grain);  // for its level, in addition to that for melting

  // --- further attributes ---
  static Value GetExtraAttr(int layer, const Star& star);        // {type, value}
  static std::string GetExtraText(int layer, const Star& star);  // "暴击 +24（3星）"
  static std::string GetExtraLines(const ItemPtr& grain);        // all of them, with colours
  static Color3B GetColorC3b(int star) { return ITEM_COLOR[(star + 2) / 3]; }
  static bool CompareTwo(const ItemPtr& donor, const ItemPtr& worn);  // the donor has a better attribute
  static Value GetExchangeCfg(const ItemPtr& worn);                   // the price; nil: none for its grade

  bool use_luck = false;  // with the next grains that are made

 private:
  void RegisterAllProtocols() override;
  void OnChange();
  void Put(int layer, const GodGrainCmd::Grain& told);
  static Value GetAttrs(const ItemPtr& grain, int level);
  Upgrade GetUpgrade(int slot) const;
  Upgrade GetMix(int layer) const;
  void MakeGrains(const Upgrade& up);

  List<ItemPtr> worn_;
  Own<EquipLine> line_;
  Own<UpgradeLine> ups_, mixes_;
};
