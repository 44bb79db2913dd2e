// Covers the change to another server, until the role stands in its first scene there.
#include "feature.h"

class CrossLoadingView : public BaseView {
  int dots = 0;

  void InitSkin() override {
    config_tab = {{"login_ui_cfg", 7}};
    zorder = COMMON_CONSTS::ZORDER_LOGIN;
  }

  void LoadCallBack(int, int) override {
    N("labText").As<XText>()->enableOutline({0, 0, 0});
    AddRunQuest(ON(Step), 0.5);
    Step();
  }

  void Step() {
    dots = (dots + 1) % 4;
    N("labText").SetText(L("Login.CrossLoading") + " " + std::string(size_t(dots), '.'));
  }
};
VIEW("scripts/game/login/cross_loading_view", CrossLoadingView);
