// The combat power in windows: label, number and frame. `x` and `y` are the middle of the frame.
#pragma once
#include "ui/widget/number_bar.h"

class FightPowerView : public Object {
 public:
  FightPowerView(float x, float y, const Node& parent, int z, bool frame = false);
  void Delete() override;
  XLayout* GetView() const { return view_; }
  void SetScale(float scale) { view_->setScale(scale); }
  void SetNumber(const Value& power) { number_bar_->SetNumber(power); }
  void Sparkle();

 private:
  Ref<XLayout> view_ = XLayout::create();
  Own<NumberBar> number_bar_ = New<NumberBar>();
};
