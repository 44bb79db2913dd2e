/*
 * Connects the rest of the client with the shop: it owns the ShopCC, passes purchases on to it and
 * opens the views for quick buying and for ways to get an item. Other modules reach these methods
 * through the functions provided at the end. Views get their goods by view_data, which is filled
 * in before they are opened.
 */
#include "game/shop/shop_cc.h"
#include "game/shop/ways.h"
#include "game/tip/api.h"
#include "ui/api.h"

class ShopCtrl : public BaseController {
  SINGLETON(ShopCtrl)
  void Init() override {
    BaseController::Init();
    cc_ = New<ShopCC>();
    // Registered after cc_ is created, because the condition reads the flag from it.
    // SetMysticalRed triggers this remind by the same name.
    RegistRemind("ShopMystical", {"ShopMysticalTabbar"}, "CondId163",
                 [this] { return cc_->ShowMysticalRemind(); });
  }

  void BuyItemFromStore(int64_t goods, int64_t count) { cc_->SendBuyNormal(goods, count, false); }
  void BuyAndUse(int64_t goods, int64_t count) { cc_->SendBuyNormal(goods, count, true); }
  void BuyItemFromHonourStore(int64_t goods, int64_t count) { cc_->SendBuyHonour(goods, count); }
  void BuyItemFromKingCityStore(int64_t goods, int64_t count) { cc_->SendBuyKingCity(goods, count); }

  void OpenQuickBuyItem(const Value& what) {
    const int item_id = int(what["item"].Int());
    const Value row = what["exchange"];
    // An exchange row goes first, then the id in `goods`, then a search by item and currency. The
    // exchange row is brought into the form of store goods, with a count of 1.
    const Value goods = row             ? Value{{"item", row["nItemId"]},
                                    {"count", 1},
                                    {"price", row["consume"]},
                                    {"exchange", row["index"]}}
                        : what["goods"] ? cc_->GetGoodsById(what["goods"].Int())
                                        : cc_->GetGoodsByItem(item_id, int(what["currency"].Int()));
    // Ends here when no store has the goods, so the view never opens without any.
    if (!goods) return ErrorRemind(L("Shop.NotSold", {ItemData::GetItemName(item_id)}));
    GetDefByStr("QuickBuy")->view_data = {{"goods", goods}, {"button", what["button"]}};
    OpenViewByDef("QuickBuy");
  }
  void OpenWayTipById(int item_id) {
    if (GetItemWays(item_id).Empty()) return ErrorRemind(L("Shop.NoWay", {ItemData::GetItemName(item_id)}));
    GetDefByStr("ItemWayTip")->view_data = item_id;
    OpenViewByDef("ItemWayTip");
  }
  void ShowGetWayTip(const Value& links, const Value& parameters, float x, float y) {
    // Created at the first use and then kept for later calls.
    if (!ways_) ways_ = New<GetWayTip>();
    ways_->Show(links, parameters, {x, y});
  }

 private:
  Own<ShopCC> cc_;
  Own<GetWayTip> ways_;
};
MODULE(ShopCtrl);

PROVIDE(TipApi::OpenQuickBuyItem, ShopCtrl::OpenQuickBuyItem);
PROVIDE(TipApi::OpenWayTipById, ShopCtrl::OpenWayTipById);
PROVIDE(UiInstanceMgrApi::ShowGetWayTip, ShopCtrl::ShowGetWayTip);
PROVIDE(ShopApi::BuyItemFromStore, ShopCtrl::BuyItemFromStore);
PROVIDE(ShopApi::BuyAndUse, ShopCtrl::BuyAndUse);
PROVIDE(ShopApi::BuyItemFromHonourStore, ShopCtrl::BuyItemFromHonourStore);
PROVIDE(ShopApi::BuyItemFromKingCityStore, ShopCtrl::BuyItemFromKingCityStore);
