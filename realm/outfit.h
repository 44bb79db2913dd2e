// Equipment of the ten usual slots, for townsfolk and for new roles. Without `is_worn` new roles start with empty slots.
#pragma once
#include <deque>

#include "realm/bag.h"

// `is_worn` of the server: new roles start equipped; of a player: he was given his equipment.
struct Outfit {
  bool is_worn = false;
  std::deque<std::string> later;  // windows for which the role still finds items as it fights
  std::deque<int> pieces;         // their equipment, which monsters will drop one by one
  int kills = 0;
};

int GetGrade(int level);       // the best that can be worn at that level
int GetUsualGrade(int level);  // usual grade at that level, some levels behind the best
struct Person;
int GetPiece(const Person& who, int grade, int slot);  // item id; slots count from 0
std::map<int, ItemPtr> MakeOutfit(Player& player, const Person& who, int grade);  // keys as in Worn::items
