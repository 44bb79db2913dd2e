// The tables of supreme equipment, for the client and the local server.
#pragma once
#include "core/require.h"

namespace ZZEquip {
inline Value GetCfg(int line) { return Cfg("SurpremeDragonEquipCfg")[line]; }
// The attributes of a whole line, by level.
inline Value GetSuitRows(int line) {
  Value rows = Value::NewTable();
  for (const Value& attrs : GetCfg(line)["equipSuitAttr"])
    rows.Push({{"needLev", rows.Count() + 1}, {"props", attrs}});
  return rows;
}
// A line without a row has the inscriptions of line 1.
inline Value GetInscriptions(int line) {
  const Value all = Cfg("SupremeInscriptionCfg");
  return all[line] ? all[line] : all[1];
}
inline std::vector<int> ToPlaces(const Value& list) {
  std::vector<int> places;
  for (const Value& place : list) places.push_back(int(place.Int()));
  return places;
}
}  // namespace ZZEquip
