// Called before an item of these kinds leaves the bag, for whatever reason. A feature defines it in its realm.cpp:
// static ItemGone illusions{ItemKinds::GetIsIllusionItem, &End};
#pragma once
#include "realm/bag.h"

struct ItemGone {
  using Call = void (*)(Player& player, const ItemPtr& item);
  ItemGone(ItemKinds::Set kinds, Call call);
  static void Tell(Player& player, const ItemPtr& item);
};
