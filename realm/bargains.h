// What a player has of the bargains of one day, as the client shows them by ui/reward/bargain_day.h. A day is
// {giftList = {{type, id, count, curPrice}}, freeGift = {{type, id, count, needBuy = {1, 2}}}}.
#pragma once
#include "core/list.h"
#include "realm/answers.h"

struct Bargains {
  enum Kind { Sold = 1, Free };
  List<int> had[Free + 1];  // by kind; 1: the player has that gift

  // Each once, for its price or for those that it needs. False: it can't be had.
  bool Get(Player& player, const Value& day, int kind, int gift);
};
