// The row of a lottery for this day, from the first row for enough merges that has one.
#pragma once
#include "core/value.h"

inline Value GetDayRow(const Value& rows, int merges, const char* days, int day) {
  for (const Value& row : rows)
    if (row["combinTimes"].Int() >= merges)
      for (const Value& one : row[days])
        if (one["nDay"].Int() == day) return one;
  return {};
}
