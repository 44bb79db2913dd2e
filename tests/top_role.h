// A role that has the best of everything, for what windows say when nothing is left to raise:
//
//   ./run --top --tour DIR Sword
#pragma once
#include "tests/game.h"

// It wears the best pieces of all lines of equipment that show in these windows, and raises them for as long as anything rises.
void MakeTopRole(Game& g, Player& player, const std::vector<ViewDef*>& windows);
