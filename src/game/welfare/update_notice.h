// Used by the client and the local server: the first notice for at least so many merges whose day hasn't passed.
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
