#include "ui/window/navigation_bar.h"

NavigationBar::NavigationBar(BaseView* target, int cond_type) : PageTabs(this, target) {
  condType = cond_type;
}

void NavigationBar::SetStyle(Style look) {
  style = std::move(look);
  tabbarOnScroll = style.isScroll;
}

void NavigationBar::SetData(std::vector<ViewKey> tabs) {
  tabbar_group = std::move(tabs);
  InitTabbar();
}

std::string NavigationBar::GetTabbarRes(int index) const {
  std::string entry = style.GetTabbarRes ? style.GetTabbarRes(index, tabbar_group[size_t(index) - 1]) : "";
  return entry.empty() ? PageTabs::GetTabbarRes(index) : entry;
}

std::string NavigationBar::GetFullTabbarBtnRes() const {
  return style.fullRes.empty() ? PageTabs::GetFullTabbarBtnRes() : style.fullRes;
}

void NavigationBar::TabbarCreate(Node parent, float x, float y, const Tabbar::Names& entries) {
  auto change = [this](int index) { OnTabChange(index); };
  if (style.type == 0) return PageTabs::TabbarCreate(parent, x, y, entries);
  if (style.type == 1) return tabbar->CreateWithPathList(parent, x, y, change, entries, style.vertical);
  tabbar->CreateWithImgPathList(parent, x, y, change, entries, style.vertical, GetFullTabbarBtnRes());
}
