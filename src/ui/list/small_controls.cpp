/*
 * Builds a check box, a two-word switch and the arrows beside a scroll view out of plain nodes.
 * The first two have no state variable: the visibility of the tick or the knob is the state. The
 * arrows follow a scroll position in percent, which the scroll events update and a press uses as
 * its starting point.
 */
#include "ui/list/small_controls.h"

#include "core/color_def.h"
#include "ui/xui.h"

// --- check box ---

CheckBoxView::CheckBoxView(float x, float y, Node parent, int z, int style, bool is_rich)
    : view(XUI::CreateLayout(x, y, 0, 0)) {
  constexpr float kHeight = 24, kFontSize = 18;
  const Point at{style == 2 ? 20.f : 25.f, -2};
  const float width = style == 2 ? 40 : 200;
  parent.Add(view, z);
  const Node node(view);
  Node box = node.Add(XUI::CreateImageView(0, 0, ResPath::GetCommon1("ty_xuank1_2")), 1);
  imgSelect = node.Add(XUI::CreateImageView(0, 1, ResPath::GetCommon1("ty_xuank1_3")), 10);
  if (is_rich)
    lab = node.Add(XUI::CreateRichText(at.x, at.y), 5);
  else
    lab = node.Add(
        XUI::CreateText(at.x, at.y, width, kHeight, HA_LEFT, "", kFontSize, COLOR3B::TU1, VA_CENTER), 5);
  lab.SetAnchorPoint(0, 0.5f);
  box.AddClickEventListener(Tie(ON(OnClick)));
  lab.AddClickEventListener(Tie(ON(OnClick)), false);
  SetSelect(false);
}

void CheckBoxView::SetString(const Value& text, std::optional<Color3B> color) {
  // A rich label is parsed anew with the default colour if none is given; a plain one keeps the
  // colour it has.
  if (lab.As<XRichText>()) return void(lab.ParseRichText(text, 18, color.value_or(COLOR3B::TU1)));
  lab.SetText(text);
  if (color) lab.SetColor(*color);
}

void CheckBoxView::SetSelect(bool selected) { imgSelect.SetVisible(selected); }

void CheckBoxView::SetSelectAndCall(bool selected) {
  // The tick changes before the call, so GetSelect() already gives the new state inside the
  // callback.
  SetSelect(selected);
  callBack(selected);
}

void CheckBoxView::OnClick() {
  const bool on = !GetSelect();
  // The check is asked about the state to come, while the box still shows the old one; a refusal
  // leaves nothing to undo.
  if (!checkCallBack || checkCallBack(on)) SetSelectAndCall(on);
}

// --- switch ---

SlideSwitchView::SlideSwitchView(float x, float y, Node parent, int z) : view(XUI::CreateLayout(x, y, 0, 0)) {
  constexpr float kSide = 17;
  parent.Add(view, z);
  const Node node(view);
  auto text = [&](float at) {
    return node.Add(XUI::CreateText(at, 0, 35, 30, HA_CENTER, "", 16, Str2C3b("b29b7e"), VA_CENTER), 5);
  };
  auto image = [&](float at, const std::string& path) {
    return node.Add(XUI::CreateImageView(at, 0, path), 10);
  };
  Node ground = node.Add(XUI::CreateImageView(0, 0, ResPath::GetCommonPanel2("ty_btn_slide_di")), 1);
  left_txt = text(-kSide);
  right_txt = text(kSide);
  left_img = image(-kSide, ResPath::GetCommonPanel5("ty_btn_slide_blue"));
  right_img = image(kSide, ResPath::GetCommonPanel5("ty_btn_slide_red"));
  ground.AddClickEventListener(Tie([this] {
                                 // Flips first, so that the callback can ask isLeft() for the new
                                 // state.
                                 SetState(!isLeft());
                                 callBack();
                               }),
                               false);
  SetState(true);
}

void SlideSwitchView::SetTxt(const Value& left, const Value& right) {
  left_txt.SetText(left);
  right_txt.SetText(right);
}

void SlideSwitchView::SetState(bool left) {
  left_txt.SetVisible(left);
  right_txt.SetVisible(!left);
  // Each knob picture covers the word of its own side, hence the opposite conditions; isLeft()
  // relies on the right one.
  left_img.SetVisible(!left);
  right_img.SetVisible(left);
}

// --- arrows ---

void ScrollView::SetScrollView(Node scroll, Node left, Node right, int in_view, int total, int per_click) {
  scrollview = scroll.As<XScrollView>();
  if (!scrollview || !left || !right) return;
  left_btn = left.AddClickEventListener(Tie([this] { ScrollTo(-1); }));
  right_btn = right.AddClickEventListener(Tie([this] { ScrollTo(1); }));
  view_rect_num = in_view;
  move_num_once = per_click ? per_click : in_view;
  scrollview->addScrollEventListener(Tie([this](XScrollView*, ScrollEvent) { ScrollHandler(); }));
  SetTotalNum(total);
}

void ScrollView::SetTotalNum(int total) {
  total_num = total;
  CheckBtnVisible();
}

void ScrollView::ScrollHandler() {
  const float hidden = scrollview->getInnerSize().width - scrollview->getContentSize().width;
  // The inner area moves to negative x: with 200 hidden and x at -50 this gives 25. Rounding up
  // makes the smallest shift count as scrolled, which shows the left arrow. If nothing is hidden,
  // the old value stays and no division by zero happens.
  if (hidden > 0) cur_precent = std::ceil(-scrollview->getInnerPosition().x / hidden * 100);
  CheckBtnVisible();
}

void ScrollView::CheckBtnVisible() {
  // If all items fit, both arrows go, whatever the percentage says.
  const bool all = view_rect_num >= total_num;
  left_btn.SetVisible(!all && cur_precent > 0);
  right_btn.SetVisible(!all && cur_precent < 100);
}

void ScrollView::ScrollTo(int direction) {
  if (!scrollview || total_num <= view_rect_num) return;
  // The whole way is the items out of view: 10 items with 4 in view leave 6, so one item is 17
  // percent and a press by 4 moves 68. The return above keeps the divisor above zero.
  const float item = std::ceil(100.f / float(total_num - view_rect_num));
  const float way = std::min(item * float(move_num_once), 100.f);
  scrollview->scrollToPercentHorizontal(cur_precent + float(direction) * way, 0.3f);
}
