// A note where corpses can be dug, with a way to the settings of auto-battle.
#include "feature.h"
#include "game/setting/api.h"

class DigOptView : public BaseView {
  void InitSkin() override {
    config_tab = {{"dig_ui_cfg", 1}};
    can_penetrate = true;
    zorder = -1;
    SetRootNodeOffPos({0, 202}, false, {0.5f, 0});
  }
  void LoadCallBack(int, int) override {
    Click("btn", [] { OpenViewByDef("Setting#Fighting"); });
    Bind(SettingEventType::GUAJI_SETTING_CHANGE, ON(FlushPanel));
  }
  void FlushPanel() override {
    const bool digs = SettingApi::GetOneGuajiSetting(GUAJI_SETTING_TYPE::AUTO_DIG);
    N("labNote").SetText(L(digs ? "Dig.DigsAlone" : "Dig.CanDig"));
  }
};
VIEW("DigOpt", DigOptView);
