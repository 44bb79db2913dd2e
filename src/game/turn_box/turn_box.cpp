// Boxes with a wheel: one award is free, and the player pays for further turns, also for several in a row. Won prizes leave the wheel.
#include "core/bit.h"
#include "game/activity/api.h"
#include "game/bag/bag_data.h"
#include "game/turn_box/commands.h"
#include "game/turn_box/discount.h"
#include "net/sys_activity_type.h"
#include "ui/cost/cost.h"
#include "ui/equip/tip_section.h"
#include "ui/handlers.h"
#include "ui/list/combo_box.h"
#include "ui/wheel/lottery_box.h"
#include "ui/widget/item_mark.h"

// Holds the state of the open box and leads it through its messages. kOpen is answered by kBox and
// the free claim by kLeft; then each turn goes kTurn, kTurned, kClaim and kLeft. The window reads
// this state, and a run of turns goes on from here when kLeft arrives.
class TurnBoxCC : public BaseProtocol {
  SINGLETON(TurnBoxCC)
  void Init() override {
    BaseProtocol::Init();
    wheel = New<Lottery>(Lottery::Config{.prizes = [this] { return prizes_; },
                                         .won = [this](int cell) { return HasBit(gone_, cell); },
                                         .cost = ON(GetCost),
                                         .refusal = ON(GetRefusal),
                                         .draw =
                                             [this] {
                                               // Tells Turn that the wheel has really asked for a
                                               // turn and not refused it.
                                               has_asked_ = true;
                                               SendProto(TurnBoxCmd::kTurn);
                                             },
                                         .stopped =
                                             [this](int cell, const Value&) {
                                               // Marked when the pointer stops, not when the result
                                               // arrives, so the prize stays on the wheel while it
                                               // turns. The claim follows at once.
                                               gone_ = bit::_setBitValue(gone_, cell, true);
                                               SendGetAward();
                                             },
                                         .views = {"TurnBox"}});
  }

  void SendUseBox(const Series& box) { SendProto(TurnBoxCmd::kOpen, box); }
  void SetBox(const Value& box) {  // {free = its free award, pool = the prizes}
    // OnBox stores the box and the window then passes the same table again. Without this check,
    // that second call could start the box over and offer a claimed free award again.
    if (box["pool"] == std::exchange(pool_, box["pool"])) return;  // the window repeats the call
    wheel->OnChange();                                             // forgets the prizes won in the last box
    gone_ = 0;
    to_turn_ = 0;
    hasPrize = false;
    free_award = box["free"];
    prizes_ = FillCells(box["pool"]);
    isFree = true;
    leftTime = int(Cfg("StrollBoxCfg")["nTimes"].Int());
  }
  void SendGetFree() { SendProto(TurnBoxCmd::kClaimFree); }
  void SendGetAward() {
    // Stays set until kLeft arrives. If the prize is refused, the button can therefore claim it
    // again.
    hasPrize = true;
    claim_.Watch([] { SendProto(TurnBoxCmd::kClaim); });
  }

  // Not once the server has refused a turn or a prize, as then the player has to ask for it again.
  bool IsOnMulti() const {
    const bool may_be_late = to_turn_ > 0 && !hasPrize && !GameNet::Request::AreConfirmed();
    return wheel->IsBusy() || claim_.IsOpen() || may_be_late;
  }
  // `times` includes the turn that is asked for right now.
  void Start(int times) {
    to_turn_ = times;
    Turn();
  }
  // Ends a run without calling back the turn that is under way; its prize is still claimed.
  void Stop() { to_turn_ = 0; }
  // The next box of the same kind in the bag; null: none is left.
  ItemPtr FindNext() const {
    // The item that was opened is preferred while some of its stack is left. Otherwise the last
    // one of the same kind in the list is taken.
    ItemPtr next;
    for (const ItemPtr& item : BagData::Instance->GetItemDataList()) {
      if (item->series == item_series_) return item;
      if (item->item_id == item_id_) next = item;
    }
    return next;
  }
  static double GetDiscount() {
    return GetTurnBoxDiscount(Activity::GetSysActivityIsOpen(SysActivityType::NewYearEve),
                              GameCondMgr::Instance->GetValue("CondId431"), GetCombindCount());
  }

  Own<Lottery> wheel;
  Value free_award;
  bool isFree = false;    // the free award is unclaimed
  bool hasPrize = false;  // the prize of the last turn is
  int leftTime = 0;
  int64_t cost = 0;  // of the next turn, without a discount

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(TurnBoxCmd::kBox, ON(OnBox));
    RegisterProtocol(TurnBoxCmd::kLeft, ON(OnAward));
    RegisterProtocol(TurnBoxCmd::kTurned, [this](int cell) { wheel->OnResult(cell); });
  }

  static Value ToValue(const TurnBoxCmd::Award& award) {
    return {{"type", int(award.type)}, {"id", int(award.item_id)}, {"count", int64_t(award.count)}};
  }
  void OnBox(const Series& series, int item, const TurnBoxCmd::Award& free,
             const List<TurnBoxCmd::Award>& on_wheel) {
    item_series_ = series;
    item_id_ = item;
    Value prizes = Value::NewTable();
    for (const auto& prize : on_wheel) prizes.Push(ToValue(prize));
    const Value box{{"free", ToValue(free)}, {"pool", prizes}};
    // The state has to be complete before the window opens and reads it.
    SetBox(box);
    OpenFlushByDef("TurnBox", 0, "box", box);
  }
  // Answers the claim of the free award as well as that of a prize, so both flags are cleared.
  // That must precede Turn, as GetRefusal forbids turns while isFree is set.
  void OnAward(int, int turns, int64_t price) {
    leftTime = turns;
    cost = price;
    isFree = hasPrize = false;
    wheel->OnChange();
    Turn();
  }
  // Takes one turn of a run. With 3 chosen, to_turn_ falls to 2, 1 and 0 as the turns are asked
  // for, and the kLeft after the third finds 0 and stops.
  void Turn() {
    if (to_turn_ <= 0 || !leftTime) return Stop();
    // Draw calls `draw` before it returns if the turn is allowed, so the flag must be cleared
    // first. If it is still clear afterwards, the wheel has refused and the run ends.
    has_asked_ = false;
    wheel->Draw(false);  // or shows why it can't
    has_asked_ ? void(--to_turn_) : Stop();
  }
  // The role must own the full price, even while a discount lowers what the server takes.
  Value GetCost() const { return {{"type", tagAwardType::qatBindZS}, {"count", cost}}; }
  std::string GetRefusal() const {
    return isFree ? L("TurnBox.FreeFirst") : leftTime ? "" : L("TurnBox.NoneLeft");
  }

  // Cells count from 1. A box with three prizes gets five empty tables after them, so each cell of
  // the wheel has an entry.
  static Value FillCells(const Value& pool) {  // the rest of the wheel is empty
    constexpr int kCells = 8;
    Value prizes = Value::NewTable();
    for (int cell = 1; cell <= kCells; ++cell) prizes.Push(pool[cell] ? pool[cell] : Value::NewTable());
    return prizes;
  }
  Series item_series_;
  int64_t item_id_ = 0;
  Value pool_, prizes_ = FillCells({});  // as sent, and filled up to all cells
  // Cells whose prizes were won, by the numbers that the server sends in kTurned.
  uint32_t gone_ = 0;
  int to_turn_ = 0;  // turns left of several in a row
  GameNet::Request claim_;
  bool has_asked_ = false;
};

class TurnBoxCtrl : public HandlersCtrl<TurnBoxCtrl, TurnBoxCC> {
  SINGLETON(TurnBoxCtrl)
};
MODULE(TurnBoxCtrl);

// Shows the state that TurnBoxCC holds and passes presses on to it. What it keeps itself is the
// chosen number of turns, so closing it loses nothing of the box.
class TurnBoxView : public DetailView {
  void InitSkin() override {
    config_tab = {{"turn_box_skin", 1}};
    is_any_click_close = false;
  }
  double GetFlushDelay() const override { return 0; }  // meanwhile a press would pay the next price unseen
  void LoadCallBack(int, int) override {
    box_ = New<LotteryBox>(this, cc_->wheel.get());
    free_cell_ = CreateItemCell("phFree");
    Click("btnDo", ON(OnDo));
    Click("btnNext", ON(OnNext));
    Click("btnTimes", ON(OnTimes));
  }
  void OnFlush(const Value& t, int) override {
    // A flush without a box just redraws what is there.
    if (const Value news = t["box"]) cc_->SetBox(news);
    FlushPanel();
  }
  void FlushPanel() override {
    box_->Show();
    free_cell_->SetData(cc_->free_award);
    free_cell_->MarkIfBetter();
    ShowMark(N("imgDone"), !cc_->isFree);
    N("richDesc").ParseRichText(L(cc_->isFree ? "TurnBox.Free" : "TurnBox.Rules"));
    N("btnTimes").SetText(L("TurnBox.Times", {GetTimes()}));
    SetBtn("btnDo", L(cc_->isFree ? "TurnBox.Claim" : "TurnBox.Turn"), cc_->isFree || cc_->leftTime,
           cc_->isFree);
    N("btnNext").SetVisible(!cc_->isFree);
    FlushConsume();
  }
  void FlushConsume() {
    const int left = cc_->leftTime;
    N("richLeft").ParseRichText(cc_->isFree ? "" : left ? L("TurnBox.Left", {left}) : L("TurnBox.NoneLeft"));
    // The cost is emptied, or the price of an earlier turn would remain on the window.
    if (cc_->isFree || !left) return void(N("richCost").ParseRichText(""));
    const double discount = TurnBoxCC::GetDiscount();
    // Computed as at the server: 58 with a discount of 8 is 46.4, so 47 is shown.
    const int64_t price = GetTurnBoxPrice(cc_->cost, discount);
    const bool can = price <= RoleData::Instance->GetAllDiamond();
    N("btnDo").SetMeaning(price);
    N("richCost")
        .ParseRichText(L("TurnBox.Price", {GlobalFunc::GetColorStr(can), price,
                                           discount < 10 ? L("TurnBox.Discount", {discount}) : ""}));
  }
  // Limits the choice without changing it: 3 chosen with 2 left gives 2, and the next box offers 3
  // again. With no turn left the upper bound is still 1, since std::clamp must not get one below
  // the lower.
  int GetTimes() const { return std::clamp(turnTimes_, 1, std::max(cc_->leftTime, 1)); }
  bool IsBusy() {
    if (cc_->IsOnMulti()) ErrorRemind(L("TurnBox.Busy"));
    return cc_->IsOnMulti();
  }

  // The order matters: the free award comes first, as it bars turns, then a prize whose claim was
  // not answered. Both cost nothing, so a new turn is paid for when neither is waiting.
  void OnDo() {
    if (IsBusy()) return;
    if (cc_->isFree) return cc_->SendGetFree();
    if (cc_->hasPrize) return cc_->SendGetAward();
    Cost(cc_->wheel->GetConfig().cost()).Send([this] { cc_->Start(GetTimes()); });
  }
  void OnNext() {
    if (IsBusy()) return;
    // Looks for the box when the player agrees, as the bag may change while the question is open.
    const auto open = [this] {
      const ItemPtr next = cc_->FindNext();
      next ? cc_->SendUseBox(next->series) : ErrorRemind(L("TurnBox.NoBox"));
    };
    // Asks while turns are left, as the server drops them when it opens another box.
    cc_->leftTime ? void(ShowCommon(next_alert_, L("TurnBox.AskNext"), open, Alert::TurnBoxSwitch)) : open();
  }
  void OnTimes() {
    if (cc_->isFree) return ErrorRemind(L("TurnBox.FreeFirst"));
    if (IsBusy() || !cc_->leftTime) return;
    Value entries = Value::NewTable();
    // Entries begin at one turn, so the number of the chosen row is the number of turns.
    for (int times = 1; times <= cc_->leftTime; ++times)
      entries.Push({{"label", L("TurnBox.Times", {times})}});
    if (!combo_) combo_ = New<ComboBox>();
    const XNode* button = N("btnTimes").As();
    const auto choose = [this](int times) {
      turnTimes_ = times;
      FlushPanel();
    };
    combo_->SetDataAndOpen(entries, choose, button->convertToWorldSpace({0, button->getContentSize().height}),
                           GetTimes(), button->getContentSize().width, 520);
  }

  // Asks first while paid turns are still to be had; a finished box closes at once.
  void CloseHelper() override {
    if (!cc_->leftTime) return PopupView::CloseHelper();
    ShowCommon(close_alert_, L("TurnBox.AskClose"), [this] { PopupView::CloseHelper(); });
  }
  void CloseCallBack() override {
    // Ends the run before the wheel is closed. Otherwise the answer to the last claim would pay
    // for another turn with no window to show it.
    cc_->Stop();
    // Null if the window closes before it has loaded.
    if (box_) box_->Close();
    turnTimes_ = 1;
  }

  TurnBoxCC* cc_ = TurnBoxCC::Instance;
  int turnTimes_ = 1;  // chosen, in a row; also for the next boxes
  Own<LotteryBox> box_;
  Own<ItemCell> free_cell_;
  Own<ComboBox> combo_;
  Own<Alert> next_alert_, close_alert_;
};
VIEW("TurnBox", TurnBoxView);

// Using the item just asks the server to open it. The window comes with the answer, in OnBox.
static const TipUse open_box{ItemKinds::GetIsTurnBox, TipUse::OpensWindow("TurnBox", [](const ItemPtr& item) {
                               TurnBoxCC::Instance->SendUseBox(item->series);
                             })};
