#include "game/shop/shop_cc.h"

class ShopCtrl : public BaseController {
  SINGLETON(ShopCtrl)
  void Init() override {
    BaseController::Init();
    cc = New<ShopCC>();
    AddRequire("scripts/game/shop/shop_view", "Shop");
    RegistRemind("ShopMystical", {"ShopMysticalTabbar"}, "CondId163",
                 [this] { return cc->ShowMysticalRemind(); });
  }

  void BuyItemFromStore(int64_t goods, int64_t count) { cc->SendBuyNormal(goods, count, false); }
  void BuyAndUse(int64_t goods, int64_t count) { cc->SendBuyNormal(goods, count, true); }
  void BuyItemFromHonourStore(int64_t goods, int64_t count) { cc->SendBuyHonour(goods, count); }
  void BuyItemFromKingCityStore(int64_t goods, int64_t count) { cc->SendBuyKingCity(goods, count); }

 private:
  Own<ShopCC> cc;
};

PROVIDE(ShopApi::BuyItemFromStore, ShopCtrl::BuyItemFromStore);
PROVIDE(ShopApi::BuyAndUse, ShopCtrl::BuyAndUse);
PROVIDE(ShopApi::BuyItemFromHonourStore, ShopCtrl::BuyItemFromHonourStore);
PROVIDE(ShopApi::BuyItemFromKingCityStore, ShopCtrl::BuyItemFromKingCityStore);
