// Goods are records of the configuration: {id, item, count, price = {{type, count}}}.
#pragma once
#include <optional>

#include "core/port.h"

namespace SHOP_TYPE {  // stores; HIDE: only sold in other windows
enum : int { HIDE = 1, ZS, YB, JB, GX, Honour, GuildWar, KingCity };
}

namespace ShopApi {
// --- kinds of money, see tagAwardType ---
inline Port<std::string(int award_type)> GetAwardTypeName{"ShopData.GetAwardTypeName"};  // "": no name
// Small icon beside an amount; "": none. `bound`: the icon of bound money, if it differs.
inline Port<std::string(int award_type, bool bound)> GetAwardTypeIcon{"ShopData.GetAwardTypeIcon"};
inline Port<std::string(int money_type, bool bound)> GetMoneyTypeIcon{"ShopData.GetMoneyTypeIcon"};
// An award as a text. `format` takes its name and count; "": "%sx%d".
inline Port<std::string(const Value& award, const std::string& format)> GetAwardStr{"ShopData.GetAwardStr"};

// --- goods; nil if not for sale ---
// For this kind of money; 0: any.
inline Port<Value(int item_id, int award_type)> GetGoodsByItem{"ShopCC.GetGoodsByItem"};
inline Port<Value(int64_t goods)> GetGoodsById{"ShopCC.GetGoodsById"};
inline Port<Value(int shop_type)> GetShowListByType{"ShopCC.GetShowListByType"};  // on sale today
// Left today; none: no limit.
inline Port<std::optional<int64_t>(int64_t goods)> GetLimitCount{"ShopCC.GetLimitCount"};

inline Port<int64_t(int goods)> GetKingCityBuyNum{"ShopCC.GetKingCityBuyNum"};  // bought already

// --- buying ---
inline Port<void(int64_t goods, int64_t count)> BuyItemFromStore{"ShopCtrl.BuyItemFromStore"};
inline Port<void(int64_t goods, int64_t count)> BuyAndUse{"ShopCtrl.BuyAndUse"};
inline Port<void(int64_t goods, int64_t count)> BuyItemFromHonourStore{"ShopCtrl.BuyItemFromHonourStore"};
inline Port<void(int64_t goods, int64_t count)> BuyItemFromKingCityStore{"ShopCtrl.BuyItemFromKingCityStore"};

inline const Event<void()> EventLimitChange{"EventLimitChange"};  // of GetLimitCount
inline const Event<void()> EventOrderChange{"EventOrderChange"};  // the next goods of a line are on sale
}  // namespace ShopApi
