// Messages of refining: the same for both lines, with their own ids.
#pragma once
#include "net/command.h"
#include "net/common_reader.h"

struct ShenLianCommands {
  struct Attr {
    UChar level, index;
    void Io(MsgIo& io) { io(level, index); }
  };
  struct Pos {
    Char level;
    Short exp;
    Attr set;
    Lot<Attr, Char> found;
    void Io(MsgIo& io) { io(level, exp, set, found); }
  };
  // Most begin with slot and position.
  FromClient<Char, Char> refine, clear;
  FromClient<Char, Char, Char> set, remove;  // index of a found attribute
  FromClient<RoleAt> browse;

  FromServer<Lot<Lot<Pos>>> all;  // by slot and position
  FromServer<Char, Char> opened;
  FromServer<Char, Char, Char, Short> refined;  // level, exp
  FromServer<Char, Char, Attr, Char> found;     // the luck: 0 to 2
  FromServer<Char, Char, Attr> has_set;
  FromServer<Char, Char, Char> removed;
  FromServer<Char, Char> cleared;
  FromServer<RoleId, Lot<Lot<Attr>>> browsed;

  // The first id of `requests` would open a position, but positions open with the slot's level.
  constexpr ShenLianCommands(int sys, int requests)
      : refine{sys, requests + 1},
        clear{sys, requests + 4},
        set{sys, requests + 2},
        remove{sys, requests + 3},
        browse{sys, requests + 5},
        all{sys, 32},
        opened{sys, 33},
        refined{sys, 34},
        found{sys, 35},
        has_set{sys, 36},
        removed{sys, 37},
        cleared{sys, 38},
        browsed{sys, 40} {}
};
inline constexpr FromServer<Unread> kShowShenLian{ProtocolIDConst::Ancient, 39};
