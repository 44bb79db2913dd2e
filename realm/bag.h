// The items and money of a role at the server. Each change is sent to the client.
//
//   Give(player, {{"type", 0}, {"id", 276}, {"count", 5}});
//   if (!Pay(player, row["consume"])) return;               // takes all of it, or nothing
//   ItemPtr piece = TakeOut(player, series);                // PutIn gives it back
#pragma once
#include "core/item_attrs.h"
#include "core/list.h"
#include "net/common_reader.h"
#include "net/item_type.h"
#include "realm/answers.h"

struct Bag {
  std::vector<ItemPtr> items, storage;
  uint32_t last_series = 0;
  std::set<std::string> begun;  // windows whose RealmStartItems were given
  int cells = 700;              // of BagConfig
};

struct Worn {  // by type and hand for the ten usual slots, by slot for the others
  std::map<int, ItemPtr> items, gods, supreme;
  // Belongs to the slot, not to the item.
  std::map<std::pair<int, int>, ItemPtr> gems;  // by slot and place, from 1
  List<int> strengths;                          // levels
};

// Called after each change of worn equipment, to update what a feature adds for it:
// static OnWear refining{&TellGains};
struct OnWear {
  using Call = void (*)(Player& player);
  explicit OnWear(Call call);
  static void Tell(Player& player);
};

// Puts an item into a slot, or none, and returns the old one. The slot keeps the better refinement.
ItemPtr Replace(ItemPtr& slot, const ItemPtr& item);

Value ItemRow(int item_id);  // row of the item's configuration; nil if there is none
ItemPtr MakeItem(Player& player, int item_id, int64_t count = 1);  // with a new series
// The same with two rows of refined attributes.
ItemPtr MakeRefined(Player& player, int item_id);
ItemPtr FindItem(Player& player, const Series& series);  // in the bag

// Awards and prices are {type, id, count}, or a list of these; `reason` is one of BagData's.
bool HasRoom(Player& player, const Value& awards);  // false: the player is told that the bag is full
void Give(Player& player, const Value& awards, int reason = 0);
void TellItems(Player& player, const Value& awards);  // notice with the names of the items
int64_t Count(Player& player, const Value& part);
int64_t CountMoney(Player& player, int award_type);  // without other kinds that could pay instead
// `diamonds`: price of each missing item, if diamonds may replace it.
bool Pay(Player& player, const Value& price, int64_t diamonds = 0);
// Buys item_id from `offers`: rows {nItemId, consume}, and `sex` if it is for one only.
void Exchange(Player& player, const Value& offers, int item_id);

// What happens when an item of these kinds is used; false: it can't be used now. A feature defines it in its realm.cpp:
// static ItemUse packets{ItemKinds::GetIsPacket, [](Player& player, const ItemPtr& item, int, int) {..}};
struct ItemUse {
  using Call = std::function<bool(Player& player, const ItemPtr& item, int count, int param)>;
  ItemUse(ItemKinds::Set kinds, Call call);
  static bool Run(Player& player, const ItemPtr& item, int count, int param);
};

// Whether the role's level, rebirths and server merges open this window. Items of RealmStartItems and RealmDrops that are listed under a
// window, {FaBao = {[6101] = 1}}, only come after that.
bool HasOpened(Player& player, const std::string& window);

void PutIn(Player& player, const ItemPtr& item, int reason = 0);
ItemPtr TakeOut(Player& player, const Series& series);                 // null: it isn't in the bag
void ChangeCount(Player& player, const ItemPtr& item, int64_t count);  // 0 removes it
