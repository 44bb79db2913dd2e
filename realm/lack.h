// What the role lacks to wear or use an item, as it reads that; "": nothing.
#pragma once
#include "realm/answers.h"

std::string GetLack(Player& player, int item_id);
