#include "ui/widget/fight_power_view.h"

#include "ui/render_unit.h"
#include "ui/xui.h"

FightPowerView::FightPowerView(float x, float y, const Node& parent, int z, bool frame)
    : FightPowerView(x, y, parent, z, frame, {.word = Point{-83, -8}, .number = {-83, -28}}) {}

FightPowerView::FightPowerView(float x, float y, const Node& parent, int z, bool frame, const Look& look) {
  const Node node = view;
  view->setPosition(x, y);
  parent.Add(view, z);
  if (look.word)
    word_ = node.Add(XUI::CreateImageView(look.word->x, look.word->y, ResPath::GetCommon1("ty_zl")), 100)
                .SetAnchorPoint(1, 0.5f);
  if (frame)
    frame_ =
        node.Add(XUI::CreateImageView(0, 0, ResPath::GetCommon1("js_zl_di")), 1).SetScale(look.frame_scale);
  number_bar = New<NumberBar>();
  number_bar->Create(look.number.x, look.number.y, 0, 0, ResPath::GetCommonNum2("ty_zl_num_"));
  number_bar->SetSpace(look.space);
  node.Add(number_bar->GetView(), 101);
}

void FightPowerView::Delete() {
  view->removeFromParent();
  Object::Delete();
}

FightPowerView2::FightPowerView2(float x, float y, const Node& parent, int z, bool frame)
    : FightPowerView(x, y, parent, z, frame,
                     {.word = Point{-75, 5}, .number = {-75, -20}, .space = -7, .frame_scale = 0.8f}) {}

FightPowerView3::FightPowerView3(float x, float y, const Node& parent, int z, bool frame)
    : FightPowerView(x, y, parent, z, frame, {.word = {}, .number = {-30, -26}, .space = -10}) {
  constexpr int kFlames = 14;
  RenderUnit::CreateEffectNew(kFlames, view, 2, FrameTime::Effect, RenderUnit::kEndless, Point{-30, 11});
}

FightPowerView4::FightPowerView4(float x, float y, const Node& parent, int z, int stars, float space) {
  constexpr float kStar = 40;
  const Node node = view;
  view->setPosition(x, y);
  parent.Add(view, z, z);
  node.Add(XUI::CreateImageView(0, 0, ResPath::GetCommon1("ty_zl_di1")), 1);
  for (int i = 0; i < stars; ++i)
    node.Add(XUI::CreateImageView(1 + float(i) * (kStar + space), -23, ResPath::GetCommon1("ty_star")), 1)
        .SetAnchorPoint(0, 0);
}

void FightPowerView4::Delete() {
  view->removeFromParent();
  Object::Delete();
}
