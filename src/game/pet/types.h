// What the local server knows of a player's pets.
#pragma once
#include "core/list.h"

struct PetState {
  static constexpr int kGifts = 3;
  int level = 0, cute = 0;  // cute: the one that is in use
  bool plays = false, follows = false, has_award = false;
  List<int> skills, cutes;      // levels
  List<int> gifts[kGifts + 1];  // by kind, whether each was bought
  int64_t hero = 0;             // the pet in the scene; 0: it rests
  double joins_in = 0;          // seconds, unless the player calls it first; 0: it has
  double just_joined = 0;       // for so long who presses still means to call it
};

class Player;
void ShowPet(Player& player);  // as it looks and fights now
