// The dialog that sells a missing item.
#include "game/bag/api.h"
#include "game/dream/api.h"
#include "game/shop/shop_cc.h"
#include "game/shop/ways.h"
#include "ui/api.h"
#include "ui/buy/buy_count.h"
#include "ui/buy/buy_limit.h"
#include "ui/cost/cost.h"
#include "ui/equip/upgrade_line.h"
#include "ui/window/list_window.h"

// OnFlush keeps the request in view_data, and FlushPanel reads the goods from there and fills the
// window. From then on BuyCount drives it through the callbacks of GetCounting: GetMost bounds the
// number, ShowCost draws it and OnClickBuy buys.
class QuickBuy : public ListWindow {
 protected:
  void InitSkin() override {
    config_tab = {{"shop_1_ui_cfg", 15}};
    needs_data = true;
  }
  void LoadCallBack(int, int) override {
    cell = CreateItemCell("ph_cell");
    // GetCounting is virtual and is called here, after construction, so a derived window's version
    // is used.
    buy_count = New<BuyCount>(this, GetCounting());
    Bind(ShopApi::EventLimitChange, [this] {
      // Setting the same number again cuts it to what is left now and redraws cost and limit.
      if (IsOpen()) SetCount(buy_count->Get());
    });
  }

  void OnFlush(const Value& t, int) override {
    view_def->view_data = t["item"];
    FlushPanel();
  }
  void FlushPanel() override {
    goods = view_def->view_data["goods"];
    if (!goods) return;
    button = view_def->view_data["button"].Str();
    const Value price = GetPrice();
    const int type = int(price["type"].Int());
    const std::string icon = ShopApi::GetAwardTypeIcon(type, false);
    cell->SetData({{"id", goods["item"]}, {"count", goods["count"]}, {"bind", goods["bind"]}});
    ItemData::SetItemColorName(GetItem(), N("lbl_item_name"));
    N("labNeed").SetText(L("Shop.Need", {BagApi::GetConsumeName(price)}));
    N("img_cost_type").SetVisible(!icon.empty()).SetImage(icon);
    // The caller may give the button its own text; OnClickBuy also takes that as a wish to use the
    // item at once.
    N("btn_OK").SetText(button.empty() ? L("Common.CanPurchase") : button);
    for (const char* by_ten : {"btn_min", "btn_max"}) N(by_ten).SetVisible(!BuyLimit::IsByOne(GetItem()));
    // Starts with as many as the item's own limit allows, or with 1 if it has none. SetCount then
    // cuts this to what is left today.
    SetCount(BuyLimit::GetMost(GetItem()).value_or(1));
  }
  // Also more than the role can pay: pressing the button then tells what is missing.
  void SetCount(int64_t count) { buy_count->Set(std::min(count, GetLeft().value_or(count))); }
  virtual BuyCount::Config GetCounting() {
    return {.most = ON(GetMost), .show = ON(ShowCost), .buy = ON(OnClickBuy), .full = [this] {
              // Items that the role needs only so many of say why they can't be had today.
              if (BuyLimit::GetMost(GetItem()) && GetLeft() == buy_count->Get())
                ErrorRemind(L("Shop.Tip20", {BagApi::GetConsumeName(GetPrice()), goods["dayLimit"]}));
            }};
  }
  virtual void ShowCost(int64_t count) {
    const std::optional<int64_t> left = GetLeft();
    N("label_cost").SetText(count * GetPrice()["count"].Int(1));
    // With none left the button stays enabled at 0, so that pressing it can say so.
    N("btn_OK").SetEnabled(count > 0 || left == 0);
    N("richLimit").SetVisible(left.has_value());
    if (left)
      N("richLimit")
          .ParseRichText(L("Shop.Tip4", {GlobalFunc::GetColorStr(*left > 0), *left, goods["dayLimit"]}), 18);
  }

  int GetItem() const { return int(goods["item"].Int()); }
  Value GetPrice() const { return goods["price"][1]; }
  std::optional<int64_t> GetLeft() const { return ShopCC::Instance->GetLimitCount(goods["id"].Int()); }
  bool IsExchange() const { return bool(goods["exchange"]); }  // an offer of the treasure hunt
  // How many the role's means cover, rounded down: 250 owned at a price of 100 gives 2. An
  // exchange passes its whole price list to Upgrade, while other goods use only the first price.
  int64_t GetPayable() const {
    constexpr int kMostExchanges = 10000;  // at once
    if (IsExchange()) return std::min(Upgrade{.price = goods["price"]}.GetMost(), kMostExchanges);
    // The divisor is at least 1, so a price of 0 can't cause a division by zero.
    return BagApi::GetMyOwnCount(GetPrice()) / std::max<int64_t>(GetPrice()["count"].Int(1), 1);
  }
  // At least 1 even if the player can't pay: pressing the button then tells what is missing.
  int64_t GetMost() const {
    const int64_t paid = std::max<int64_t>(GetPayable(), 1);
    // Limits that are not set fall back to `paid` and so don't matter: with 7 payable, 3 left and
    // no other limit the result is 3. If none are left it is 0 even though `paid` is at least 1.
    return std::min({paid, GetLeft().value_or(paid), goods["limitTimes"].Int(paid),
                     BuyLimit::GetMost(GetItem()).value_or(paid)});
  }

  // An exchange is sent by its own message before the checks for stores. When goods are sold out
  // or refused, the window stays open so that the number can be changed; in the other cases it
  // closes.
  void OnClickBuy(int64_t count) {
    if (IsExchange()) {
      Dream::SendExchange(int(goods["exchange"].Int()), count);
      return CloseHelper();
    }
    if (GetLeft() == 0) return ErrorRemind(L("Shop.NoneLeft"));
    const std::string refusal = BuyLimit::GetRefusal(GetItem(), count);
    if (!refusal.empty()) return ErrorRemind(refusal);
    // Checked for the whole number chosen, since GetMost lets the role choose 1 even when it can't
    // pay.
    if (const Cost cost(GetPriceOf(count, GetPrice())); cost.LacksDiamonds()) {
      cost.OfferMissing();
      return CloseHelper();
    }
    // Used at once only if the caller named the button and the item has no window of its own to
    // open.
    const bool uses = !button.empty() && ItemData::GetItemConfig(GetItem())->openUi.empty();
    (uses ? ShopApi::BuyAndUse : ShopApi::BuyItemFromStore)(goods["id"].Int(), count);
    CloseHelper();
  }

  Value goods;
  std::string button;
  Own<ItemCell> cell;
  Own<BuyCount> buy_count;
};
VIEW("QuickBuy", QuickBuy);

// Opened by links: {viewLink = "GetItem", flush = {key = "param", v = {item, kind of money}}}. Also lists other ways to get the item.
class GetItemView : public QuickBuy {
  void InitSkin() override {
    // The base sets needs_data, which is kept; its layout is replaced below, so it has to run
    // first.
    QuickBuy::InitSkin();
    config_tab = {{"shop_1_ui_cfg", 16}};
  }
  void LoadCallBack(int index, int loaded_times) override {
    QuickBuy::LoadCallBack(index, loaded_times);
    ways_ = CreateListView("phWays", "phWay", ClassOf<ItemWayCell>());
  }
  void OnFlush(const Value& t, int) override {
    const Value param = t["param"];
    const Value sold = ShopCC::Instance->GetGoodsByItem(int(param[1].Int()), int(param[2].Int()));
    // The item may not be on sale for this kind of money; then there is nothing to show.
    if (!sold) return CloseHelper();
    // Wrapped as "goods", the form in which the base's FlushPanel expects the record.
    view_def->view_data = {{"goods", sold}};
    FlushPanel();
  }
  void FlushPanel() override {
    QuickBuy::FlushPanel();
    // The base returns early without goods, but only from its own function, so the check is needed
    // here again.
    if (!goods) return;
    const Value list = GetItemWays(GetItem(), false);
    FitRows(list.Count(), 0, "phWays", "phWay");
    ways_->SetDataList(list);
  }
  // Keeps the callbacks of the base and replaces only the message shown at the upper limit,
  // besides setting `to_ends`.
  BuyCount::Config GetCounting() override {
    BuyCount::Config config = QuickBuy::GetCounting();
    config.to_ends = true;
    config.full = [] { FloatingTopRightText(L("Common.MaxValue")); };
    return config;
  }
  void ShowCost(int64_t count) override {
    QuickBuy::ShowCost(count);
    // Shows the pieces received in all: goods of 5 pieces bought 3 times show 15.
    cell->SetData({{"id", goods["item"]}, {"count", goods["count"].Int(1) * count}, {"bind", goods["bind"]}});
  }

  Own<ListView> ways_;
};
VIEW("GetItem", GetItemView);
