// Treasure boxes: each holds a reward of every pool, one of which is drawn, once.
#include <algorithm>

#include "core/game_math.h"
#include "game/bag/item_data.h"
#include "game/treasure_box/commands.h"
#include "ui/equip/tip_section.h"
#include "ui/handlers.h"
#include "ui/wheel/lottery_box.h"

// Holds the opened box and links it to the shared lottery. Using a box sends a request; the answer
// opens the window with the rolled entries, and the window hands them to SetBox. A draw is
// answered with a pool, which becomes a cell for the light to stop at, and the stop asks the
// server to pay.
class TreasureBoxCC : public BaseProtocol {
  SINGLETON(TreasureBoxCC)
  void Init() override {
    BaseProtocol::Init();
    // The callbacks all read won_, so one field settles the state: while it is 0 there is one draw
    // and no refusal, and once a cell is won there are no draws left and a text says why.
    lottery =
        New<Lottery>(Lottery::Config{.prizes = ON(GetPrizes),
                                     .won = [this](int cell) { return cell == won_; },
                                     .draws = [this] { return int(!won_); },
                                     .refusal = [this] { return won_ ? L("TreasureBox.Opened") : ""; },
                                     .draw = [] { SendProto(TreasureBoxCmd::kDraw); },
                                     .stopped = [](int, const Value&) { SendProto(TreasureBoxCmd::kTake); },
                                     .lamp = HorseLamp::LongTrail,
                                     .views = {"TreasureBox"}});
  }
  void SendUseBox(const Series& box) { SendProto(TreasureBoxCmd::kOpen, box); }
  // Sets the opened box: {kind, entries = a number in each pool, id = its item}.
  void SetBox(const Value& box) {
    lottery->OnChange();  // forgets the prize of the last box
    won_ = 0;
    listData_.clear();
    const Value pools = Cfg("SaintAreaTreasureBoxCfg")[box["kind"]]["rewardPool"];
    int index = 0;
    for (const Value& entry : box["entries"]) {
      ++index;
      // The random order mixes the cells, so a prize's cell says nothing about its pool. The index
      // stays with the entry, because the server names the winner by pool.
      listData_.push_back({pools[index][entry], index, GameMath::Rand(1, 1000)});
    }
    std::ranges::sort(listData_, {}, &Entry::order);
    item_id_ = box["id"].Int();
  }
  bool IsDrawn() const { return won_ > 0; }
  int64_t GetBox() const { return item_id_; }
  Own<Lottery> lottery;

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(TreasureBoxCmd::kOpened, &OnInfo);
    RegisterProtocol(TreasureBoxCmd::kDrawn, [this](int pool) {
      // Translates the server's pool into the shuffled cell, counted from 1: if pool 3 was sorted
      // into sixth place, won_ becomes 6. An unknown pool falls back to cell 1, so the box still
      // counts as drawn.
      const auto entry = std::ranges::find(listData_, pool, &Entry::index);
      won_ = entry == listData_.end() ? 1 : int(entry - listData_.begin()) + 1;
      lottery->OnResult(won_);
    });
  }

  static constexpr size_t kCells = 8;
  struct Entry {
    Value item;
    int index = 0;  // of its pool, as the server numbers them
    int order = 0;
  };
  static void OnInfo(int kind, const List<int>& rolled, int64_t item_id) {
    Value entries = Value::NewTable();
    for (int entry : rolled) entries.Push(entry);
    // A kind without a row opens no window. The data travel with the flush, and SetBox runs when
    // the view receives them.
    if (Cfg("SaintAreaTreasureBoxCfg")[kind])
      OpenFlushByDef("TreasureBox", 0, "box", {{"kind", kind}, {"entries", entries}, {"id", item_id}});
  }
  Value GetPrizes() const {
    Value prizes = Value::NewTable();
    // Fills up to eight cells with empty tables, so a box with fewer pools, or no box at all,
    // still gives a full ring.
    for (size_t cell = 0; cell < std::max(kCells, listData_.size()); ++cell)
      prizes.Push(cell < listData_.size() && listData_[cell].item ? listData_[cell].item : Value::NewTable());
    return prizes;
  }

  std::vector<Entry> listData_;
  int64_t item_id_ = 0;
  int won_ = 0;  // the cell; 0: nothing was drawn yet
};

class TreasureBoxCtrl : public HandlersCtrl<TreasureBoxCtrl, TreasureBoxCC> {
  SINGLETON(TreasureBoxCtrl)
};
MODULE(TreasureBoxCtrl);

class TreasureBoxView : public DetailView {
  void InitSkin() override {
    config_tab = {{"treasure_box_skin", 1}};
    is_any_click_close = false;
  }
  void LoadCallBack(int, int) override { box_ = New<LotteryBox>(this, cc_->lottery.get()); }
  void OnFlush(const Value& t, int) override {
    // Present when the server has opened a box. Other flushes must not reach SetBox, which would
    // forget the result and shuffle the cells again.
    if (const Value news = t["box"]) cc_->SetBox(news);
    FlushPanel();
  }
  void FlushPanel() override {
    box_->Show();
    N("btnDraw").SetEnabled(!cc_->IsDrawn());
    ItemData::SetItemColorName(int(cc_->GetBox()), N("labName"));
  }
  void CloseCallBack() override {
    // The window may close before LoadCallBack has made the box.
    if (box_) box_->Close();
  }
  void CloseHelper() override {
    // Closing is refused while the light runs, since its stop is what sends the request for the
    // award.
    if (cc_->lottery->IsRunning()) return;
    // With the prize drawn or no box opened, nothing is pending and the window closes without
    // asking.
    if (cc_->IsDrawn() || !cc_->GetBox()) return PopupView::CloseHelper();
    ShowCommon(alert_, L("TreasureBox.AskClose"), [this] { PopupView::CloseHelper(); });
  }

  TreasureBoxCC* cc_ = TreasureBoxCC::Instance;
  Own<LotteryBox> box_;
  Own<Alert> alert_;
};
VIEW("TreasureBox", TreasureBoxView);

static const TipUse open_box{ItemKinds::GetIsTreasureBox,
                             TipUse::OpensWindow("TreasureBox", [](const ItemPtr& item) {
                               // Sends the request alone; the window appears once the server has
                               // answered, so a refused box opens nothing.
                               TreasureBoxCC::Instance->SendUseBox(item->series);
                             })};
