#include "core/update_version_delete.h"

#include "core/require.h"
#include "core/util.h"

namespace {

void Filter(const std::string& name, const Value& root, size_t steps_to_root) {
  for (const Value& rule : GlobalTable("Config")["version_level_auto"]["delete_cfg_list"]) {
    const Value &field = rule["param_name"], &limit = rule["param_min_value"];
    if (rule["cfg_name"].View() != name || field.IsNil() || limit.IsNil()) continue;
    Value table = root;
    std::vector<std::string> steps = Split(name, ".");
    for (size_t i = steps_to_root; i < steps.size(); ++i) table = table[steps[i]];
    for (int64_t i = int64_t(table.Count()); i > 0; --i)
      if (table[i][field].Num(-INFINITY) > limit.Num()) table.Remove(i);
  }
}

}  // namespace

void UpdateVersionDelete::FilterDelete(const std::string& name) { Filter(name, GlobalTable("Config"), 1); }
void UpdateVersionDelete::FilterDeleteEx(const std::string& name, const Value& table) {
  Filter(name, table, 2);
}
