/*
 * Stacks the parts around the view's origin: the frame lowest, then the label, the number and the
 * sparks on top. The label ends at x = -83, where the number bar is placed, 20 lower.
 */
#include "ui/widget/fight_power_view.h"

#include "ui/render_unit.h"
#include "ui/xui.h"

FightPowerView::FightPowerView(float x, float y, const Node& parent, int z, bool frame) {
  const Node node = view_;
  view_->setPosition(x, y);
  parent.Add(view_, z);
  node.Add(XUI::CreateImageView(-83, -8, ResPath::GetCommon1("ty_zl")), 100).SetAnchorPoint(1, 0.5f);
  if (frame) node.Add(XUI::CreateImageView(0, 0, ResPath::GetCommon1("js_zl_di")), 1);
  number_bar_->Create(-83, -28, 0, 0, ResPath::GetCommonNum2("ty_zl_num_"));
  node.Add(number_bar_->GetView(), 101);
}

void FightPowerView::Sparkle() {
  constexpr int kSparks = 14;
  RenderUnit::CreateEffectNew(kSparks, view_, 102, FrameTime::Effect, RenderUnit::kEndless, Point{-35, -8});
}

void FightPowerView::Delete() {
  view_->removeFromParent();
  Object::Delete();
}
