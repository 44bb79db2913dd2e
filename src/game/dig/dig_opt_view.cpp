// A note in scenes where corpses can be dug up, with a button for the settings of auto-battle.
#include "engine/scene/on_screen.h"
#include "feature.h"
#include "game/bag/api.h"
#include "game/dig/api.h"
#include "game/setting/api.h"

class DigOptView : public BaseView {
  void InitSkin() override {
    config_tab = {{"dig_ui_cfg", 1}};
    zorder = -1;
    SetRootNodeOffPos({0, 202}, false, {0.5f, 0});
  }
  void LoadCallBack(int, int) override {
    Click("btn", [] { OpenViewByDef("Setting#Fighting"); });
    Bind(SettingEventType::GUAJI_SETTING_CHANGE, ON(FlushPanel));
    OnBagChange(ON(FlushPanel));
    constexpr double kInterval = 0.1;
    // The note hides while a corpse's board lies over its place on the screen. Boards move with
    // the scene and send no event for that, so the overlap is polled every 0.1 s.
    AddRunQuest([this] { root_node->setVisible(IsOpen() && !Dig::HasBoardIn(OnScreen(*root_node))); },
                kInterval);
  }
  void FlushPanel() override {
    // Without leave to pay in diamonds, at least one item from the bag is needed to count as
    // having tools.
    const bool digs = SettingApi::GetOneGuajiSetting(GUAJI_SETTING_TYPE::AUTO_DIG),
               has_tools = SettingApi::GetOneGuajiSetting(GUAJI_SETTING_TYPE::DIG_BY_ZS) ||
                           BagApi::GetItemNumInBagById(int(Cfg("DigDeadMonsterCfg")["nItemId"].Int())) > 0;
    const Value cells = Cfg("DigDeadMonsterCfg")["needBag"];
    // The first obstacle wins: digging switched off, then no tools, then too few cells. With
    // `needBag` 5, four empty cells give "BagFull".
    N("labNote").SetText(!digs                                 ? L("Dig.CanDig")
                         : !has_tools                          ? L("Dig.NoTools")
                         : BagApi::GetEmptyNum() < cells.Int() ? L("Dig.BagFull", {cells})
                                                               : L("Dig.DigsAlone"));
  }
};
VIEW("DigOpt", DigOptView);
