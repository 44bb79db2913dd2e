// What a player has bought of one day's bargains; the client shows them with ui/reward/bargain_day.h. A day
// is {giftList = {{type, id, count, curPrice}}, freeGift = {{type, id, count, needBuy = {1, 2}}}}.
#pragma once
#include "core/list.h"
#include "realm/answers.h"

struct Bargains {
  enum Kind { Sold = 1, Free };
  List<int> bought[Free + 1];  // by kind and gift; 1: bought

  // Each gift once: Sold for its price, Free after the gifts in needBuy. False: not available.
  bool Get(Player& player, const Value& day, int kind, int gift);
};
