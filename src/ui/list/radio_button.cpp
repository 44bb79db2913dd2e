/*
 * Keeps a group of toggles and the index of the selected one. A press arrives through the listener
 * from AddToggle, has to pass the optional check, and ends in ChangeToIndex, which moves the
 * pressed look and the index together. The callback runs only if that reports a change.
 */
#include "ui/list/radio_button.h"

#include <algorithm>
#include <map>

#include "core/util.h"
#include "ui/list/tabbar_btn.h"
#include "ui/xui.h"

namespace {
void Press(Node toggle, bool pressed) {
  if (auto* button = toggle.As<XButton>()) button->setTogglePressed(pressed);
  if (auto* tab = toggle.As<TabbarBtn>()) tab->setTogglePressed(pressed);
}
}  // namespace

void RadioButton::AddToggle(Node toggle) {
  toggle_list_.push_back(toggle);
  auto press = [this, toggle] {
    // The place is looked up at each press because DelToggle shifts it: once the first of three is
    // deleted, the third reports 2.
    auto found = std::find(toggle_list_.begin(), toggle_list_.end(), toggle);
    if (found != toggle_list_.end()) OnClickCallback(int(found - toggle_list_.begin()) + 1);
  };
  toggle.AddClickEventListener(Tie(press), {}, 0);
}

void RadioButton::SetToggleList(const std::vector<Node>& toggles) {
  if (!toggle_list_.empty()) return;
  for (Node toggle : toggles) AddToggle(toggle);
  ChangeToIndex(1);
}

Node RadioButton::GetToggle(int index) const {
  return index >= 1 && index <= GetCount() ? toggle_list_[size_t(index) - 1] : Node();
}

void RadioButton::DelToggle(int index) {
  Node toggle = GetToggle(index);
  if (!toggle) return;
  toggle_list_.erase(toggle_list_.begin() + index - 1);
  toggle.Remove();
  if (index != select_index_) {
    // The same toggle stays selected under a lower number, say 3 becomes 2, so nobody is called.
    if (index < select_index_) --select_index_;
    return;
  }
  // Without this reset, deleting a selected toggle 1 would make SelectIndex(1) see no change,
  // leaving the new first toggle unpressed in the callback's eyes.
  select_index_ = 0;
  if (toggle_list_.empty()) return select_callback_(0);
  SelectIndex(1);
}

void RadioButton::Clear() {
  toggle_list_.clear();
  select_index_ = 0;
}

bool RadioButton::ChangeToIndex(int index) {
  // Comes before the test for a change: a click on the selected toggle has released it, and this
  // presses it again.
  Press(GetToggle(index), true);
  if (index == select_index_ || index < 1 || index > GetCount()) return false;
  Press(GetToggle(select_index_), false);
  select_index_ = index;
  return true;
}

void RadioButton::SelectIndex(int index) {
  if (ChangeToIndex(index)) select_callback_(index);
}

// The toggle has already changed its own state.
void RadioButton::OnClickCallback(int index) {
  if (SelectVaildFunc(index)) return SelectIndex(index);
  Press(GetToggle(index), index == select_index_);
}

void RadioButton::ClearSelect() {
  Press(GetToggle(select_index_), false);
  select_index_ = 0;
}
