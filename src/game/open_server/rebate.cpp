// Returns a part of the diamonds that were recharged and also spent on one day.
#include "feature.h"
#include "game/open_server/commands.h"
#include "ui/handlers.h"
#include "ui/reward/event_time.h"
#include "ui/reward/reward_row.h"

using enum REWARD_STATE;

// Offers the tiers of the daily rebate and works out their state on the client. The server's
// message only says which tiers are claimed; the sums recharged and spent today come from
// OtherData, and GetRebateState compares both with the need of the tier. A tier that lacks a
// recharge leads to OfferCharge, one that lacks spending to the refusal text. The page's cells
// read the same sums and GetNeed to show the progress.
class OSRebateCC : public BaseProtocol {
  SINGLETON(OSRebateCC)
  void Init() override {
    BaseProtocol::Init();
    tiers_ = New<Offer>(
        Offer::Config{.rows = [] { return Cfg("PerDayRebateCfg")["allGrade"]; },
                      .state = ON(GetRebateState),
                      .claim = [this](int tier) { SendProto(OpenServerCmd::kClaimRebate, tier); },
                      .title = [](int tier) { return L("OpenServer.RebateTier", {GetNeed(tier)}); },
                      .go = ON(OfferCharge),
                      .refusal = [](int tier) { return L("OpenServer.Tip6", {GetNeed(tier)}); },
                      .desc = [] { return Cfg("PerDayRebateCfg")["desc"].Str(); },
                      .ends = [] { return EventTime::OpenDay(int(Cfg("PerDayRebateCfg")["openDay"].Int())); },
                      .in_order = true,
                      .views = {"OpenServer#Rebate"},
                      .remind = "OpenServerRebate"});
    // Both sums decide the state of a tier and can change without a kRebate message, so each
    // refreshes the offer.
    Bind({OtherEventType::TODAY_CHARGE_GOLD_CHANGE, OtherEventType::TODAY_CONSUME_GOLD_CHANGE},
         [this] { tiers_->OnChange(); });
  }

  static int64_t GetNeed(int tier) { return Cfg("PerDayRebateCfg")["allGrade"][tier]["nZuanShi"].Int(); }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(OpenServerCmd::kRebate, tiers_,
                     [this](const List<int>& claimed) { rebateList_ = claimed; });
  }

  // With ChongzhiUseToken the need is converted from diamonds by RMB_DIAMOND, and the text differs
  // to match.
  void OfferCharge(int tier) {
    ShowCharge(charge_,
               ChongzhiUseToken ? L("OpenServer.Tip68", {GetNeed(tier) / COMMON_CONSTS::RMB_DIAMOND})
                                : L("OpenServer.Tip5", {GetNeed(tier)}),
               false);
  }

  // NOT: too little was recharged. LATER: too little was spent.
  REWARD_STATE GetRebateState(int tier) const {
    // The order matters: a claimed tier stays GOT whatever the sums are, and a lacking recharge
    // comes before lacking spending. For a need of 300, 100 recharged and 50 spent give NOT, 300
    // and 50 give LATER, 300 and 300 give ABLE.
    if (rebateList_[tier] == 1) return GOT;
    if (OtherData::Instance->GetDayChargeGoldNum() < GetNeed(tier)) return NOT;
    return OtherData::Instance->GetDayConsumeGoldNum() < GetNeed(tier) ? LATER : ABLE;
  }

  List<int> rebateList_;  // by tier; 1: claimed
  Own<Offer> tiers_;
  Own<Alert> charge_;
};
static const HandlerOf<class OpenServerCtrl, OSRebateCC> rebate_handler;

class OSRebatePage : public RewardPage {
  struct Cell : RewardRow {
    void OnFlush() override {
      RewardRow::OnFlush();
      // The recharged sum is shown in the same unit as in OfferCharge; the spent sum stays in
      // diamonds, so its unit is 1.
      const int64_t unit = ChongzhiUseToken ? COMMON_CONSTS::RMB_DIAMOND : 1;
      Show("richCharged", ChongzhiUseToken ? "OpenServer.Tip69" : "OpenServer.Tip7",
           OtherData::Instance->GetDayChargeGoldNum() / unit, unit);
      Show("richSpent", "OpenServer.Tip8", OtherData::Instance->GetDayConsumeGoldNum(), 1);
    }
    // Expects have already divided by unit and divides only the need itself. The numbers turn
    // green once have reaches need.
    void Show(const char* node, const char* text, int64_t have, int64_t unit) {
      const int64_t need = OSRebateCC::GetNeed(GetRow()) / unit;
      N(node).ParseRichText(L(text, {C3b2Str(have >= need ? COLOR3B::GREEN : COLOR3B::RED), have, need}), 18);
    }
  };
  void InitSkin() override { config_tab = {{"open_server_ui_cfg", 1}}; }
  RenderClass GetRender() const override { return ClassOf<Cell>(); }
};
VIEW("OpenServer#Rebate", OSRebatePage);
