// Rules of grains, for the client and the local server.
#pragma once
#include <functional>

#include "core/require.h"

// What keeps a layer closed: {needLayer, needStarNum}, stars that another layer lacks; nil: it is open. `count`: the stars of a layer
inline Value FindMissingGrainStars(int layer, const std::function<int(int layer)>& count) {
  for (const Value& row : Cfg("ShenWenConfig")["openLayerNeedStar"])
    if (row["layer"].Int() == layer && count(int(row["needLayer"].Int())) < row["needStarNum"].Int())
      return row;
  return {};
}

// Whether a place can't take the attribute `index` in exchange.
inline bool HasGrainLimit(int64_t index, int place) {
  const Value cfg = Cfg("ShenWenConfig"), kind = cfg["zhiZunAttrPool"][index]["type"];
  for (const Value& barred : cfg["attrLimit"][place])
    if (barred == kind) return true;
  return false;
}
