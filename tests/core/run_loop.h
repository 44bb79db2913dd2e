// The singletons that every object of the game needs: run loop, events and timers.
#pragma once
#include "core/event_system.h"
#include "core/runner.h"
#include "core/timer_quest.h"

struct RunLoop {
  Own<Runner> runner = New<Runner>();
  Own<EventSystem> events = New<EventSystem>();
  Own<TimerQuest> timers = New<TimerQuest>();
};
