#include "engine/widgets/hp_bar.h"

#include "engine/base/clock.h"
#include "engine/engine.h"
#include "engine/render/pictures.h"

Ref<XHpBar> XHpBar::create(const std::string& bar, const std::string& ground, Size size) {
  auto made = Make<XHpBar>();
  made->loadTexture(bar);
  made->loadBgTexture(ground);
  made->setScale9Enabled(true);  // its ends stay round
  made->setContentWH(size.width, size.height);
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

void XHpBar::DrawBelow(Canvas& canvas) {
  constexpr double kStays = 0.3, kRuns = 0.25;
  if (before_ <= getPercent()) return;
  const double since = XCommon::getHighPrecisionTime() - fell_at_;
  const float left = float(std::clamp(1 - (since - kStays) / kRuns, 0., 1.));
  if (left <= 0) return void(before_ = 0);
  const Size size = getContentSize();
  if (!pale_) pale_ = Engine::Get<Pictures>().Get("res/xui/common_bar/prog_pale.png", size);
  const float lost = (size.width * before_ / maximum_ - GetEnd()) * left;
  canvas.DrawNine(*pale_, {0, 0, GetEnd() + lost, size.height}, {});
}
