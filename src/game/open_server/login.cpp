// A gift for each day with a login.
#include "core/bit.h"
#include "feature.h"
#include "game/open_server/commands.h"
#include "ui/handlers.h"
#include "ui/reward/event_pages.h"
#include "ui/reward/event_time.h"

using enum REWARD_STATE;

// Shows a single gift, that of the latest day with a login, and sends the claim for it. The
// server's message brings two sets of days as bits; GetLastDay reduces each to its latest day, and
// showDay_ and hasGet_ keep the result, from which the offer's callbacks draw awards, title, state
// and red dot. Until a message names a day, day 1 is shown.
class OSLoginCC : public BaseProtocol {
  SINGLETON(OSLoginCC)
  void Init() override {
    BaseProtocol::Init();
    gift_ =
        New<Offer>(Offer::Config{.rows =
                                     [this] {
                                       return Value::List({{{"awards", GetCfg()}}});
                                     },
                                 .state = [this](int) { return hasGet_ ? GOT : ABLE; },
                                 .claim = [this](int) { SendProto(OpenServerCmd::kClaimLogin, showDay_); },
                                 .title = [this](int) { return L("OpenServer.LoginDay", {showDay_}); },
                                 .dot = [this](int) { return !hasGet_ && IsGrown(); },
                                 .desc = [] { return L("OpenServer.Tip32"); },
                                 .ends = [] { return EventTime::OpenDays("CondId110"); },
                                 .views = {"OpenServer#Login"},
                                 .remind = "OpenServerLogin"});
    // The red dot asks IsGrown, so a new level must refresh the offer even when no message comes.
    OnRoleAttr({OBJ_ATTR::CREATURE_LEVEL}, [this] { gift_->OnChange(); });
  }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(OpenServerCmd::kLogins, gift_, [this](int64_t days, int64_t claimed) {
      // With logins on days 1 to 3 (14) and claims for days 1 and 2 (6), came is 3 and got is 2,
      // so the gift of day 3 can be claimed. If came is 0, the former values stay.
      const int came = GetLastDay(days), got = GetLastDay(claimed);
      if (came) {
        showDay_ = came;
        hasGet_ = got == came;
      }
    });
  }

  // Day d is bit d; bit 0 is unused.
  static int GetLastDay(int64_t days) {
    const Value range = GlobalTable("GameCond")["CondId110"]["OpenServerRange"];
    // Counts down from the length of the range, both ends included: a range of 1 to 7 starts at 7.
    // The result is 0 if no day is found.
    int day = int(range[2].Int() - range[1].Int()) + 1;
    while (day > 0 && !HasBit(uint64_t(days), day + 1)) --day;
    return day;
  }
  static bool IsGrown() {
    return RoleData::Instance->GetRoleLevel() >= Cfg("LoginGiftsCfg")["levelLimit"].Int();
  }
  Value GetCfg() const { return Cfg("LoginGiftsCfg")["rewards"][showDay_]; }

  int showDay_ = 1;  // the day whose gift is shown
  bool hasGet_ = false;
  Own<Offer> gift_;
};
static const HandlerOf<class OpenServerCtrl, OSLoginCC> login_handler;

class OSLoginPage : public BoxPage {
  void InitSkin() override { config_tab = {{"open_server_ui_cfg", 2}}; }
};
VIEW("OpenServer#Login", OSLoginPage);
