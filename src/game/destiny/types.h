// The beasts of destiny, for the client and the local server.
#pragma once
#include <cmath>

#include "core/require.h"

namespace Destiny {
constexpr int kBeasts = 4;

// Recipes of a beast's pieces, {allName, allPos}. Those of common pieces differ by profession.
inline Value GetRecipes(int beast, int line, int prof) {
  const std::string name = (line == 1 ? "FateEquip" : "GodFateEquip") + std::to_string(beast);
  const std::string path = "scripts/config/server/config/SubSystem/FateConfig/FateCombin/" + name;
  const Value rows = HasModule(path) ? Require(path)[1] : Value();
  return line == 1 ? rows[prof] : rows;
}
// What a mark of so many percent adds to an attribute of equipment.
inline double GetMarked(double value, double percent) { return std::ceil(value * (percent / 100)); }
}  // namespace Destiny
