/*
 * Chooses the layouts for the frames of the event windows and, if SetAddBtn was switched on, adds
 * a blinking arrow that scrolls the tabs to their end.
 */
#include "ui/window/act_window.h"

#include "ui/xui.h"

void ActWindow::InitSkin() { config_tab = {{"common_win3_cfg", 1}, {"common_win3_cfg", 2}}; }

void ActWindow::OnCreateTabbarByBtn(const Tabbar::Names& names, float width, float height) {
  BigWindow::OnCreateTabbarByBtn(names, width, height);
  // The flag is read only here, so SetAddBtn must be called before the tabs are created.
  if (!isAddBtn_) return;
  Node arrow = GetTabbarParent().Add(XUI::CreateImageView(180, 185, ResPath::GetCommonBtn("tzh_btn5")), 1100);
  arrow.As()->setName("btnMoreTabs");
  arrow.AddClickEventListener(Tie(ON(OnClickArrow)));
  arrow.RunAction(RepeatForever(Sequence({FadeTo(1, 60), FadeTo(1, 255)})));
}

void ActWindow::OnClickArrow() {
  if (tabbarScroll) tabbarScroll->jumpToBottom();
}

void ActWindow4::InitSkin() {
  config_tab = {{"common_win4_cfg", 1}, {"common_win4_cfg", 2}, {"common_win4_cfg", 3, {0}, true, 1000}};
}

void ActWindow5::InitSkin() {
  config_tab = {{"common_win5_cfg", 1}, {"common_win5_cfg", 3, {0}, true, 1000}};
}
