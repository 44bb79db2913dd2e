// The commands of lines whose pieces stay where they are put (ui/equip/piece_lines.h, realm/forge.h). Each feature has numbers of its
// own for them, and a message of its own that tells all levels.
#pragma once
#include "net/command.h"
#include "net/common_reader.h"

struct PieceCommands {
  FromClient<UChar, UChar, UChar> raise{};  // line, slot, the level that is wanted
  FromClient<Char, Char, Series> wear{};    // line, slot, item
  FromServer<UChar, UChar, UChar> one{};    // line, slot, level
  FromServer<> done{};                      // a spare piece was made, or one was raised
  constexpr PieceCommands() = default;
  constexpr PieceCommands(int sys, int raise, int wear, int one, int done)
      : raise{sys, raise}, wear{sys, wear}, one{sys, one}, done{sys, done} {}
};

// Those of lines that have no pieces, but levels in their slots (realm/forge.h).
struct LevelLineCommands {
  struct Line {
    UChar line;
    Lot<UChar> levels;  // by slot
    void Io(MsgIo& io) { io(line, levels); }
  };
  FromClient<UChar, UChar> raise{};       // line, slot
  FromServer<UChar, UChar, UChar> one{};  // line, slot, level
  FromServer<Lot<Line>> all{};
  constexpr LevelLineCommands() = default;
  constexpr LevelLineCommands(int sys, int raise, int one, int all)
      : raise{sys, raise}, one{sys, one}, all{sys, all} {}
};
