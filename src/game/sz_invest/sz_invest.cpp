// An investment in the equipment of gods: it is bought once, and gives an award on each of seven days.
#include "feature.h"
#include "game/chongzhi/api.h"
#include "game/sz_invest/commands.h"
#include "ui/handlers.h"
#include "ui/reward/reward_row.h"

class SZInvestCC : public BaseProtocol {
  SINGLETON(SZInvestCC)

  void Init() override {
    BaseProtocol::Init();
    // The claim sends no day, because kClaim has no fields and the realm picks the award of the
    // plan's current day. The state comes from GetState.
    days_ = New<Offer>(
        Offer::Config{.rows = [] { return Cfg("GodEquipInvestCfg")["allDay"]; },
                      .state = ON(GetState),
                      .claim = [](int) { SendProto(SZInvestCmd::kClaim); },
                      .title = [](int day) { return L("SZInvest.Day", {GlobalFunc::GetChinese(day)}); },
                      .views = {"SZInvest"}});
    // The purchase is an Offer with one row, the whole config, so row 1 stands for the plan. A
    // curDay_ other than 0 makes it GOT.
    plan_ = New<Offer>(
        Offer::Config{.rows = [] { return Value::List({Cfg("GodEquipInvestCfg")}); },
                      .state = [this](int) { return curDay_ ? REWARD_STATE::GOT : REWARD_STATE::NOT; },
                      .claim = [](int) {},
                      .price =
                          [](int) {
                            const Value cfg = Cfg("GodEquipInvestCfg");
                            return Offer::Price{cfg["drawZuanShi"].Int(), int(cfg["drawType"].Int())};
                          },
                      .button = [](int) { return std::string("投资%d元"); }});
    RegisterCheckRemind([] { return 1; }, "SZInvest");  // SetHasReminded hides it while no award waits
  }

  // A day that has passed is over, whether its award was claimed or not.
  REWARD_STATE GetState(int day) const {
    // With curDay_ 3 and flag_ false, days 1 and 2 are GOT, 3 is ABLE and 4 is LATER. Once flag_
    // is true, 3 is GOT too. With curDay_ 0, each day from 1 is LATER.
    if (day < curDay_ || (day == curDay_ && flag_)) return REWARD_STATE::GOT;
    return day == curDay_ ? REWARD_STATE::ABLE : REWARD_STATE::LATER;
  }
  bool HasAward() const { return days_->HasAward(); }
  Offer* GetPlan() const { return plan_.get(); }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(SZInvestCmd::kDay, [this](int day, int claimed) {
      curDay_ = day;
      flag_ = claimed != 0;
      // Both fields must be set before the offers are refreshed, as their states are computed from
      // them. HasAward then asks days_ for the new state.
      plan_->OnChange();
      days_->OnChange();
      SetHasReminded("SZInvest", !HasAward());
    });
  }

  int curDay_ = 0;     // 0: not bought
  bool flag_ = false;  // the award of curDay_ was claimed
  Own<Offer> days_, plan_;
};

class SZInvestCtrl : public HandlersCtrl<SZInvestCtrl, SZInvestCC> {
  SINGLETON(SZInvestCtrl)
};
MODULE(SZInvestCtrl);

class SZInvestView : public ActWindow4 {
  void InitSkin() override {
    ActWindow4::InitSkin();
    InsertSkinTo({"zz_invest_skin", 2});
  }
  void LoadCallBack(int, int) override {
    cells_ = CreateCellGroup<RewardRow>(7, "phCell");
    Click("btnBuy", [] { SZInvestCC::Instance->GetPlan()->Press(1); });
    RenderUnit::CreateEffectNew(207, N("btnBuy"));
  }
  void ShowIndexCallBack(int) override {
    // Without a waiting award, opening the window is enough to mark the reminder as seen.
    if (!SZInvestCC::Instance->HasAward()) SetHasReminded("SZInvest");
    FlushPanel();
  }
  void FlushPanel() override {
    Offer* plan = SZInvestCC::Instance->GetPlan();
    // days_ is found by the view it names in its config, while plan_ names none and comes from
    // SZInvestCC.
    Offer* days = Offer::OfView("SZInvest");
    for (auto& cell : cells_) cell->SetData(days->GetData(cell->GetIndex()));
    // NOT holds only while curDay_ is 0, so the button vanishes after the purchase.
    N("btnBuy").SetVisible(plan->State(1) == REWARD_STATE::NOT).SetText(plan->GetButton(1));
  }
  std::vector<Own<RewardRow>> cells_;
};
VIEW("SZInvest", SZInvestView);
