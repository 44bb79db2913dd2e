// Covers the way into the game, and to another server, until the role stands in its first scene there.
#include "feature.h"

class CrossLoadingView : public BaseView {
  int dots_ = 0;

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
    dots_ = (dots_ + 1) % 4;
    const char* text = IS_CHANGING_SERVER ? "Login.CrossLoading" : "Login.Loading";
    const std::string side(size_t(dots_), '.');  // on both, so that the text stands still
    N("labText").SetText(side + " " + L(text) + " " + side);
  }
};
VIEW("CrossLoading", CrossLoadingView);
