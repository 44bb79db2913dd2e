// What items of a kind have of their own as soon as they are made, such as attributes that are rolled. The feature that knows the
// kind says it in its realm.cpp: static ItemMade tigers{ItemKinds::GetIsHolyTiger, &Roll};
#pragma once
#include "realm/bag.h"

struct ItemMade {
  using Call = void (*)(const ItemPtr& item);
  ItemMade(ItemKinds::Set kinds, Call call);
  static void Tell(const ItemPtr& item);
};
