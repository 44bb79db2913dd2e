// Two awards for the days on which the role has recharged enough.
#include "feature.h"
#include "game/combine_server/commands.h"
#include "ui/handlers.h"
#include "ui/reward/event_time.h"
#include "ui/reward/reward_row.h"
#include "ui/widget/progress_bar.h"

using enum REWARD_STATE;

// Keeps the recharge days and claimed awards that the server reports, and works out from them what
// the page shows. A kRebate message sets all three numbers at once, and the state, progress and
// texts are computed from them on request. Claiming only sends the row, so an award turns to GOT
// when the server's next message has its bit.
class CSRebateCC : public BaseProtocol {
  SINGLETON(CSRebateCC)
  void Init() override {
    BaseProtocol::Init();
    rewards_ = New<Offer>(
        Offer::Config{.rows = &GetRechargeRebateCfg,
                      .state =
                          [this](int row) {
                            const Offer::Progress days = GetProgress(row);
                            // The claimed bit is tested before the days, or a fetched award would
                            // look claimable again. With rewardState_ 2 (binary 10), row 1 is GOT,
                            // while row 2 is ABLE at 7 of 7 days and NOT at 5.
                            return rewardState_ >> row & 1 ? GOT : days.have >= days.need ? ABLE : NOT;
                          },
                      .claim = [this](int row) { SendProto(CombineServerCmd::kClaimRebate, row); },
                      .awards = [](int row) { return GetRechargeRebateCfg()[row]["reward"]; },
                      .title = [this](int row) { return L("Charge.Tip4", {GetProgress(row).need}); },
                      .progress = ON(GetProgress),
                      .desc = [] { return L("CombineServer.Tip16", {GlobalFunc::GetRmbValue(GetNeed())}); },
                      .ends = [] { return EventTime::Persists("CombineServerRechargeRebateCfg"); },
                      .in_order = true,
                      .views = {"CombineServer#Rebate"},
                      .remind = "CombineServerRebate"});
  }
  std::string GetToday() const {
    // Both sums are converted before they are compared, so the chosen text agrees with the two
    // numbers that it prints.
    const int today = GlobalFunc::GetRmbValue(todayPay_), need = GlobalFunc::GetRmbValue(GetNeed());
    return L(today >= need ? "CombineServer.Tip17" : "CombineServer.Tip18", {today, need});
  }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(CombineServerCmd::kRebate, rewards_,
                     [this](int64_t today, int64_t days, int64_t claimed) {
                       todayPay_ = today;
                       payDay_ = days;
                       rewardState_ = uint32_t(claimed);
                     });
  }

  static int64_t GetNeed() { return Cfg("CombineServerRechargeRebateCfg")["everdayRec"].Int(); }
  // The row for exactly this number of merges, else the first one.
  static Value GetRechargeRebateCfg() {
    const Value rows = Cfg("CombineServerRechargeRebateCfg")["combineTimesCfg"],
                own = rows[GetCombindCount()], row = own ? own : rows[1];
    // The order makes the three-day award row 1 and the seven-day one row 2, the numbers by which
    // ClaimRebate on the server tells them apart. Swapping them would claim the wrong award.
    return Value::List({row["threeDayReward"], row["sevenDayReward"]});
  }
  Offer::Progress GetProgress(int row) const {
    const int64_t need = GetRechargeRebateCfg()[row]["needDays"].Int();
    // The days are capped at the need, so 9 days for an award of 7 show as 7 of 7. The state stays
    // right, as it asks only whether have reaches need.
    return {std::min(payDay_, need), need};
  }

  int64_t todayPay_ = 0, payDay_ = 0;
  uint32_t rewardState_ = 0;  // row i is bit i
  Own<Offer> rewards_;
};
static const HandlerOf<class CombineServerCtrl, CSRebateCC> rebate_handler;

class CSRebatePage : public RewardPage {
  struct Cell : RewardRow {
    void CreateChildCallBack() override {
      RewardRow::CreateChildCallBack();
      bar = CreateProgressBar("barDays", 1);
    }
    void OnFlush() override {
      RewardRow::OnFlush();
      // The bar takes its numbers from the same progress function as the state, so a full bar and
      // a claimable award go together.
      const Offer::Progress days = GetOffer()->GetConfig().progress(GetRow());
      // The lower limit of 1 avoids a division by zero when the config gives no days. With 2 of 3
      // days the bar stands at about 67 percent.
      bar->SetPercent(100.f * float(days.have) / float(std::max<int64_t>(days.need, 1)));
    }
    Own<ProgressBar> bar;
  };
  void InitSkin() override { config_tab = {{"combine_server_ui_cfg", 4}}; }
  RenderClass GetRender() const override { return ClassOf<Cell>(); }
  ScrollDir GetDirection() const override { return ScrollDir::Horizontal; }
  void FlushPanel() override {
    RewardPage::FlushPanel();
    N("richToday").ParseRichText(CSRebateCC::Instance->GetToday(), 20);
  }
};
VIEW("CombineServer#Rebate", CSRebatePage);
