// Fireworks: the player lights one of ten, which reveals its award.
#include "feature.h"
#include "game/anniversary/commands.h"
#include "game/bag/api.h"
#include "net/sys_activity_type.h"
#include "ui/handlers.h"
#include "ui/reward/event_time.h"
#include "ui/wheel/covered_cells.h"

// Lighting a firework only sends its cell. The award and the number of tries left come back from
// the server, so neither is guessed here.
class AnniversaryLottoCC : public BaseProtocol {
  SINGLETON(AnniversaryLottoCC)

  void Init() override {
    BaseProtocol::Init();
    fireworks_ = New<CoveredCells>(
        CoveredCells::Config{.pool = [] { return GetShowCfg()["libLists"]; },
                             .found = [this](int cell) { return list_[cell]; },
                             .tries = [this] { return left_; },
                             .lack = [] { return "当前燃放烟花次数不足"; },
                             .open = [this](int cell) { SendProto(AnniversaryCmd::kLightFirework, cell); },
                             .shown = &GetShownRows,
                             .counts = [this] { return GetCountStr(); },
                             .ends = [] { return EventTime::Of(SysActivityType::Anniversary); },
                             .views = {"Anniversary#Lotto"},
                             .remind = "AnniversaryLotto"});
  }

 private:
  void RegisterAllProtocols() override {
    // Replaces the whole state, while kFirework below changes one cell. Both are registered with
    // fireworks_.
    RegisterProtocol(AnniversaryCmd::kShownFireworks, fireworks_,
                     [this](int now_left, const List<int>& shown) {
                       left_ = now_left;
                       list_ = shown;
                     });
    RegisterProtocol(AnniversaryCmd::kFirework, fireworks_, [this](int now_left, int cell, int award) {
      // The server sends the new number of tries, so nothing is counted down here and a repeated
      // message does no harm.
      left_ = now_left;
      list_.Set(cell, award);
    });
  }

  static Value GetShowCfg() { return CombineRow(Cfg("AnniversaryLottoCfg")); }
  static Value GetShownRows() {  // without awards for the other sex
    const Value cfg = GetShowCfg();
    Value rows = Value::NewTable();
    // showAwards holds row numbers of libLists. Each award is put into a list of its own and kept
    // if GetMyAwards leaves anything of it: of rows 4 and 7, with 7 for the other sex, only 4
    // remains.
    for (const Value& row : cfg["showAwards"])
      if (!ItemApi::GetMyAwards(Value::List({cfg["libLists"][row]})).Empty()) rows.Push(row);
    return rows;
  }
  std::string GetCountStr() const {
    // The colour tells whether any tries are left.
    return Format("当前可燃放次数：{color;%s;%d}", {GlobalFunc::GetColorStr(left_ > 0), left_});
  }

  int left_ = 0;
  List<int> list_;  // the row of libLists that each has shown; 0: none yet
  Own<CoveredCells> fireworks_;
};
static const HandlerOf<class AnniversaryCtrl, AnniversaryLottoCC> lotto_handler;
VIEW("Anniversary#Lotto", CoveredCellsPage);
