// The window of awards for recharging, and the small one that invites to a first recharge.
#include "game/charge/charge_cc.h"
#include "game/charge/combine_succession_cc.h"
#include "ui/handlers.h"
#include "ui/reward/gift_view.h"
#include "ui/window/habits.h"

class ChargeRewardCtrl
    : public HandlersCtrl<ChargeRewardCtrl, ChargeCC, ChargeSuccessionCC, CombineSuccessionCC> {
  SINGLETON(ChargeRewardCtrl)
};
MODULE(ChargeRewardCtrl);

VIEW("ChargeEveryDay", StartsAtRedDot<ActWindow>);

VIEW("ChargeEveryDay#Daily", RewardPage);
VIEW("ChargeEveryDay#Succession", RechargeDaysPage);

// Each grade has a picture, and another one after kOften merges.
class MergedDaysPage : public RechargeDaysPage {
  void InitSkin() override { config_tab = {{"charge_ui_cfg", 2}}; }
  void ShowTab(int grade) override {
    RechargeDaysPage::ShowTab(grade);
    constexpr int kOften = 7;
    const std::string usual = "mr_desc_" + std::to_string(grade) + (GetCombindCount() >= kOften ? "_1" : "");
    N("imgDesc").SetImage(ResPath::GetDailyChargeResPath(days->GetConfig().cfg(grade)["banner"].Str(usual)));
    N("labMoney").SetText(days->GetName(grade));
  }
};
VIEW("ChargeEveryDay#CombineSuccession", MergedDaysPage);

// Shows the lowest tier of the first recharges that isn't claimed yet.
class ChargeFirstView : public GiftView {
  void InitSkin() override { config_tab = {{"charge_ui_cfg", 1}}; }
  void ShowIndexCallBack(int index) override {
    if (offer->IsDone()) return BaseView::CloseHelper();
    GiftView::ShowIndexCallBack(index);
  }
  Model GetModel(const Value& info) const override {  // an effect
    return {0, int(info[1].Int())};
  }
  void FlushPanel() override {
    GiftView::FlushPanel();
    N("labTitle").SetText(L("Charge.FirstTitle", {ChargeCC::GetFirstDrawCfg()[row]["drawRmb"].Int()}));
  }
};
VIEW("ChargeFirst", ChargeFirstView);
