// The wheel for those who hunt for treasures at the local server, see ui/wheel/hunt_wheel.h:
//
//   static const HuntWheelLine wheel{{.sys_id = ProtocolIDConst::Activity2, .event = SysActivityType::WingAct,
//                                     .table = "ShenYiActTreaHuntCfg", .keys = 240, .log = 241, .result = 242, .draw = 170, .ask = 171}};
#pragma once
#include "realm/claims.h"

struct HuntWheelLine {
  struct Config {
    int sys_id;
    int event;  // SysActivityType
    const char* table;
    int keys, log, result, draw, ask;
    std::string deed = Deed::Hunt;  // that brings keys; of any other the client isn't told how much was done
  };
  explicit HuntWheelLine(const Config& config);
};

// Of prizes that are won once each one that is left, which is marked: prize i is bit i - 1. 0: there is none.
int DrawPrize(uint32_t& won, int count);
