// The wheel for those who hunt for treasures at the local server, see ui/wheel/hunt_wheel.h:
//
//   static const HuntWheelLine wheel{{.commands = kHunters, .event = SysActivityType::WingAct, .table = "ShenYiActTreaHuntCfg"}};
#pragma once
#include "net/event_commands.h"
#include "realm/claims.h"

struct HuntWheelLine {
  struct Config {
    HuntWheelCommands commands;
    int event;  // SysActivityType
    const char* table;
    std::string deed = Deed::Hunt;  // that brings keys; of any other the client isn't told how much was done
  };
  explicit HuntWheelLine(const Config& config);
};

// Of prizes that are won once each one that is left, which is marked: prize i is bit i - 1. 0: there is none.
int DrawPrize(uint32_t& won, int count);
