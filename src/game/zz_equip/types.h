// The table of supreme equipment, for the client and the local server.
#pragma once
#include "core/require.h"

namespace ZZEquip {
inline Value GetCfg(int line) { return Cfg("SurpremeDragonEquipCfg")[line]; }
// The attributes of a whole line, by level.
inline Value GetSuitRows(int line) {
  Value rows = Value::NewTable();
  for (const Value& attrs : GetCfg(line)["equipSuitAttr"]) rows.Push({{"props", attrs}});
  return rows;
}
inline std::vector<int> ToPlaces(const Value& list) {
  std::vector<int> places;
  for (const Value& place : list) places.push_back(int(place.Int()));
  return places;
}
}  // namespace ZZEquip
