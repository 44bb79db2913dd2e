// Keeps the mode and the tips of the main interface, also before its view is loaded.
#pragma once
#include <map>

#include "game/mainui/api.h"
#include "game/mainui/mainui_view.h"

class MainuiCtrl : public BaseController {
  SINGLETON(MainuiCtrl)
  static constexpr SecondInstance kSecondInstance = SecondInstance::Refused;

  MainuiView* GetView() const;        // null until it is loaded
  void StartLoad(Fn<void()> loaded);  // builds the view before it is opened

  Mainui::UIMode GetUiMode() const { return ui_mode_; }
  void SetUiMode(Mainui::UIMode mode);
  void SetNormalUiMode() { SetUiMode(Mainui::UIMode::NORMAL); }

  struct Tip {
    int count;
    Fn<void()> click;
  };
  const std::map<MAINUI_TIP_TYPE, Tip>& GetTips() const { return tips_; }
  void InvateTip(MAINUI_TIP_TYPE kind, int count, Fn<void()> click);

 private:
  Mainui::UIMode ui_mode_ = Mainui::UIMode::NORMAL;
  std::map<MAINUI_TIP_TYPE, Tip> tips_;
};
