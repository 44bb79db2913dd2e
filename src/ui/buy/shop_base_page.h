// A page of a shop: goods in a grid, and beside it the selected one, with the number to buy and the total price. It shows layout 2 of
// shop_1_ui_cfg. Most shops are a few lines, and may override more:
//
//   class ShopZsPage : public ShopBasePage {
//    public:
//     ShopZsPage() : ShopBasePage(SHOP_TYPE::ZS) {}
//   };
#pragma once
#include "game/shop/api.h"
#include "ui/buy/buy_count.h"
#include "ui/grid/grid_scroll.h"
#include "ui/item/item_cell.h"
#include "ui/sub_view.h"

class ShopBaseRender : public BaseRender {
 public:
  void CreateChildCallBack() override;
  void OnFlush() override;

 protected:
  virtual std::string GetLimitStr() const { return ""; }  // purchase limit, for layouts that show it
  // "剩余 3/5"; "" without a limit.
  static std::string GetLeftStr(int64_t left, int64_t limit, const char* text = "Shop.Tip4");

  Own<ItemCell> cell;  // takes no touches

 private:
  std::optional<Point> price_place_;  // of labPrice, beside the currency's picture
};

class ShopBasePage : public SubView {
 public:
  struct Grid {
    RenderClass render = ClassOf<ShopBaseRender>();
    const char* cell = "ph_item_2";  // of the layout; ph_item_1 is wide and shows a limit
    int col = 3;
    float height = 202;
  };

 protected:
  explicit ShopBasePage(int type) : ShopBasePage(type, Grid()) {}
  ShopBasePage(int type, Grid grid) : pageType(type), grid_(grid) {}
  void InitRes() override { texture_path_list = {"res/xui/shangcheng.png"}; }
  void InitSkin() override { config_tab = {{"shop_1_ui_cfg", 2}}; }
  void LoadCallBack(int index, int loaded_times) override;
  void ShowIndexCallBack(int) override {
    curCfg = {};  // the first goods are selected
    OnUpdateAll();
  }
  void OnFlush(const Value&, int) override { OnUpdateAll(); }

  void OnUpdateAll();  // the goods have changed; keeps the selected one
  void OnUpdate();     // their stock, or the role's money has changed

  // --- for stores with rules of their own ---
  virtual int64_t GetMaxBuyNum() const;
  virtual void OnClickBuy(int64_t count);
  bool IsEnough(int64_t count) const;  // of the money
  // Buys `count` of the selected goods by send(goods, count). Who taps on doesn't buy the next ones.
  void Buy(int64_t count, void send(int64_t goods, int64_t count));

  const int pageType;  // SHOP_TYPE
  Value curCfg;        // the selected goods

 private:
  void OnClickGrid(int index, const Value& goods);
  void RefreshPurchaseView(int64_t count);
  Value GetPrice() const { return curCfg["price"][1]; }
  int64_t GetMoney() const;

  const Grid grid_;
  int change_ = -1;  // the last goods were sold out, and others selected
  Own<GridScroll> goodsGrid_;
  Own<ItemCell> cell_;
  Own<BuyCount> buy_count_;
};
