// God weapons, for the client and the local server.
#pragma once
#include "core/require.h"

namespace GodWeapons {
constexpr int kCount = 7;
inline Value GetCfg(int weapon) {
  const std::string path =
      "scripts/config/server/config/SubSystem/GodWeapon/GodWeapon" + std::to_string(weapon);
  return HasModule(path) ? Require(path)[1] : Value();
}
inline int GetShownLevel(int level) { return level - 1; }  // players count from 0, the server from 1
}  // namespace GodWeapons
