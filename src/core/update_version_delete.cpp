/*
 * Applies each rule by following its dotted table name from the globals and removing the rows
 * whose field exceeds the limit.
 */
#include "core/update_version_delete.h"

#include "core/require.h"
#include "core/util.h"

void UpdateVersionDelete::FilterDelete() {
  for (const Value& rule : GlobalTable("Config")["version_level_auto"]["delete_cfg_list"]) {
    const std::vector<std::string> steps = Split(rule["cfg_name"].View(), ".");
    const Value &field = rule["param_name"], &limit = rule["param_min_value"];
    if (steps.empty() || field.IsNil() || limit.IsNil()) continue;
    Value table = GlobalTable(steps[0]);
    for (size_t i = 1; i < steps.size(); ++i) table = table[steps[i]];
    // Goes backwards, so a removal doesn't shift rows still to be visited. Rows without the field
    // count as -INFINITY and stay.
    for (int64_t i = int64_t(table.Count()); i > 0; --i)
      if (table[i][field].Num(-INFINITY) > limit.Num()) table.Remove(i);
  }
}
