// What the client and the local server share about ascension pieces.
#pragma once
#include <algorithm>

#include "core/require.h"

namespace FlyUpPiece {
// {id, eachClass}: the look of a sword or robe (`eachClass`: the first of one for each class), or the picture of another piece.
inline Value GetLook(int item_id, int stage) {
  const Value stages = Cfg("FeiShengEquipCfg")["icon"][item_id];
  return stages[std::max(std::min(stage, int(stages.Count())), 1)];
}
inline int GetIcon(int item_id, int stage) { return int(GetLook(item_id, stage)["id"].Int()); }
}  // namespace FlyUpPiece
