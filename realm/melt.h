// Called when an item of these kinds is melted, for gains that can't be listed as awards. A feature defines it in its realm.cpp:
//
//   static const MeltGift cards{ItemKinds::GetIsCardType, [](Player& player, const ItemPtr& card) { ... }};
#pragma once
#include <functional>

#include "net/common_reader.h"
#include "net/item_type.h"
#include "realm/answers.h"

class MeltGift {
 public:
  using Call = std::function<void(Player& player, const ItemPtr& item)>;
  MeltGift(ItemKinds::Set kinds, Call call) { All().emplace_back(kinds, std::move(call)); }
  static void Give(Player& player, const ItemPtr& item) {
    for (const auto& [kinds, call] : All())
      if (kinds(item->type)) call(player, item);
  }

 private:
  static std::vector<std::pair<ItemKinds::Set, Call>>& All() {
    static std::vector<std::pair<ItemKinds::Set, Call>> all;
    return all;
  }
};
