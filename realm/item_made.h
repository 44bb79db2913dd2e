// Called for each new item of these kinds, such as to roll its attributes. A feature defines it in its realm.cpp:
// static ItemMade tigers{ItemKinds::GetIsHolyTiger, &Roll};
#pragma once
#include "realm/bag.h"

struct ItemMade {
  using Call = void (*)(const ItemPtr& item);
  ItemMade(ItemKinds::Set kinds, Call call);
  static void Tell(const ItemPtr& item);
};
