#include "core/growth.h"

Value GetReached(const Value& rows, int64_t level) {
  Value reached;
  for (const Value& row : rows)
    if (row["needLev"].Int() <= level) reached = row;
  return reached;
}

Value CombineRow(const Value& rows, int merges) {
  for (const Value& row : rows)
    for (const char* field : {"combineTimes", "combinTimes", "nCombinTimes", "combineCount"})
      if (row[field] && row[field].Int() >= merges) return row;
  return {};
}
