// Takes rows above a limit out of configuration tables, so that one build can hold more than it offers. The
// rules are rows of "version_level_auto" in Config: cfg_name "Config.wing.levels", param_name "stage",
// param_min_value 12.
#pragma once
#include <string>

#include "core/value.h"

namespace UpdateVersionDelete {
void FilterDelete(const std::string& name);                        // the table that has this name in Config
void FilterDeleteEx(const std::string& name, const Value& table);  // the table of its first two steps
}  // namespace UpdateVersionDelete
