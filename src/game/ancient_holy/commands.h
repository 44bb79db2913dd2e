// Messages of holy equipment. Each line has its own numbers (holy_line.cpp).
#pragma once
#include "net/command.h"
#include "net/common_reader.h"

struct HolyCommands {
  static constexpr int kSys = ProtocolIDConst::AncientHoly;
  struct Piece {
    UChar slot, stage, level;
    void Io(MsgIo& io) { io(slot, stage, level); }
  };
  FromServer<Piece> one{};
  FromServer<Lot<Piece>> all{};
  FromServer<> opened{};
  FromClient<Char, Series> wear{};                   // slot, item
  FromClient<UChar> raise{};                         // slot
  FromClient<UChar> deify{};                         // slot
  constexpr HolyCommands(int answers, int requests)  // the first number of each
      : one{kSys, answers},
        all{kSys, answers + 1},
        opened{kSys, answers + 2},
        wear{kSys, requests},
        raise{kSys, requests + 1},
        deify{kSys, requests + 2} {}
};
