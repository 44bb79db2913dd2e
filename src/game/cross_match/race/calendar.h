// When the knock-out of teams of three is fought: the table's `stageTime`, by the server's clock.
#pragma once
#include <string>

struct RaceStage {
  int stage = 0;  // from 6, the last 64, to 1, the final; 0: none is under way
  int round = 0;  // that has begun last; 0: none yet
};
RaceStage GetCurStageAndRound();
std::string GetCurStageDesc();
