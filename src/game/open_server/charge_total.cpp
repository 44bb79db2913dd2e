// Awards for what the role has recharged since the server opened.
#include "core/bit.h"
#include "feature.h"
#include "game/open_server/commands.h"
#include "ui/handlers.h"
#include "ui/reward/event_time.h"
#include "ui/reward/reward_row.h"

using enum REWARD_STATE;

// Holds the recharged total and the claimed tiers from the server. The Offer keeps no copy of
// them: its functions read both whenever a state, text or button is needed.
class OSChargeTotalCC : public BaseProtocol {
  SINGLETON(OSChargeTotalCC)
  void Init() override {
    BaseProtocol::Init();
    tiers_ = New<Offer>(Offer::Config{
        .rows = &GetTiers,
        .state =
            [this](int tier) {
              // The claim is tested first, so a claimed tier stays GOT although the total still
              // covers it. A total equal to the need is enough. With claimed bits 101, tiers 1 and
              // 3 are done.
              return HasBit(dailyFlag_, tier) ? GOT : chargeNum_ >= GetNeed(tier) ? ABLE : NOT;
            },
        .claim = [this](int tier) { SendProto(OpenServerCmd::kClaimTotal, tier); },
        .title = [](int tier) { return L("Charge.Tip5", {GlobalFunc::GetRmbValue(GetNeed(tier))}); },
        .progress =
            [this](int tier) {
              // Both amounts are converted for display alone. The state above compares the raw
              // numbers.
              return Offer::Progress{GlobalFunc::GetRmbValue(chargeNum_),
                                     GlobalFunc::GetRmbValue(GetNeed(tier))};
            },
        .button = [this](int tier) { return chargeNum_ >= GetNeed(tier) ? "领取奖励" : "前往充值"; },
        .desc = [] { return L("OpenServer.ChargeTotal"); },
        .ends = [] { return EventTime::OpenDays("CondId1010"); },
        .in_order = true,
        .views = {"OpenServer#ChargeTotal"},
        .remind = "OSChargeTotalRemind"});
  }

 private:
  void RegisterAllProtocols() override {
    // Total and claims arrive together and are replaced together, so a tier isn't judged by a new
    // total and old claims.
    RegisterProtocol(OpenServerCmd::kTotal, tiers_, [this](int64_t paid, int64_t claimed) {
      chargeNum_ = paid;
      dailyFlag_ = uint32_t(claimed);
    });
  }

  static Value GetTiers() { return Cfg("server/config/activity/QiRiLeiChongActivityCfg")["recharge"]; }
  static int64_t GetNeed(int tier) { return GetTiers()[tier]["nNeedZs"].Int(); }

  int64_t chargeNum_ = 0;
  uint32_t dailyFlag_ = 0;  // claimed tiers
  Own<Offer> tiers_;
};
static const HandlerOf<class OpenServerCtrl, OSChargeTotalCC> charge_total_handler;

VIEW("OpenServer#ChargeTotal", RewardPage);
