// Awards for recharging one amount on several days.
#include "feature.h"
#include "game/open_server/api.h"
#include "game/open_server/commands.h"
#include "ui/handlers.h"
#include "ui/reward/event_time.h"
#include "ui/reward/reward_row.h"
#include "ui/runtime/line_reminds.h"

using enum REWARD_STATE;

// Counts the days with a large enough recharge against the need of each row and offers the awards.
// The server sends the count and the claimed rows, kept in day_ and state_; GetProgress and
// GetState derive the rest from them and from the configured days. Besides the red dot for awards,
// a second reminder asks the player to recharge until the page was seen. Whether the event was
// announced as open is a separate flag, which other modules read through IsOpenSC.
class OSSeriesChargeCC : public BaseProtocol {
  SINGLETON(OSSeriesChargeCC)
  void Init() override {
    BaseProtocol::Init();
    days_ = New<Offer>(
        Offer::Config{.rows = [] { return Cfg("EvenDrawGiftCfg")["allGrade"]; },
                      .state = ON(GetState),
                      .claim = [this](int row) { SendProto(OpenServerCmd::kClaimSeries, row); },
                      .title = [this](int row) { return L("Charge.Tip4", {GetProgress(row).need}); },
                      .progress = ON(GetProgress),
                      .dot = [this](int row) { return IsOn() && GetState(row) == ABLE; },
                      .desc =
                          [] {
                            return L("OpenServer.SeriesCharge",
                                     {GlobalFunc::GetRmbValue(Cfg("EvenDrawGiftCfg")["needZs"].Int())});
                          },
                      .ends = [] { return EventTime::OpenDay(int(Cfg("EvenDrawGiftCfg")["endDay"].Int())); },
                      .in_order = true,
                      .views = {"OpenServer#SeriesCharge"},
                      .remind = "OpenServerSeriesCharge"});
    // Applies only while no day counts yet; from the first sufficient recharge on, the dot of the
    // offer is the only reminder.
    LineReminds::Add(
        this, "OpenServerSeriesCharge", "", [this] { return IsOn() && !day_ && !has_seen_; },
        "OpenServer#SeriesCharge");
  }
  // The reminder to recharge goes out once the page was seen; that for awards stays.
  void OnSeen() {
    // Set before the reminder is run again, as its condition reads this flag. It is not stored, so
    // a new start of the client shows the reminder again.
    has_seen_ = true;
    DoRemindDelayTime("OpenServerSeriesCharge");
  }
  bool IsOpenSC() const { return isOpenSC_; }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(OpenServerCmd::kSeries, days_, [this](int count, const List<int>& claimed) {
      day_ = count;
      state_ = claimed;
    });
    RegisterProtocol(OpenServerCmd::kSeriesOpen, [this] {
      // Set before CheckCondType, so that a condition asking IsOpenSC already gets true. Nothing
      // here sets it back.
      isOpenSC_ = true;
      CheckCondType("OpenServer_SC");
      days_->OnChange();
    });
  }

  // Reads the configured days at each call, both ends included, and does not depend on the
  // server's kSeriesOpen.
  static bool IsOn() {
    const Value cfg = Cfg("EvenDrawGiftCfg");
    return cfg["openDay"].Int() <= GetOpenServerDays() && GetOpenServerDays() <= cfg["endDay"].Int();
  }
  // After the last day each row leads to the recharge.
  REWARD_STATE GetState(int row) const {
    // Comes before the look at state_, so even a claimed row gives NOT once the event is over.
    if (GetOpenServerDays() > Cfg("EvenDrawGiftCfg")["endDay"].Int()) return NOT;
    return state_[row] ? GOT : GetProgress(row).have >= GetProgress(row).need ? ABLE : NOT;
  }
  // The count stops at the need, so that a row never shows more: 5 days with a need of 3 give 3 of
  // 3. GetState relies on have reaching need exactly.
  Offer::Progress GetProgress(int row) const {
    const int64_t need = Cfg("EvenDrawGiftCfg")["allGrade"][row]["needDay"].Int();
    return {std::min<int64_t>(day_, need), need};
  }

  bool isOpenSC_ = false, has_seen_ = false;
  int day_ = 0;      // days on which the role has recharged enough
  List<int> state_;  // by row; 0: not claimed yet
  Own<Offer> days_;
};
static const HandlerOf<class OpenServerCtrl, OSSeriesChargeCC> series_charge_handler;
PROVIDE(OpenServer::IsOpenSC, OSSeriesChargeCC::IsOpenSC);

class OSSeriesChargePage : public RewardPage {
  void ShowIndexCallBack(int index) override {
    // The page is built first; only then does OnSeen put out the reminder.
    RewardPage::ShowIndexCallBack(index);
    OSSeriesChargeCC::Instance->OnSeen();
  }
};
VIEW("OpenServer#SeriesCharge", OSSeriesChargePage);
