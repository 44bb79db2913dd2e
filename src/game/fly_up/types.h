// What the client and the local server share about ascension pieces.
#pragma once
#include <algorithm>

#include "core/require.h"

namespace FlyUpPiece {
// The look of a sword or robe, or the number of the picture of another piece.
inline int GetIcon(int item_id, int stage) {
  const Value stages = Cfg("FeiShengEquipCfg")["icon"][item_id];
  return int(stages[std::max(std::min(stage, int(stages.Count())), 1)]["id"].Int());
}
}  // namespace FlyUpPiece
