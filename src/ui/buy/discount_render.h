// One thing that a shop sells once and below its price, as shops do that now and then have other goods: a row {id, index, count,
// bind, type, price, oriPrice, isBuy}. A feature only says how it is bought:
//
//   struct Cell : DiscountRender {
//     void DoSend() override { ShopCC::Instance->SendBuyMystical(GetGoods()); }
//   };
//
// Its layout has the places phItem, labName, richDiscount, richOri, richNow, imgDone and btnDo.
#pragma once
#include "ui/cost/cost.h"
#include "ui/item/item_cell.h"

// Whoever asks for others sees them before he asks again: the interval of that button, in seconds.
constexpr double kSeesGoods = 0.6;

class DiscountRender : public BaseRender {
 public:
  void CreateChildCallBack() override;
  void OnFlush() override;
  bool CanSelect() const override { return false; }

 protected:
  virtual void DoSend() = 0;
  virtual Cost GetCost() const;  // unless it is money of its type
  int GetGoods() const { return int(data["index"].Int()); }

 private:
  Own<ItemCell> cell_;
};
