/*
 * Draws a wheel as a circle of cells around an arrow, with the log, the spins and the time left. A
 * press sends the spin; the result comes back as flush data and starts the arrow, and the cells
 * keep their old contents until it stops. The second wheel reuses the page and overrides just the
 * prizes, the count and the time.
 */
#include "game/dream/wheel/wheel_cc.h"
#include "ui/wheel/wheel.h"
#include "ui/widget/item_mark.h"

// The page of the first wheel, and the base of the second one's.
class DreamTreasureBasePage : public SubView {
  static constexpr int kCells = DreamCmd::kSlots;
  struct Cell : BaseRender {
    void CreateChildCallBack() override { cell = CreateItemCell("phItem"); }
    void OnFlush() override {
      cell->SetData(data);
      ShowMark(N("imgDone"), DreamWheelCC::Instance->GetWheelIsGet(index));
    }
    bool CanSelect() const override { return false; }
    Own<ItemCell> cell;
  };

  void InitSkin() override { config_tab = {{"dream_ui_cfg", 8}}; }
  void LoadCallBack(int, int) override {
    constexpr float kRadius = 200;
    cells_ = CreateCircleCellGroup<Cell>("grpArrow", kRadius, kCells, "phCell");
    // Runs when the arrow stops: asks for the prize, then fills the cells that FlushPanel skipped
    // during the turn, so the new mark appears.
    wheel_ = New<Wheel>(N("grpArrow"), kCells, [this] {
      cc->SendWheelGet();
      FlushPanel();
    });
    log_ = CreateListView("phLog", "phLogCell", ClassOf<DrawLogRow>());
    log_->SetJumpDirection(ListView::Top);
    Click("btnDo", [this] {
      if (cc->GetSpins() > 0) return cc->SendWheel();
      ErrorRemind(L("Dream.Tip10"));
    });
    Click("btnHunt", [] { OpenViewByDef("Dream"); });
    TimerTxt("richTime", [this] { return GetTime(); });
  }
  void ShowIndexCallBack(int) override {
    // The log comes later as an answer, so the flush below still shows the one known before.
    cc->SendQueryWheelLog();
    FlushPanel();
  }
  void OnFlush(const Value& t, int) override {
    // Starts the arrow first, so that FlushPanel finds the wheel turning, disables the button and
    // leaves the cells alone.
    if (t["result"]) wheel_->Spin(int(t["result"]["position"].Int()));
    FlushPanel();
  }
  void FlushPanel() override {
    log_->SetDataList(cc->GetLog().GetTexts(L("Dream.Tip20"), COLORSTR::GOLD));
    const int spins = cc->GetSpins();
    N("richCount").ParseRichText(GetCount(), 18);
    N("richSpins").ParseRichText(L("Dream.Tip9", {GlobalFunc::GetColorStr(spins > 0), spins}), 18);
    N("btnDo").SetEnabled(!wheel_->IsTurning()).SetRemindFlag(spins > 0);
    if (wheel_->IsTurning()) return;  // hides the result until the arrow has stopped
    const Value awards = GetCfg()["RotaryAwards"];
    // Cells count from 0, positions from 1, and prizes go by slot: with slot 5 at position 2,
    // cells_[1] gets awards[5].
    for (int i = 1; i <= kCells; ++i) cells_[size_t(i) - 1]->SetData(awards[cc->GetWheelTrueIndex(i)]);
  }
  void CloseCallBack() override {
    // The wheel is null until LoadCallBack has run.
    if (wheel_) wheel_->Stop();
    cc->SendWheelGet();  // a prize may have been won just now
  }

  virtual Value GetCfg() const { return cc->GetWhellListCfg(); }
  virtual std::string GetCount() const { return L("Dream.Tip4", {cc->GetDreamCount()}); }
  virtual std::string GetTime() const {
    // Full days after today, whose rest is shown as a time: an endDay of 7 gives 1 on day 5 and 0
    // on day 6. Later days stay at 0.
    const int64_t days = Cfg("DmkjRotaryCfg")["endDay"].Int() - GetOpenServerDays() - 1;
    return L("Dream.WheelDay",
             {TimeUtil::FormatSecond2Str(TimeUtil::TodayServerLeftTime()), std::max<int64_t>(days, 0)});
  }

  std::vector<Own<Cell>> cells_;
  Own<Wheel> wheel_;
  Own<ListView> log_;

 protected:
  DreamWheelCC* cc = DreamWheelCC::Instance;
};
VIEW("DreamTurntable#Treasure", DreamTreasureBasePage);

class DreamTreasure2Page : public DreamTreasureBasePage {
  Value GetCfg() const override { return cc->GetWhell2ListCfg(); }
  std::string GetCount() const override {
    // Caps the count at the hunts for one round of prizes: with 10 per spin and 8 slots, 95 hunts
    // are shown as 80.
    const int64_t most = Cfg("DmkjRotaryCfg")["perCycleTimes"].Int() * DreamCmd::kSlots;
    return L("Dream.Tip22", {std::min(cc->GetDreamCount(), most)});
  }
  std::string GetTime() const override {
    // The end can pass while the page is open; the text is then empty instead of negative.
    const double left = cc->GetWhell2RemindTime();
    return left > 0 ? L("Dream.Tip21", {TimeUtil::FormatSecond2Str(left)}) : "";
  }
};
VIEW("DreamTurntable2#Treasure", DreamTreasure2Page);

VIEW("DreamTurntable", BigWindow);
VIEW("DreamTurntable2", BigWindow);
