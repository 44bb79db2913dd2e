// The windows in which wings are broken and promoted.
#include "game/wing_promote/wing_promote_cc.h"
#include "ui/equip/upgrade_panel.h"
#include "ui/handlers.h"

class WingPromoteCtrl : public HandlersCtrl<WingPromoteCtrl, WingPromoteCC> {
  SINGLETON(WingPromoteCtrl)
};
MODULE(WingPromoteCtrl);

// One class serves both windows. The type in the view's definition says which pill is meant, and
// the counts, limits and texts below are all looked up by it.
class WingPromoteView : public CommonUpView {
  void InitSkin() override { config_tab = {{"wing_promote_ui_cfg", 1}}; }
  void OnChoose(const Upgrade& up) override {
    const int type = view_def->type, done = cc_->GetTimes(type), limit = cc_->GetLimit(type);
    // The bonus is worked out for one more use as well. The text about the next bonus is added
    // only if that single use raises it and the line isn't at its top.
    const int bonus = cc_->GetBonus(type, done), next = cc_->GetBonus(type, done + 1);
    const Value text = Language("WingPromote");
    N("labName").SetText(text["Name"][type]);
    N("richTimes")
        .ParseRichText(L("WingPromote.Times", {GlobalFunc::GetColorStr(done < limit), done, limit}), 20);
    N("richBonus")
        .ParseRichText(L("WingPromote.Bonus", {bonus}) +
                           (next > bonus && !up.IsTop() ? L("WingPromote.NextBonus", {next}) : ""),
                       20);
    // The first number comes from a different column for each type, and the second is the
    // percentage that ten uses add.
    N("richDesc")
        .ParseRichText(
            Format(text["Desc"][type].Str(),
                   {Cfg("SwingLevelConfig")[type == WingPromoteCC::Break ? "canUseBreak" : "perUseTimes"],
                    WingPromoteCC::GetRate(type)}),
            18);
    N("btnDo").SetText(text["Button"][type]);
  }
  WingPromoteCC* cc_ = WingPromoteCC::Instance;
};
VIEW("WingPromote", WingPromoteView);
VIEW("WingBreak", WingPromoteView);
