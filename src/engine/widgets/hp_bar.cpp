/*
 * Adds a pale stretch behind a bar, from its end to where it stood before a loss. setPercent notes
 * the old value and the time; DrawBelow works out the rest from the clock at each drawing.
 */
#include "engine/widgets/hp_bar.h"

#include "engine/base/clock.h"
#include "engine/engine.h"
#include "engine/render/pictures.h"

static constexpr double kStays = 0.3, kRuns = 0.25;  // seconds

Ref<XHpBar> XHpBar::create(const std::string& bar, const std::string& ground, Size size) {
  auto made = Make<XHpBar>();
  made->loadTexture(bar);
  made->loadBgTexture(ground);
  made->setScale9Enabled(true);  // its ends stay round
  made->setContentWH(size.width, size.height);
  return made;
}

void XHpBar::setPercent(float percent) {
  // The first value is no loss, though the bar starts at 100.
  const bool is_first = before_ < 0;
  const float old = getPercent();
  XLoadingBar::setPercent(percent);
  if (is_first) before_ = 0;
  if (is_first || getPercent() >= old) return;
  const double now = XCommon::getHighPrecisionTime();
  const bool shows_another = now < fell_at_ + kStays + kRuns;  // false, too, if the bar was hidden since
  // Hits in quick succession add up: 80 to 60 to 50 stays pale from 80, and the time starts anew.
  before_ = shows_another ? std::max(old, before_) : old;
  fell_at_ = now;
}

void XHpBar::DrawBelow(Canvas& canvas) {
  if (before_ <= getPercent()) return;
  const double since = XCommon::getHighPrecisionTime() - fell_at_;
  // Stays 1 for 0.3 seconds, then falls to 0. After 0.425 seconds it is 0.5, so a loss from 80 to
  // 60 is pale up to 70.
  const float left = float(std::clamp(1 - (since - kStays) / kRuns, 0., 1.));
  if (left <= 0) return void(before_ = 0);
  const Size size = getContentSize();
  if (!pale_) pale_ = Engine::Get<Pictures>().Get("res/xui/common_bar/prog_pale.png", size);
  const float lost = (size.width * before_ / maximum_ - GetEnd()) * left;
  canvas.DrawNine(*pale_, {0, 0, GetEnd() + lost, size.height}, {});
}
