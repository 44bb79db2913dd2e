// What the client and the local server both know of stones in the equipment of gods.
#pragma once
#include <map>

// A hole for a stone: the piece that has it and its place there, both from 1, as messages count them. The line of equipment numbers all
// of them in one row.
struct RockHole {
  static constexpr int kHoles = 4;
  int piece = 0, pos = 0;

  int GetSlot() const { return (piece - 1) * kHoles + pos; }
  static RockHole OfSlot(int slot) { return {(slot - 1) / kHoles + 1, (slot - 1) % kHoles + 1}; }
};

// What the server keeps of a role.
struct Rocks {
  std::map<int, int> worn;  // their items, by slots
};
