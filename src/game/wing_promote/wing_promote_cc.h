// Breaks and promotes: two kinds of pills that give wings permanent attributes. Each level of the wings allows a break, and each break
// allows some promotes. Every ten uses add a percentage.
#pragma once
#include "feature.h"
#include "game/wing/types.h"
#include "game/wing_promote/commands.h"
#include "ui/equip/upgrade_line.h"

class WingPromoteCC : public BaseProtocol {
  SINGLETON(WingPromoteCC)
  enum Type { Break = WingUses::Break, Promote = WingUses::Promote, kTypes = Promote };
  void Init() override;

  void SendUse(int type) { SendProto(WingPromoteCmd::kUse, type); }

  int GetTimes(int type) const { return times_[type]; }
  int GetCurrBreakTimes() const { return times_[Break]; }
  int GetLimit(int type) const;     // uses that are allowed now
  static double GetRate(int type);  // percent that ten uses add
  static int GetBonus(int type, int done);
  static Value GetAttrs(int type, int done);  // of so many uses together
  Value GetNextBreakAttr() const;             // what the next break adds

 private:
  void RegisterAllProtocols() override;
  void OnChange();
  Upgrade GetUpgrade(int type) const;

  List<int> times_;  // done, by type
  Own<UpgradeLine> ups_[kTypes + 1];
};
