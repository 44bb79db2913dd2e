// A table needs one row for all levels that grow evenly:
//
//   {levels = 60, props = {{type = 5, value = 200}}, consume = {{id = 4651, count = 2, each = 4}}}
//
// Each level gives that much more, and every fourth one costs one more.
#pragma once
#include "core/value.h"

// {props, consume} of a level, from 1; nil above the last one. For a companion {props, actorProps, consume}: its own attributes, and those
// that it gives the role.
Value GrownLevel(const Value& row, int level);
// The same where slots, from 1, share some rows: {slots = {1, 2, 2}, rows = {{...}, {...}}}.
Value GrownLevel(const Value& table, int slot, int level);
// All levels of a row, from 1.
Value GrownLevels(const Value& row);

// The last row whose `needLev` the level has reached; nil if there is none.
Value GetReached(const Value& rows, int64_t level);

// The first row that holds for so many merges of the server: each has a maximum (`combineTimes`, `combineCount` and the like). Nil beyond
// the last one. Features of the client call CombineRow(rows).
Value CombineRow(const Value& rows, int merges);
