// Recharging on several days, with a tab for each amount. The server opens one edition after the other.
#include "feature.h"
#include "game/open_server/api.h"
#include "game/open_server/commands.h"
#include "ui/handlers.h"
#include "ui/reward/event_time.h"
#include "ui/reward/recharge_days.h"

// One RechargeDays serves all editions: its callbacks look up the edition through
// GetConfigReward() when they are called, so a new edition only has to change openIndex_ and
// stateData_.
class OSSuccessionCC : public BaseProtocol {
  SINGLETON(OSSuccessionCC)
  void Init() override {
    BaseProtocol::Init();
    // The tabs are created here with a fixed count, while the edition can change later. So the
    // largest edition decides: with editions of 3, 4 and 3 tiers there are 4 tabs.
    int64_t tiers = 0;
    for (const Value& edition : Cfg("ContiDrawAwardsCfg")["allGrade"])
      tiers = std::max(tiers, int64_t(edition["allGrade"].Count()));
    days_ = New<RechargeDays>(RechargeDays::Config{
        .grades = int(tiers),
        .cfg = [this](int tier) { return GetConfigReward()["allGrade"][tier]; },
        .counted = [this](int tier) { return stateData_[tier]; },
        .claim = [this](int tier, int row) { SendProto(OpenServerCmd::kClaimSuccession, tier, row); },
        .ends = [this] { return EventTime::OpenDay(int(GetConfigReward()["dayRang"][2].Int())); },
        .view = "OpenServer#Succession",
        .remind = "OpenServerSuccession"});
  }
  bool IsOpen() const { return openIndex_ > 0; }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(OpenServerCmd::kEdition, [this](int edition) {
      openIndex_ = edition;
      OnChange();
    });
    RegisterProtocol(OpenServerCmd::kSuccession, [this](const List<OpenServerCmd::DaysOfTier>& tiers) {
      // The message holds no tier numbers. The order of its entries gives the tier, so the old
      // list must be cleared first.
      stateData_.Clear();
      for (const auto& [days_paid, claimed] : tiers) stateData_.Push({days_paid, claimed});
      OnChange();
    });
  }

  // While the event is closed, openIndex_ is 0 and this reads edition 1, so the callbacks still
  // find a row; 3 stays 3.
  Value GetConfigReward() const { return Cfg("ContiDrawAwardsCfg")["allGrade"][std::max(openIndex_, 1)]; }
  void OnChange() {
    CheckCondType("OSSuccessionOpen");
    days_->OnChange();
  }

  int openIndex_ = 0;  // the edition; 0: closed
  List<RechargeDays::Counted> stateData_;
  Own<RechargeDays> days_;
};
static const HandlerOf<class OpenServerCtrl, OSSuccessionCC> succession_handler;
PROVIDE(OSSuccession::IsOpen, OSSuccessionCC::IsOpen);

VIEW("OpenServer#Succession", RechargeDaysPage);
