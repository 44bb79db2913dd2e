// Two awards for each day of the event; the second one needs a payment on that day.
#include "game/chongzhi/api.h"
#include "game/wing_act/commands.h"
#include "game/wing_act/wing_act.h"
#include "ui/handlers.h"
#include "ui/reward/offer_tabs.h"

using enum REWARD_STATE;

// Keeps today's two claim flags from kLogin and derives the state of each day's awards from them,
// the event day and today's payments; OfferTabs builds one offer a day through GetOffer.
class WingActLoginCC : public BaseProtocol {
  SINGLETON(WingActLoginCC)
  void Init() override {
    BaseProtocol::Init();
    days_ = New<OfferTabs>(OfferTabs::Config{.most = CountDays(),
                                             .offer = ON(GetOffer),
                                             .name = [](int day) { return L("WingAct.Day", {day}); },
                                             .refusal = [](int day) -> std::optional<std::string> {
                                               if (day == WingAct::GetDay()) return {};
                                               return L("WingAct.OtherDay");
                                             },
                                             .start = &WingAct::GetDay,
                                             .view = "WingAct#Login",
                                             .remind = "WingActLoginRemind"});
    // GetState reads today's payments, which no kLogin message carries, so their change has to
    // refresh the tabs by itself.
    Bind(OtherEventType::TODAY_CHARGE_GOLD_CHANGE, [this] { days_->OnChange(); });
  }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(WingActCmd::kLogin, days_, [this](bool login, bool recharge) {
      isGot_ = {login, recharge};
    });
  }

  enum Award { Login = 1, Recharge };

  // Tabs are laid out once in Init, so the longest row decides: rows of 5 and 7 days give 7.
  // GetRows returns an empty table for a day that the current row lacks.
  static int CountDays() {  // the most of any number of merges
    size_t days = 0;
    for (const Value& row : WingCfg("ShenYiActLoginCfg")) days = std::max(days, row["allDay"].Count());
    return int(days);
  }
  static Value GetRows(int day) {
    const Value cfg = CombineRow(WingCfg("ShenYiActLoginCfg"))["allDay"][day];
    // The order must match Award and the numbers in the realm's ClaimLogin: entry 1 is for the
    // login, entry 2 for the payment.
    return cfg ? Value::List({{{"awards", cfg["awards"]}}, {{"awards", cfg["drawAwards"]}}})
               : Value::NewTable();
  }
  REWARD_STATE GetState(int day, int award) const {
    // The flags in isGot_ belong to today alone, so any other day, past or future, is answered
    // before they are read.
    if (day != WingAct::GetDay()) return LATER;
    if (isGot_[award]) return GOT;
    return award == Login || Chongzhi::GetTodayCharge() > 0 ? ABLE : NOT;
  }
  Offer::Config GetOffer(int day) {
    // The claim sends the award but no day, because the realm pays for its own current day. Only
    // today's tab can therefore be ABLE.
    return {.rows = [day] { return GetRows(day); },
            .state = [this, day](int award) { return GetState(day, award); },
            .claim = [](int award) { SendProto(WingActCmd::kClaimLogin, award); },
            .title = [](int award) { return L(award == Login ? "WingAct.Login" : "WingAct.LoginCharge"); },
            .desc = [] { return L("WingAct.Tip1"); },
            .ends = &WingAct::GetLeftTime,
            .in_order = true};
  }

  List<bool> isGot_;  // today's
  Own<OfferTabs> days_;
};
static const HandlerOf<class WingActCtrl, WingActLoginCC> login_handler;
VIEW("WingAct#Login", OfferTabsPage);
