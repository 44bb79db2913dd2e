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
  toggle_list.push_back(toggle);
  auto press = [this, toggle] {
    auto found = std::find(toggle_list.begin(), toggle_list.end(), toggle);
    if (found != toggle_list.end()) OnClickCallback(int(found - toggle_list.begin()) + 1);
  };
  toggle.AddClickEventListener(Tie(press), {}, 0);
}

void RadioButton::SetToggleList(const std::vector<Node>& toggles) {
  if (!toggle_list.empty()) return;
  for (Node toggle : toggles) AddToggle(toggle);
  ChangeToIndex(1);
}

Node RadioButton::GetToggle(int index) const {
  return index >= 1 && index <= GetCount() ? toggle_list[size_t(index) - 1] : Node();
}

void RadioButton::DelToggle(int index) {
  Node toggle = GetToggle(index);
  if (!toggle) return;
  toggle_list.erase(toggle_list.begin() + index - 1);
  toggle.Remove();
  if (index != select_index) {
    if (index < select_index) --select_index;
    return;
  }
  select_index = 0;
  if (toggle_list.empty()) return select_callback(0);
  SelectIndex(1);
}

void RadioButton::Clear() {
  toggle_list.clear();
  select_index = 0;
}

bool RadioButton::ChangeToIndex(int index) {
  Press(GetToggle(index), true);
  if (index == select_index || index < 1 || index > GetCount()) return false;
  Press(GetToggle(select_index), false);
  select_index = index;
  return true;
}

void RadioButton::SelectIndex(int index) {
  if (ChangeToIndex(index)) select_callback(index);
}

// The toggle has changed its look already.
void RadioButton::OnClickCallback(int index) {
  if (SelectVaildFunc(index)) return SelectIndex(index);
  Press(GetToggle(index), index == select_index);
}

void RadioButton::ClearSelect() {
  Press(GetToggle(select_index), false);
  select_index = 0;
}
