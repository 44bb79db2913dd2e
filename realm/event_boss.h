// The boss of an event at the local server, see ui/boss/event_boss.h: it comes some time after the player, and again after it has
// fallen, to a scene of its own.
//
//   static const EventBossLine boss{{.commands = kBoss, .event = SysActivityType::WingAct, .table = "ShenYiActBossCfg"}};
//
// Its table names the boss, nBossId, where it stands, nSceneId and freshPos, and what it leaves by merges, allShowDrops.
#pragma once
#include "net/event_commands.h"
#include "realm/answers.h"

struct EventBossLine {
  struct Config {
    EventBossCommands commands;
    int event;  // SysActivityType
    const char* table;
  };
  explicit EventBossLine(const Config& config);
};
