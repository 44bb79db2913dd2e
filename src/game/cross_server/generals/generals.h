// The generals of beasts as client and local server know them: each is a layer of its own.
#pragma once
#include "core/growth.h"
#include "core/require.h"

inline Value GetGenerals(int merges) {
  Value generals = Value::NewTable();
  for (const Value& row : Cfg("CrossShouJiangCfg")["allBoss"]) {
    Value general = row.Copy();
    general.Set("showDrops", CombineRow(row["showDrops"], merges)["awards"]);
    generals.Push(general);
  }
  return generals;
}
