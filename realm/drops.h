// What lies on the ground at the local server, until the role picks it up.
#pragma once
#include "realm/world.h"

void PutDown(Player& player, Spot at, const Value& award, double lock = 0);  // it can be taken after so many seconds
