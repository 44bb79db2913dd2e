// Goods of an event at the local server, each of which a player can have so many times; the client shows them on an ExchangePage.
//
//   static const ExchangeLine treasure{kTreasure, {.rows = &GetTreasure}};  // an ExchangeCommands
#pragma once
#include "net/event_commands.h"
#include "realm/answers.h"

struct ExchangeLine {
  struct Config {
    // {awards, of two the first for men; consume; nTimes}; nothing while the event is over.
    std::function<Value(Player& player)> rows;
    std::function<double(Player& player)> begins =
        nullptr;  // the days for which the numbers hold; else today
  };
  template <class Left>
  ExchangeLine(const ExchangeCommands<Left>& commands, const Config& line);
};
