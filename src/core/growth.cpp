/*
 * Finds rows by walking them in order, and reads ranks under several field names. GetReached keeps
 * the last match and CombineRow takes the first, so the rows must stand in ascending order for the
 * closest one to win.
 */
#include "core/growth.h"

Value GetReached(const Value& rows, int64_t level) {
  Value reached;
  for (const Value& row : rows)
    if (row["needLev"].Int() <= level) reached = row;
  return reached;
}

Value CombineRow(const Value& rows, int merges) {
  // With maxima of 1, 3 and 9, two merges give the row with 3. Fields that a row lacks are passed
  // over.
  for (const Value& row : rows)
    for (const char* field : {"combineTimes", "combinTimes", "nCombinTimes", "combineCount"})
      if (row[field] && row[field].Int() >= merges) return row;
  return {};
}

RankRange RankRange::Of(const Value& row) {
  // The first field present decides; a single rank becomes a range with equal ends.
  for (const char* field : {"rank", "nRank", "rankList", "rankLists", "rankRang"})
    if (const Value ranks = row[field])
      return ranks.IsTable() ? RankRange{int(ranks[1].Int()), int(ranks[2].Int())}
                             : RankRange{int(ranks.Int()), int(ranks.Int())};
  return {};
}
