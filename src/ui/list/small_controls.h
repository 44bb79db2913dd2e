// Controls that windows put on their layouts where no layout has them. They belong to who makes them:
//
//   auto_pick = New<CheckBoxView>(20.f, 30.f, N("layTop"));
//   auto_pick->SetString("自动拾取");
//   auto_pick->SetCallBack(ON(OnAutoPick));              // void OnAutoPick(bool on)
#pragma once
#include "core/object.h"
#include "engine/widgets/layout.h"
#include "engine/widgets/scroll_view.h"
#include "ui/node.h"

// A box to tick, with a label that can be pressed too.
class CheckBoxView : public Object {
 public:
  // Style 2 has room for a short label only.
  CheckBoxView(float x, float y, Node parent, int z = 1, int style = 1, bool is_rich = false);
  XLayout* GetView() const { return view; }
  void SetVisible(bool visible) { view->setVisible(visible); }
  void SetString(const Value& text, std::optional<Color3B> color = {});
  void SetSelect(bool selected);  // tells nobody
  void SetSelectAndCall(bool selected);
  bool GetSelect() const { return imgSelect.IsVisible(); }
  void SetCallBack(std::function<void(bool on)> call) { callBack = Tie(std::move(call)); }
  void SetCheckCallBack(std::function<bool(bool on)> may_change) {
    checkCallBack = Tie(std::move(may_change));
  }

 private:
  void OnClick();

  Ref<XLayout> view;
  Node imgSelect, lab;
  Fn<void(bool)> callBack;
  Fn<bool(bool)> checkCallBack;
};

// Two words, one of which is covered by a knob: what still can be read is what holds.
class SlideSwitchView : public Object {
 public:
  SlideSwitchView(float x, float y, Node parent, int z = 1);
  XLayout* GetView() const { return view; }
  void SetVisible(bool visible) { view->setVisible(visible); }
  void SetTxt(const Value& left, const Value& right);
  void SetState(bool left);  // tells nobody
  bool isLeft() const { return right_img.IsVisible(); }
  void SetCallBack(std::function<void()> call) { callBack = Tie(std::move(call)); }

 private:
  Ref<XLayout> view;
  Node left_txt, right_txt, left_img, right_img;
  Fn<void()> callBack;
};

// Arrow buttons beside a scroll view that holds a row of items.
class ScrollView : public Object {
 public:
  // So many items are in view, and a press scrolls by as many unless `per_click` says otherwise.
  void SetScrollView(Node scroll, Node left, Node right, int in_view, int total, int per_click = 0);
  void SetTotalNum(int total);

 private:
  void ScrollHandler();
  void ScrollTo(int direction);
  void CheckBtnVisible();

  Weak<XScrollView> scrollview;
  Node left_btn, right_btn;
  int view_rect_num = 0, total_num = 0, move_num_once = 0;
  float cur_precent = 0;  // 0: its left end shows
};
