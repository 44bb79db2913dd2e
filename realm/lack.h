// Why the role can't wear or use an item, as a text for the player; "" if it can.
#pragma once
#include "realm/answers.h"

std::string GetLack(Player& player, int item_id);
