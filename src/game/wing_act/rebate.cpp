// Points of the event are exchanged for goods.
#include "game/wing_act/wing_act.h"
#include "ui/handlers.h"
#include "ui/reward/event_pages.h"

class WingActRebateCC : public BaseProtocol {
  SINGLETON(WingActRebateCC)
  void Init() override {
    BaseProtocol::Init();
    Offer::Config config = marks.Describe(
        &GetShowCfg, [this](int row) { SendProto(169, Char(row)); },
        [this](Int muted) { SendProto(168, muted); });
    config.cost = [this](int row) {
      return Value{{"name", L("WingAct.Points")}, {"have", score}, {"count", GetShowCfg()[row]["count"]}};
    };
    config.desc = [this] {
      return Cfg("ShenYiActReasureCfg")["desc"].Str() +
             L("WingAct.Today", {todayScore, Cfg("ShenYiActReasureCfg")["limitPoint"]});
    };
    config.ends = &WingAct::GetLeftTime;
    config.views = {"WingAct#Rebate"};
    config.remind = "WingActRebateRemind";
    goods = New<Offer>(std::move(config));
  }

 private:
  void RegisterAllProtocols() override {
    sys_id = ProtocolIDConst::Activity2;
    RegisterProtocol(237, goods, [this](MsgReader& in) { marks.ReadOne(in); });
    RegisterProtocol(238, goods, [this](MsgReader& in) { marks.Read(in); });
    RegisterProtocol(239, goods, [this](MsgReader& in) {
      score = in.UInt();
      todayScore = in.UInt();
    });
  }

  static Value GetShowCfg() {
    const Value row = CombineRow(Cfg("ShenYiActReasureCfg")["allList"]);
    return row ? row["allGrade"] : Value::NewTable();
  }

  int64_t score = 0, todayScore = 0;
  ExchangeMarks marks;
  Own<Offer> goods;
};
static const HandlerOf<class WingActCtrl, WingActRebateCC> rebate_handler;

class WingActRebatePage : public ExchangePage {
  void FlushPanel() override {
    ExchangePage::FlushPanel();
    SetDesc(offer->GetConfig().desc());  // it says how much of the day's points was earned
  }
};
VIEW("WingAct#Rebate", WingActRebatePage);
