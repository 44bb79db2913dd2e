// The stores of the local server.
#include <random>

#include "core/game_math.h"
#include "core/require.h"
#include "game/shop/commands.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/claims.h"
#include "realm/people.h"

namespace {

using ShopCmd::Counts;

// Each player has one. `left` counts down from a goods' dayLimit, while the honour and city maps
// count up from zero, so a missing entry in any of these means that nothing has been used up yet.
struct Stores {
  Counts left;          // today, of limited goods that were bought
  Counts last_in_line;  // goods bought last, by line
  Counts honour, honour_today, city;
  double day = 0;
};

// Searches the modules of the folder one by one and returns the first goods with this id, or an
// empty Value. Buy relies on the latter: Sell refuses empty goods, so an unknown id costs the
// player nothing.
Value FindGoods(int64_t id) {
  for (const std::string& store : ModulesIn("scripts/config/server/config/store/ShangPu"))
    for (const Value& goods : Require(store)[1]["items"])
      if (goods["id"] == id) return goods;
  return {};
}

Value FindInCity(Player& player, int64_t id) {
  return CombineRow(player, Cfg("KingCityShopCfg"))["itemLists"][id];
}

// Sends all counts that differ from the tables. A new day resets the daily ones.
void TellStores(Player& player) {
  constexpr int kDaily = 1;
  Stores& stores = player.Get<Stores>();
  // Only existing entries need a reset, as goods without one have their full allowance anyway.
  // `last_in_line` and `honour` stay, because they count across days.
  if (player.Get<ServerCalendar>().IsNewDay(stores.day)) {
    for (auto& [id, left] : stores.left) left = FindGoods(id)["dayLimit"].Int();
    for (auto& [id, bought] : stores.honour_today) bought = 0;
    // City goods with another nType keep their count when the day changes.
    for (auto& [id, bought] : stores.city)
      if (FindInCity(player, id)["nType"].Int() == kDaily) bought = 0;
  }
  player.Send(ShopCmd::kLimits, stores.left);
  player.Send(ShopCmd::kOrders, stores.last_in_line);
  player.Send(ShopCmd::kHonourTotals, stores.honour);
  player.Send(ShopCmd::kHonourToday, stores.honour_today);
  player.Send(ShopCmd::kCity, stores.city);
}

// Sells all of `count`, or nothing.
bool Sell(Player& player, const Value& goods, const Value& price, int64_t count) {
  if (!goods || count < 1) return false;
  // A unit can hold several items: 3 units of goods with count 10 give 30 items, and at 5 a unit
  // they cost 15. Goods without a count give 1 item a unit.
  const Value bought{{"type", 0}, {"id", goods["item"]}, {"count", goods["count"].Int(1) * count}};
  // Room is checked before paying and the items are given after it, so a full bag or too little
  // money ends the sale before anything has changed hands.
  if (!HasRoom(player, bought)) return false;
  if (!Pay(player, {{"type", price["type"]}, {"id", price["id"]}, {"count", price["count"].Int() * count}})) {
    Notice(player, "货币不足，无法购买");
    return false;
  }
  Give(player, bought);
  Notice(player, "购买成功");
  return true;
}

// Uses up to `count` items with this id, stack by stack. With stacks of 3 and 4 and a count of 5
// it uses 3 of the first and 2 of the second, which keeps 2.
void Use(Player& player, int item_id, int64_t count) {
  // The loop runs over a copy of the list, so that it stays valid when using an item or changing
  // its count alters the bag.
  for (const ItemPtr& item : std::vector(player.Get<Bag>().items)) {
    if (item->item_id != item_id || !count) continue;
    const int used = int(std::min(count, item->num));
    // When an item can't be used, the rest of the purchase stays in the bag.
    if (!ItemUse::Run(player, item, used, 0)) return;
    ChangeCount(player, item, item->num - used);
    count -= used;
  }
}

// Checks the daily limit and the place in the line, sells, answers whether that worked, and only
// then changes the counts and sends the changed entries. With `uses` set, the bought items are
// used at once.
void Buy(Player& player, int64_t id, int64_t count, int uses) {
  Stores& stores = player.Get<Stores>();
  const Value goods = FindGoods(id);
  const int64_t limit = goods["dayLimit"].Int(), line = goods["nClass"].Int();
  // The first request for limited goods enters their full limit. Goods without a limit compare
  // `count` with itself, so that check lets them pass.
  const int64_t left = limit ? stores.left.try_emplace(id, limit).first->second : count;
  // Only lines of which something is bought have an entry: the client would sell nothing after the goods 0.
  const int64_t last = stores.last_in_line.contains(line) ? stores.last_in_line[line] : 0;
  // Goods in a line are sold singly and in order: needBuyid must name the goods last bought there,
  // or be 0 for the first. If 12 needs 11, it can be bought only while the line's last goods are
  // 11.
  const bool is_next = !line || (count == 1 && goods["needBuyid"].Int() == last);
  // Sell comes last because it takes the money; the limit and the line must have been checked by
  // then.
  const bool done = count <= left && is_next && Sell(player, goods, goods["price"][1], count);
  player.Send(ShopCmd::kBought, done);
  if (!done) return;
  // One entry is enough, since the client merges it into the counts it has. With a limit of 5,
  // buying 2 sends 3.
  if (limit) player.Send(ShopCmd::kLimits, Counts{{id, stores.left[id] -= count}});
  if (line) player.Send(ShopCmd::kOrders, Counts{{line, stores.last_in_line[line] = id}});
  if (uses) Use(player, int(goods["item"].Int()), goods["count"].Int(1) * count);
}

// The row is looked up by id in the honour table, apart from the goods that FindGoods searches,
// and is turned into the form that Sell expects.
void BuyHonour(Player& player, int id, int64_t count) {
  Stores& stores = player.Get<Stores>();
  const Value row = Cfg("HonourStopCfg")["itemLists"][id];
  const int64_t most = row["buyTimes"].Int(), daily = row["perTimes"].Int();
  // A limit of 0 in the table means no limit. With perTimes 5 and 4 bought today, a count of 1
  // passes and 2 is refused. Sell is again the last condition, so a refusal for any other reason
  // costs nothing.
  if ((most && stores.honour[id] + count > most) || (daily && stores.honour_today[id] + count > daily) ||
      player.attrs[OBJ_ATTR::ACTOR_1V1_STAGE] < row["needDanLev"].Num() ||
      !Sell(player, {{"item", row["nItemId"]}, {"count", row["count"].Int(1)}}, row["consume"][1], count))
    return player.Send(ShopCmd::kBought, false);
  player.Send(ShopCmd::kBought, true);
  stores.honour[id] = std::min<int64_t>(stores.honour[id] + count, 127);
  player.Send(ShopCmd::kHonourTotals, Counts{{id, stores.honour[id]}});
  player.Send(ShopCmd::kHonourToday, Counts{{id, stores.honour_today[id] += count}});
}

void BuyInCity(Player& player, int id, int64_t count) {
  // The reference is kept so that the same entry is checked before the sale and raised after it.
  // Looking it up also creates it with 0 for goods not bought before.
  int64_t& bought = player.Get<Stores>().city[id];
  const Value row = FindInCity(player, id);
  const bool done =
      bought + count <= row["perTimes"].Int() &&
      Sell(player, {{"item", row["nItemId"]}, {"count", row["count"].Int(1)}}, row["consume"][1], count);
  player.Send(ShopCmd::kBought, done);
  if (done) player.Send(ShopCmd::kCity, Counts{{id, bought += count}});
}

// --- the mystical shop ---

struct Mystical {
  struct Goods {
    Value row;
    int tenths = 10;  // of its price
    bool is_bought = false;
    // Whole numbers, rounded down: a price of 15 at 5 tenths is 75 / 10 = 7.
    int64_t Price() const { return row["price"].Int() * tenths / 10; }
  };
  std::vector<Goods> goods;
  double left = 0, day = 0;  // seconds until the next refresh
  int refreshes = 0;
};
struct Records {  // of all players
  std::deque<ShopCmd::Record> last;
};

Value MysticalCfg() { return Cfg("CLIENT_GAME_GLOBAL_CFG")["MysticalCfg"]; }

void TellMystical(Player& player) {
  const Mystical& shop = player.Get<Mystical>();
  List<ShopCmd::Mystical> goods;
  // The place sent to the client starts at 1, and BuyMystical takes it back in that form. Bought
  // goods stay in the list, marked, so the places of the others don't shift before the next deal.
  for (const auto& one : shop.goods)
    goods.Push({UShort(goods.Count() + 1), Short(one.row["id"].Int()), Short(one.row["count"].Int()), Char(1),
                Char(one.tenths), Char(one.row["type"].Int()), Int(one.Price()), Int(one.row["price"].Int()),
                one.is_bought});
  player.Send(ShopCmd::kMystical, shop.left, shop.refreshes, goods);
}

// Adds a purchase to the records that all players see.
void Announce(Player& player, const std::string& buyer, const Mystical::Goods& one) {
  constexpr size_t kRecords = 20;
  const ShopCmd::Record record{buyer, UChar(one.row["type"].Int()), UInt(one.Price()),
                               UInt(one.row["id"].Int()), UInt(one.row["count"].Int())};
  // The records belong to the server object, not to the player, so everyone reads the same list.
  // The newest is at the back and the oldest is dropped beyond 20.
  auto& records = player.server->Get<Records>().last;
  records.push_back(record);
  if (records.size() > kRecords) records.pop_front();
  player.Send(ShopCmd::kRecord, record);
  for (Player* other : People::Others(player)) other->Send(ShopCmd::kRecord, record);
}

// Replaces all offers, restarts the countdown and tells the player. It is used for the automatic
// refresh, the paid one and a player's first offers.
void DealMystical(Player& player) {
  constexpr size_t kGoods = 6;
  Mystical& shop = player.Get<Mystical>();
  std::mt19937 random(uint32_t(GameMath::Rand(0, 1 << 30)));
  shop.goods.clear();
  // Each goods gets its own random price of 5 to 9 tenths.
  for (const Value& row : MysticalCfg()["goods"]) shop.goods.push_back({row, 5 + int(random() % 5)});
  std::ranges::shuffle(shop.goods, random);
  // After the shuffle, cutting the list leaves a random choice without repeating a row. A table
  // with fewer than 6 rows is offered whole.
  shop.goods.resize(std::min(shop.goods.size(), kGoods));
  shop.left = MysticalCfg()["freshTime"].Num(7200);
  TellMystical(player);
  bool is_first = true;
  // The first townsman found always buys and each later one with a chance of one in three.
  // is_first is only used up by a townsman, as the checks before it must pass first. These
  // purchases are only announced: the goods stay on sale for the player.
  for (const Person* who : People::All(player))  // townsfolk buy there, too
    if (who->is_townsman && !shop.goods.empty() && (std::exchange(is_first, false) || random() % 3 == 0))
      Announce(player, who->name, shop.goods[random() % shop.goods.size()]);
}

void BuyMystical(Player& player, size_t index) {
  Mystical& shop = player.Get<Mystical>();
  // `index` counts from 1. Places outside the list and goods already bought are ignored without an
  // answer.
  if (index < 1 || index > shop.goods.size() || shop.goods[index - 1].is_bought) return;
  Mystical::Goods& one = shop.goods[index - 1];
  const Value price{{"type", one.row["type"]}, {"count", one.Price()}},
      award{{"type", 0}, {"id", one.row["id"]}, {"count", one.row["count"]}};
  if (!HasRoom(player, award) || !Pay(player, price)) return;
  Give(player, award);
  // Must be set before TellMystical, which sends the mark to the client.
  one.is_bought = true;
  TellMystical(player);
  Announce(player, player.name, one);
}

void RefreshMystical(Player& player) {
  Mystical& shop = player.Get<Mystical>();
  // The refreshes left are checked first, so that a player without any isn't charged.
  if (shop.refreshes <= 0 || !Pay(player, {{"type", 6}, {"count", MysticalCfg()["freshNeedZs"]}})) return;
  --shop.refreshes;
  DealMystical(player);
}

void BeginDay(Player& player) {
  Mystical& shop = player.Get<Mystical>();
  // A new day restores the paid refreshes but doesn't replace the offers, which last until their
  // own countdown ends.
  if (player.Get<ServerCalendar>().IsNewDay(shop.day)) shop.refreshes = int(MysticalCfg()["maxTimes"].Int());
  shop.goods.empty() ? DealMystical(player) : TellMystical(player);
}

void TellRecords(Player& player) { player.Send(ShopCmd::kRecords, player.server->Get<Records>().last); }

const Answers mystical = Answers()
                             .Day(&BeginDay)
                             .Update([](Player& player, double elapsed) {
                               // Dealing sets `left` to the full time again, so this fires once
                               // per period.
                               if ((player.Get<Mystical>().left -= elapsed) <= 0) DealMystical(player);
                             })
                             .On(ShopCmd::kBuyMystical, &BuyMystical)
                             .On(ShopCmd::kRefresh, &RefreshMystical)
                             .On(ShopCmd::kAskRecords, &TellRecords);

const Answers answers = Answers()
                            .Day(&TellStores)
                            .On(ShopCmd::kBuy, &Buy)
                            .On(ShopCmd::kBuyForHonour, &BuyHonour)
                            .On(ShopCmd::kBuyInCity, &BuyInCity)
                            .Sample("QuickBuy", "item",
                                    {{"goods",
                                      {{"id", 10004},
                                       {"item", 276},
                                       {"count", 1},
                                       {"dayLimit", 999},
                                       {"price", Value::List({{{"type", 6}, {"count", 10}}})}}}})
                            .Sample("GetItem", "param", {276})
                            .Sample("ItemWayTip", "item", {{"id", 276}});

}  // namespace
