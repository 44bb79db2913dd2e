// Commands of lines whose pieces stay in their slots (ui/equip/piece_lines.h, realm/forge.h). Each feature has its own numbers for them,
// and its own message with all levels.
#pragma once
#include "net/command.h"
#include "net/common_reader.h"

struct PieceCommands {
  FromClient<UChar, UChar, UChar> raise{};  // line, slot, requested level
  FromClient<Char, Char, Series> wear{};    // line, slot, item
  FromServer<UChar, UChar, UChar> one{};    // line, slot, level
  FromServer<> done{};                      // a spare piece was made, or one was raised
  constexpr PieceCommands() = default;
  constexpr PieceCommands(int sys, int raise, int wear, int one, int done)
      : raise{sys, raise}, wear{sys, wear}, one{sys, one}, done{sys, done} {}
};

// Commands of lines with levels in their slots instead of pieces (realm/forge.h).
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
