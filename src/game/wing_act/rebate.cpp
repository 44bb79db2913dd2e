// Exchanges points of the event for goods.
#include "game/wing_act/commands.h"
#include "game/wing_act/wing_act.h"
#include "ui/handlers.h"
#include "ui/reward/event_pages.h"

// Holds the points and the marks of each row as the realm reports them and shows them through one
// Offer. Buying sends only the row; the new stock and score come back as kGoods.one and kPoints.
class WingActRebateCC : public BaseProtocol {
  SINGLETON(WingActRebateCC)
  void Init() override {
    BaseProtocol::Init();
    // Describe supplies the common part of an exchange, and the lines below add what is special
    // here before the config is moved into the Offer.
    Offer::Config config = marks_.Describe(
        &GetShowCfg, [](int row) { SendProto(WingActCmd::kGoods.buy, row); },
        [](uint32_t muted) { SendProto(WingActCmd::kGoods.mute, muted); });
    config.cost = [this](int row) {
      // Points are no item in the bag, so the price carries its own name and the amount the player
      // has.
      return Value{{"name", L("WingAct.Points")}, {"have", score_}, {"count", GetShowCfg()[row]["count"]}};
    };
    config.desc = [this] {
      return WingCfg("ShenYiActReasureCfg")["desc"].Str() +
             L("WingAct.Today", {todayScore_, WingCfg("ShenYiActReasureCfg")["limitPoint"]});
    };
    config.ends = &WingAct::GetLeftTime;
    config.views = {"WingAct#Rebate"};
    config.remind = "WingActRebateRemind";
    goods_ = New<Offer>(std::move(config));
  }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(WingActCmd::kGoods.one, goods_,
                     [this](int row, int left) { marks_.left.Set(row, left); });
    RegisterProtocol(WingActCmd::kGoods.all, goods_,
                     [this](int64_t muted, const List<int>& left) { marks_.Set(muted, left); });
    RegisterProtocol(WingActCmd::kPoints, goods_, [this](int64_t points, int64_t of_today) {
      score_ = points;
      todayScore_ = of_today;
    });
  }

  // Rows must be numbered as in the realm's GetGoods, since a purchase sends just the number.
  // Without a fitting row the result is an empty table.
  static Value GetShowCfg() {
    const Value row = CombineRow(WingCfg("ShenYiActReasureCfg")["allList"]);
    return row ? row["allGrade"] : Value::NewTable();
  }

  int64_t score_ = 0, todayScore_ = 0;
  ExchangeMarks marks_;
  Own<Offer> goods_;
};
static const HandlerOf<class WingActCtrl, WingActRebateCC> rebate_handler;

class WingActRebatePage : public ExchangePage {
  void FlushPanel() override {
    ExchangePage::FlushPanel();
    // Set again at each flush, because the text changes with kPoints.
    SetDesc(offer->GetConfig().desc());  // it contains the points earned today
  }
};
VIEW("WingAct#Rebate", WingActRebatePage);
