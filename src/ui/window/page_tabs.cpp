/*
 * Links a strip of tabs to the pages of a window, in both directions. InitTabbar builds the strip
 * from tabbar_group; after that a press goes through OnTabChange to the ViewManager, and
 * CheckPageOpen brings the mark back to the page that is really open. FollowPages does the same
 * when the window shows, and opens a default page if there is none. Tab n belongs to
 * tabbar_group[n - 1] throughout, so the list must not change without a new InitTabbar.
 */
#include "ui/window/page_tabs.h"

#include "core/global_events.h"
#include "core/util.h"
#include "ui/runtime/other_data.h"
#include "ui/runtime/remind_manager.h"
#include "ui/view_manager.h"
#include "ui/window/tab_skins.h"
#include "ui/xui.h"

namespace {
// Returns a position counted from 1, which leaves 0 free for "none" and lets callers use the
// result as a condition.
template <class F>
int FirstTab(const std::vector<ViewKey>& tabs, F fits) {
  auto found = std::find_if(tabs.begin(), tabs.end(), fits);
  return found == tabs.end() ? 0 : int(found - tabs.begin()) + 1;
}
}  // namespace

// --- which tab ---

int PageTabs::GetFirstCanOpen() const {
  return FirstTab(tabbar_group, [](ViewDef* def) { return ViewManager::CanOpen(def); });
}

// A page with a red dot that can't be opened is passed over, so the result can be selected
// directly.
int PageTabs::GetFirstRemind() const {
  return FirstTab(tabbar_group, [](ViewDef* def) {
    return ViewManager::CanOpen(def) && RemindManager::Instance->GetRemindGroup(def->remind_group_name) > 0;
  });
}

int PageTabs::GetFirstToDo() const {
  const int reminds = GetFirstRemind();
  return reminds ? reminds : GetFirstCanOpen();
}

// If no page is open, the mark stays where it is.
int PageTabs::CheckPageOpen() {
  const int open = FirstTab(tabbar_group, [](ViewDef* def) { return def->open; });
  if (open && tabbar) tabbar->ChangeToIndex(open);
  return open;
}

void PageTabs::FollowPages() {
  if (!tabbar) return;
  // The old mark is kept to see whether it moves. Scrolling on every call would pull the strip
  // away from where the player has dragged it.
  const int marked = tabbar->GetCurSelectIndex();
  if (!CheckPageOpen()) SelectTab(GetDefaultSelect());
  if (tabbar->GetCurSelectIndex() != marked) OnTabbarComplete();  // a press has marked its tab already
}

// Marks the tab before the page opens, so that OnTabChange can still put the mark back if opening
// fails. Needs a tabbar; index 0 does nothing.
void PageTabs::SelectTab(int index) {
  if (index <= 0) return;
  tabbar->ChangeToIndex(index);
  OnTabChange(index);
}

void PageTabs::OnTabChange(int index) {
  if (index >= 1 && index <= int(tabbar_group.size()) &&
      !ViewManager::Instance->OpenViewByDef(tabbar_group[size_t(index) - 1]))
    CheckPageOpen();  // selects the tab of the old page again
}

// Opens another page if the condition of the open one has failed, or no page could be opened before.
void PageTabs::OnGameCondChange(Name cond) {
  if (!window_->IsOpen()) return;
  // Before a tab is marked, the open page counts as the shown one. Changes of conditions that no
  // tab has are ignored, and a page that can still be open stays.
  int shown = tabbar->GetCurSelectIndex();
  if (!shown) shown = FirstTab(tabbar_group, [](ViewDef* def) { return def->open; });
  const bool is_ours = FirstTab(tabbar_group, [&](ViewDef* def) { return def->v_open_cond == cond.View(); });
  if (is_ours && (!shown || !ViewManager::CanOpen(tabbar_group[size_t(shown) - 1])))
    SelectTab(GetFirstCanOpen());
}

// --- creation ---

void PageTabs::InitPagesDef() {
  std::vector<ViewKey> pages;
  for (auto& page : window_->GetViewDef()->child_group) pages.push_back(page.get());
  InitPagesDef(pages);
}

void PageTabs::InitPagesDef(const std::vector<ViewKey>& pages) {
  tabbar_group.clear();
  // A page that the window doesn't accept gets no entry, so no tab can point to it.
  for (const ViewKey& page : pages)
    if (window_->AddPage(page)) tabbar_group.push_back(page);
}

// A page can have other names after some merges of the server.
std::string PageTabs::GetTabbarRes(int index) const {
  const ViewDef* page = tabbar_group[size_t(index) - 1];
  std::string name = page->name;
  // The last fitting entry wins, so entries should have rising counts: with counts 1 and 3, two
  // merges give the first name and three the second.
  for (const Value& later : page->row["nameDic"])
    if (later["count"].Int() <= OtherData::Instance->GetCombindCount()) name = later["name"].Str();
  return name;
}
TabClass PageTabs::GetTabbarRender() const { return ClassOf<BigWinTabRender>(); }

Own<Tabbar> PageTabs::GetTabbar() const {
  if (tabbarOnScroll) return owner_->New<ScrollTabbar>();
  return owner_->New<Tabbar>();
}

void PageTabs::InitTabbar() {
  tabbar = nullptr;
  // Empty keys must go before the names are made, as GetTabbarRes reads the record of each page
  // and the positions have to match the tabs.
  std::erase_if(tabbar_group, [](ViewDef* def) { return !def; });
  if (tabbar_group.empty()) return;
  Tabbar::Names names;
  for (int i = 1; i <= int(tabbar_group.size()); ++i) names.push_back(GetTabbarRes(i));
  tabbar = GetTabbar();
  if (tabDefaultIndex) tabbar->SetDefaultIndex(*tabDefaultIndex);
  tabbar->SetTabbtnInterV(GetTabbarIntervalV());
  tabbar->SetTabbtnInterH(GetTabbarIntervalH());
  tabbar->SetRender(GetTabbarRender());
  tabbar->SetTabbtnTxtOffset(GetTabbarTxtOffset().x, GetTabbarTxtOffset().y);
  tabbar->SetSelectAppear(GetTabbarSelectAppear());
  OnCreateTabbar(names);
  // Needs the finished tabs, so it comes after OnCreateTabbar. The listener below is left out if
  // no page has a condition.
  UpdateTabbarVisible();
  if (FirstTab(tabbar_group, [](ViewDef* def) { return !def->v_open_cond.empty(); }))
    tabbar->Bind(OtherEventType::GAME_COND_CHANGE, [this](Name cond) { OnGameCondChange(cond); });
}

void PageTabs::UpdateTabbarVisible() {
  if (!tabbar) return;
  std::optional<Point> dot;
  // The dot is moved only if both coordinates are given; one alone has no effect.
  if (GetTabbarRedX() && GetTabbarRedY()) dot = {*GetTabbarRedX(), *GetTabbarRedY()};
  tabbar->BindRecords({tabbar_group.begin(), tabbar_group.end()}, condType == 2, dot);
}

void PageTabs::OnCreateTabbar(const Tabbar::Names& names) {
  if (tabbarOnScroll) return OnCreateTabbarByBtn(names, GetScrollW(), GetScrollH());
  TabbarCreate(GetTabbarParent(), GetTabbarX(), GetTabbarY(), names);
}

void PageTabs::OnCreateTabbarByBtn(const Tabbar::Names& names, float width, float height) {
  // Turns the position of the strip into that of its middle: x 1080 and y 645 with a size of 160
  // by 590 give 1160 and 350. They are thus the left and top edges, and the tabs themselves start
  // at 0, 0 inside the view.
  auto scroll = XUI::CreateScrollView(GetTabbarX() + width / 2, GetTabbarY() - height / 2, width, height);
  scroll->setBarVisible(false);
  tabbarScroll = scroll.get();
  GetTabbarParent().Add(scroll, GetTabbarZorder());
  if (auto* strip = dynamic_cast<ScrollTabbar*>(tabbar.get()))
    strip->SetPositionCallBack([this] { OnTabbarComplete(); });
  TabbarCreate(scroll, 0, 0, names);
}

void PageTabs::TabbarCreate(Node parent, float x, float y, const Tabbar::Names& names) {
  tabbar->CreateWithNameList(
      parent, x, y, [this](int index) { OnTabChange(index); }, names, GetTabIsvertical(),
      GetFullTabbarBtnRes(), GetTabbarTxtSize(), GetTabbarZorder());
}

void PageTabs::OnTabbarComplete() {
  Node tab = tabbar ? tabbar->GetToggle(tabbar->GetCurSelectIndex()) : Node();
  if (!tab || !tabbarScroll) return;
  // Tabs have negative y, counted down from the top of the content. With a content of 1000, a view
  // of 590 and an inner position of -410, the visible range is -590 to 0. A tab at -700 lies below
  // it, so the position becomes -300 and the tab ends at the lower edge.
  const float height = tabbarScroll->getInnerSize().height, y = tab.GetPosition().y;
  const float bottom = -(tabbarScroll->getInnerPosition().y + height);
  const float top = bottom + tabbarScroll->getContentSize().height;
  if (y < bottom || y + tab.GetContentSize().height > top) tabbarScroll->setInnerPosition({0, -(height + y)});
}

Node PageTabs::FindTab(const std::string& name) const {
  if (!tabbar) return {};
  for (size_t i = 0; i < tabbar_group.size(); ++i)  // by keys
    if (tabbar_group[i]->GetKeys() == name) return tabbar->GetToggle(int(i) + 1);
  // "tabbar2" gives the second tab. Keys are compared first, so a page with such a key would win.
  if (name.find("tabbar") == std::string::npos) return {};
  return tabbar->GetToggle(std::atoi(ReplaceAll(name, "tabbar", "").c_str()));
}
