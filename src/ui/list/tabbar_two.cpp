/*
 * Joins a strip of groups and a row of tabs for each group into a single index, group * 10 + tab.
 * ChangeToIndex splits an index and makes the strips it needs from the stored names, positions and
 * visibility. A tap goes the other way: the callbacks put the index together again from the strips
 * and report it if it differs from cur_index. Strips can be missing at any time, before their
 * first use or after Release, so settings are stored as well as applied.
 */
#include "ui/list/tabbar_two.h"

namespace {
constexpr int kPerGroup = 10;
constexpr float kGroupTextSize = 20;
// 23 gives 2, while 7 gives max(1, 0) = 1, as single digits belong to group 1.
int GroupOf(int index) { return std::max(1, index / kPerGroup); }
}  // namespace

void TabbarTwo::Init(Names groups, std::map<int, Names> subs, bool is_text) {
  group_cfg_list = std::move(groups);
  sub_cfg_list = std::move(subs);
  group_is_text = is_text;
}

void TabbarTwo::Delete() {
  Release();
  Object::Delete();
}

void TabbarTwo::Release() {
  tabbar_group = nullptr;
  tabbar_list.clear();
  // Back to 0, or choosing the same index again would count as no change and make no strips.
  cur_index = 0;
  parent = {};
}

// --- the pressed ones ---

void TabbarTwo::SelectIndex(int index, Node where) {
  if (ChangeToIndex(index, where)) select_callback(index);
}

bool TabbarTwo::ChangeToIndex(int index, Node where) {
  if (index == cur_index) return false;
  cur_index = index;
  parent = where;
  if (!parent) return true;
  // An index such as 7 doesn't touch the group strip, only the row of group 1.
  if (index >= kPerGroup) ChangeGroupIndex(GroupOf(index));
  ChangeSubIndex(GroupOf(index), index % kPerGroup);
  return true;
}

void TabbarTwo::ChangeGroupIndex(int group) {
  if (group_cfg_list.empty()) return;
  if (!tabbar_group) {
    tabbar_group = New<Tabbar>();
    tabbar_group->SetTabbtnTxtOffset(8, 0);
    auto select = ON(OnSelectGroupCallback);
    if (group_is_text)
      tabbar_group->CreateWithNameList(parent, group_pos.x, group_pos.y, select, group_cfg_list, true, "",
                                       kGroupTextSize);
    else
      tabbar_group->CreateWithPathList(parent, group_pos.x, group_pos.y, select, group_cfg_list, true);
    // Replays what SetToggleVisible noted before the strip was there.
    for (int i = 1; i <= tabbar_group->GetCount(); ++i)
      tabbar_group->SetToggleVisible(i, IsGroupTabIndexVisible(i));
    tabbar_group->SetSpaceInterval(space_interval);
  }
  tabbar_group->ChangeToIndex(group);
}

void TabbarTwo::ChangeSubIndex(int group, int sub) {
  auto names = sub_cfg_list.find(group);
  if (names != sub_cfg_list.end() && !GetRow(group)) {
    auto& row = tabbar_list[group] = New<Tabbar>();
    row->CreateWithNameList(
        parent, sub_pos.x, sub_pos.y, [this](int) { OnSelectSubCallback(); }, names->second);
    for (auto [index, visible] : visible_list)
      if (index / kPerGroup == group) row->SetToggleVisible(index % kPerGroup, visible);
  }
  // Rows are hidden instead of removed, and a sub of 0 leaves the pressed tab of the shown row as
  // it is.
  for (auto& [of_group, row] : tabbar_list) row->SetVisible(of_group == group);
  if (Tabbar* row = GetRow(group); row && sub) row->ChangeToIndex(sub);
}

void TabbarTwo::OnSelectGroupCallback(int group) {
  ChangeSubIndex(group);
  OnSelectSubCallback();
}

void TabbarTwo::OnSelectSubCallback() {
  const int index = GetCurSelectIndex();
  if (index == cur_index) return;
  // Set before the callback, so a SelectIndex called from there compares with the new index.
  cur_index = index;
  select_callback(index);
}

int TabbarTwo::GetCurSelectIndex() const {
  const int group = tabbar_group ? tabbar_group->GetCurSelectIndex() : 1;
  const Tabbar* row = GetRow(group);
  // The third tab of group 2 gives 2 * 10 + 3 = 23. Without a group strip, the third tab of group
  // 1 gives just 3.
  return (tabbar_group ? group * kPerGroup : 0) + (row ? row->GetCurSelectIndex() : 0);
}

// --- one of them ---

Tabbar* TabbarTwo::GetRow(int group) const {
  auto found = tabbar_list.find(group);
  return found == tabbar_list.end() ? nullptr : found->second.get();
}

TabbarBtn* TabbarTwo::GetTab(int index) const {
  const int group = GroupOf(index), sub = index % kPerGroup;
  if (sub) return GetRow(group) ? GetRow(group)->GetToggleButton(sub) : nullptr;
  return tabbar_group ? tabbar_group->GetToggleButton(group) : nullptr;
}

// A group with tabs ignores its own entry and shows while one of them does; a tab without an entry
// counts as visible. With two tabs in group 2, hiding 21 leaves the group, and hiding 22 too takes
// it away.
bool TabbarTwo::IsGroupTabIndexVisible(int group) const {
  auto visible = [&](int sub) {
    auto found = visible_list.find(group * kPerGroup + sub);
    return found == visible_list.end() || found->second;
  };
  auto names = sub_cfg_list.find(group);
  if (names == sub_cfg_list.end()) return visible(0);
  for (int sub = 1; sub <= int(names->second.size()); ++sub)
    if (visible(sub)) return true;
  return false;
}

void TabbarTwo::SetToggleVisible(int index, bool visible) {
  const int group = index / kPerGroup;
  // Noted first, because IsGroupTabIndexVisible below reads the list.
  visible_list[index] = visible;
  if (Tabbar* row = GetRow(group)) row->SetToggleVisible(index % kPerGroup, visible);
  if (tabbar_group) tabbar_group->SetToggleVisible(group, IsGroupTabIndexVisible(group));
}

void TabbarTwo::SetRemindByIndex(int index, bool show, std::optional<Point> at) {
  if (TabbarBtn* tab = GetTab(index)) tab->SetRemind(show, at);
}

void TabbarTwo::SetRemindNumByIndex(int index, int number) {
  if (TabbarBtn* tab = GetTab(index)) tab->SetRemindNum(number);
}

TabbarTwo::Found TabbarTwo::GetToggleByIndex(int index) const {
  const int group = GroupOf(index), sub = index % kPerGroup;
  // With group 1 pressed, 23 gives the button of group 2 and is_group false, while 20 gives the
  // same button and is_group true.
  if (tabbar_group && (sub == 0 || group != tabbar_group->GetCurSelectIndex()))
    return {tabbar_group->GetToggle(group), sub == 0};
  return {GetTab(index)};
}

// A group is covered too for a tab whose row doesn't show.
void TabbarTwo::SetBtnModalEnabled(int index, bool enabled, std::function<void()> call) {
  const Fn<void()> tied = Tie(std::move(call));
  for (TabbarBtn* tab : {GetTab(index), GetToggleByIndex(index).tab.As<TabbarBtn>()})
    if (tab) tab->SetModalEnabled(enabled, tied);
}

// --- how they stand ---

void TabbarTwo::SetGroupPosition(float x, float y) {
  group_pos = {x, y};
  if (tabbar_group) tabbar_group->SetPosition(x, y);
}

void TabbarTwo::SetSubPosition(float x, float y) {
  sub_pos = {x, y};
  for (auto& [group, row] : tabbar_list) row->SetPosition(x, y);
}

void TabbarTwo::SetInterval(float gap) {
  space_interval = gap;
  if (tabbar_group) tabbar_group->SetSpaceInterval(gap);
}
