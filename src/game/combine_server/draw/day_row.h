// What a lottery holds on a day: of rows for so many merges, each with rows for its days, the first that has this day.
#pragma once
#include "core/value.h"

inline Value GetDayRow(const Value& rows, int merges, const char* days, int day) {
  for (const Value& row : rows)
    if (row["combinTimes"].Int() >= merges)
      for (const Value& one : row[days])
        if (one["nDay"].Int() == day) return one;
  return {};
}
