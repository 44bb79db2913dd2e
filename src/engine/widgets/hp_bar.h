// A bar that shows the part that was just lost pale for a moment, and then lets it shrink.
#pragma once
#include "engine/widgets/bars.h"

class XHpBar : public XLoadingBar {
 public:
  static Ref<XHpBar> create(const std::string& bar, const std::string& ground, Size size);
  void setPercent(float percent) override;
  void forgetLoss() { before_ = 0; }  // the percentage was of somebody else before

 protected:
  void DrawBelow(Canvas& canvas) override;

 private:
  float before_ = -1;  // percentage before the loss; 0: no loss to show; -1: not set yet
  double fell_at_ = 0;
  Ref<Picture> pale_;
};
