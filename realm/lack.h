// Why the role's level, rebirths or profession don't allow it to wear or use an item, as a text for the player; "" if they do.
#pragma once
#include "realm/answers.h"

std::string GetLack(Player& player, int item_id);
