// Rows of tables that hold from some level on, up to some merge, or for a range of ranks.
#pragma once
#include "core/value.h"

// The last row whose `needLev` the level has reached; nil if there is none.
Value GetReached(const Value& rows, int64_t level);

// The first row that holds for so many merges of the server: each has a maximum (`combineTimes`, `combineCount` and the like). Nil beyond
// the last one. Features of the client call CombineRow(rows).
Value CombineRow(const Value& rows, int merges);

// The ranks of a row, which has one (`rank`, `nRank`) or a range (`rankList`, `rankLists`, `rankRang`).
struct RankRange {
  int first = 0, last = 0;  // 0: the row has none
  static RankRange Of(const Value& row);
  bool Has(int rank) const { return rank > 0 && first <= rank && rank <= last; }
};
