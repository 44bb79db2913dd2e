// Rows of tables that hold from some level on, or up to some merge.
#pragma once
#include "core/value.h"

// The last row whose `needLev` the level has reached; nil if there is none.
Value GetReached(const Value& rows, int64_t level);

// The first row that holds for so many merges of the server: each has a maximum (`combineTimes`, `combineCount` and the like). Nil beyond
// the last one. Features of the client call CombineRow(rows).
Value CombineRow(const Value& rows, int merges);
