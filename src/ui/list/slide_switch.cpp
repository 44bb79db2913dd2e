/*
 * Builds the switch from a ground picture, two texts and two knob pictures, and stores its state
 * only in what is visible: isLeft() asks whether the right knob shows. A press on the ground flips
 * the state first, so the callback already reads the new one.
 */
#include "ui/list/slide_switch.h"

#include "core/color_def.h"
#include "ui/xui.h"

SlideSwitchView::SlideSwitchView(float x, float y, Node parent, int z)
    : view_(XUI::CreateLayout(x, y, 0, 0)) {
  constexpr float kSide = 17;
  parent.Add(view_, z);
  const Node node(view_);
  auto text = [&](float at) {
    return node.Add(XUI::CreateText(at, 0, 35, 30, HA_CENTER, "", 16, Str2C3b("b29b7e"), VA_CENTER), 5);
  };
  auto image = [&](float at, const std::string& path) {
    return node.Add(XUI::CreateImageView(at, 0, path), 10);
  };
  Node ground = node.Add(XUI::CreateImageView(0, 0, ResPath::GetCommonPanel2("ty_btn_slide_di")), 1);
  left_txt_ = text(-kSide);
  right_txt_ = text(kSide);
  left_img_ = image(-kSide, ResPath::GetCommonPanel5("ty_btn_slide_blue"));
  right_img_ = image(kSide, ResPath::GetCommonPanel5("ty_btn_slide_red"));
  ground.AddClickEventListener(Tie([this] {
                                 SetState(!isLeft());
                                 callBack_();
                               }),
                               false);
  // Starts on the left word; the callback stays out of it.
  SetState(true);
}

void SlideSwitchView::SetTxt(const Value& left, const Value& right) {
  left_txt_.SetText(left);
  right_txt_.SetText(right);
}

void SlideSwitchView::SetState(bool left) {
  left_txt_.SetVisible(left);
  right_txt_.SetVisible(!left);
  // The knob lies on the side of the word that doesn't hold, so left shows the right knob.
  left_img_.SetVisible(!left);
  right_img_.SetVisible(left);
}
