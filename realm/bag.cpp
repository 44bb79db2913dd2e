/*
 * Manages what a player owns: items in his Bag and money in his attributes. Awards and prices come
 * as Value tables, where an entry with a type is money and one without is an item. Changes of the
 * bag go through PutIn, TakeOut and ChangeCount, which also send them to the player, while Give
 * and Pay spread an amount over stacks or kinds of money. Neither PutIn nor Give checks for space,
 * so HasRoom has to be asked first, as Exchange does. Other code hooks in through ItemUse,
 * ItemMade, ItemGone and OnWear, whose constructors register calls.
 */
#include "realm/bag.h"

#include "core/common_const.h"
#include "core/require.h"
#include "core/util.h"
#include "net/messages/system_23.h"
#include "net/messages/system_8.h"
#include "realm/calendar.h"
#include "realm/claims.h"
#include "realm/item_gone.h"
#include "realm/item_made.h"
#include "realm/people.h"
#include "realm/refusal.h"
#include "realm/world.h"

namespace {

using enum OBJ_ATTR::Key;
using namespace tagAwardType;

constexpr int64_t kMostInStack = 999;

// The attribute of a kind of money. Coins and experience have a high half in the next attribute.
int MoneyKey(int award_type) {
  switch (award_type) {
    case qatExp: return ACTOR_EXP_L;
    case qatCoin: return ACTOR_COIN_L;
    case qatBindCoin: return ACTOR_BIND_COIN_L;
    case qatGold: return ACTOR_GOLD;
    case qatBindGold: return ACTOR_BIND_GOLD;
    case qatZS: return ACTOR_DIAMOND;
    case qatBindZS: return ACTOR_BIND_DIAMOND;
    case qatRedDiamond: return ACTOR_RED_DIAMOND;
    case qatToken: return ACTOR_TOKEN;
    case qatCircleSoul: return ACTOR_CIRCLE_SOUL;
    case qatMountExp: return ACTOR_MOUNT_EXP;
    case qatHonorVaule: return ACTOR_HONER;
    case qatDreamValue: return ACTOR_XUNBAO_POINT;
    case qatHonor: return ACTOR_CROSS_HONOR;
    case qatGodGrain: return ACTOR_GOD_GRAIN_VALUE;
    case qatZhanGong: return ACTOR_ZHAN_GONG;
    case qatJunGong: return ACTOR_JUNGONG;
    case qatRingCrystal: return ACTOR_RING_CRYSTAL;
    case qatInnerValue: return ACTOR_INNER_VALUE;
    default: return 0;
  }
}
bool HasHighHalf(int key) { return key == ACTOR_EXP_L || key == ACTOR_COIN_L || key == ACTOR_BIND_COIN_L; }

int64_t GetMoney(Player& player, int key) {
  // A high half of 1 and a low half of 5 make 2^32 + 5 = 4294967301.
  const int64_t high = HasHighHalf(key) ? int64_t(player.attrs[key + 1]) : 0;
  return high << 32 | int64_t(player.attrs[key]);
}
void SetMoney(Player& player, int key, int64_t amount) {
  if (HasHighHalf(key)) player.SetAttr(key + 1, double(amount >> 32));
  player.SetAttr(key, HasHighHalf(key) ? double(amount & 0xffffffff) : double(amount));
}

// The money that pays once that of `award_type` is used up; 0: none.
int FreeKind(int award_type) {
  // Coins and bound coins pay for each other; with gold and diamonds only the free kind stands in
  // for the bound one.
  switch (award_type) {
    case qatBindZS: return qatZS;
    case qatBindGold: return qatGold;
    case qatBindCoin: return qatCoin;
    case qatCoin: return qatBindCoin;
    default: return 0;
  }
}

template <class F>
void Each(const Value& parts, F call) {
  if (parts["id"] || parts["count"]) return call(parts);
  for (const Value& part : parts) call(part);
}

// At least 1, as HasRoom divides by it and Give counts down by it.
int64_t StackOf(int item_id) { return std::clamp<int64_t>(ItemRow(item_id)["dup"].Int(1), 1, kMostInStack); }

// Uses up this kind first, then the one FreeKind names: a price of 80 bound diamonds with 50 in
// hand takes the other 30 from the free ones. The amount must not exceed what Count says, since
// coins and bound coins name each other and the calls end only once all is paid.
void SpendMoney(Player& player, int award_type, int64_t amount) {
  const int key = MoneyKey(award_type);
  const int64_t now = std::min(amount, GetMoney(player, key));
  if (now) SetMoney(player, key, GetMoney(player, key) - now);
  if (amount > now) SpendMoney(player, FreeKind(award_type), amount - now);
}

void SpendItems(Player& player, int item_id, int64_t count) {
  // A copy, because ChangeCount takes an emptied stack out of the bag. Paying 7 from stacks of 5
  // and 4 removes the first and leaves 2 in the second.
  const std::vector<ItemPtr> items = player.Get<Bag>().items;
  for (const ItemPtr& item : items) {
    if (!count) return;
    if (item->item_id != item_id) continue;
    const int64_t taken = std::min(count, item->num);
    ChangeCount(player, item, item->num - taken);
    count -= taken;
  }
}

}  // namespace

// Made at the first call, so that static ItemUse objects can register whatever the order in which
// statics are set up. The other lists of calls work the same way.
static std::vector<std::pair<ItemKinds::Set, ItemUse::Call>>& ItemUses() {
  static std::vector<std::pair<ItemKinds::Set, ItemUse::Call>> uses;
  return uses;
}
ItemUse::ItemUse(ItemKinds::Set kinds, Call call) { ItemUses().emplace_back(kinds, std::move(call)); }
// The first call that fits the type and returns true ends the search; one that returns false
// leaves the item to the next.
bool ItemUse::Run(Player& player, const ItemPtr& item, int count, int param) {
  for (const auto& [kinds, call] : ItemUses())
    if (kinds(item->type) && call(player, item, count, param)) return true;
  return false;
}

static std::vector<std::pair<ItemKinds::Set, ItemMade::Call>>& ItemsMade() {
  static std::vector<std::pair<ItemKinds::Set, ItemMade::Call>> calls;
  return calls;
}
ItemMade::ItemMade(ItemKinds::Set kinds, Call call) { ItemsMade().emplace_back(kinds, call); }
void ItemMade::Tell(const ItemPtr& item) {
  for (const auto& [kinds, call] : ItemsMade())
    if (kinds(item->type)) call(item);
}

static std::vector<std::pair<ItemKinds::Set, ItemGone::Call>>& ItemsGone() {
  static std::vector<std::pair<ItemKinds::Set, ItemGone::Call>> calls;
  return calls;
}
ItemGone::ItemGone(ItemKinds::Set kinds, Call call) { ItemsGone().emplace_back(kinds, call); }
void ItemGone::Tell(Player& player, const ItemPtr& item) {
  for (const auto& [kinds, call] : ItemsGone())
    if (kinds(item->type)) call(player, item);
}

Value ItemRow(int item_id) {
  if (item_id <= 0) return {};
  // Each module covers a hundred ids: 100 is in pack 1, 101 in pack 2.
  const std::string pack = "scripts/config/client/item_cfg/item_pack_" + std::to_string((item_id + 99) / 100);
  return HasModule(pack) ? Require(pack)[item_id] : Value();
}

// The item isn't in the bag yet and its count isn't limited to a stack; the caller sees to both.
ItemPtr MakeItem(Player& player, int item_id, int64_t count) {
  const Value row = ItemRow(item_id);
  auto item = std::make_shared<ItemDataWrapper>();
  item->item_id = item_id;
  item->type = int(row["type"].Int());
  item->icon = int(row["icon"].Int(item_id));
  item->quality = int(row["quality"].Int());
  item->series = Series(uint32_t(player.role_id), ++player.Get<Bag>().last_series);
  item->num = count;
  ItemMade::Tell(item);
  return item;
}

ItemPtr FindItem(Player& player, const Series& series) {
  for (const ItemPtr& item : player.Get<Bag>().items)
    if (item->series == series) return item;
  return nullptr;
}

bool HasRoom(Player& player, const Value& awards) {
  const Bag& bag = player.Get<Bag>();
  // Summed up first, so that two entries of the same item share the free space.
  std::map<int, int64_t> counts;  // by item id
  Each(awards, [&](const Value& award) {
    if (!award["type"].Int()) counts[int(award["id"].Int())] += award["count"].Int(1);
  });
  int64_t cells = 0;
  for (auto [id, count] : counts) {
    for (const ItemPtr& item : bag.items)
      if (item->item_id == id) count -= std::max<int64_t>(StackOf(id) - item->num, 0);
    // Rounded up: 200 wanted, with stacks of 99 and one pile of 90, leave 191, so (191 + 98) / 99
    // = 2 cells.
    cells += (std::max<int64_t>(count, 0) + StackOf(id) - 1) / StackOf(id);
  }
  const bool has_room = !cells || int64_t(bag.items.size()) + cells <= bag.cells;
  if (!has_room) player.Get<Refusal>().lacks_room = true;
  return has_room;
}

void Give(Player& player, const Value& awards, int reason) {
  Each(awards, [&](const Value& award) {
    int64_t count = award["count"].Int(1);
    if (const int type = int(award["type"].Int())) {
      if (const int key = MoneyKey(type)) SetMoney(player, key, GetMoney(player, key) + count);
      return type == qatExp ? LevelUp(player) : void();
    }
    const int id = int(award["id"].Int());
    // Stacks only grow here, so ChangeCount takes nothing out and the loop over the bag stays
    // valid.
    for (const ItemPtr& item : player.Get<Bag>().items) {
      const int64_t fits = item->item_id == id ? std::min(count, StackOf(id) - item->num) : 0;
      if (fits <= 0) continue;
      ChangeCount(player, item, item->num + fits);
      count -= fits;
    }
    // With stacks of 99, a count of 250 becomes piles of 99, 99 and 52.
    for (; count > 0; count -= StackOf(id))
      PutIn(player, MakeItem(player, id, std::min(count, StackOf(id))), reason);
  });
}

void TellItems(Player& player, const Value& awards) {
  std::string names;
  Each(awards, [&](const Value& award) {
    if (!award["type"].Int())
      names += (names.empty() ? "获得" : "、") + ItemRow(int(award["id"].Int()))["name"].Str() + "×" +
               std::to_string(award["count"].Int());
  });
  if (!names.empty()) Notice(player, names);
}

int64_t Count(Player& player, const Value& part) {
  // Money includes the kind that FreeKind names, so that Pay accepts what SpendMoney can take.
  if (const int type = int(part["type"].Int())) {
    const int key = MoneyKey(type), other = MoneyKey(FreeKind(type));
    return (key ? GetMoney(player, key) : 0) + (other ? GetMoney(player, other) : 0);
  }
  int64_t count = 0;
  for (const ItemPtr& item : player.Get<Bag>().items)
    if (item->item_id == part["id"].Int()) count += item->num;
  return count;
}

int64_t CountMoney(Player& player, int award_type) { return GetMoney(player, MoneyKey(award_type)); }

// Checks all parts before it takes any. `diamonds` is the price of one missing piece of material;
// at 0 nothing can be bought that way, and missing money can't be bought at all.
bool Pay(Player& player, const Value& price, int64_t diamonds) {
  const auto is_diamonds = [](int64_t type) { return type == qatZS || type == qatBindZS; };
  bool enough = bool(price);
  int64_t bought = 0, in_price = 0;  // diamonds for missing material, and those in the price
  Each(price, [&](const Value& part) {
    if (is_diamonds(part["type"].Int())) in_price += part["count"].Int();
    const int64_t missing = part["count"].Int() - Count(player, part);
    if (missing <= 0) return;
    if (part["type"].Int() || !diamonds) enough = false;
    bought += missing * diamonds;
  });
  // Counting the bound kind covers the free one, too. Three missing pieces at 10 and 50 diamonds
  // in the price need 80 together, so that the purchase can't use up what the price takes
  // afterwards.
  if (bought && Count(player, {{"type", qatBindZS}}) < bought + in_price) {
    enough = false;
    Notice(player, "钻石不足");
  }
  if (!enough || (bought && !player.Spend(bought))) return false;
  Each(price, [&](const Value& part) {
    // Takes only what is there, as the rest was bought.
    const int64_t count = std::min(part["count"].Int(), Count(player, part));
    const int type = int(part["type"].Int());
    type ? SpendMoney(player, type, count) : SpendItems(player, int(part["id"].Int()), count);
  });
  if (in_price) CountDeeds(player, Deed::Spend, in_price);
  return true;
}

void Exchange(Player& player, const Value& offers, int item_id) {
  const Value piece{{"id", item_id}, {"count", 1}};
  for (const Value& offer : offers) {
    const bool is_for_role =
        !offer["sex"] || offer["sex"].Int() == int64_t(player.attrs[OBJ_ATTR::ACTOR_SEX]);
    if (offer["nItemId"].Int() != item_id || !is_for_role) continue;
    // Room is checked first, so nobody pays for a piece that doesn't fit.
    if (HasRoom(player, piece) && Pay(player, offer["consume"][1])) Give(player, piece);
    return;
  }
}

static std::vector<OnWear::Call>& WearCalls() {
  static std::vector<OnWear::Call> calls;
  return calls;
}
OnWear::OnWear(Call call) { WearCalls().push_back(call); }
void OnWear::Tell(Player& player) {
  for (Call call : WearCalls()) call(player);
}

ItemPtr MakeRefined(Player& player, int item_id) {
  const ItemPtr item = MakeItem(player, item_id);
  item->fuseLv = 2;
  item->attr = {{.index = 1, .star = 3}, {.index = 5, .star = 6}};
  return item;
}

// Returns the former piece, or null if the slot was empty, and leaves the bag to the caller. With
// refinement 5 in the slot and 2 on the new piece, the new one gets the 5 with its attributes, and
// the old one leaves with 2.
ItemPtr Replace(ItemPtr& slot, const ItemPtr& item) {
  const ItemPtr before = std::exchange(slot, item);
  if (before && item && before->fuseLv > item->fuseLv) {  // the better refinement stays in the slot
    std::swap(before->fuseLv, item->fuseLv);
    std::swap(before->attr, item->attr);
  }
  return before;
}

void PutIn(Player& player, const ItemPtr& item, int reason) {
  player.Get<Bag>().items.push_back(item);
  SCAddOneItemToBag add;
  add.reason = reason;
  add.equip = std::make_shared<ItemDataWrapper>(*item);
  player.Send(add);
}

ItemPtr TakeOut(Player& player, const Series& series) {
  const ItemPtr item = FindItem(player, series);
  if (!item) return nullptr;
  // Told before the item leaves the bag, so that the calls still find it there.
  ItemGone::Tell(player, item);
  std::erase(player.Get<Bag>().items, item);
  SCDeleteOneItem gone;
  gone.series = series;
  player.Send(gone);
  return item;
}

void ChangeCount(Player& player, const ItemPtr& item, int64_t count) {
  item->num = count;
  if (!count) return void(TakeOut(player, item->series));
  SCItemChangeNum change;
  change.series = item->series;
  change.num = count;
  player.Send(change);
}

// Checks each step of the path: for "a#b" first the condition of module a, then that of its record
// b, so a window stays shut as long as the one above it is.
bool HasOpened(Player& player, const std::string& window) {
  const std::vector<std::string> keys = Split(window, "#");
  const int merges = player.Get<ServerCalendar>().merges;
  Value record = Require("scripts/game/common/view_def/" + keys[0]);
  for (size_t i = 0;;) {
    const Value& cond = Cfg("GameCond")[record["v_open_cond"].Str()];
    if (player.attrs[CREATURE_LEVEL] < cond["RoleLevel"].Num()) return false;
    if (player.attrs[ACTOR_CIRCLE] < cond["RoleCircle"].Num()) return false;
    // The first number of the range is the least count of merges, and CombineServerActivity asks
    // for at least one.
    if (merges < cond["CombineCountRange"][1].Int() || (cond["CombineServerActivity"] && !merges))
      return false;
    if (++i == keys.size()) return true;
    record = record[keys[i]];
  }
}
