#include "engine/widgets/hp_bar.h"

#include "engine/base/clock.h"

Ref<XHpBar> XHpBar::create(const std::string& bar, const std::string& ground) {
  auto made = Make<XHpBar>();
  made->loadTexture(bar);
  made->loadBgTexture(ground);
  return made;
}

void XHpBar::setPercent(float percent) {
  const bool is_first = before_ < 0;
  const float old = getPercent();
  XLoadingBar::setPercent(percent);
  if (is_first) before_ = 0;
  if (is_first || getPercent() >= old) return;
  before_ = std::max(old, before_);
  fell_at_ = XCommon::getHighPrecisionTime();
}

void XHpBar::Draw(Canvas& canvas) {
  constexpr double kStays = 0.3, kRuns = 0.25;
  XLoadingBar::Draw(canvas);
  if (before_ <= getPercent()) return;
  const double since = XCommon::getHighPrecisionTime() - fell_at_;
  const float left = float(std::clamp(1 - (since - kStays) / kRuns, 0., 1.));
  if (left <= 0) before_ = 0;
  const Size size = getContentSize();
  const float lost = (size.width * before_ / maximum_ - GetEnd()) * left;
  if (lost > 1) canvas.Fill({GetEnd(), 1, lost - 1, size.height - 2}, {255, 242, 205});
}
