// A discounted article that can be bought once, for shops whose goods change. Its data is {id, index, count, bind, type, price, oriPrice,
// isBuy}. A feature only sends the purchase:
//
//   struct Cell : DiscountRender {
//     void DoSend() override { ShopCC::Instance->SendBuyMystical(GetGoods()); }
//   };
//
// Its layout has the places phItem, labName, richDiscount, richOri, richNow, imgDone and btnDo.
#pragma once
#include "ui/cost/cost.h"
#include "ui/item/item_cell.h"

// Interval of a button that asks for new goods, in seconds: the player must see the last ones before another
// press replaces them.
constexpr double kRefreshInterval = 0.6;

class DiscountRender : public BaseRender {
 public:
  void CreateChildCallBack() override;
  void OnFlush() override;
  bool CanSelect() const override { return false; }

 protected:
  virtual void DoSend() = 0;
  virtual Cost GetCost() const;  // default: `price` in the currency `type`
  int GetGoods() const { return int(data["index"].Int()); }

 private:
  Own<ItemCell> cell_;
};
