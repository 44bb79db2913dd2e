// Goods of an event at the local server, each of which a player can have so many times; the client shows them on an ExchangePage.
//
//   static const ExchangeLine treasure{{.sys_id = ProtocolIDConst::Activity2, .info = 51, .one = 50, .mute = 31, .buy = 32,
//                                       .rows = &GetTreasure}};
#pragma once
#include "realm/answers.h"

struct ExchangeLine {
  struct Config {
    int sys_id;
    int info, one, mute,
        buy;  // commands: all of it, what is left of a row; no red dot for some, and to have one
    // {awards, of two the first for men; consume; nTimes}; nothing while the event is over.
    std::function<Value(Player& player)> rows;
    std::function<double(Player& player)> begins =
        nullptr;                   // the days for which the numbers hold; else today
    bool has_long_counts = false;  // messages have four bytes for what is left, not one
  };
  explicit ExchangeLine(const Config& line);
};
