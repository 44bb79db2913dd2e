// Boxes with a wheel: one award is free, and then the player pays for turns, several in a row if it likes. What was won leaves the wheel.
#include "core/bit.h"
#include "game/activity/api.h"
#include "game/bag/bag_data.h"
#include "game/turn_box/commands.h"
#include "game/turn_box/discount.h"
#include "net/sys_activity_type.h"
#include "ui/equip/tip_section.h"
#include "ui/handlers.h"
#include "ui/list/combo_box.h"
#include "ui/wheel/lottery_box.h"
#include "ui/widget/item_mark.h"

class TurnBoxCC : public BaseProtocol {
  SINGLETON(TurnBoxCC)
  void Init() override {
    BaseProtocol::Init();
    wheel = New<Lottery>(Lottery::Config{.prizes = [this] { return prizes; },
                                         .won = [this](int cell) { return HasBit(gone, cell); },
                                         .cost = ON(GetCost),
                                         .refusal = ON(GetRefusal),
                                         .room = 1,
                                         .draw =
                                             [this] {
                                               has_asked = true;
                                               SendProto(TurnBoxCmd::kTurn);
                                             },
                                         .stopped =
                                             [this](int cell, const Value&) {
                                               gone = bit::_setBitValue(gone, cell, true);
                                               SendProto(TurnBoxCmd::kClaim);
                                             },
                                         .views = {"TurnBox"}});
  }

  void SendUseBox(const Series& box) { SendProto(TurnBoxCmd::kOpen, box); }
  void SetBox(const Value& box) {  // that is open now: its free award, and what is on the wheel
    if (box["pool"] == std::exchange(pool, box["pool"])) return;  // the window hears of it later
    wheel->OnChange();                                            // what it knows of the last one
    gone = 0;
    to_turn = 0;
    free_award = box["free"];
    prizes = FillCells(box["pool"]);
    isFree = true;
    leftTime = int(Cfg("StrollBoxCfg")["nTimes"].Int());
  }
  void SendGetFree() { SendProto(TurnBoxCmd::kClaimFree); }

  bool IsOnMulti() const { return wheel->IsRunning() || to_turn > 0; }
  void Start(int times) {
    to_turn = times;
    Turn();
  }
  void Stop() { to_turn = 0; }
  // The next box of that kind in the bag; none: there is no more.
  ItemPtr FindNext() const {
    ItemPtr next;
    for (const ItemPtr& item : BagData::Instance->GetItemDataList()) {
      if (item->series == item_series) return item;
      if (item->item_id == item_id) next = item;
    }
    return next;
  }
  static int64_t GetDiscount() {
    return GetTurnBoxDiscount(Activity::GetSysActivityIsOpen(SysActivityType::NewYearEve),
                              GameCondMgr::Instance->GetValue("CondId431"), GetCombindCount());
  }

  Own<Lottery> wheel;
  Value free_award;
  bool isFree = false;  // it waits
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
    item_series = series;
    item_id = item;
    Value prizes = Value::NewTable();
    for (const auto& prize : on_wheel) prizes.Push(ToValue(prize));
    const Value box{{"free", ToValue(free)}, {"pool", prizes}};
    SetBox(box);
    OpenFlushByDef("TurnBox", 0, "box", box);
  }
  void OnAward(int, int turns, int64_t price) {
    leftTime = turns;
    cost = price;
    isFree = false;
    wheel->OnChange();
    Turn();
  }
  void Turn() {
    if (to_turn <= 0 || !leftTime) return Stop();
    has_asked = false;
    wheel->Draw();  // or it says why not
    has_asked ? void(--to_turn) : Stop();
  }
  Value GetCost() const { return {{"type", tagAwardType::qatBindZS}, {"count", cost}}; }
  std::string GetRefusal() const {
    return isFree ? L("TurnBox.FreeFirst") : leftTime ? "" : L("TurnBox.NoneLeft");
  }

  static Value FillCells(const Value& pool) {  // the rest of the wheel is empty
    constexpr int kCells = 8;
    Value prizes = Value::NewTable();
    for (int cell = 1; cell <= kCells; ++cell) prizes.Push(pool[cell] ? pool[cell] : Value::NewTable());
    return prizes;
  }
  Series item_series;
  int64_t item_id = 0;
  Value pool, prizes = FillCells({});  // as told, and a cell each
  uint32_t gone = 0;
  int to_turn = 0;  // of a run of turns
  bool has_asked = false;
};

class TurnBoxCtrl : public HandlersCtrl<TurnBoxCtrl, TurnBoxCC> {
  SINGLETON(TurnBoxCtrl)
};

class TurnBoxView : public DetailView {
  void InitSkin() override {
    config_tab = {{"turn_box_skin", 1}};
    is_any_click_close = false;
  }
  void LoadCallBack(int, int) override {
    box = New<LotteryBox>(this, cc->wheel.get());
    free_cell = CreateItemCell("phFree");
    Click("btnDo", ON(OnDo));
    Click("btnNext", ON(OnNext));
    Click("btnTimes", ON(OnTimes));
  }
  void OnFlush(const Value& t, int) override {
    if (const Value news = t["box"]) cc->SetBox(news);
    FlushPanel();
  }
  void FlushPanel() override {
    box->Show();
    free_cell->SetData(cc->free_award);
    ShowMark(N("imgDone"), !cc->isFree);
    turnTimes = std::clamp(turnTimes, 1, std::max(cc->leftTime, 1));
    N("richDesc").ParseRichText(L(cc->isFree ? "TurnBox.Free" : "TurnBox.Rules"));
    N("btnTimes").SetText(L("TurnBox.Times", {turnTimes}));
    SetBtn("btnDo", L(cc->isFree ? "TurnBox.Claim" : "TurnBox.Turn"), cc->isFree || cc->leftTime, cc->isFree);
    N("btnNext").SetVisible(!cc->isFree);
    FlushConsume();
  }
  void FlushConsume() {
    const int left = cc->leftTime;
    N("richLeft").ParseRichText(cc->isFree ? "" : left ? L("TurnBox.Left", {left}) : L("TurnBox.NoneLeft"));
    if (cc->isFree || !left) return void(N("richCost").ParseRichText(""));
    const int64_t discount = TurnBoxCC::GetDiscount(), price = GetTurnBoxPrice(cc->cost, discount);
    const bool can = price <= RoleData::Instance->GetAllDiamond();
    N("richCost")
        .ParseRichText(L("TurnBox.Price", {GlobalFunc::GetColorStr(can), price,
                                           discount < 10 ? L("TurnBox.Discount", {discount}) : ""}));
  }
  bool IsBusy() {
    if (cc->IsOnMulti()) ErrorRemind(L("TurnBox.Busy"));
    return cc->IsOnMulti();
  }

  void OnDo() {
    if (!IsBusy()) cc->isFree ? cc->SendGetFree() : cc->Start(turnTimes);
  }
  void OnNext() {
    if (IsBusy()) return;
    const auto open = [this] {
      const ItemPtr next = cc->FindNext();
      next ? cc->SendUseBox(next->series) : ErrorRemind(L("TurnBox.NoBox"));
    };
    cc->leftTime ? void(ShowCommon(next_alert, L("TurnBox.AskNext"), open, Alert::TurnBoxSwitch)) : open();
  }
  void OnTimes() {
    if (cc->isFree) return ErrorRemind(L("TurnBox.FreeFirst"));
    if (IsBusy() || !cc->leftTime) return;
    Value entries = Value::NewTable();
    for (int times = 1; times <= cc->leftTime; ++times)
      entries.Push({{"label", L("TurnBox.Times", {times})}});
    if (!combo) combo = New<ComboBox>();
    const XNode* button = N("btnTimes").As();
    const auto choose = [this](int times) {
      turnTimes = times;
      FlushPanel();
    };
    combo->SetDataAndOpen(entries, choose, button->convertToWorldSpace({0, button->getContentSize().height}),
                          turnTimes, button->getContentSize().width, 520);
  }

  void CloseHelper() override {
    if (!cc->leftTime) return PopupView::CloseHelper();
    ShowCommon(close_alert, L("TurnBox.AskClose"), [this] { PopupView::CloseHelper(); });
  }
  void CloseCallBack() override {
    cc->Stop();
    if (box) box->Close();
    turnTimes = 1;
  }

  TurnBoxCC* cc = TurnBoxCC::Instance;
  int turnTimes = 1;  // in a row
  Own<LotteryBox> box;
  Own<ItemCell> free_cell;
  Own<ComboBox> combo;
  Own<Alert> next_alert, close_alert;
};
VIEW("TurnBox", TurnBoxView);

static const TipUse open_box{ItemKinds::GetIsTurnBox,
                             [](const ItemPtr& item) { TurnBoxCC::Instance->SendUseBox(item->series); }};
