// Data modules: files of table literals, found by logical path such as "scripts/config/client/nobility". Where features
// share a table, such as the texts "scripts/language/role", each brings its rows in a file of its own in the folder of that
// name: "scripts/language/role/skill". Two rows of one key are reported.
//
// What was read stays in the process, so that a restart and the next test have it at once. Tables may be
// written to; the writes are undone when the game ends (see Value::MarkLoaded).
#pragma once
#include <string>
#include <vector>

#include "core/value.h"

Value Require(
    const std::string& path);  // what the module returns; an error when there is none or it is broken
bool HasModule(const std::string& path);
void Unload(const std::string& path);                 // the next use reads it anew
std::string GetRequirePath(const std::string& path);  // where it is really stored, by the table RequireMap
// All modules in a folder and below, by name; those of installed updates among them.
std::vector<std::string> ModulesIn(const std::string& folder);

// A table that all share by its name, such as Config or NobilityCfg: filled by modules that were read, or
// else returned by the module "scripts/config/global/<name>". Nothing when there is none.
Value GlobalTable(Name name);
// The same for tables that must be there: a missing one is logged.
Value Cfg(Name name);
