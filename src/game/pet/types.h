// The pets of a player at the local server.
#pragma once
#include "core/list.h"

struct PetState {
  static constexpr int kGifts = 3;
  int level = 0, cute = 0;  // cute: the one that is in use
  bool plays = false, follows = false, has_award = false;
  List<int> skills, cutes;      // levels
  int beasts = 0;               // sum of the levels of its incarnations
  List<int> gifts[kGifts + 1];  // by kind, whether each was bought
  int64_t hero = 0;             // the pet in the scene; 0: it rests
  double seconds_to_join = 0;   // until a new pet joins by itself; 0: none is waiting
  double press_guard = 0;       // seconds in which a press can't send the new pet away
};

class Player;
void ShowPet(Player& player);  // updates the pet in the scene
