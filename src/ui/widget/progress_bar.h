// Moves a bar of the layout to a new percentage. A lower one fills it up first and begins again from the
// left, as experience does at a new level.
//
//   bar = CreateProgressBar("progExp", 1);      // seconds for its whole length; 0, or nothing: at once
//   bar->SetPercent(70);
#pragma once
#include "core/object.h"
#include "engine/render/animate_sprite.h"
#include "engine/widgets/layout.h"
#include "ui/node.h"

class ProgressBar : public Object {
 public:
  void SetView(Node bar);  // and empties it
  const Node& GetView() const { return view_; }
  void SetTotalTime(double seconds) { total_time_ = seconds; }

  // `no_wrap`: a lower percentage is reached backwards.
  void SetPercent(float percent, bool tween = true, bool no_wrap = false);
  float GetCurPercent() const { return cur_percent_; }
  // Called when an animated bar has reached its last percentage.
  void SetCompleteCallback(std::function<void()> call) { complete_callback_ = Tie(std::move(call)); }

  // An effect at the end of the bar, by its number for GetEffectUiAnimPath or, with `new_set`, for
  // GetEffectUiNew.
  void SetTailEffect(int effect, float scale = 1, bool hide_when_idle = false, bool new_set = false);
  void SetFillEffect(int effect);  // an effect within the filled part, by its number for GetEffectUiNew
  void SetEffectOffsetY(float y) { effect_offset_.y = y; }

 private:
  void StartTween(float target);
  void OnTweening(double elapsed, double total);
  void StopTween();
  void Show(float percent);
  void ShowTail(bool moving);

  Node view_;
  float cur_percent_ = 0, target_percent_ = 0, start_percent_ = 0;
  std::optional<float> cache_target_percent_;  // target after the bar has filled up
  double total_time_ = 1;
  int countdown_id_ = 0, hide_timer_ = 0;
  Ref<AnimateSprite> tail_effect_;
  Ref<XLayout> fill_;  // clips its effect
  bool tail_effect_def_hide_ = false;
  Point effect_offset_{-10, 0};
  Fn<void()> complete_callback_;
};
