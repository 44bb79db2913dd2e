// Equipment is exchanged for money, in rounds with a quota for each piece that all players share.
#include "core/global_events.h"
#include "game/bag/bag_data.h"
#include "game/exchange_gold/commands.h"
#include "game/exchange_gold/rounds.h"
#include "game/shop/api.h"
#include "ui/equip/tip_section.h"
#include "ui/grid/grid_scroll.h"
#include "ui/handlers.h"
#include "ui/item/item_cell_holders.h"
#include "ui/window/big_window.h"

// Holds what the server has told about the rounds and passes on requests. Answers are stored in
// dataList_ first, and EventUpdate then makes the open page read them. Which pieces a round takes
// comes from the config by GetExchangeRound; the message brings only the round, its time and the
// quotas.
class ExchangeGoldCC : public BaseProtocol {
  SINGLETON(ExchangeGoldCC)
  using Quota = ExchangeGoldCmd::Quota;
  struct Kind {
    int period = 0;                        // 0: there is no round
    double time = 0;                       // when the round ends
    std::map<int, List<Quota>> groupList;  // of each grade, as far as the server has told
  };
  static inline const Event<> EventUpdate{"ExchangeGoldCC.EventUpdate"};
  static inline const Event<void(const ItemPtr& item)> EventDropItem{"ExchangeGoldCC.EventDropItem"};

  void SendQuery(int kind, int grade) { SendProto(ExchangeGoldCmd::kAsk, kind, grade); }
  void SendExchange(int kind, const Series& item) { SendProto(ExchangeGoldCmd::kExchange, kind, 1, item); }
  // A kind that the server hasn't told of yet is added empty, so its period is 0 and it counts as
  // having no round.
  const Kind& GetDataByPage(int kind) { return dataList_[kind]; }
  Value GetGrades(int kind) {
    const int period = dataList_[kind].period;
    return period ? GetExchangeRound(kind, period)["allEquip"] : Value();
  }
  Value GetRow(int kind, int64_t item_id) {  // nil: can't be exchanged now
    for (const Value& grade : GetGrades(kind))
      for (const Value& row : grade["equipList"])
        if (row["nItemId"].Int() == item_id) return row;
    return {};
  }
  // What the player gets for the item; nil: it can't be exchanged now.
  Value GetAward(int kind, int64_t item_id) {
    // Indexed by kind, which must be 0 to 4: kind 2 looks in ZxReaward. A match in these tables
    // wins over the rows of the running round, which are searched last.
    constexpr const char* kRanks[] = {"", "dropList", "ZxReaward", "YbReaward", "RedZsReaward"};
    for (const Value& row : GlobalTable("EquipChangeGold")[kRanks[kind]])
      if (row["nItemId"].Int() == item_id) return row["awards"][1];
    return GetRow(kind, item_id)["awards"][1];
  }
  // The tip knows the item but not the kind, so the item goes out as an event and the page that is
  // open adds its kind.
  void DropItem(const ItemPtr& item) { DispatchEvent(EventDropItem, item); }

 private:
  void Init() override {
    BaseProtocol::Init();
    constexpr int kLimited = 1;
    Bind(LoginEventType::RECV_MAIN_ROLE_INFO, [this] { SendQuery(kLimited, 1); });
  }
  void RegisterAllProtocols() override {
    RegisterProtocol(ExchangeGoldCmd::kQuotas,
                     [this](int of, int period, int64_t seconds, int grade, const List<Quota>& quotas) {
                       Kind& kind = dataList_[of];
                       kind.period = period;
                       // The message gives the seconds that are left. Stored as an end time they
                       // need no further messages: 7200 seconds told at time 1000 end at 8200, so
                       // at 1600 there are 6600 left. 0 stands for a round that is over.
                       kind.time = seconds > 0 ? GetServerTime() + double(seconds) : 0;
                       // An answer covers one grade and replaces only that one. The event must
                       // come after it, as its listeners read the stored data.
                       kind.groupList[grade] = quotas;
                       DispatchEvent(EventUpdate);
                     });
    // Shows only the notice; the new quota arrives in a kQuotas message of its own.
    RegisterProtocol(ExchangeGoldCmd::kExchanged, [](bool has_worked, int) {
      FloatingTopRightText(L(has_worked ? "ExchangeGold.Done" : "ExchangeGold.Failed"));
    });
  }

  std::map<int, Kind> dataList_;
};

class ExchangeGoldCtrl : public HandlersCtrl<ExchangeGoldCtrl, ExchangeGoldCC> {
  SINGLETON(ExchangeGoldCtrl)
};
MODULE(ExchangeGoldCtrl);

VIEW("ExchangeGold", BigWindow);

// One page for one kind: grades on the left to choose from, their pieces with quotas, and the
// fitting pieces of the player's bag. It redraws from ExchangeGoldCC when the server answers, and
// a piece is handed in through its tip and ExchangeGoldBox.
class ExchangeGoldBasePage : public SubView {
  struct TypeCell : BaseRender {
    void CreateChildCallBack() override { select_effect = N("imgChosen"); }
    void OnFlush() override { N("labName").SetText(L("ExchangeGold.Grade", {data["nLevel"]})); }
  };
  struct AwardCell : BaseRender {
    void CreateChildCallBack() override {
      equip = CreateItemCell("phEquip");
      award = CreateItemCell("phAward");
    }
    void OnFlush() override {
      const Value row = data["row"];
      const int64_t left = data["left"].Int(), most = row["nTimes"].Int();
      equip->SetData(row["nItemId"]);
      award->SetData(row["awards"][1]);
      const std::string name = data["name"].Str();
      // An empty name means that nobody has exchanged this piece in the round so far.
      N("labName")
          .SetText(L("ExchangeGold.Last", {name.empty() ? L("Common.No") : name}))
          .SetColor(name.empty() ? COLOR3B::GRAY : COLOR3B::BLUE3);
      N("richQuota")
          .ParseRichText(L("ExchangeGold.Quota", {GlobalFunc::GetColorStr(left > 0), left, most}), 19);
      // Appears with the first exchange by whichever player: with 2 left of 3 it is already
      // visible.
      N("imgDone").SetVisible(left < most);
    }
    bool CanSelect() const override { return false; }
    Own<ItemCell> equip, award;
  };
  struct MineCell : ItemCellWrap {
    void CreateCell() override {
      ItemCellWrap::CreateCell();
      // Marks the tip as opened from here, which is what brings up the button registered at the
      // end.
      cell->SetItemTipFrom(EquipTip::FROM_EXCHANGE_GOLD_VIEW);
    }
  };

  void InitSkin() override { config_tab = {{"exchange_gold_ui_cfg", 1}}; }
  void LoadCallBack(int, int) override {
    // Choosing a grade only sends a query. Its pieces are drawn when the answer raises
    // EventUpdate.
    types_ = CreateListView("phList", "phListCell", ClassOf<TypeCell>(),
                            [this](int grade) { cc_->SendQuery(kind_, grade); });
    types_->SetItemsInterval(3);
    awards_ = CreateListView("phAwards", "phAwardCell", ClassOf<AwardCell>());
    mine_ = CreateGridScroll("phMine", {}, ClassOf<MineCell>(), 3, 90);
    TimerTxt("richTime", [this] {
      const double left = cc_->GetDataByPage(kind_).time - GetServerTime();
      return L("ExchangeGold.Time", {left > 0 ? TimeUtil::FormatSecond2Str(left) : L("ExchangeGold.Over")});
    });
    Bind(ExchangeGoldCC::EventUpdate, ON(FlushIfOpen));
    Bind(ExchangeGoldCC::EventDropItem, [this](const ItemPtr& item) {
      // Both pages listen to this event, so the check keeps a hidden one from opening the box with
      // the wrong kind.
      if (IsOpen()) OpenFlushByDef("ExchangeGoldBox", 0, "item", {{"item", item}, {"kind", kind_}});
    });
    OnBagChange(ON(FlushMine));
  }
  void ShowIndexCallBack(int) override {
    // Makes FlushPanel take the round for a new one, so the page starts at the first grade, the
    // one queried here.
    period_ = 0;
    cc_->SendQuery(kind_, 1);
    FlushPanel();
  }
  void FlushIfOpen() {
    if (IsOpen()) FlushPanel();
  }
  void FlushPanel() override {
    const auto& data = cc_->GetDataByPage(kind_);
    const Value grades = cc_->GetGrades(kind_);
    if (!data.period) return;
    // Stores the new round and compares the old one in one step. Going from 0 to 2 fills the
    // grades and selects the first; the next flush finds 2 and 2 and keeps the player's choice.
    if (std::exchange(period_, data.period) != data.period) {
      types_->SetDataList(grades ? grades : Value::NewTable());
      types_->ChangeToIndex(1);
      types_->JumpToTop();
    }
    // Read after the block above, which may have moved the selection.
    const int grade = types_->GetSelectIndex();
    const auto told = data.groupList.find(grade);
    std::vector<Value> rows;
    // Until the server has told of this grade, rows stays empty and the list is cleared.
    if (told != data.groupList.end())
      for (const Value& row : grades[grade]["equipList"]) {
        // Quotas are matched by position, counted from 1: the first row finds rows empty and takes
        // quota 1. The server must therefore send them in the order of equipList.
        const auto& quota = told->second[int64_t(rows.size()) + 1];
        rows.push_back({{"row", row}, {"left", quota.left}, {"name", quota.last}});
      }
    awards_->SetDataList(rows);
    FlushMine();
  }
  void FlushMine() {
    constexpr int kCells = 15;
    std::vector<ItemPtr> fitting;
    // Keeps the pieces that the running round takes, of whatever grade, not just the chosen one.
    for (const ItemPtr& item : BagData::Instance->GetItemDataList())
      if (cc_->GetRow(kind_, item->item_id)) fitting.push_back(item);
    mine_->SetMinCount(kCells);
    mine_->SetDataList(fitting);
  }

  ExchangeGoldCC* cc_ = ExchangeGoldCC::Instance;
  // The index of the view is also the kind in the messages, so the order of the views can't be
  // changed alone.
  const int kind_ = view_def->index;
  int period_ = 0;  // the shown round
  Own<ListView> types_, awards_;
  Own<GridScroll> mine_;
};
VIEW("ExchangeGold#Gold ExchangeGold#Diamond", ExchangeGoldBasePage);

class ExchangeGoldBoxWin : public DetailView {
  void InitSkin() override { config_tab = {{"exchange_gold_ui_cfg", 2}}; }
  void LoadCallBack(int, int) override {
    cell_ = CreateItemCell("phItem");
    Click("btnSure", ON(OnSure));
    Click("btnCancel", [this] { CloseHelper(); });
  }
  void OnFlush(const Value& t, int) override {
    // The item comes only with an opening; a flush without it redraws the piece already held.
    if (const Value news = t["item"]) {
      item_ = ItemData::ToItem(news["item"]);
      kind_ = int(news["kind"].Int());
    }
    cell_->SetData(item_);
    const Value award = ExchangeGoldCC::Instance->GetAward(kind_, item_->item_id);
    N("richDesc")
        .ParseRichText(award ? L("ExchangeGold.Ask", {ShopApi::GetAwardStr(award, "%s×%d")}) : "", 20);
  }
  void OnSure() {
    // Looked up again at the press, as the piece may have left the bag while the box was open. The
    // series names this very piece, not just one of its sort.
    const bool is_there = bool(BagData::Instance->GetOneItemBySeries(item_->series));
    if (is_there) ExchangeGoldCC::Instance->SendExchange(kind_, item_->series);
    if (!is_there) FloatingTopRightText(L("ExchangeGold.Gone"));
    CloseHelper();
  }

  ItemPtr item_;
  int kind_ = 0;
  Own<ItemCell> cell_;
};
VIEW("ExchangeGoldBox", ExchangeGoldBoxWin);

// Leads only to the question in ExchangeGoldBox; nothing is sent before the player confirms there.
static const TipAct put_in{{.place = 5,
                            .name = "ExchangeGold.BtnInput",
                            .from = EquipTip::FROM_EXCHANGE_GOLD_VIEW,
                            .run = [](const TipItem& tip) { ExchangeGoldCC::Instance->DropItem(tip.item); }}};
