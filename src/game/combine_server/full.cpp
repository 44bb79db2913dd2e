// Tiers for what the role has recharged since the merge.
#include "core/bit.h"
#include "feature.h"
#include "game/combine_server/api.h"
#include "game/combine_server/commands.h"
#include "ui/handlers.h"
#include "ui/reward/event_time.h"
#include "ui/reward/recharge_tiers.h"
#include "ui/reward/reward_row.h"

// Shows the tiers as rows of one offer. A row is a position in the filtered list, while claims and
// the mask go by the tier's own index, so `GetTier` has to translate between them.
class CSFullCC : public BaseProtocol {
  SINGLETON(CSFullCC)
  void Init() override {
    BaseProtocol::Init();
    // The general recharge tiers supply the base of the offer; the fields set afterwards add what
    // is special to this page or replace it. The finished config is then moved into the offer, so
    // it must not be used below that.
    Offer::Config config =
        RechargeTiers{.rows = ON(GetTiers),
                      .need = "recharge",
                      .paid = [this] { return fullMoney_; },
                      .has = [this](int row) { return HasBit(fullState_, GetTier(row) + 1); },
                      .get = [this](int row) { SendProto(CombineServerCmd::kClaimFull, GetTier(row)); }}
            .Describe();
    config.awards = [this](int row) { return GetTiers()[row]["reward"]; };
    config.desc = [] { return L("CombineServer.Tip11"); };
    config.ends = [] { return EventTime::Persists("CombineServerRecharge"); };
    config.views = {"CombineServer#Full"};
    config.remind = "CombineServerFull";
    tiers_ = New<Offer>(std::move(config));
  }
  // Stays open until the offer reports that it is done.
  bool isOpenFull() const { return !tiers_->IsDone(); }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(CombineServerCmd::kFull, tiers_, [this](int64_t claimed, int64_t paid) {
      fullState_ = uint32_t(claimed);
      fullMoney_ = paid;
      // Comes after both fields are stored, so the condition is judged by the new state.
      CheckCondType("CombineServer_Full");
    });
  }

  Value GetTiers() const {
    constexpr int kFourth = 4;
    // Whether the fourth tier was claimed decides about hiding the richest one. `HasBit` counts
    // from 1, so 4 + 1 tests bit 4.
    return RechargeTiers::HideRichest(CombineRow(Cfg("CombineServerRecharge")["rechargeReward"])["grade"],
                                      "recharge", HasBit(fullState_, kFourth + 1));
  }
  // Rows can be left out of the list, so the number of a row need not be that of its tier.
  int GetTier(int row) const { return int(GetTiers()[row]["index"].Int()); }

  uint32_t fullState_ = 0;  // tiers that were claimed; tier i is bit i
  int64_t fullMoney_ = 0;
  Own<Offer> tiers_;
};
static const HandlerOf<class CombineServerCtrl, CSFullCC> full_handler;
PROVIDE(CombineServer::isOpenFull, CSFullCC::isOpenFull);

VIEW("CombineServer#Full", RewardPage);
