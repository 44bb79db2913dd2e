// Awards for recharging during the event.
#include "core/bit.h"
#include "game/wing_act/commands.h"
#include "game/wing_act/wing_act.h"
#include "ui/handlers.h"
#include "ui/reward/recharge_tiers.h"
#include "ui/reward/reward_row.h"

// Offers the tiers by their row in the shown list, while the server knows them by their `index`.
// GetTier translates for both the check of a claim and the request.
class WingActChargeCC : public BaseProtocol {
  SINGLETON(WingActChargeCC)
  void Init() override {
    BaseProtocol::Init();
    Offer::Config config =
        RechargeTiers{.rows = ON(GetShowList),
                      .need = "nNeedZs",
                      .paid = [this] { return charge_; },
                      .has = [this](int row) { return HasBit(flags_, GetTier(row)); },
                      .get = [this](int row) { SendProto(WingActCmd::kClaimCharge, GetTier(row)); }}
            .Describe();
    config.desc = [] { return L("WingAct.Tip2"); };
    config.ends = &WingAct::GetLeftTime;
    config.views = {"WingAct#Charge"};
    config.remind = "WingActChargeRemind";
    tiers_ = New<Offer>(std::move(config));
  }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(WingActCmd::kCharge, tiers_, [this](int64_t paid, int64_t claimed) {
      charge_ = paid;
      // Bit i - 1 stands for tier i: a value of 5 means that tiers 1 and 3 were claimed.
      flags_ = uint32_t(claimed);
    });
  }

  Value GetShowList() const {
    constexpr int kFourth = 4;
    // What is shown depends on whether the fourth tier was claimed, so the list can change with
    // `flags_` and is built anew for each call.
    return RechargeTiers::HideRichest(CombineRow(WingCfg("ShenYiActRechargeCfg"))["recharge"], "nNeedZs",
                                      HasBit(flags_, kFourth));
  }
  // The row has to come from the list as shown now, because its position there needn't equal the
  // tier.
  int GetTier(int row) const { return int(GetShowList()[row]["index"].Int()); }

  int64_t charge_ = 0;
  uint32_t flags_ = 0;  // tiers that were claimed
  Own<Offer> tiers_;
};
static const HandlerOf<class WingActCtrl, WingActChargeCC> charge_handler;
VIEW("WingAct#Charge", RewardPage);
