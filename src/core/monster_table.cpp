#include "core/monster_table.h"

#include "core/require.h"
#include "engine/engine.h"

// Some tables have the ids as keys, others are plain lists, whose rows have the id in a field.
Value FindMonster(int monster_id) {
  struct ById {
    std::unordered_map<int64_t, Value> rows;
    ById() {
      for (const auto& [key, row] : GlobalTable("StdMonster").Pairs())
        rows.try_emplace(row["entityid"].Int(), row);
    }
  };
  const Value row = GlobalTable("StdMonster")[monster_id];
  if (row && row["entityid"].Int(monster_id) == monster_id) return row;
  const auto& rows = Engine::Get<ById>().rows;
  const auto found = rows.find(monster_id);
  return found == rows.end() ? Value() : found->second;
}
