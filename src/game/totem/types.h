// What client and local server know of totems.
#pragma once
#include "core/list.h"
#include "core/require.h"

// A player's totems at the local server.
struct TotemState {
  List<int> worn{12761};  // items, by place; 0: none. The first one stands there from the start
};

// The yield of melting a totem; nil for the first grade.
inline Value GetTotemYield(int pos, int grade) {
  for (const Value& row : Cfg("TuTengCfg")["decEquip"])
    if (row["itemType"].Int() == pos) return row["stage"][grade - 1];
  return {};
}
