// Footprints, which the role leaves as it runs. They are raised by stars, some of which add an attribute.
#pragma once
#include "feature.h"
#include "game/dress/commands.h"
#include "ui/equip/upgrade_line.h"

class DressFootprintCC : public BaseProtocol {
  SINGLETON(DressFootprintCC)
  void Init() override;

  void SendLevelup(int index) { SendProto(FootprintCmd::kRaise, kKind, index); }
  void SendWear(int index, bool wear) { SendProto(FootprintCmd::kWear, kKind, index, wear); }
  void SendQuery() { SendProto(FootprintCmd::kAsk, kKind); }

  static int GetItem(int index) { return int(Cfg("FootprintCfg")["itemList"][index].Int()); }
  int GetLevel(int index) const { return levels_[index]; }  // 0: not activated; 1: no stars
  bool IsWear(int index) const { return worn_ == index; }
  // Five stars in a row, which then begin anew in another colour.
  static int GetShowStar(int level) { return level > 1 ? (level - 2) % 5 + 1 : 0; }

 private:
  static constexpr int kKind = 1;
  void RegisterAllProtocols() override;
  Upgrade GetUpgrade(int index) const;

  List<int> levels_;
  int worn_ = 0;
  Own<UpgradeLine> ups_;
};
