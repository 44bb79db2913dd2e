// A switch between two words: the knob covers one of them, the other is the current state.
//
//   auto_switch = New<SlideSwitchView>(at.x, at.y, at.parent);
//   auto_switch->SetTxt("自动", "手动");
//   auto_switch->SetCallBack(ON(OnSwitch));  // then isLeft() tells
#pragma once
#include "core/object.h"
#include "engine/widgets/layout.h"
#include "ui/node.h"

class SlideSwitchView : public Object {
 public:
  SlideSwitchView(float x, float y, Node parent, int z = 1);
  XLayout* GetView() const { return view_; }
  void SetVisible(bool visible) { view_->setVisible(visible); }
  void SetTxt(const Value& left, const Value& right);
  void SetState(bool left);  // without the callback
  bool isLeft() const { return right_img_.IsVisible(); }
  void SetCallBack(std::function<void()> call) { callBack_ = Tie(std::move(call)); }

 private:
  Ref<XLayout> view_;
  Node left_txt_, right_txt_, left_img_, right_img_;
  Fn<void()> callBack_;
};
