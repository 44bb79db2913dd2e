// The scenes of the wilds and their bosses, for the client and the local server.
#pragma once
#include <algorithm>
#include <iterator>

#include "core/require.h"

namespace WildBosses {
inline Value GetScene(const Value& land, const Value& place) {
  return Cfg("WildBossCfg")["AllLand"][land]["allScence"][place];
}
// The number of that scene among those of all lands, for Boss::WildBossSelect.
inline int GetNumber(const Value& land, const Value& place) {
  size_t before = 0;
  for (int lower = 1; lower < land.Int(); ++lower)
    before += Cfg("WildBossCfg")["AllLand"][lower]["allScence"].Count();
  return int(before) + int(place.Int());
}

inline Value Of(const Value& scene) {  // {nBossId, freshPos} each
  constexpr int kPlaces[][2] = {{98, 26}, {86, 57}, {94, 82}};
  const int64_t count = std::min<int64_t>(scene["bossCount"].Int(10), std::size(kPlaces));
  Value bosses = Value::NewTable();
  for (int number = 1; number <= count; ++number) {
    const auto& [x, y] = kPlaces[number - 1];
    bosses.Push({{"nBossId", 10 * scene["nSceneId"].Int() + number}, {"freshPos", Value::List({x, y})}});
  }
  return bosses;
}
}  // namespace WildBosses
