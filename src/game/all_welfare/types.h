// Surprise boxes, for the client and the local server.
#pragma once
#include "core/require.h"

inline Value GetSurpriseBox(int item_id) {
  for (const Value& row : Cfg("SurpriseBoxCfg"))
    if (row["nItemId"].Int() == item_id) return row;
  return {};
}
// Its awards by luck. Boxes that can be combined have a list for each number of them.
inline Value GetSurprises(const Value& box) {
  const Value single = box["combineLists"][1];
  return (single ? single : box)["awardLists"];
}
