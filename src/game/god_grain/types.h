// What opens the layers of grains, for the client and the local server.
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
