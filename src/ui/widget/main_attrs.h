// What comes first of all that can be said of the role, on any page: its combat power at phPower, with btnBatter to get more of it;
// life, magic and inner force on bar1 to bar3 with labValue1 to labValue3; and the range of its attack and its defences, which are
// named by labAttr4 to labAttr6.
#pragma once
#include "ui/widget/fight_power_view.h"

class MainAttrs : public Feature {
 public:
  explicit MainAttrs(Panel* page) : page_(page) {}
  void Sparkle() { power_->Sparkle(); }
  void Init() override;
  int Flush();  // the number of the last row

 private:
  Panel* page_;
  Own<FightPowerView> power_;
};
