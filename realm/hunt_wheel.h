// The wheel for those who hunt for treasures at the local server, see ui/wheel/hunt_wheel.h:
//
//   static const HuntWheelLine wheel{{.sys_id = ProtocolIDConst::Activity2, .event = SysActivityType::WingAct,
//                                     .table = "ShenYiActTreaHuntCfg", .keys = 240, .log = 241, .result = 242, .draw = 170, .ask = 171}};
#pragma once
#include "realm/answers.h"

struct HuntWheelLine {
  struct Config {
    int sys_id;
    int event;  // SysActivityType
    const char* table;
    int keys, log, result, draw, ask;
  };
  explicit HuntWheelLine(const Config& config);
};
