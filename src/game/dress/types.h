// Tables of looks and footprints, for the client and the local server.
#pragma once
#include <algorithm>

#include "core/list.h"
#include "core/require.h"

constexpr int kMostDressParts = 4;  // the page has room for so many parts of a look

// {nModleId, attrs by level} of a look, or for one made of parts {nModleId, UseLimitLev, allPos, suitProps}. Nil: there is none.
inline Value GetDressAttrCfg(int type, int id) {
  constexpr const char* kPaths[] = {"", "weaponConfig/weapon_config", "clothesConfig/clothes_config",
                                    "wingConfig/wing_config", "SoulRingConfig/SoulRing_Config"};
  const std::string path = std::string("scripts/config/server/config/SubSystem/Fahsion/FashionAttrConfig/") +
                           kPaths[type] + std::to_string(id);
  return HasModule(path) ? Require(path)[1] : Value();
}

inline int CountDressParts(const Value& look) {
  return std::min(int(look["allPos"].Count()), kMostDressParts);
}

// A look made of parts has the lowest level of them. `parts`: their levels.
inline int GetLowestPart(int type, int id, const List<int>& parts) {
  const int count = CountDressParts(GetDressAttrCfg(type, id));
  int level = parts[1];
  for (int part = 2; part <= count; ++part) level = std::min(level, parts[part]);
  return level;
}

// The first part of a level's price. Without a count it takes more items than a role ever has.
inline Value GetDressPrice(const Value& level) {
  constexpr int kNever = 999;
  Value price = level["consume"][1].Copy();
  if (price && !price["count"]) price.Set("count", kNever);
  return price ? Value::List({price}) : price;
}

// {levelAttrs, starProps}
inline Value GetFootprintCfg(int index) {
  const std::string path = "scripts/config/server/config/SubSystem/Fahsion/FootprintConfig/FootprintConfig" +
                           std::to_string(index);
  return HasModule(path) ? Require(path)[1] : Value();
}

// `row`: of starProps. Level 1 has no star yet.
inline bool HasFootprintStar(const Value& row, int level) { return row["needStar"].Int() < level; }
