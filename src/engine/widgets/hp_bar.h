// A bar on which what was just lost stays pale for a moment, and then runs after the rest.
#pragma once
#include "engine/widgets/bars.h"

class XHpBar : public XLoadingBar {
 public:
  static Ref<XHpBar> create(const std::string& bar, const std::string& ground, Size size);
  void setPercent(float percent) override;

 protected:
  void DrawBelow(Canvas& canvas) override;

 private:
  float before_ = -1;  // the percentage from which it fell, at that time; -1: none was set yet
  double fell_at_ = 0;
  Ref<Picture> pale_;
};
