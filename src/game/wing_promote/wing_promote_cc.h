// Breaks and promotes: two pills that make wings better for good, each so many times. Wings break once a level, and each break
// allows more promotes. Every ten uses add some percent.
#pragma once
#include "feature.h"
#include "game/wing_promote/commands.h"
#include "ui/equip/upgrade_line.h"

class WingPromoteCC : public BaseProtocol {
  SINGLETON(WingPromoteCC)
  enum Type { Break = 1, Promote, kTypes = Promote };
  void Init() override;

  void SendUse(int type) { SendProto(WingPromoteCmd::kUse, type); }

  int GetTimes(int type) const { return times_[type]; }
  int GetCurrBreakTimes() const { return times_[Break]; }
  int GetLimit(int type) const;                // that the wings allow now
  static int GetConsumeId(int type);           // the pill
  static Value GetConsume(int type, int use);  // of that use, from 1; nothing: there is none
  static double GetRate(int type);             // percent that ten uses add
  int GetBonus(int type, int done) const { return int(done / 10 * GetRate(type)); }
  static Value GetAttrs(int type, int done);  // that so many give

 private:
  void RegisterAllProtocols() override;
  void OnChange();
  Upgrade GetUpgrade(int type) const;

  List<int> times_;  // done, by type
  Own<UpgradeLine> ups_[kTypes + 1];
};
