// Goods of an event at the local server, with a limit for each player. The client shows them on an ExchangePage.
//
//   static const ExchangeLine treasure{kTreasure, {.rows = &GetTreasure}};  // an ExchangeCommands
#pragma once
#include "net/event_commands.h"
#include "realm/answers.h"

struct ExchangeLine {
  struct Config {
    // Rows {awards, consume, nTimes}; if there are two awards the first is for men. Nil after the event.
    std::function<Value(Player& player)> rows;
    // The start of the period for which the limits hold; default: today.
    std::function<double(Player& player)> begins = nullptr;
  };
  template <class Left>
  ExchangeLine(const ExchangeCommands<Left>& commands, const Config& line);
};
