/*
 * Makes tabs, places them, and leaves the question which one is pressed to a RadioButton. The
 * creating methods attach `view` to the parent, set the callback and build the tabs through
 * AddTab; Complete then presses the default tab and lays out the visible ones. AddTab reads the
 * settings as it runs, so they have to be made before. Tabs can also be tied to window records,
 * and events then drive their visibility and red dots.
 */
#include "ui/list/tabbar.h"

#include "core/global_events.h"
#include "core/util.h"
#include "ui/runtime/game_cond_mgr.h"
#include "ui/runtime/remind_manager.h"

namespace {
constexpr int kTabZ = 20;
}

// --- making them ---

void Tabbar::Attach(Node parent, float x, float y, int z) {
  parent.Add(view, z, z);
  SetPosition(x, y);
}

void Tabbar::CreateWithNameList(Node parent, float x, float y, Select call, const Names& names, bool vertical,
                                const std::string& image, float size, int z) {
  Attach(parent, x, y, z);
  if (size > 0) font_size_ = size;
  SetClickItemCallBack(std::move(call));
  SetNameList(names, vertical, image.empty() ? GetDefPath() : image);
}

void Tabbar::CreateAt(const Placeholder& place, Select call, const Names& names, const std::string& image,
                      float size) {
  // A placeholder is given by its centre: x 200 with width 120 makes the row begin at 140.
  CreateWithNameList(place.parent, place.x - place.w / 2, place.y - place.h / 2, std::move(call), names,
                     false, image, size);
}

Tabbar::Names Tabbar::NamesOf(const Value& list) {
  Names names;
  for (const Value& name : list) names.push_back(name.Str());
  return names;
}

void Tabbar::CreateWithPathList(Node parent, float x, float y, Select call, const Names& paths,
                                bool vertical) {
  Attach(parent, x, y, kStripZ);
  SetClickItemCallBack(std::move(call));
  SetPathList(paths, vertical);
}

void Tabbar::CreateWithImgPathList(Node parent, float x, float y, Select call, const Names& titles,
                                   bool vertical, const std::string& image) {
  Attach(parent, x, y, kStripZ);
  SetClickItemCallBack(std::move(call));
  SetImgPathList(titles, vertical, image);
}

void Tabbar::SetNameList(const Names& names, bool vertical, const std::string& image) {
  SetDirection(vertical);
  // The old count is taken before surplus tabs go, so the loop below adds only what is lacking:
  // from 2 to 4 names it makes tabs 3 and 4, from 5 to 3 none. If the pressed tab is among those
  // deleted, the callback runs with 1 before the new names are set.
  const int count = int(names.size()), old_count = GetCount();
  while (GetCount() > count) radio_button->DelLastToggle();
  for (int i = old_count; i < count; ++i) AddTab(image, count, [this](TabbarBtn& tab) { Style(tab); });
  for (int i = 1; i <= count; ++i) SetNameByIndex(i, names[size_t(i) - 1]);
  Complete();
}

void Tabbar::SetPathList(const Names& paths, bool vertical) {
  is_vertical = vertical;
  RemoveTabs();
  for (const std::string& path : paths) AddTab(path, int(paths.size()));
  Complete();
}

void Tabbar::SetImgPathList(const Names& titles, bool vertical, const std::string& image) {
  SetDirection(vertical);
  RemoveTabs();
  for (const std::string& title : titles)
    AddTab(image, int(titles.size()), [&](TabbarBtn& tab) { tab.setTitleImg(title); });
  Complete();
}

void Tabbar::SetDirection(bool vertical) {
  is_vertical = vertical;
  // Overwrites the gap, so a call of SetSpaceInterval has to come after the names are set.
  space_interval = vertical ? space_interval_V : space_interval_H;
}

void Tabbar::AddTab(const std::string& image, int count, const std::function<void(TabbarBtn&)>& style) {
  auto [normal, selected] = GetPath(image);
  auto tab = item_render_();
  // The tab joins the group only at the end, so its index is one more than the present count.
  const int index = GetCount() + 1;
  tab->Create(normal, selected, end_select);
  if (style) style(*tab);
  tab->setIsFirst(index == 1);
  tab->setIsEnd(index == count);
  tab->setIndex(index);
  // The offset decides which neighbour lies on top where tabs overlap: with -1 the tabs get 19, 18
  // and so on, the first uppermost.
  view->addChild(tab, kTabZ + tab->getChildIndexOffset() * index);
  radio_button->AddToggle(tab);
}

void Tabbar::Style(TabbarBtn& tab) const {
  tab.SetSelectAppear(selected_appear_);
  tab.SetTitleTextOffset(tabbtn_txt_offset_.x, tabbtn_txt_offset_.y);
  tab.GetText()->setFontSize(font_size_);
  tab.GetText()->enableOutline(COLOR4B::EDGE, 1.5f);
}

void Tabbar::RemoveTabs() {
  // Both steps are needed, as RadioButton::Clear forgets the toggles but leaves their nodes in
  // `view`.
  view->removeAllChildren();
  radio_button->Clear();
}

void Tabbar::Complete() {
  // Goes without the callback, so whoever creates the tabs must show the first page on their own.
  // It also runs when tabs are reused, which moves the selection back to the default.
  if (default_select_index_) ChangeToIndex(default_select_index_);
  UpdatePosition();
}

std::pair<std::string, std::string> Tabbar::GetPath(std::string image) const {
  if (image.empty()) image = ResPath::GetCommonBtn("ty_nav2_normal");
  // "tab.png" becomes "tab_normal.png", and its partner below "tab_select.png"; a name that
  // already contains "_normal" is kept.
  if (image.find("_normal") == std::string::npos) image = ReplaceAll(image, ".png", "_normal.png");
  return {image, ReplaceAll(image, "_normal", "_select")};
}

// --- tabs for windows ---

void Tabbar::BindRecords(std::vector<ViewDef*> records, bool stays, std::optional<Point> dot) {
  const bool is_first = tabbar_group_.empty();
  tabbar_group_ = std::move(records);
  stays_ = stays;
  dot_ = dot;
  // Events only announce later changes, so the present state is applied here once. Record i
  // belongs to tab i + 1, which is why the tabs have to exist already, in the same order.
  for (ViewDef* def : tabbar_group_) {
    if (!def->v_open_cond.empty()) OnGameCondChange(def->v_open_cond);
    if (!def->remind_group_name.empty()) OnRemindGroupChange(def->remind_group_name);
  }
  // The handlers read tabbar_group_ when an event comes, so replacing the records needs no second
  // binding.
  if (!is_first) return;
  Bind(OtherEventType::GAME_COND_CHANGE, ON(OnGameCondChange));
  Bind(OtherEventType::REMINDGROUP_CAHANGE, ON(OnRemindGroupChange));
}

void Tabbar::OnGameCondChange(Name cond) {
  // Goes on after a match, since several records may share one condition.
  for (size_t i = 0; i < tabbar_group_.size(); ++i) {
    const ViewDef& def = *tabbar_group_[i];
    if (def.v_open_cond == cond.View())
      SetToggleVisible(int(i) + 1, (stays_ && def.condType != 1) || GameCondMgr::Instance->GetValue(cond));
  }
}

void Tabbar::OnRemindGroupChange(Name group) {
  for (size_t i = 0; i < tabbar_group_.size(); ++i)
    if (tabbar_group_[i]->remind_group_name == group.View())
      SetRemindByIndex(int(i) + 1, RemindManager::Instance->GetRemindGroup(group) > 0, dot_);
}

Own<Tabbar> Panel::CreateTabbar(Node parent, float x, float y, const std::vector<ViewKey>& records,
                                std::function<void(int)> select, bool vertical, const std::string& image) {
  std::vector<ViewDef*> defs(records.begin(), records.end());
  // Empty records go before the names are collected; otherwise names, tabs and records would no
  // longer agree by index.
  std::erase(defs, nullptr);
  Tabbar::Names names;
  for (ViewDef* def : defs) names.push_back(def->name);
  auto tabbar = New<Tabbar>();
  tabbar->CreateWithNameList(parent, x, y, std::move(select), names, vertical, image);
  tabbar->BindRecords(std::move(defs));
  return tabbar;
}

// --- one of them ---

void Tabbar::SetNameByIndex(int index, const std::string& name, std::optional<Color3B> color) {
  TabbarBtn* tab = GetToggleButton(index);
  if (!tab) return;
  tab->setTitleText(name);
  if (color) tab->setTitleColor(*color);
}

void Tabbar::SetRemindByIndex(int index, bool show, std::optional<Point> at) {
  if (TabbarBtn* tab = GetToggleButton(index)) tab->SetRemind(show, at);
}

void Tabbar::SetToggleVisible(int index, bool visible) {
  GetToggle(index).SetVisible(visible);
  // Closes the gap that a hidden tab leaves, or makes room for one that returns.
  UpdatePosition();
}

bool Tabbar::IsAllInvisible() const {
  auto& tabs = radio_button->GetToggleList();
  return std::none_of(tabs.begin(), tabs.end(), [](const Node& tab) { return tab.IsVisible(); });
}

// --- how they stand ---

void Tabbar::SetSpaceInterval(float gap) {
  space_interval = gap;
  UpdatePosition();
}

// A row of 400 in a place of 300 gets the scale 0.75; a shorter one divides the width by itself
// and stays at 1.
void Tabbar::FitInto(const Placeholder& place) { SetScale(place.w / std::max(place.w, GetLength())); }

float Tabbar::GetLength() const {
  const Size first = GetToggle(1).GetContentSize();
  auto& tabs = radio_button->GetToggleList();
  const auto shown = std::count_if(tabs.begin(), tabs.end(), [](const Node& tab) { return tab.IsVisible(); });
  // Takes the first tab's size for all: three visible tabs of width 100 with gap 30 make 3 * 130 -
  // 30 = 360, as no gap follows the last.
  return float(shown) * ((is_vertical ? first.height : first.width) + space_interval) - space_interval;
}

void Tabbar::UpdatePosition() {
  float from = 0;
  for (const Node& tab : radio_button->GetToggleList()) {
    // Hidden tabs take up no room. In a column, tabs of height 50 with gap 8 get y -50 and -108;
    // the other coordinate is left alone.
    if (!tab.IsVisible()) continue;
    const Size size = tab.GetContentSize();
    const Point at = tab.GetPosition();
    if (is_vertical)
      tab.SetPosition(at.x, -from - size.height);
    else
      tab.SetPosition(from, at.y);
    from += (is_vertical ? size.height : size.width) + space_interval;
  }
}
