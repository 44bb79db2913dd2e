// The window of a trade, and the list of requests.
#include "core/game_math.h"
#include "game/exchange/exchange_ctrl.h"
#include "game/exchange/types.h"
#include "game/tip/types.h"
#include "ui/input/num_keypad.h"
#include "ui/people/person_row.h"
#include "ui/rich_text/rich_text_util.h"
#include "ui/window/habits.h"
#include "ui/window/list_window.h"

// Draws both sides of the table and the tradable items of the bag from ExchangeCtrl. It keeps no
// copy of the offers: a click sends a request, and the answer comes back as EXCHANGE_CHANGE and
// redraws everything.
class ExchangeView : public OpensWithSound<BaseView> {
  // An item of the bag, grey once it lies on the table.
  struct BagCell : BaseCell {
    BagCell() { SetItemTipFrom(EquipTip::FROM_EXCHANGE_BAG); }
    void OnFlush() override {
      BaseCell::OnFlush();
      // Called with false as well, so a cell that is filled with another item or emptied loses its
      // grey.
      MakeGray(GetItem() && ExchangeCtrl::Instance->IsOffered(GetItem()->series));
    }
  };
  // An item on the table, grey once its side has locked.
  template <const ExchangeCtrl::Side& (ExchangeCtrl::*side)() const>
  struct TableCell : ItemCell {
    void OnFlush() override {
      ItemCell::OnFlush();
      MakeGray(GetItem() && (ExchangeCtrl::Instance->*side)().locked);
    }
  };
  template <class T>
  struct Cell : ItemCellWrap {
    RenderClass GetCellRender() const override { return ClassOf<T>(); }
  };

  // What the window needs for one kind of money: how to read the player's own amounts, and the
  // names of the four nodes that show it. FlushPanel and the clicks run over kMoney, so another
  // kind takes one more row there.
  struct Money {
    int type;
    int64_t (RoleData::*own)() const;
    int64_t (RoleData::*bound)() const;  // can't be traded
    const char *edit, *other, *mine, *mine_bound;
  };
  static constexpr Money kMoney[] = {{MoneyType::Gold, &RoleData::GetGold, &RoleData::GetBindGold, "edit_yb",
                                      "labOtherYB", "txt_my_yb_count", "txt_my_byb_count"},
                                     {MoneyType::Diamond, &RoleData::GetDiamond, &RoleData::GetBindDiamond,
                                      "edit_zs", "labOtherZS", "txt_my_zs_count", "txt_my_bzs_count"},
                                     {MoneyType::Coin, &RoleData::GetCoin, &RoleData::GetBindCoin, "edit_jb",
                                      "labOtherJB", "txt_my_jb_count", "txt_my_bjb_count"}};

  void InitSkin() override {
    config_tab = {{"exchange_ui_cfg", 1}};
    is_modal = true;
  }
  void LoadCallBack(int, int) override {
    theirs_ =
        CreateGridScroll("ph_other_item_list", {}, ClassOf<Cell<TableCell<&ExchangeCtrl::Theirs>>>(), 6, 86);
    mine_ = CreateGridScroll("ph_my_item_list", {}, ClassOf<Cell<TableCell<&ExchangeCtrl::Mine>>>(), 6, 86);
    bag_ = CreateGridScroll("ph_bg_list", {}, ClassOf<Cell<BagCell>>(), 5, 86);
    // Empty cells are drawn up to the number of items a side may lay down, so both tables keep
    // their full size from the start.
    for (GridScroll* side : {theirs_.get(), mine_.get()}) side->SetMinCount(kTradeCells);
    bag_->SetMinCount(25);
    // money refers to an element of a static array, so the reference in the handler stays good for
    // as long as the window lives.
    for (const Money& money : kMoney) Click(money.edit, [&money, this] { Offer(money); });
    Click("btn_lock", [] { ExchangeCtrl::ExchangeLockReq(); });
    Click("btn_exchange", [this] {
      // Confirming needs the player's own lock first; without it there is a hint and nothing is
      // sent.
      ctrl_->Mine().locked ? ctrl_->ConfirmExchangeReq() : FloatingTopRightText(L("Exchange.Tip1"));
    });
    Bind(ExchangeCtrl::EXCHANGE_CHANGE, ON(FlushIfOpen));
    OnBagChange(ON(FlushIfOpen));
    using enum OBJ_ATTR::Key;
    // The player's money is shown beside the offers, so a change of any of the six amounts redraws
    // the window.
    OnRoleAttr(
        {ACTOR_GOLD, ACTOR_BIND_GOLD, ACTOR_DIAMOND, ACTOR_BIND_DIAMOND, ACTOR_COIN_L, ACTOR_BIND_COIN_L},
        ON(FlushIfOpen));
  }
  // The bindings can fire while the window is closed, for example when the bag changes during
  // play.
  void FlushIfOpen() {
    if (IsOpen()) FlushPanel();
  }

  void FlushPanel() override {
    const auto &own = ctrl_->Mine(), &other = ctrl_->Theirs();
    N("txt_opposide_info")
        .ParseRichText(L("Exchange.TitleInfo", {RichTextUtil::WithoutMarks(ctrl_->GetTraderName())}), 20);
    theirs_->SetDataList(other.items);
    mine_->SetDataList(own.items);
    bag_->SetDataList(ctrl_->GetCanExchangeItemsData());
    // Looks up without adding an entry, since the side is const. A kind that was never offered
    // reads as 0.
    auto offered = [](const ExchangeCtrl::Side& side, int type) {
      const auto found = side.money.find(type);
      return found == side.money.end() ? 0 : found->second;
    };
    const RoleData& role = *RoleData::Instance;
    auto write = [this](const char* node, int64_t amount) {
      N(node).SetText(GameMath::FormatNum(std::to_string(amount)));
    };
    for (const Money& money : kMoney) {
      // The hint to enter an amount stands in all three fields until the first offer. After one of
      // 500 coins, gold and diamonds read 0 instead of the hint.
      if (own.money.empty())
        N(money.edit).SetText(L("Exchange.Tip2"));
      else
        write(money.edit, offered(own, money.type));
      write(money.other, offered(other, money.type));
      write(money.mine, (role.*money.own)());
      write(money.mine_bound, (role.*money.bound)());
    }
    N("labMyLock").SetVisible(own.locked);
    N("labOtherLock").SetVisible(other.locked);
    // Any change of an offer takes back both locks.
    N("btn_lock").SetEnabled(!own.locked);
    // After confirming, the button is disabled and says that the partner is awaited. It comes back
    // when agreed is cleared, as by a changed offer.
    SetBtn("btn_exchange", L(own.agreed ? "Exchange.Waits" : "Exchange.Agree"), !own.agreed);
    N("btn_exchange").SetMeaning(other.changes);  // it agrees to another offer
  }

  // Coins can be offered from a certain VIP level on; the other two kinds have no such condition.
  // The amount entered replaces the earlier offer and isn't added to it.
  void Offer(const Money& money) {
    const int64_t vip = Cfg("CLIENT_GAME_GLOBAL_CFG")["exchangeJB_VIP"].Int();
    if (money.type == MoneyType::Coin && RoleData::Instance->GetVipLevel() < vip)
      return FloatingTopRightText(L("Exchange.Tip3", {vip}));
    constexpr int64_t kMost = std::numeric_limits<uint32_t>::max();  // that the message can hold
    if (!keypad_) keypad_ = New<NumKeypad>();
    // The keypad's upper end is what the player owns, cut to the message's limit: with 5000000000
    // coins it is 4294967295.
    keypad_->Ask(0, std::min((*RoleData::Instance.*money.own)(), kMost),
                 [&money](int64_t amount) { ExchangeCtrl::ChangeExchangeMoneyReq(amount, money.type); });
  }

  // The server ends the trade, and that closes the window.
  void CloseHelper() override {
    // During a trade, closing only asks. If the player agrees, the cancel goes to the server, and
    // its answer clears the trader's name, so the next call gets past this line.
    if (!ctrl_->IsTrading()) return BaseView::CloseHelper();
    // With the usual texts both buttons would seem to cancel.
    ShowCommon(
        alert_, L("Exchange.ConfirmContent"), [this] { ctrl_->CancelExchangReq(); }, {}, "结束交易",
        "继续交易");
  }

  ExchangeCtrl* ctrl_ = ExchangeCtrl::Instance;
  Own<GridScroll> theirs_, mine_, bag_;
  Own<NumKeypad> keypad_;
  Own<Alert> alert_;
};
VIEW("Exchange", ExchangeView);

// Shows the open requests with a yes and a no for each. An answer changes the list in Requests,
// which fires EXCHANGE_REQUEST and so redraws the rows.
class ExchangeListView : public ListWindow {
  struct Cell : PersonRow {
    void CreateChildCallBack() override {
      // The person is read at the click and not when the row is built, so a row that has been
      // given other data answers for the one it shows.
      Click("btnSure", [this] { ExchangeCtrl::Instance->GetApplies().Answer(person->role_id, true); });
      Click("btnCancel", [this] { ExchangeCtrl::Instance->GetApplies().Answer(person->role_id, false); });
    }
  };
  void InitSkin() override { config_tab = {{"exchange_ui_cfg", 2}}; }
  void LoadCallBack(int, int) override {
    list_ = CreateListView("ph_list", "ph_item", ClassOf<Cell>());
    Bind(ExchangeCtrl::EXCHANGE_REQUEST, ON(FlushPanel));
  }
  void FlushPanel() override {
    const auto applies = ExchangeCtrl::Instance->GetApplies().List();
    FitRows(applies.size(), 0, "ph_list", "ph_item");
    list_->SetDataList(applies);
    // The label for an empty list takes the place of the rows.
    N("labNone").SetVisible(applies.empty());
  }
  Own<ListView> list_;
};
VIEW("ExchangeListView", ExchangeListView);
