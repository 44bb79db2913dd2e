// The mystical shop: a few discounted goods, replaced regularly or for diamonds, and the latest purchases of all players.
#include "game/ad/api.h"
#include "game/shop/shop_cc.h"
#include "ui/buy/discount_render.h"

class ShopMysticalPage : public SubView {
  struct Cell : DiscountRender {
    void DoSend() override { ShopCC::Instance->SendBuyMystical(GetGoods()); }
  };

  struct RecordCell : BaseRender {
    void OnFlush() override {
      constexpr int64_t kWan = 10000;
      const int64_t price = data["price"].Int();
      const int type = int(data["type"].Int());
      const ItemCfgPtr& cfg = ItemData::GetItemConfig(int(data["id"].Int()));
      const std::string sum =
          price > kWan ? std::to_string(price / kWan) + L("Common.Wan") : std::to_string(price);
      // The item goes in as a mark with its colour as six hex digits, its name with the count, and
      // its id.
      N("richRecord")
          .ParseRichText(
              L("Shop.Tip12", {data["name"], sum + ShopApi::GetAwardTypeName(type),
                               Format("{i;%06x;%s*%d;%d}", {cfg->color, cfg->name, data["count"], cfg->id})}),
              18);
    }
    Node CreateSelectEffect() override { return {}; }
  };

  void InitSkin() override { config_tab = {{"shop_1_ui_cfg", 6}}; }
  void LoadCallBack(int, int) override {
    const Value cfg = ShopCC::GetMysticalCfg();
    // Kept for FlushPanel and OnClickRefresh, which show and charge this price.
    costRefresh_ = cfg["freshNeedZs"].Int();
    // freshTime is in seconds and the text wants whole hours: 7200 gives 2.
    N("richDesc")
        .ParseRichText(L("Shop.Tip7", {cfg["freshTime"].Int() / 3600, costRefresh_, cfg["maxTimes"]}), 18);
    grid_ = CreateGridScroll("phList", "phCell", ClassOf<Cell>(), 2, 194);
    recordList_ = CreateListView("phRecord", "phRecordCell", ClassOf<RecordCell>());
    awardList_ = CreateItemListView("phAwardList");
    awardList_->SetCenter(true);
    awardList_->SetItemsScale(0.85f);
    awardList_->SetData(cfg["showAwards"]);
    TimerTxt("labRefresh",
             [this] { return L("Shop.Tip9", {TimeUtil::FormatSecond2Str(cc_->GetMysticalTime())}); });
    Click("btnRefresh", ON(OnClickRefresh), {}, kRefreshInterval);
    Click("btnAll", [] { OpenViewByDef("ShopPreview"); });
    // From here on the lists follow ShopCC: each event makes the page read its data again, and the
    // events themselves carry none.
    Bind(ShopCC::EventMysticalBack, ON(FlushPanel));
    Bind(ShopCC::EventMysticalRecord, ON(FlushRecords));
    using enum OBJ_ATTR::Key;
    // A change in the player's money redraws the visible goods, while the list itself stays as it
    // is.
    OnRoleAttr({ACTOR_BIND_DIAMOND, ACTOR_DIAMOND, ACTOR_GOLD, ACTOR_BIND_GOLD, ACTOR_BIND_COIN_H,
                ACTOR_BIND_COIN_L, ACTOR_COIN_H, ACTOR_COIN_L},
               [this] { grid_->RefreshCurItems(); });
  }
  void ShowIndexCallBack(int) override {
    Ad::CloseAdByType(Ad::MysticalShop);
    // Opening the page counts as having seen the offers, so the ad and the red mark go.
    cc_->SetMysticalRed(false);
    // The answer arrives later and redraws the records by its event. Until then the calls below
    // show what is already known.
    cc_->SendGetMysticalRecord();
    FlushPanel();
    FlushRecords();
  }

  void FlushPanel() override {
    Value goods = Value::NewTable();
    // Copies the offers into the table form that the grid takes. `index` must go along, as a
    // purchase is requested by the place on the server's list.
    for (const auto& one : cc_->GetMysticalList())
      goods.Push({{"id", one.id},
                  {"index", one.index},
                  {"count", one.count},
                  {"bind", one.bind},
                  {"type", one.awardType},
                  {"price", one.price},
                  {"oriPrice", one.oriPrice},
                  {"isBuy", one.isBuy}});
    grid_->SetDataList(goods);
    const int left = cc_->GetMysticalCount();
    N("richTimes").ParseRichText(L("Shop.Tip10", {left > 0 ? COLORSTR::WHITE_1 : COLORSTR::RED, left}), 18);
    N("richDo").ParseRichText(
        L("Shop.Tip8", {costRefresh_, ShopApi::GetMoneyTypeIcon(MoneyType::Diamond, false)}), 18);
    // Without refreshes left the server would ignore the request, so the button is off.
    N("btnRefresh").SetEnabled(left > 0);
  }
  void FlushRecords() {
    Value records = Value::NewTable();
    // The keys must be those that RecordCell reads in OnFlush.
    for (const auto& one : cc_->GetMysticalRecord())
      records.Push({{"name", one.name},
                    {"type", one.awardType},
                    {"price", one.price},
                    {"id", one.id},
                    {"count", one.count}});
    recordList_->SetDataList(records);
  }

  void OnClickRefresh() {
    const Cost price = Cost::OfDiamonds(costRefresh_);
    // The request sits in the innermost callback, so it goes out only after both the cost step and
    // the refresh step have called on.
    price.Send([this] { Cost::SendRefresh([this] { cc_->SendRefreshMystical(); }); });
  }

  ShopCC* cc_ = ShopCC::Instance;
  int64_t costRefresh_ = 0;
  Own<GridScroll> grid_;
  Own<ListView> recordList_;
  Own<ItemListView> awardList_;
};
VIEW("Shop#Mystical", ShopMysticalPage);

// All goods that the mystical shop may offer.
class ShopPreviewView : public PopupView {
  struct Cell : BaseRender {
    void CreateChildCallBack() override { cell = CreateItemCell("phItem"); }
    // Only the id and count are passed on, so rows of `goods` and of `showAwards` can both be
    // shown.
    void OnFlush() override { cell->SetData({{"id", data["id"]}, {"count", data["count"]}}); }
    bool CanSelect() const override { return false; }
    Own<ItemCell> cell;
  };

  void InitSkin() override { config_tab = {{"shop_1_ui_cfg", 4}}; }
  void LoadCallBack(int, int) override {
    grid_best_list_ = CreateGridScroll("phList", "phCell", ClassOf<Cell>(), 4, 100);
  }
  void FlushPanel() override {
    const Value cfg = ShopCC::GetMysticalCfg(), goods = cfg["goods"];
    // When the table has no goods, the awards chosen for the current number of merges are shown
    // instead.
    grid_best_list_->SetDataList(goods ? goods : cfg["showAwards"]);
    // The grid is kept between openings, so it would otherwise stay where it was last scrolled to.
    grid_best_list_->JumpToTop();
  }

  Own<GridScroll> grid_best_list_;
};
VIEW("ShopPreview", ShopPreviewView);
