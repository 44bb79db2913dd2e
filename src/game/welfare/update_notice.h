// Client and local server find the same notice: the first whose day hasn't passed, of those for as many merges or more.
#pragma once
#include "core/require.h"

inline Value GetUpdateNotice(int merges, int day) {
  for (const Value& row : Cfg("UpdateNoticeCfg")["list"])
    for (const Value& notice : row["dayList"])
      if (merges < row["combineTimes"].Int() ||
          (merges == row["combineTimes"].Int() && day <= notice["day"].Int()))
        return notice;
  return {};
}
