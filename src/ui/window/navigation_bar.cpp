/*
 * Builds a tab strip for a window from a Style, which answers the questions that PageTabs asks
 * while it creates the tabs. SetStyle has to come before SetData, because SetData builds the strip
 * at once from the style.
 */
#include "ui/window/navigation_bar.h"

NavigationBar::NavigationBar(BaseView* target, int cond_type) : PageTabs(this, target) {
  condType = cond_type;
}

void NavigationBar::SetStyle(Style look) {
  style_ = std::move(look);
  tabbarOnScroll = style_.isScroll;
}

void NavigationBar::SetData(std::vector<ViewKey> tabs) {
  tabbar_group = std::move(tabs);
  InitTabbar();
}

// `index` counts from 1. An empty answer from the style's function falls back to the name of the
// page.
std::string NavigationBar::GetTabbarRes(int index) const {
  std::string entry = style_.GetTabbarRes ? style_.GetTabbarRes(index, tabbar_group[size_t(index) - 1]) : "";
  return entry.empty() ? PageTabs::GetTabbarRes(index) : entry;
}

std::string NavigationBar::GetFullTabbarBtnRes() const {
  return style_.fullRes.empty() ? PageTabs::GetFullTabbarBtnRes() : style_.fullRes;
}

// Each type leads to the same OnTabChange; only type 2 combines the entries with a button picture
// here.
void NavigationBar::TabbarCreate(Node parent, float x, float y, const Tabbar::Names& entries) {
  auto change = [this](int index) { OnTabChange(index); };
  if (style_.type == 0) return PageTabs::TabbarCreate(parent, x, y, entries);
  if (style_.type == 1) return tabbar->CreateWithPathList(parent, x, y, change, entries, style_.vertical);
  tabbar->CreateWithImgPathList(parent, x, y, change, entries, style_.vertical, GetFullTabbarBtnRes());
}
