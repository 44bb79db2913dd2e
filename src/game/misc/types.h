// Transfer points.
#pragma once
#include "core/require.h"

// A row of ChuansongPoint, with the hunting ground for the role's level.
inline Value GetFlightPoint(int point, int level) {
  const Value row = Cfg("ChuansongPoint")[point];
  Value ground = row;
  for (const Value& other : row["grounds"])
    if (other["level"].Int() <= level) ground = other;
  return row ? Value{{"scene", row["scene"]},
                     {"x", ground["x"]},
                     {"y", ground["y"]},
                     {"fights", row["fights"]},
                     {"npc", row["npc"]}}
             : Value();
}
