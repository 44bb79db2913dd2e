// The wheel of blessings: each draw costs more than the one before, and each prize is won once a day.
#include "core/bit.h"
#include "feature.h"
#include "game/anniversary/commands.h"
#include "game/anniversary/types.h"
#include "net/sys_activity_type.h"
#include "ui/cost/cost.h"
#include "ui/handlers.h"
#include "ui/reward/event_time.h"
#include "ui/wheel/lottery_box.h"

// A draw only sends kBless. The server answers with the prize, which goes to the wheel, and with
// the flags of all prizes won, from which both the marks on the wheel and the next price follow.
class AnniversaryBlessCC : public BaseProtocol {
  SINGLETON(AnniversaryBlessCC)

  void Init() override {
    BaseProtocol::Init();
    // The lambdas reach wheel_ and getSign_ through this when they are called. The button's text
    // uses wheel_ itself, so it must not be asked for before this assignment is done.
    wheel_ =
        New<Lottery>(Lottery::Config{.prizes = [] { return GetShowCfg()["pool"]; },
                                     .won = [this](int prize) { return HasBit(getSign_, prize); },
                                     .cost = [this] { return GetConsume(); },
                                     .lack = [] { OpenViewByDef("Boss"); },
                                     .draw = [this] { SendProto(AnniversaryCmd::kBless); },
                                     .lamp = HorseLamp::Trail,
                                     .desc = [this] { return GetDesc(); },
                                     .button = [this] { return wheel_->HasDraw() ? "祈福" : "前往获得"; },
                                     .ends = [] { return EventTime::Of(SysActivityType::Anniversary); },
                                     .views = {"Anniversary#Bless"},
                                     .remind = "AnniversaryBless"});
  }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(AnniversaryCmd::kBlessings, wheel_, [this](int64_t won) { getSign_ = uint32_t(won); });
    // Only passes the prize on; it isn't marked as won here, since getSign_ changes with
    // kBlessings alone.
    RegisterProtocol(AnniversaryCmd::kBlessed, [this](int prize) { wheel_->OnResult(prize); });
  }

  static Value GetShowCfg() { return CombineRow(Cfg("AnniversaryTreasureHuntCfg")["blessingCfg"]); }
  // The number of prizes won sets the price: flags of 5 (prizes 1 and 3) mean two draws so far.
  Value GetConsume() const { return GetBlessPrice(GetShowCfg(), std::popcount(getSign_)); }
  std::string GetDesc() const {
    return L("AnniversaryDraw.Bless") + "\n" + L("AnniversaryDraw.BlessCost", {Cost(GetConsume()).GetText()});
  }

  uint32_t getSign_ = 0;  // prize i is bit i - 1
  Own<Lottery> wheel_;
};
// Nothing refers to this object by name, yet it must stay: it adds the class to the festival's
// controller.
static const HandlerOf<class AnniversaryCtrl, AnniversaryBlessCC> bless_handler;
VIEW("Anniversary#Bless", LotteryPage);
