// Treasure boxes: each holds a reward of every pool, one of which is drawn, once.
#include <algorithm>

#include "core/game_math.h"
#include "game/bag/item_data.h"
#include "game/treasure_box/commands.h"
#include "ui/equip/tip_section.h"
#include "ui/handlers.h"
#include "ui/wheel/lottery_box.h"

class TreasureBoxCC : public BaseProtocol {
  SINGLETON(TreasureBoxCC)
  void Init() override {
    BaseProtocol::Init();
    lottery =
        New<Lottery>(Lottery::Config{.prizes = ON(GetPrizes),
                                     .won = [this](int cell) { return cell == won; },
                                     .draws = [this] { return int(!won); },
                                     .refusal = [this] { return won ? L("TreasureBox.Opened") : ""; },
                                     .room = 1,
                                     .draw = [] { SendProto(TreasureBoxCmd::kDraw); },
                                     .stopped = [](int, const Value&) { SendProto(TreasureBoxCmd::kTake); },
                                     .lamp = HorseLamp::LongTrail,
                                     .views = {"TreasureBox"}});
  }
  void SendUseBox(const Series& box) { SendProto(TreasureBoxCmd::kOpen, box); }
  // That is open now: its kind, and of each pool the number of what it holds.
  void SetBox(const Value& box) {
    lottery->OnChange();  // what it knows of the last one
    won = 0;
    listData.clear();
    const Value pools = Cfg("SaintAreaTreasureBoxCfg")[box["kind"]]["rewardPool"];
    int index = 0;
    for (const Value& entry : box["entries"]) {
      ++index;
      listData.push_back({pools[index][entry], index, GameMath::Rand(1, 1000)});
    }
    std::ranges::sort(listData, {}, &Entry::order);
    item_id = box["id"].Int();
  }
  bool IsDrawn() const { return won > 0; }
  int64_t GetBox() const { return item_id; }
  Own<Lottery> lottery;

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(TreasureBoxCmd::kOpened, &OnInfo);
    RegisterProtocol(TreasureBoxCmd::kDrawn, [this](int pool) {
      const auto entry = std::ranges::find(listData, pool, &Entry::index);
      won = entry == listData.end() ? 1 : int(entry - listData.begin()) + 1;
      lottery->OnResult(won);
    });
  }

  static constexpr size_t kCells = 8;
  struct Entry {
    Value item;
    int index = 0;  // of its pool, by which the server names it
    int order = 0;
  };
  static void OnInfo(int kind, const List<int>& rolled, int64_t item_id) {
    Value entries = Value::NewTable();
    for (int entry : rolled) entries.Push(entry);
    if (Cfg("SaintAreaTreasureBoxCfg")[kind])
      OpenFlushByDef("TreasureBox", 0, "box", {{"kind", kind}, {"entries", entries}, {"id", item_id}});
  }
  Value GetPrizes() const {
    Value prizes = Value::NewTable();
    for (size_t cell = 0; cell < std::max(kCells, listData.size()); ++cell)
      prizes.Push(cell < listData.size() && listData[cell].item ? listData[cell].item : Value::NewTable());
    return prizes;
  }

  std::vector<Entry> listData;
  int64_t item_id = 0;
  int won = 0;  // the cell; 0: nothing was drawn yet
};

class TreasureBoxCtrl : public HandlersCtrl<TreasureBoxCtrl, TreasureBoxCC> {
  SINGLETON(TreasureBoxCtrl)
};

class TreasureBoxView : public DetailView {
  void InitSkin() override {
    config_tab = {{"treasure_box_skin", 1}};
    is_any_click_close = false;
  }
  void LoadCallBack(int, int) override { box = New<LotteryBox>(this, cc->lottery.get()); }
  void OnFlush(const Value& t, int) override {
    if (const Value news = t["box"]) cc->SetBox(news);
    FlushPanel();
  }
  void FlushPanel() override {
    box->Show();
    N("btnDraw").SetEnabled(!cc->IsDrawn());
    const ItemCfgPtr cfg = ItemData::GetItemConfig(int(cc->GetBox()));
    N("labName").SetText(cfg->name).SetColor(ITEM_COLOR[cfg->quality]);
  }
  void CloseCallBack() override {
    if (box) box->Close();
  }
  void CloseHelper() override {
    if (cc->lottery->IsRunning()) return;
    if (cc->IsDrawn() || !cc->GetBox()) return PopupView::CloseHelper();
    ShowCommon(alert, L("TreasureBox.AskClose"), [this] { PopupView::CloseHelper(); });
  }

  TreasureBoxCC* cc = TreasureBoxCC::Instance;
  Own<LotteryBox> box;
  Own<Alert> alert;
};
VIEW("TreasureBox", TreasureBoxView);

static const TipUse open_box{ItemKinds::GetIsTreasureBox,
                             [](const ItemPtr& item) { TreasureBoxCC::Instance->SendUseBox(item->series); }};
