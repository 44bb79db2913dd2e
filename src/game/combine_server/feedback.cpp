// Tiers of recharging. The player chooses one award of each.
#include "feature.h"
#include "game/combine_server/commands.h"
#include "net/sys_activity_type.h"
#include "ui/handlers.h"
#include "ui/reward/event_time.h"
#include "ui/reward/offer_tabs.h"

using enum REWARD_STATE;

// Builds one tab for each tier, with an offer whose rows are the awards to choose from. The sum
// paid opens a tier, and the choice stored for it closes it again.
class CSFeedbackCC : public BaseProtocol {
  SINGLETON(CSFeedbackCC)
  void Init() override {
    BaseProtocol::Init();
    tiers_ = New<OfferTabs>(OfferTabs::Config{
        .most = int(Cfg("CombinDrawBackCfg")["allGrade"].Count()),
        .offer = ON(GetTier),
        .name = [](int tier) { return L("Charge.Tip5", {GlobalFunc::GetRmbValue(GetNeed(tier))}); },
        .start = ON(GetFeedbackCellSelect),
        .view = "CombineServer#Feedback",
        .remind = "CombineServerFeedback"});
  }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(CombineServerCmd::kFeedback, tiers_, [this](int64_t paid, const List<int>& awards) {
      money_ = paid;
      chosen_ = awards;
    });
    // This message brings the sum alone, so the choices already known stay as they are.
    RegisterProtocol(CombineServerCmd::kFeedbackPaid, tiers_, [this](int64_t paid) { money_ = paid; });
  }

  static Value GetAwards(int tier) { return Cfg("CombinDrawBackCfg")["allGrade"][tier]["awardLibs"]; }
  static int64_t GetNeed(int tier) { return Cfg("CombinDrawBackCfg")["allGrade"][tier]["needZuanshi"].Int(); }
  static double GetLeftTime() {
    const double left = EventTime::Of(SysActivityType::Feedback);
    const Value cfg = Cfg("CombinDrawBackCfg");
    // Falls back on days since the merge when the event has no time left. The first day counts
    // too, hence the minus one: opening on day 2 for 3 days ends with day 4.
    return left > 0 ? left : EventTime::MergedDay(int(cfg["openDay"].Int() + cfg["lastDay"].Int()) - 1);
  }

  REWARD_STATE GetFeedbackCellState(int tier) const {
    // The choice is tested first, so a tier that was claimed stays `GOT` whatever the sum is.
    return chosen_[tier] ? GOT : money_ >= GetNeed(tier) ? ABLE : NOT;
  }
  // Opens the page at the first tier that can be claimed, or else the first not yet reached. If
  // all are claimed it is tier 1. The inner loop ends at the first tier without awards.
  int GetFeedbackCellSelect() const {
    for (const REWARD_STATE state : {ABLE, NOT})
      for (int tier = 1; GetAwards(tier); ++tier)
        if (GetFeedbackCellState(tier) == state) return tier;
    return 1;
  }

  Offer::Config GetTier(int tier) {
    return {
        .rows = [tier] { return GetAwards(tier); },
        .state =
            [this, tier](int award) {
              const REWARD_STATE state = GetFeedbackCellState(tier);
              // While the tier can be claimed, each award in it can. After award 2 is chosen,
              // award 2 is `GOT` and the others are `LATER`; before the tier is reached, all of
              // them are `LATER`.
              return state == ABLE || chosen_[tier] == award ? state : LATER;
            },
        .claim = [this, tier](int award) { SendProto(CombineServerCmd::kClaimFeedback, tier, award); },
        .awards = [tier](int award) { return Value::List({GetAwards(tier)[award]}); },
        .progress =
            [this, tier](int) {
              return Offer::Progress{GlobalFunc::GetRmbValue(money_), GlobalFunc::GetRmbValue(GetNeed(tier))};
            },
        .button =
            [this, tier](int award) {
              // Labels the awards that were passed over. An empty text sets no special label.
              return chosen_[tier] && chosen_[tier] != award ? L("CombineServer.ChoseOther") : "";
            },
        .desc = [] { return L("CombineServer.Tip96"); },
        .ends = &GetLeftTime,
        .in_order = true};
  }

  // In the same unit as `needZuanshi`, so the two compare directly; they are converted just for
  // display.
  int64_t money_ = 0;
  List<int> chosen_;  // the award by tier; 0: none yet
  Own<OfferTabs> tiers_;
};
static const HandlerOf<class CombineServerCtrl, CSFeedbackCC> feedback_handler;

VIEW("CombineServer#Feedback", OfferTabsPage);
