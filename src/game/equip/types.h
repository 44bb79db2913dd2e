// Rules of equipment for the client and the local server.
#pragma once
#include <algorithm>

#include "core/require.h"

constexpr int kPairSuits[] = {1, 2, 3, 5};  // suits of two pieces

// --- handed-down equipment: slots from 1 ---

constexpr int kHandedDown = 10;         // slots
inline Value GetHandedDown(int slot) {  // by level
  return Require("scripts/config/server/config/SubSystem/AncientEquip/Equip/pos" +
                 std::to_string(slot))[1]["allLev"];
}
// The first two levels cost the same.
inline Value GetHandedDownPrice(int slot, int level) {  // of the next level
  const Value row = GetHandedDown(slot)[std::max(level, 1)];
  return {{"type", 0}, {"id", row["needItemId"]}, {"count", row["nCount"]}};
}
inline double GetHandedDownFactor(const Value& row) { return 1 + row["nAddPropRate"].Num(); }  // of `props`
