#include "game/cross_match/race/calendar.h"

RaceStage GetCurStageAndRound() { return RaceTime::Find(GetServerTime()); }

std::string GetCurStageDesc() {
  return Language("CrossMatchTeam")["Stage"][GetCurStageAndRound().stage].Str();
}
