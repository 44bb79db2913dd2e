// Data modules: files of table literals, found by logical path such as "scripts/config/client/nobility". Where features
// share a table, such as the texts "scripts/language/role", each brings its rows in a file of its own in the folder of that
// name: "scripts/language/role/skill". Two rows of one key are reported. A folder in there holds the rows of a table in the table.
//
// Modules that were read stay in the process, so that a restart or the next test needn't read them again.
// Tables may be written to; the writes are undone when the game ends (see Value::MarkLoaded).
#pragma once
#include <string>
#include <vector>

#include "core/value.h"

// What the module returns; an error if it is missing or broken.
Value Require(const std::string& path);
bool HasModule(const std::string& path);
void Unload(const std::string& path);                 // the next use reads it anew
std::string GetRequirePath(const std::string& path);  // its real path, by the table RequireMap
// All modules in a folder and below, by name; those of installed updates among them.
std::vector<std::string> ModulesIn(const std::string& folder);

// A global table, such as Config or NobilityCfg: filled by modules that were read, or else returned by the
// module "scripts/config/global/<name>". Nil if there is none. A name with a / is a path below "scripts/config/".
Value GlobalTable(Name name);
// The same for tables that must be there: a missing one is logged.
Value Cfg(Name name);
