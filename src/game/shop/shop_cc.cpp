/*
 * Keeps the client's picture of the stores: the goods from the tables, the counts told by the
 * server and the current offers of the mystical shop. Tables are read when first asked for and
 * then kept, while counts and offers arrive as messages that update the fields and then notify the
 * views. Queries combine both, for example to leave out goods that are sold out or to find the
 * next goods of a line. Purchases are only requested here; the counts change when the server's
 * messages come in.
 */
#include "game/shop/shop_cc.h"

#include "core/config_manager.h"
#include "game/ad/api.h"
#include "game/celebration/api.h"
#include "ui/cost/goods_change.h"
#include "ui/rich_text/rich_text_util.h"

void ShopCC::RegisterAllProtocols() {
  // Nothing to do for the result itself, as changed counts come in messages of their own.
  RegisterProtocol(ShopCmd::kBought, [](int) {});
  RegisterProtocol(ShopCmd::kMystical, ON(OnMystical));
  RegisterProtocol(ShopCmd::kRecord, [this](const ShopCmd::Record& record) {
    AddRecord(record);
    DispatchEvent(EventMysticalRecord);
  });
  RegisterProtocol(ShopCmd::kRecords, [this](const List<ShopCmd::Record>& records) {
    // This message holds the whole list, so the old records go first; otherwise asking again would
    // double them. The server tells the oldest first and AddRecord puts each one in front, which
    // leaves the newest first.
    mysticalRecord_.clear();
    for (const ShopCmd::Record& record : records) AddRecord(record);
    DispatchEvent(EventMysticalRecord);
  });
  RegisterProtocol(ShopCmd::kRefreshes, [this](int left) {
    mysticalCount_ = left;
    DispatchEvent(EventMysticalBack);
  });
  // Messages may hold all counts or just one changed entry. Entries that aren't in a message keep
  // their value.
  TakeCounts(ShopCmd::kLimits, limitList_, [] { Fire(ShopApi::EventLimitChange); });
  TakeCounts(ShopCmd::kOrders, orderList_, [] { Fire(ShopApi::EventOrderChange); });
  TakeCounts(ShopCmd::kHonourTotals, honourItemList_, [] { FlushOpenByDef("Shop#Honour"); });
  TakeCounts(ShopCmd::kHonourToday, honourItemDayList_, [] { FlushOpenByDef("Shop#Honour"); });
  TakeCounts(ShopCmd::kCity, kingCityItemList_, [] { FlushOpenByDef("CityShopCross#Shop"); });
}

// --- goods ---

// The tables of these two stores have another format than the others.
static Value ReadHonour() {
  // Stands in for a buyTimes of 0, which means no limit. GetShowListByType hides honour goods once
  // the number bought reaches dayLimit, so a plain 0 would hide them from the start.
  constexpr int64_t kNoLimit = 99999999999;
  Value items = Value::NewTable();
  for (const Value& row : Cfg("HonourStopCfg")["itemLists"]) {
    const int64_t most = row["buyTimes"].Int();
    items.Push({{"id", row["nId"]},
                {"item", row["nItemId"]},
                {"count", row["count"].Int(1)},
                {"dayLimit", most ? most : kNoLimit},
                {"perTimes", row["perTimes"].Int()},
                {"price", row["consume"]},
                {"needDanLev", row["needDanLev"].Int()},
                {"combinTimes", row["combinTimes"]},
                {"combinDay", row["combinDay"]}});
  }
  return items;
}

static Value ReadKingCity() {
  Value items = Value::NewTable();
  for (const Value& row : CombineRow(Cfg("KingCityShopCfg"))["itemLists"])
    items.Push({{"id", row["nId"]},
                {"item", row["nItemId"]},
                {"count", row["count"].Int(1)},
                {"nType", row["nType"]},
                {"dayLimit", row["perTimes"]},
                {"price", row["consume"]},
                {"combinTimes", row["combinTimes"]},
                {"combinDay", row["combinDay"]}});
  return items;
}

// Reads a store once and keeps it in cfgList_. Reading the YB store also fills orderCfgList_, on
// which GetNowOrderByClass depends.
Value ShopCC::GetShopCfgByType(int shop_type) {
  static constexpr const char* SHOP_CFG_NAME[] = {
      "", "1BuXianShi", "3JingYanDaoJu", "4QiZhenYiBao", "5ShiZhuangShenQi", "6GongXun", "", "7HangHuiZhan"};
  Value& store = cfgList_[shop_type];
  if (store) return store;
  if (shop_type == SHOP_TYPE::Honour) return store = {{"items", ReadHonour()}};
  if (shop_type == SHOP_TYPE::KingCity) return store = {{"items", ReadKingCity()}};
  // The type is used as an index here, so apart from the two stores above it must be from 0 to 7.
  store =
      ConfigManager::Instance->GetServerConfig(std::string("store/ShangPu/") + SHOP_CFG_NAME[shop_type])[1];
  if (!store) store = Value::NewTable();  // a missing file isn't looked for again
  if (shop_type != SHOP_TYPE::YB) return store;
  for (const Value& goods : store["items"])
    if (const int line = int(goods["nClass"].Int())) {
      Value& order = orderCfgList_[line];
      if (!order) order = Value::NewTable();
      // Goods are added in the order of the table, and that is the order in which the line is
      // sold.
      order.Push(goods);
    }
  return store;
}

// Goods outside a line are listed when they pass the conditions of their store. Goods in a line
// are represented by the one that can be bought next.
Value ShopCC::GetShowListByType(int shop_type) {
  auto merged = [](const Value& goods, const char* count, const char* day) {
    return GlobalFunc::CheckCombineCond(int(goods[count].Int()), int(goods[day].Int()));
  };
  auto shows = [&](const Value& goods) {
    const bool is_open = goods["openDay"].Int() <= GetOpenServerDays();
    switch (shop_type) {
      case SHOP_TYPE::ZS:
      case SHOP_TYPE::YB:
      case SHOP_TYPE::GuildWar: return is_open && merged(goods, "combineCount", "combinDay");
      case SHOP_TYPE::GX:
        // These goods also have an end: they go once the number of merges reaches combineEndCount,
        // and goods with openCelebration need a running celebration.
        return (!goods["openCelebration"] || Celebration::isOpen()) &&
               GetCombindCount() < goods["combineEndCount"].Int(9999) &&
               merged(goods, "combineCount", "combinDay");
      case SHOP_TYPE::Honour:
        // dayLimit holds the limit on the total here, not on the day, so goods bought that often
        // vanish for good rather than until tomorrow.
        return GetHonourBuyNum(int(goods["id"].Int())) < goods["dayLimit"].Int() &&
               merged(goods, "combinTimes", "combinDay");
      case SHOP_TYPE::KingCity: return merged(goods, "combinTimes", "combinDay");
      default: return true;
    }
  };
  Value list = Value::NewTable();
  bool has_order = false;
  for (const Value& goods : GetShopCfgByType(shop_type)["items"]) {
    const int line = int(goods["nClass"].Int());
    if (!line && shows(goods)) list.Push(goods);
    if (!line || std::exchange(has_order, true)) continue;
    if (const Value now = GetNowOrderByClass(line)) list.Push(now);
  }
  return list;
}

Value ShopCC::GetNowOrderByClass(int line) {
  // Called only for its effect: orderCfgList_ is empty until the YB store has been read.
  GetShopCfgByType(SHOP_TYPE::YB);
  const Value& order = orderCfgList_[line];
  const auto last = orderList_.find(line);
  if (last == orderList_.end()) return order[1];
  for (size_t i = 1; i <= order.Count(); ++i)
    if (order[i]["id"] == last->second) return order[i + 1];
  return {};
}

template <class F>
Value ShopCC::FindGoods(F matches) {
  using namespace SHOP_TYPE;
  // The order of the types matters when several stores have a match: the first store wins, and
  // within it the first row.
  for (int shop_type : {HIDE, ZS, YB, JB, GX, GuildWar})
    for (const Value& goods : GetShopCfgByType(shop_type)["items"])
      if (matches(goods)) return goods;
  return {};
}

Value ShopCC::GetGoodsById(int64_t id) {
  return FindGoods([id](const Value& goods) { return goods["id"] == id; });
}

Value ShopCC::GetGoodsByItem(int item_id, int award_type) {
  return FindGoods([=](const Value& goods) {
    // Goods with a flag are passed over. An award_type of 0 accepts any currency; otherwise the
    // first price must be in that currency.
    return goods["item"] == item_id && !goods["flag"] &&
           (!award_type || goods["price"][1]["type"] == award_type);
  });
}

std::optional<int64_t> ShopCC::GetLimitCount(int64_t id) {
  // The server's count goes first, even if it is 0. Goods it hasn't told of still have their whole
  // limit: with a dayLimit of 5 that is 5, or 3 once the server has told 3.
  if (const auto left = limitList_.find(id); left != limitList_.end()) return left->second;
  const int64_t limit = GetGoodsById(id)["dayLimit"].Int();
  return limit ? std::optional(limit) : std::nullopt;
}

int64_t ShopCC::CountOf(const Counts& counts, int64_t goods) {
  const auto found = counts.find(goods);
  return found == counts.end() ? 0 : found->second;
}

void ShopCC::SendBuyKingCity(int64_t goods, int64_t count) {
  if (IS_ON_CROSSSERVER) return ErrorRemind(L("Shop.Tip25"));
  SendProto(ShopCmd::kBuyInCity, goods, count);
}

// --- the mystical shop ---

void ShopCC::OnMystical(int64_t left, int refreshes, const List<ShopCmd::Mystical>& goods) {
  // The time left is stored along with the moment it was told, so that GetMysticalTime can count
  // down without further messages.
  mysticalTime_ = double(left);
  mysticalGetTime_ = Status::NowTime;
  mysticalCount_ = refreshes;
  mysticalList_.clear();
  int bought = 0;
  for (const ShopCmd::Mystical& one : goods) {
    mysticalList_.push_back({.index = one.index,
                             .id = one.item_id,
                             .count = one.count,
                             .bind = one.is_bind != 0,
                             .awardType = one.money,
                             .price = one.price,
                             .oriPrice = one.was,
                             .isBuy = one.is_bought});
    bought += one.is_bought;
  }
  const bool is_first = !std::exchange(hasMystical_, true);
  // The red mark appears for the first message if anything is still unbought, and later only for
  // offers of which nothing is bought, as after a new deal. With 2 of 6 bought it shows at the
  // start, but the message after a purchase turns it off. It isn't set while the page is open.
  SetMysticalRed(((is_first && bought < int(mysticalList_.size())) || !bought) &&
                 !IsOpenByDef("Shop#Mystical"));
  DispatchEvent(EventMysticalBack);
}

void ShopCC::AddRecord(const ShopCmd::Record& told) {
  constexpr size_t kMost = 255;  // as many as the server tells at once
  // The name is later put into a rich text by the page, where marks in it would be read as
  // formatting.
  mysticalRecord_.push_front({.name = RichTextUtil::WithoutMarks(told.buyer),
                              .awardType = told.money,
                              .price = told.price,
                              .id = told.item_id,
                              .count = told.count});
  if (mysticalRecord_.size() > kMost) mysticalRecord_.pop_back();
}

void ShopCC::SendBuyMystical(int index) {
  // The request names only a place in the list. Around a refresh the same place could already hold
  // other goods, so the time left is checked first.
  if (!AreGoodsChanging(mysticalGetTime_ + mysticalTime_ - Status::NowTime))
    SendProto(ShopCmd::kBuyMystical, index);
}

double ShopCC::GetMysticalTime() const {
  // Told 600 at time 1000, it gives 350 at 1250. It stays at 0 after that until the server tells
  // the new offers.
  return std::max(0., mysticalTime_ - (Status::NowTime - mysticalGetTime_));
}

Value ShopCC::GetMysticalCfg() {
  // A copy, because showAwards is replaced below and the table itself must keep its value.
  Value cfg = Cfg("CLIENT_GAME_GLOBAL_CFG")["MysticalCfg"].Copy();
  const int merges = GetCombindCount();
  for (const Value& row : cfg["awardList"]) {
    // Both ends belong to the range: 2 to 4 fits 2, 3 and 4 merges. The first fitting row is
    // taken, and without one the showAwards of the table remain.
    if (merges < row["combineRang"][1].Int() || merges > row["combineRang"][2].Int()) continue;
    cfg.Set("showAwards", row["showAwards"]);
    break;
  }
  return cfg;
}

void ShopCC::SetMysticalRed(bool on) {
  // Set before DoRemind, since the remind's condition reads this flag through ShowMysticalRemind.
  showMysticalRed_ = on;
  DoRemind("ShopMystical");
  if (on && GameCondMgr::Instance->GetValue("CondId163")) Ad::Show(Ad::MysticalShop, {});
}

PROVIDE(ShopApi::GetGoodsByItem, ShopCC::GetGoodsByItem);
PROVIDE(ShopApi::GetGoodsById, ShopCC::GetGoodsById);
PROVIDE(ShopApi::GetShowListByType, ShopCC::GetShowListByType);
PROVIDE(ShopApi::GetLimitCount, ShopCC::GetLimitCount);
PROVIDE(ShopApi::GetKingCityBuyNum, ShopCC::GetKingCityBuyNum);
