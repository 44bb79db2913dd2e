// The boss of an event at the local server, see ui/boss/event_boss.h. It appears in its own scene some time after the player has entered
// the game, and respawns.
//
//   static const EventBossLine boss{{.commands = kBoss, .event = SysActivityType::WingAct,
//                                    .table = "server/config/activity/ShenYiActCfg/ShenYiActBossCfg"}};
//
// The table has nBossId, its place in nSceneId and freshPos, and its loot by server merges in allShowDrops.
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
