/*
 * Shows an alert with a single button that restarts the client, and counts down on its label until
 * the restart comes by itself.
 */
#include "ui/notice/error_alert.h"

#include "core/process.h"

void ErrorAlert::InitSkin() {
  Alert::InitSkin();
  zorder = COMMON_CONSTS::ZORDER_ERROR;
  background_opacity = 172;
  is_any_click_close = false;
  UseOne();
  SetOkFunc([] { ReStart(); });
}

void ErrorAlert::Start(const std::string& text, int seconds) {
  if (IsOpen()) return;
  SetLableString(text);
  ShowRest(seconds);
  Open();
  AddCountDown(seconds, 1, [this](double elapsed, double total) {
    // Rounded up, so that the label doesn't reach 0 early: after 9.2 of 10 seconds it still says
    // 1.
    ShowRest(int(std::ceil(total - elapsed)));
    if (elapsed >= total) ReStart();
  });
}

void ErrorAlert::ShowRest(int seconds) {
  SetOkString(L("Login.AutoReStart") + "(" + std::to_string(seconds) + ")");
}

// In the lower right corner.
void ErrorAlert::ShowIndexCallBack(int index) {
  constexpr Point kMargin{-10, 10};
  Alert::ShowIndexCallBack(index);
  Node(GetRootNode()).SetAnchorPoint(1, 0);
  SetRootNodeOffPos(kMargin, true, {1, 0});
}
