// A layer of incarnations and its tables, for client and local server.
#pragma once
#include "core/list.h"
#include "core/require.h"
#include "net/common_reader.h"

struct BeastLayer {
  static constexpr int kPlaces = 8;
  int number;        // from 1
  List<int> levels;  // by place

  static int GetCount() { return int(Cfg("ShouYuanHuaShenCfg")["layerConsume"].Count()); }
  static int GetTop() { return int(Cfg("ShouYuanHuaShenCfg")["maxLevel"].Int()); }

  int GetTotal() const {
    int total = 0;
    for (int level : levels) total += level;
    return total;
  }
  bool OpensNext() const {
    for (int place = 1; place <= kPlaces; ++place)
      if (levels[place] < Cfg("ShouYuanHuaShenCfg")["nextOpenLimit"].Int()) return false;
    return true;
  }
  // Of the next level of any beast; nil once all are at the top.
  Value GetPrice() const {
    if (GetTotal() >= GetTop() * kPlaces) return {};
    const Value price = Cfg("ShouYuanHuaShenCfg")["layerConsume"][number][GetTotal() + 1][1];
    return price ? Value{{"type", tagAwardType::qatBindCoin}, {"count", price["count"]}} : Value();
  }
  // {props: of the battle pet, actorProps: of the role}
  Value GetLevel(int place, int level) const {
    return Cfg("ShouYuanHuaShenCfg")["layerAttrs"][number][place][level];
  }
};
