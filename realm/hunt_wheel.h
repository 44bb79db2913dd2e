// The wheel of treasure hunters at the local server, see ui/wheel/hunt_wheel.h:
//
//   static const HuntWheelLine wheel{{.commands = kHunters, .event = SysActivityType::WingAct,
//                                     .table = "server/config/activity/ShenYiActCfg/ShenYiActTreaHuntCfg"}};
#pragma once
#include "net/event_commands.h"
#include "realm/claims.h"

struct HuntWheelLine {
  struct Config {
    HuntWheelCommands commands;
    int event;  // SysActivityType
    const char* table;
    std::string deed = Deed::Hunt;  // earns keys; its count is only sent for Deed::Hunt
  };
  explicit HuntWheelLine(const Config& config);
};

// Draws one of the prizes that aren't in `won` yet, and adds it: prize i is bit i - 1. 0: none is left.
int DrawPrize(uint32_t& won, int count);
