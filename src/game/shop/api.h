// What other features ask of the shop.
#pragma once
#include "core/port.h"

namespace ShopApi {
inline Port<std::string(int award_type)> GetAwardTypeName{"ShopData.GetAwardTypeName"};  // "": it has none
// What sells the item for that kind of money, see tagAwardType: {id, item, price = {{type, count}}}. Nothing: nobody.
inline Port<Value(int item_id, int award_type)> GetGoodsByItem{"ShopCC.GetGoodsByItem"};
inline Port<Value(int64_t goods)> GetGoodsById{"ShopCC.GetGoodsById"};  // the same
inline Port<void(int64_t goods, int count)> BuyItemFromStore{"ShopCtrl.BuyItemFromStore"};
}  // namespace ShopApi
