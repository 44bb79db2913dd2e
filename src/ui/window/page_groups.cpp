/*
 * Keeps a horizontal strip of tabs and a group button in step with the subpage that is open.
 * SelectOpenPage looks for the open child, lets Show rebuild the strip if the group or its pages
 * have changed, then marks the tab and refreshes the button. Presses just open a page through
 * OpenViewByDef; the strip follows at the next SelectOpenPage. Groups and tabs are both counted
 * from 1.
 */
#include "ui/window/page_groups.h"

#include "core/global_events.h"
#include "ui/res_path.h"
#include "ui/runtime/game_cond_mgr.h"
#include "ui/runtime/remind_manager.h"
#include "ui/view_manager.h"
#include "ui/xui.h"

void PageGroups::Init() {
  Feature::Init();
  const Placeholder& at = panel_->Ph("phTabs");
  scroll_ = at.parent.Add(XUI::CreateScrollView(at.x, at.y, at.w, at.h, ScrollDir::Horizontal), 10);
  // The target is worked out at the press, so it fits the conditions of that moment. If no page is
  // reachable, the first page of the group is tried all the same.
  panel_->Click("btnGroup", [this] {
    const int next = GetNext();
    const auto pages = GetReachable(next);
    if (next) OpenViewByDef(pages.empty() ? ViewKey(GetFirst(next)) : pages[0]);
  });
  Bind(OtherEventType::REMINDGROUP_CAHANGE, ON(FlushButton));
  // The strip is rebuilt only if the change adds or removes a tab of the current group; otherwise
  // the button alone can differ.
  Bind(OtherEventType::GAME_COND_CHANGE,
       [this] { GetPages(group_) == shown_ ? FlushButton() : SelectOpenPage(); });
}

bool PageGroups::IsGroupOpen(int group) const {
  const Value row = pages_->row["groups"][group];
  return Feature::GetCombineDays() >= row["combineDay"].Int() &&
         GetCombindCount() >= row["combineCount"].Int() && GameCondMgr::Instance->Holds(row["cond"]);
}

std::vector<ViewKey> PageGroups::GetPages(int group) const {
  return IsGroupOpen(group) ? GetAllPages(group) : std::vector<ViewKey>();
}

// The first page can be opened before its group, as it shows equipment that is worn already.
std::vector<ViewKey> PageGroups::GetReachable(int group) const {
  // With three groups, a closed group 2 still gives its first page, but a closed group 3 gives
  // none.
  const std::vector<ViewKey> all = GetAllPages(group);
  if (IsGroupOpen(group)) return all;
  const bool is_last = group == int(pages_->row["groups"].Count());
  return all.empty() || is_last ? std::vector<ViewKey>() : std::vector{all[0]};
}

// A page whose own condition fails is left out here too, so "first page" in GetReachable means the
// first that can open.
std::vector<ViewKey> PageGroups::GetAllPages(int group) const {
  std::vector<ViewKey> list;
  for (const auto& page : pages_->child_group)
    if (page->view_obj && page->row["group"].Int() == group && ViewManager::CanOpen(page.get()))
      list.push_back(page.get());
  return list;
}

// Goes round from the group after the current one and never returns to it: with 3 groups and
// group_ 3, it tries 1, then 2. 0 means that there is nowhere to go, and hides the button.
int PageGroups::GetNext() const {
  const int count = int(pages_->row["groups"].Count());
  for (int step = 1; step < count; ++step)
    if (const int next = (group_ + step - 1) % count + 1; !GetReachable(next).empty()) return next;
  return group_ == 1 && GetFirst(2) ? 2 : 0;
}

ViewDef* PageGroups::GetFirst(int group) const {
  const auto page = std::ranges::find_if(pages_->child_group, [group](const auto& child) {
    return child->view_obj && child->row["group"].Int() == group;
  });
  return page == pages_->child_group.end() ? nullptr : page->get();
}

void PageGroups::SelectOpenPage() {
  for (const auto& page : pages_->child_group) {
    if (!page->open) continue;
    const int group = int(page->row["group"].Int());
    // Comparing the pages as well catches a tab that came or went within the same group.
    if (group != group_ || GetPages(group) != shown_) Show(group);
    const auto place = std::find(shown_.begin(), shown_.end(), ViewKey(page.get()));
    if (!tabbar_) continue;
    tabbar_->ChangeToIndex(place == shown_.end() ? 0 : int(place - shown_.begin()) + 1);
    if (place != shown_.end()) ScrollTo(int(place - shown_.begin()) + 1);
  }
  FlushButton();
}

// tabbar_ stays null while the strip is hidden, so callers must test it. It is replaced together
// with shown_, which keeps the index of a press valid for that list.
void PageGroups::Show(int group) {
  group_ = group;
  shown_ = GetPages(group);
  tabbar_ = nullptr;
  const bool shows = group > 1 && !shown_.empty();
  scroll_.SetVisible(shows);
  if (!shows) return;
  auto* scroll = scroll_.As<XScrollView>();
  const float height = scroll->getContentSize().height;
  tabbar_ = panel_->CreateTabbar(
      scroll_, 0, 0, shown_, [this](int index) { OpenViewByDef(shown_[size_t(index) - 1]); }, false,
      ResPath::GetCommonBtn("ty_nav2"));
  constexpr float kGap = 6;
  tabbar_->SetSpaceInterval(kGap);
  const Node last = tabbar_->GetToggle(int(shown_.size()));
  // Takes the last tab as the measure for the others. With tabs of 100 and a place of 400, `step`
  // is 106 and three tabs fit, so the view becomes 3 * 106 - 6 = 312 wide.
  const float step = last.GetContentSize().width + kGap, room = panel_->Ph("phTabs").w;
  scroll->setContentWH(step * std::floor((room + kGap) / step) - kGap, height);  // none is cut off
  scroll->setInnerSize(last.GetPosition().x + last.GetContentSize().width, height);
}

// There may be more tabs than fit.
void PageGroups::ScrollTo(int tab) {
  auto* scroll = scroll_.As<XScrollView>();
  const Node toggle = tabbar_->GetToggle(tab);
  const float middle = toggle.GetPosition().x + toggle.GetContentSize().width / 2;
  // Puts the middle of the tab in the middle of the view: a tab with its middle at 250 in a view
  // of 312 gives 156 - 250 = -94.
  scroll->setInnerPosition({scroll->getContentSize().width / 2 - middle, 0});
}

// The button has the name of the next group, and a red dot if any other group has one.
void PageGroups::FlushButton() {
  const int next = GetNext();
  panel_->N("btnGroup").SetVisible(next > 0);
  if (!next) return;
  // GetPages is empty for a closed group, so a page that is reachable early doesn't light the dot.
  bool waits = false;
  for (int group = 1; group <= int(pages_->row["groups"].Count()); ++group)
    if (group != group_)
      for (ViewDef* page : GetPages(group))
        waits |= RemindManager::Instance->GetRemindGroup(page->remind_group_name) > 0;
  panel_->SetBtn("btnGroup", pages_->row["groups"][next]["name"], true, waits);
}
