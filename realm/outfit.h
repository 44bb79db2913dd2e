// What people wear in the ten usual slots, and whether new roles do so already. Who tries things out begins with an empty slot for each.
#pragma once
#include <deque>

#include "realm/bag.h"

struct Outfit {  // player.server->Get<Outfit>(); that of the player itself: whether it has been looked after
  bool is_worn = false;
  std::deque<std::string> later;  // windows that it will find things for, one after the other
};

int GetGrade(int level);       // the best that may be worn then
int GetUsualGrade(int level);  // what most wear: they have a new grade only some levels later
struct Person;
int GetPiece(const Person& who, int grade, int slot);                             // slots count from 0
std::map<int, ItemPtr> MakeOutfit(Player& player, const Person& who, int grade);  // as Worn::items
