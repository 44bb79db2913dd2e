// A role with the best of everything, to see what windows show when nothing is left to raise:
//
//   ./run --top --tour DIR Sword
#pragma once
#include "tests/game.h"

// Puts on the best pieces of all lines of equipment that these windows show, and raises them as far as possible.
void MakeTopRole(Game& g, Player& player, const std::vector<ViewDef*>& windows);
