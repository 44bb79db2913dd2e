// Who plays together at the local server; src/game/team/realm.cpp knows it.
#pragma once
#include "realm/people.h"

std::vector<Person*> TeamOf(Player& player);  // all members, the player among them; none: no team
