// The boss of an event at the local server, see ui/boss/event_boss.h: it comes some time after the player, and again after it has
// fallen, to a scene of its own.
//
//   static const EventBossLine boss{{.sys_id = ProtocolIDConst::Activity2, .event = SysActivityType::WingAct,
//                                    .table = "ShenYiActBossCfg", .info = 234, .notice = 235, .enter = 166}};
//
// Its table names the boss, nBossId, where it stands, nSceneId and freshPos, and what it leaves by merges, allShowDrops.
#pragma once
#include "realm/answers.h"

struct EventBossLine {
  struct Config {
    int sys_id;
    int event;  // SysActivityType
    const char* table;
    int info, notice, enter;
  };
  explicit EventBossLine(const Config& config);
};
