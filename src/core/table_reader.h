// Reads the game's data files. They hold table literals, which are data: nothing in them is ever executed.
//
//   return {{id = 1, name = "龙吟剑"}, {id = 2, cost = {[7] = 0.5}}}   -- a module's table; {...} alone too
//   Config = Config or {}                                              -- entries of global tables
//   Config.scenes[3] = {name = '古城', first = Config.common}
#pragma once
#include <string>

#include "core/value.h"

// The returned table; nil if the text returns none. `globals` holds the global tables by name; entries that the
// text assigns to them count as loaded (see Value::MarkLoaded). Broken text raises a ScriptError that begins
// with `source` and the line.
Value ReadTables(const std::string& text, const std::string& source, Value globals = Value::NewTable());
// Raises the same errors, but not for names that other texts may define. Two entries of one key are an error, as only the last would count.
void CheckTables(const std::string& text, const std::string& source);
