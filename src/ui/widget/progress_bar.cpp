/*
 * Moves a bar to a percentage at a steady speed and carries its effects along. SetPercent sets the
 * value at once or starts a tween; OnTweening goes through the values between, and StopTween ends
 * it or begins the second half of a wrap. Values reach the screen through Show, which keeps the
 * bar, the clipped fill and the tail together. The view must be set before the effects, which are
 * children of it.
 */
#include "ui/widget/progress_bar.h"

#include "engine/widgets/image.h"
#include "ui/panel.h"
#include "ui/render_unit.h"

void ProgressBar::SetView(Node bar) {
  view_ = std::move(bar);
  SetPercent(0, false);
}

void ProgressBar::SetPercent(float percent, bool tween, bool no_wrap) {
  // Forgets the second half of an unfinished wrap, which would otherwise follow the new target.
  cache_target_percent_ = {};
  percent = percent > 0 ? std::min(percent, 100.0f) : 0;  // 0 / 0 is not a number
  if (!tween || total_time_ <= 0) {
    if (countdown_id_) ShowTail(false);
    RemoveCountDown(countdown_id_);
    return Show(target_percent_ = percent);
  }
  // From 80 to 30 the bar runs to 100 first; 30 waits in cache_target_percent_ until StopTween
  // picks it up.
  const bool wraps = percent < cur_percent_ && !no_wrap;
  if (wraps) cache_target_percent_ = percent;
  StartTween(wraps ? 100 : percent);
}

void ProgressBar::StartTween(float target) {
  constexpr double kStep = 0.01, kLeast = 1;
  target_percent_ = target;
  start_percent_ = cur_percent_;
  ShowTail(true);
  const double distance = std::abs(target - cur_percent_);
  RemoveCountDown(countdown_id_);
  // A distance of at most 1 is not worth a tween; StopTween shows the target directly and still
  // calls the callback.
  if (distance <= kLeast) return StopTween();
  // total_time_ is for the whole length, so with 2 seconds the way from 80 to 100 takes 0.4.
  countdown_id_ = AddCountDown(distance / 100 * total_time_, kStep, ON(OnTweening));
}

void ProgressBar::OnTweening(double elapsed, double total) {
  if (elapsed >= total) return StopTween();
  Show(std::lerp(start_percent_, target_percent_, float(elapsed / total)));
}

void ProgressBar::StopTween() {
  ShowTail(false);
  RemoveCountDown(countdown_id_);
  // The exchange empties the cache, so the StopTween after the second half goes on to the
  // callback, which is thus called once for a wrap and not at 100.
  if (auto target = std::exchange(cache_target_percent_, {})) {
    Show(0);
    if (*target > 0) return StartTween(*target);
    target_percent_ = 0;
  }
  Show(target_percent_);
  complete_callback_();
}

void ProgressBar::Show(float percent) {
  cur_percent_ = percent;
  view_.SetPercent(percent);
  const Size size = view_.GetContentSize();
  if (fill_) fill_->setContentWH(percent / 100 * size.width, size.height);
  if (!tail_effect_) return;
  if (!tail_effect_def_hide_) tail_effect_->setVisible(percent > 0 && percent < 100);
  // On a bar 200 wide, 25 percent gives 50, and the default offset of -10 puts the effect at 40.
  tail_effect_->setPosition(Point{percent / 100 * size.width, size.height / 2} + effect_offset_);
}

// --- effects ---

void ProgressBar::SetTailEffect(int effect, float scale, bool hide_when_idle, bool new_set) {
  constexpr int kZ = 999;
  if (!view_) return;
  // Later calls only change the animation; the scale counts at the first call alone.
  if (!tail_effect_) {
    tail_effect_ = AnimateSprite::create();
    tail_effect_->setScale(scale);
    view_.Add(tail_effect_, kZ, kZ);
  }
  const auto anim = new_set ? ResPath::GetEffectUiNew(effect) : ResPath::GetEffectUiAnimPath(effect);
  tail_effect_->setAnimate(anim.path, anim.name, RenderUnit::kEndless, 0.17f);
  tail_effect_def_hide_ = hide_when_idle;
  if (hide_when_idle) tail_effect_->setVisible(false);
  Show(cur_percent_);
}

void ProgressBar::SetFillEffect(int effect) {
  if (!view_ || fill_) return;
  fill_ = XLayout::create();
  fill_->setClippingEnabled(true);
  fill_->setAnchorPoint({0, 0});
  view_.Add(fill_, 1);
  const Size size = view_.GetContentSize();
  // Placed at the middle of the full bar, so the growing layout uncovers the effect without moving
  // it.
  RenderUnit::CreateEffectNew(effect, Node(fill_), 1, FrameTime::Effect, RenderUnit::kEndless,
                              Point{size.width / 2, size.height / 2});
  Show(cur_percent_);
}

// The effect stays for a moment after the bar has stopped, as the bar mostly moves on.
void ProgressBar::ShowTail(bool moving) {
  if (!tail_effect_ || !tail_effect_def_hide_) return;
  // A timer left from the last stop would hide the effect in the middle of the new move.
  CancelQuest(hide_timer_);
  if (moving)
    tail_effect_->setVisible(true);
  else
    hide_timer_ = AddDelayTimer([this] { tail_effect_->setVisible(false); }, 0.3);
}

Own<ProgressBar> Panel::CreateProgressBar(const NodeName& bar, double total_time, float percent) {
  auto made = New<ProgressBar>();
  made->SetView(N(bar));
  made->SetTotalTime(total_time);
  if (percent != 0) made->SetPercent(percent, false);
  return made;
}
