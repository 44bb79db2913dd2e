// The training tower, for the client and the local server.
#pragma once
#include "core/require.h"

namespace TrainingRoom {
constexpr int kMilestone = 5;  // each fifth layer has an award of its own
constexpr int kSeconds = 30;   // for a layer
inline Value GetCfg() { return Cfg("TrainingRoomCfg"); }
inline Value GetLayer(int layer) { return GetCfg()["allLev"][layer]; }  // nil above the top

inline double GetGuardLife(int layer) {
  constexpr double kBase = 31000;
  return kBase + GetLayer(layer)["props"][1]["value"].Num();
}
// What the tower earns while that layer is the highest: {type, id, count}, in ten-thousandths per second. Layers above the last row earn
// as much as that.
inline Value GetEarnings(int layer) {
  Value awards;
  for (const Value& row : GetCfg()["perFiveAward"]) {
    awards = row["perAwards"];
    if (layer >= row["gradRang"][1].Int() && layer <= row["gradRang"][2].Int()) break;
  }
  return awards;
}
}  // namespace TrainingRoom
