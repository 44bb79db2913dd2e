// Incarnations of the battle pet: layers of eight beasts. The player raises a layer, and the server chooses the beast that gains a level.
#pragma once
#include "feature.h"
#include "game/beast/commands.h"
#include "game/beast/levels.h"
#include "ui/equip/upgrade_line.h"

class BeastCC : public BaseProtocol {
  SINGLETON(BeastCC)
  void Init() override;
  void SendLevelup(int layer) { SendProto(BeastCmd::kRaise, layer); }

  const BeastLayer& GetLayerInfo(int layer) const { return layers_[layer]; }
  int GetCurLayer() const;      // the first that can still grow, else the last one
  int GetMaxShowLayer() const;  // the last that is open
  bool CanLevelUpByLayer(int layer) const { return ups_->CanDo(layer); }
  struct Attrs {
    Value pet, role;
  };
  Attrs GetTotalAttr(int layer) const;                        // also those that are still 0
  Attrs GetAttrByPos(int layer, int place, bool next) const;  // at least those of level 1
  Value GetBaseProp() const;                                  // of all layers, for the battle pet

 private:
  void RegisterAllProtocols() override;
  int Take(const BeastCmd::Layer& news);  // returns the place that has changed; 0: none
  Upgrade GetUpgrade(int layer) const;

  List<BeastLayer> layers_;
  Own<UpgradeLine> ups_;
};
