/*
 * Keeps the interface mode and the tips here, so that both can be set while there is no view. A
 * loaded view is told about each change, and the PROVIDE lines hand these methods to the Mainui
 * functions.
 */
#include "game/mainui/mainui_ctrl.h"

MODULE(MainuiCtrl);

MainuiView* MainuiCtrl::GetView() const {
  return MainuiView::Instance && MainuiView::Instance->IsLoaded() ? MainuiView::Instance.get() : nullptr;
}

void MainuiCtrl::SetUiMode(Mainui::UIMode mode) {
  // The new mode is stored before the view and the condition are told, so both find it in place.
  // Setting the same mode again does nothing.
  if (std::exchange(ui_mode_, mode) == mode) return;
  if (MainuiView* view = GetView()) view->OnUiMode();
  CheckCondType("UIPKMode");
}

void MainuiCtrl::InvateTip(MAINUI_TIP_TYPE kind, int count, Fn<void()> click) {
  // A later call replaces both count and click of its kind; zero or less removes the tip.
  if (count > 0)
    tips_[kind] = {count, std::move(click)};
  else
    tips_.erase(kind);
  if (MainuiView* view = GetView()) view->FlushTips();
}

void MainuiCtrl::StartLoad(Fn<void()> loaded) {
  if (!MainuiView::Instance) ViewManager::Instance->GetViewOnRequireList(ViewKey("MainUi"));
  MainuiView::Instance->StartLoad(std::move(loaded));
}

PROVIDE(Mainui::HasView, MainuiCtrl::GetView);
PROVIDE(Mainui::StartLoad, MainuiCtrl::StartLoad);
PROVIDE(Mainui::GetUiMode, MainuiCtrl::GetUiMode);
PROVIDE(Mainui::SetNormalUiMode, MainuiCtrl::SetNormalUiMode);
PROVIDE(Mainui::InvateTip, MainuiCtrl::InvateTip);
