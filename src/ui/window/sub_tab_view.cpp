/*
 * Shows a page's own tabs only while the page is open: OnLoaded builds them, and each SetVisible
 * passes its state on to them.
 */
#include "ui/window/sub_tab_view.h"

void SubTabView::Init() {
  SubView::Init();
  InitTabbarData();
}

void SubTabView::OnLoaded(int index) {
  InitTabbar();
  ShowTabs(IsOpen());  // the player may have left the page while it loaded
  SubView::OnLoaded(index);
}

void SubTabView::OnShown(int index, bool has_just_loaded) {
  if (IsOpen()) FollowPages();
  SubView::OnShown(index, has_just_loaded);
}

void SubTabView::SetVisible(bool visible) {
  SubView::SetVisible(visible);
  ShowTabs(visible);
}

// Does nothing before OnLoaded has built the tabs, since SetVisible can come earlier.
void SubTabView::ShowTabs(bool show) {
  if (tabbarScroll) tabbarScroll->setVisible(show);
  if (tabbar) tabbar->SetVisible(show);
}

Node SubTabView::OnGetUiNode(const std::string& name) {
  // Tabs go first, so a tab hides a node of the same name.
  Node tab = FindTab(name);
  return tab ? tab : SubView::OnGetUiNode(name);
}
