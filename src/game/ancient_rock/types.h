// Stones in the equipment of gods, for client and local server.
#pragma once
#include <map>

// A hole for a stone: the piece and the place in it, both from 1, as in messages. GetSlot numbers all holes in one row, for the EquipLine.
struct RockHole {
  static constexpr int kHoles = 4;
  int piece = 0, pos = 0;

  int GetSlot() const { return (piece - 1) * kHoles + pos; }
  static RockHole OfSlot(int slot) { return {(slot - 1) / kHoles + 1, (slot - 1) % kHoles + 1}; }
};

// The stones of a role at the local server.
struct Rocks {
  std::map<int, int> worn;  // item ids by slot
};
