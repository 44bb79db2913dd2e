// The tables of rings, for the client and the local server, and the rings of a role there. Other players can browse them.
#pragma once
#include <algorithm>
#include <array>
#include <map>
#include <memory>
#include <vector>

#include "core/attribute_type.h"
#include "core/require.h"

struct ItemDataWrapper;

struct Rings {
  static constexpr int kNormal = 2, kLevelled = 6;
  // The ring of paralysis: chance in percent for each stage, and for how many seconds.
  static constexpr int kStunRate = 3, kStunTime = 2;
  std::map<int, std::shared_ptr<ItemDataWrapper>> worn;  // the normal ones, by slot from 1
  std::array<int, kLevelled> levels{};                   // of the special ones, from 1
  double cooldown = 0;                                   // seconds until the flame ring throws again

  // {item, allLev}; special ones, from 1, also have {combineCount, skillList, model}.
  static Value GetCfg(int ring) {
    constexpr int kFlame = 0;
    if (ring == kFlame) return Cfg("FlameRingCfg");
    const std::string path = "scripts/config/server/config/godfurnace/SpecialRing" + std::to_string(ring);
    return HasModule(path) ? Require(path)[1] : Value();
  }

  // By how many percent the ring of domination raises the attributes of the others.
  static double GetAddRate(const Value& props) {
    for (const Value& attr : props)
      if (attr["type"].Int() == GAME_ATTRIBUTE_TYPE::RING_ADD_RATE) return attr["value"].Num() / 100;
    return 0;
  }

  // Bonuses {needLev, props} of the normal rings (1), cut and defence (2), avoidance and power (3), the lowest stage first.
  static Value GetSuits(int type) {
    std::vector<Value> rows;
    for (const Value& row : Cfg(type == 1 ? "RingSuitCfg" : type == 2 ? "SpecialRingSuit" : "CombinRingSuit"))
      rows.push_back(row);
    std::ranges::sort(rows, {}, [](const Value& row) { return row["needLev"].Int(); });
    return Value::ListOf(rows);
  }
};
