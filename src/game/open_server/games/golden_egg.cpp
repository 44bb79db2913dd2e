// Golden eggs: each smash shows one award of the day.
#include "feature.h"
#include "game/open_server/games/commands.h"
#include "game/open_server/games/types.h"
#include "ui/api.h"
#include "ui/handlers.h"
#include "ui/wheel/covered_cells.h"

// A smash sends just the egg's number. The server answers with kEggs, which carries the smashes
// left and the award behind each egg, and that message is the one place where leftTimes_ and list_
// change. The callbacks given to CoveredCells read both fields when called, so they see the latest
// message.
class OSGoldenEggCC : public BaseProtocol {
  SINGLETON(OSGoldenEggCC)

  void Init() override {
    BaseProtocol::Init();
    eggs_ = New<CoveredCells>(
        CoveredCells::Config{.pool = [] { return GetCfg(); },
                             .found = [this](int egg) { return list_[egg]; },
                             .tries = [this] { return leftTimes_; },
                             .lack = [] { return Cfg("LuckyGoldenEggsCfg")["tipmsg"].Str(); },
                             .open = [](int egg) { SendProto(GamesCmd::kSmashEgg, egg); },
                             .counts = ON(GetTimesStr),
                             .effect = 113,
                             .views = {"OpenServer#GoldenEgg"},
                             .remind = "OpenServerGoldenEgg"});
  }

  // The pool depends on the open day, so it is looked up on demand and not kept. GetEggAwards
  // counts rows from the config's openDay: that day itself gives row 1, the next day row 2.
  static Value GetCfg() { return GetEggAwards(GetOpenServerDays()); }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(GamesCmd::kEggs, eggs_, [this](int64_t left, const List<int>& found) {
      leftTimes_ = int(left);
      list_ = found;
    });
  }

  std::string GetTimesStr() const {
    return L(ChongzhiUseToken ? "OpenServer.Tip67" : "OpenServer.Tip23", {leftTimes_});
  }

  int leftTimes_ = 0;
  List<int> list_;  // award of each egg; 0: whole
  Own<CoveredCells> eggs_;
};
static const HandlerOf<class OpenServerCtrl, OSGoldenEggCC> golden_egg_handler;

class OSGoldenEggPage : public CoveredCellsPage {
  void InitSkin() override { config_tab = {{"open_server_games_ui_cfg", 2}}; }
  void LoadCallBack(int index, int loaded_times) override {
    CoveredCellsPage::LoadCallBack(index, loaded_times);
    Click("btnHelp",
          [] { RuleDescTipApi::Show(Cfg("LuckyGoldenEggsCfg")[ChongzhiUseToken ? "desc2" : "desc"]); });
    // The panel prints today's recharged sum, so it must also be redrawn when that sum changes.
    Bind(OtherEventType::TODAY_CHARGE_GOLD_CHANGE, ON(FlushPanel));
  }
  void FlushPanel() override {
    CoveredCellsPage::FlushPanel();
    const int charged = GlobalFunc::GetRmbValue(OtherData::Instance->GetDayChargeGoldNum());
    N("richCharge").ParseRichText(L(ChongzhiUseToken ? "OpenServer.Tip66" : "OpenServer.Tip22", {charged}));
    // The third argument of the condition's range is its last day. With a last day of 7, day 5
    // shows 2 days left; from day 7 on, the floor keeps it at 0.
    const int64_t last_day = Cfg("GameCond")["CondId106"]["OpenServerRange"][2].Int();
    N("labDesc").SetText(L("OpenServer.Tip37", {std::max<int64_t>(last_day - GetOpenServerDays(), 0)}));
  }
  std::string FormatTime(const std::string& time) const override { return "活动剩余时间：" + time; }
};
VIEW("OpenServer#GoldenEgg", OSGoldenEggPage);
