// What other features ask of the stores. A thing that is sold is a record of the configuration: {id, item, count, price = {{type,
// count}}}.
#pragma once
#include <optional>

#include "core/port.h"

namespace SHOP_TYPE {  // which store sells it; what is hidden is only bought in other windows
enum : int { HIDE = 1, ZS, YB, JB, GX, Honour, GuildWar, KingCity };
}

namespace ShopApi {
// --- kinds of money, see tagAwardType ---
inline Port<std::string(int award_type)> GetAwardTypeName{"ShopData.GetAwardTypeName"};  // "": it has none
// The small picture beside an amount; "": there is none. `bound`: that of bound money, where it differs.
inline Port<std::string(int award_type, bool bound)> GetAwardTypeIcon{"ShopData.GetAwardTypeIcon"};
inline Port<std::string(int money_type, bool bound)> GetMoneyTypeIcon{"ShopData.GetMoneyTypeIcon"};
// An award as a text: "%sx%d" gets its name and its count.
inline Port<std::string(const Value& award, const std::string& format)> GetAwardStr{"ShopData.GetAwardStr"};

// --- goods; nothing: nobody sells it ---
// For that kind of money; 0: for any.
inline Port<Value(int item_id, int award_type)> GetGoodsByItem{"ShopCC.GetGoodsByItem"};
inline Port<Value(int64_t goods)> GetGoodsById{"ShopCC.GetGoodsById"};
inline Port<Value(int shop_type)> GetShowListByType{"ShopCC.GetShowListByType"};  // today's
inline Port<std::optional<int64_t>(int64_t goods)> GetLimitCount{
    "ShopCC.GetLimitCount"};  // so many are left; none: no limit

inline Port<int64_t(int goods)> GetKingCityBuyNum{"ShopCC.GetKingCityBuyNum"};  // bought already

// --- buying ---
inline Port<void(int64_t goods, int64_t count)> BuyItemFromStore{"ShopCtrl.BuyItemFromStore"};
inline Port<void(int64_t goods, int64_t count)> BuyAndUse{"ShopCtrl.BuyAndUse"};
inline Port<void(int64_t goods, int64_t count)> BuyItemFromHonourStore{"ShopCtrl.BuyItemFromHonourStore"};
inline Port<void(int64_t goods, int64_t count)> BuyItemFromKingCityStore{"ShopCtrl.BuyItemFromKingCityStore"};

inline const Event<void()> EventLimitChange{"EventLimitChange"};  // of how many are left
inline const Event<void()> EventOrderChange{"EventOrderChange"};  // of what is sold one after another
}  // namespace ShopApi
