#include "ui/widget/progress_bar.h"

#include "engine/widgets/image.h"
#include "ui/panel.h"
#include "ui/render_unit.h"

void ProgressBar::SetView(Node bar) {
  view = std::move(bar);
  SetPercent(0, false);
}

void ProgressBar::SetPercent(float percent, bool tween, bool no_wrap) {
  cache_target_percent = {};
  percent = percent > 0 ? std::min(percent, 100.0f) : 0;  // shares of nothing are no numbers
  if (!tween || total_time <= 0) {
    if (countdown_id) ShowTail(false);
    RemoveCountDown(countdown_id);
    return Show(target_percent = percent);
  }
  const bool wraps = percent < cur_percent && !no_wrap;
  if (wraps) cache_target_percent = percent;
  StartTween(wraps ? 100 : percent);
}

void ProgressBar::StartTween(float target) {
  constexpr double kStep = 0.01, kLeast = 1;
  target_percent = target;
  start_percent = cur_percent;
  ShowTail(true);
  const double distance = std::abs(target - cur_percent);
  RemoveCountDown(countdown_id);
  if (distance <= kLeast) return StopTween();
  countdown_id = AddCountDown(distance / 100 * total_time, kStep, ON(OnTweening));
}

void ProgressBar::OnTweening(double elapsed, double total) {
  if (elapsed >= total) return StopTween();
  Show(std::lerp(start_percent, target_percent, float(elapsed / total)));
}

void ProgressBar::StopTween() {
  ShowTail(false);
  RemoveCountDown(countdown_id);
  if (auto target = std::exchange(cache_target_percent, {})) {
    Show(0);
    if (*target > 0) return StartTween(*target);
    target_percent = 0;
  }
  Show(target_percent);
  complete_callback();
}

void ProgressBar::Show(float percent) {
  cur_percent = percent;
  view.SetPercent(percent);
  const Size size = view.GetContentSize();
  if (fill) fill->setContentWH(percent / 100 * size.width, size.height);
  if (!tail_effect) return;
  if (!tail_effect_def_hide) tail_effect->setVisible(percent > 0 && percent < 100);
  tail_effect->setPosition(Point{percent / 100 * size.width, size.height / 2} + effect_offset);
}

// --- what stands on it ---

void ProgressBar::SetTailEffect(int effect, float scale, bool hide_when_idle, bool new_set) {
  constexpr int kZ = 999;
  if (!view) return;
  if (!tail_effect) {
    tail_effect = AnimateSprite::create();
    tail_effect->setScale(scale);
    view.Add(tail_effect, kZ, kZ);
  }
  const auto anim = new_set ? ResPath::GetEffectUiNew(effect) : ResPath::GetEffectUiAnimPath(effect);
  tail_effect->setAnimate(anim.path, anim.name, RenderUnit::kEndless, 0.17f);
  tail_effect_def_hide = hide_when_idle;
  if (hide_when_idle) tail_effect->setVisible(false);
  Show(cur_percent);
}

void ProgressBar::SetFillEffect(int effect) {
  if (!view || fill) return;
  fill = XLayout::create();
  fill->setClippingEnabled(true);
  fill->setAnchorPoint({0, 0});
  view.Add(fill, 1);
  const Size size = view.GetContentSize();
  RenderUnit::CreateEffectNew(effect, Node(fill), 1, FrameTime::Effect, RenderUnit::kEndless,
                              Point{size.width / 2, size.height / 2});
  Show(cur_percent);
}

// It stays for a moment after the bar has stopped: mostly the bar moves on.
void ProgressBar::ShowTail(bool moving) {
  if (!tail_effect || !tail_effect_def_hide) return;
  CancelQuest(hide_timer);
  if (moving)
    tail_effect->setVisible(true);
  else
    hide_timer = AddDelayTimer([this] { tail_effect->setVisible(false); }, 0.3);
}

Own<ProgressBar> Panel::CreateProgressBar(const NodeName& bar, double total_time, float percent) {
  auto made = New<ProgressBar>();
  made->SetView(N(bar));
  made->SetTotalTime(total_time);
  if (percent != 0) made->SetPercent(percent, false);
  return made;
}
