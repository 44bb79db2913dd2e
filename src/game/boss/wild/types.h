// The bosses in a scene of the wilds, for the client and the local server.
#pragma once
#include <algorithm>
#include <iterator>

#include "core/value.h"

namespace WildBosses {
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
