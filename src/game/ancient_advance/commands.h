// Messages of refining. Each line has its own numbers (refine_line.cpp).
#pragma once
#include "net/refined_piece.h"

struct RefineCommands {
  static constexpr int kSys = ProtocolIDConst::Ancient;
  FromServer<UChar, UChar, Lot<AttrRow>> state{};  // slot, level, rows
  // These count only the slots that can be refined.
  FromClient<Char> raise{};
  FromClient<Char, Lot<Char, Char>> remake{};  // slot, its locked rows
  FromClient<Char, Char, bool> lock{};         // slot, row, whether it is locked
  constexpr RefineCommands(int state, int raise, int remake, int lock)
      : state{kSys, state}, raise{kSys, raise}, remake{kSys, remake}, lock{kSys, lock} {}
};
