// Messages of real-ancient and of athletics equipment. Each line has its own numbers (real_line.cpp).
#pragma once
#include "net/command.h"
#include "net/common_reader.h"

struct RealCommands {
  static constexpr int kSys = ProtocolIDConst::Ancient;
  FromServer<UChar, UShort> one{};  // slot, level
  FromServer<Lot<UShort>> all{};    // levels, by slot
  FromServer<RoleId, Lot<UShort>> browsed{};
  FromClient<Char> raise{};       // slot
  FromClient<UShort> exchange{};  // the item that is wanted
  FromClient<Series> melt{};
  FromClient<RoleAt> browse{};
  constexpr RealCommands(int answers, int requests)  // the first number of each
      : one{kSys, answers},
        all{kSys, answers + 1},
        browsed{kSys, answers + 2},
        raise{kSys, requests},
        exchange{kSys, requests + 1},
        melt{kSys, requests + 2},
        browse{kSys, requests + 3} {}
};
