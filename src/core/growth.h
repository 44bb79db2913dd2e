// Levels that grow evenly stand in tables as one row, in place of hundreds:
//
//   {levels = 60, props = {{type = 5, value = 200}}, consume = {{id = 4651, count = 2, each = 4}}}
//
// Each level gives that much more, and every fourth one costs one more.
#pragma once
#include "core/value.h"

// {props, consume} of a level, from 1; nothing above the top. Of a companion {props, actorProps, consume}: what it has, and what
// it gives the role.
Value GrownLevel(const Value& row, int level);
// The same where slots, from 1, share some rows: {slots = {1, 2, 2}, rows = {{...}, {...}}}.
Value GrownLevel(const Value& table, int slot, int level);
// All levels of a row, from 1.
Value GrownLevels(const Value& row);

// Of rows that count from their `needLev`, the last that the level has reached; nothing: none has.
Value GetReached(const Value& rows, int64_t level);

// Of rows that each hold up to so many merges of the server (`combineTimes`, `combineCount` and the like), the first that still
// does; nothing beyond the last. Features of the client say CombineRow(rows).
Value CombineRow(const Value& rows, int merges);
