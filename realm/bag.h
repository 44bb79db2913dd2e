// What a role owns at the server: items and money. Whatever changes is told to the client.
//
//   Give(player, {{"type", 0}, {"id", 276}, {"count", 5}});
//   if (!Pay(player, row["consume"])) return;               // all of it, or nothing
//   ItemPtr piece = TakeOut(player, series);                // to be worn; PutIn gives it back
#pragma once
#include "core/list.h"
#include "net/common_reader.h"
#include "net/item_type.h"
#include "realm/answers.h"

struct Bag {
  std::vector<ItemPtr> items, storage;
  uint32_t last_series = 0;
  std::set<std::string> begun;  // windows whose RealmStartItems it has had
  int cells = 700;              // of BagConfig
};

struct Worn {  // of the usual equipment by type and hand, of that of gods and of supreme equipment by slot
  std::map<int, ItemPtr> items, gods, supreme;
  // What its slots have of their own.
  std::map<std::pair<int, int>, ItemPtr> gems;  // by slot and place, from 1
  List<int> strengths;                          // levels
};

// Whatever a feature gives by what is worn of these is reckoned anew after each change:
// static OnWear refining{&TellGains};
struct OnWear {
  using Call = void (*)(Player& player);
  explicit OnWear(Call call);
  static void Tell(Player& player);
};

// Puts a piece into a slot, or nothing; answers what was there. What the slot was refined to stays with it.
ItemPtr Replace(ItemPtr& slot, const ItemPtr& item);

Value ItemRow(int item_id);  // of its configuration; nothing: there is none
ItemPtr MakeItem(Player& player, int item_id, int64_t count = 1);  // that nobody has yet
ItemPtr MakeRefined(Player& player,
                    int item_id);  // the same of gods, or supreme, with two rows of attributes
ItemPtr FindItem(Player& player, const Series& series);  // in the bag

// Awards and prices are {type, id, count}, or a list of them; `reason` is that of BagData.
bool HasRoom(Player& player, const Value& awards);  // in the bag; false: the player will read that
void Give(Player& player, const Value& awards, int reason = 0);
void TellItems(Player& player, const Value& awards);  // what it was given; money counts up where it stands
int64_t Count(Player& player, const Value& part);
int64_t CountMoney(Player& player, int award_type);  // of that kind alone, whatever else could pay for it
// `diamonds`: for each missing item, when they may make up for it.
bool Pay(Player& player, const Value& price, int64_t diamonds = 0);
// One of what is on offer, for its price: {nItemId, consume}, some only for a `sex`.
void Exchange(Player& player, const Value& offers, int item_id);

// What using an item does, for those of a kind; false: it can't be used now, and stays. The feature that knows the kind says
// it in its realm.cpp: static ItemUse packets{ItemKinds::GetIsPacket, [](Player& player, const ItemPtr& item, int, int) {..}};
struct ItemUse {
  using Call = std::function<bool(Player& player, const ItemPtr& item, int count, int param)>;
  ItemUse(ItemKinds::Set kinds, Call call);
  static bool Run(Player& player, const ItemPtr& item, int count, int param);
};

// In the tables RealmStartItems and RealmDrops, items may stand under a window, {FaBao = {[6101] = 1}}: they come when it has
// opened for the player, by the levels and merges that the conditions of its record ask for.
bool HasOpened(Player& player, const std::string& window);

void PutIn(Player& player, const ItemPtr& item, int reason = 0);
ItemPtr TakeOut(Player& player, const Series& series);                 // none: it isn't there
void ChangeCount(Player& player, const ItemPtr& item, int64_t count);  // 0: it is gone
