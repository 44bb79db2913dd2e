// Recharging on several days after a merge of servers. Tabs 1 and 2 are the base grades, of which there are two versions; the
// others are the further grades, which open with the number of merges.
#pragma once
#include "feature.h"
#include "game/charge/commands.h"
#include "game/charge/types.h"
#include "ui/reward/recharge_days.h"

class CombineSuccessionCC : public BaseProtocol {
  SINGLETON(CombineSuccessionCC)
  void Init() override;
  void SendReceive(int tab, int day);

  static constexpr int kBase = kFirstMergedGrades;
  Value GetTypeCfg(int tab) const;
  RechargeDays::Counted GetTypeInfo(int tab) const;
  Value GetExtraAward(int tab, int day) const;  // from some merge on

 private:
  void RegisterAllProtocols() override;
  using Grades = List<RechargeDays::Counted>;
  Value GetOriCfg() const;
  bool IsOpen(int tab) const;  // while any award of its kind is left
  static Grades Count(const CombineDaysCmd::Grades& grades);
  static RechargeDays::Counted Count(const CombineDaysCmd::Days& told);

  Grades stateData_, stateData2_, stateData198_;
  int secondOpen_ = 0, second198Open_ = 0;
  Own<RechargeDays> days_;
};
