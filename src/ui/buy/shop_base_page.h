// A page that sells: goods in a grid, beside them the chosen one, how many, and what that costs. It shows layout 2 of
// shop_1_ui_cfg. A store is a few lines, and may sell in its own way by what it overrides:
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
  virtual std::string GetLimitStr() const { return ""; }  // what limits it, in layouts that say so
  // "剩余 3/5"; of what has no limit nothing is said.
  static std::string GetLeftStr(int64_t left, int64_t limit, const char* text = "Shop.Tip4");

 private:
  Own<ItemCell> cell_;
  std::optional<Point> price_place_;  // beside the picture of the money
};

class ShopBasePage : public SubView {
 public:
  struct Grid {
    RenderClass render = ClassOf<ShopBaseRender>();
    const char* cell = "ph_item_2";  // of the layout; ph_item_1 is wide and has a limit
    int col = 3;
    float height = 202;
  };

 protected:
  explicit ShopBasePage(int type) : ShopBasePage(type, Grid()) {}
  ShopBasePage(int type, Grid grid) : pageType(type), grid_(grid) {}
  void InitRes() override { texture_path_list = {"res/xui/shangcheng.png"}; }
  void InitSkin() override { config_tab = {{"shop_1_ui_cfg", 2}}; }
  void LoadCallBack(int index, int loaded_times) override;
  void ShowIndexCallBack(int) override { OnUpdateAll(); }
  void OnFlush(const Value&, int) override { OnUpdateAll(); }

  void OnUpdateAll();  // other goods; begins with the first
  void OnUpdate();     // the same ones, of which others may be left

  // --- for stores with rules of their own ---
  virtual int64_t GetMaxBuyNum() const;
  virtual void OnClickBuy(int64_t count);
  bool IsEnough(int64_t count) const;  // the money
  // Pays for so many of the chosen goods, and not twice: send(goods, count).
  void Buy(int64_t count, void send(int64_t goods, int64_t count)) const;

  const int pageType;  // SHOP_TYPE
  Value curCfg;        // the chosen goods

 private:
  void OnClickGrid(int index, const Value& goods);
  void RefreshPurchaseView(int64_t count);
  Value GetPrice() const { return curCfg["price"][1]; }
  int64_t GetMoney() const;

  const Grid grid_;
  Own<GridScroll> goodsGrid_;
  Own<ItemCell> cell_;
  Own<BuyCount> buy_count_;
};
