// The role's main attributes, on any page: combat power at phPower, with btnBatter for ways to raise it; life, magic and inner force on
// bar1 to bar3 with labValue1 to labValue3; attack and defences on labValue4 to labValue6, with their names on labAttr4 to labAttr6.
#pragma once
#include "ui/widget/fight_power_view.h"

class MainAttrs : public Feature {
 public:
  explicit MainAttrs(Panel* page) : page_(page) {}
  void Sparkle() { power_->Sparkle(); }
  void Init() override;
  int Flush();  // returns the number of the last row

 private:
  Panel* page_;
  Own<FightPowerView> power_;
};
