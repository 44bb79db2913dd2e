// The pigs of the pig dungeon, and its grades by level, for the client and the local server.
#pragma once
#include "core/require.h"

namespace Pig {
inline constexpr int kMonster = 16411;
}

struct PigGrade {
  int number = 0;   // 0: the role's level is in none
  Value cfg, next;  // `cfg` is the first grade then

  static PigGrade Of(int level) {
    const Value grades = Cfg("ExpPigCfg")["allGrade"];
    int number = 0;
    for (const Value& grade : grades)
      if (++number; level >= grade["levelList"][1].Int() && level <= grade["levelList"][2].Int())
        return {number, grade, grades[number + 1]};
    return {0, grades[1], grades[1]};
  }
};
