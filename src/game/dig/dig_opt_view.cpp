// A note where corpses can be dug, with a way to the settings of auto-battle.
#include "feature.h"

class DigOptView : public BaseView {
  void InitSkin() override {
    config_tab = {{"dig_ui_cfg", 1}};
    can_penetrate = true;
    zorder = -1;
    SetRootNodeOffPos({0, 202}, false, {0.5f, 0});
  }
  void LoadCallBack(int, int) override {
    Click("btn", [] { OpenViewByDef("Setting#Fighting"); });
  }
};
VIEW("DigOpt", DigOptView);
