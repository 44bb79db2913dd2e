// A table with levels of the ten usual slots, from 0. Client and local server find it by its name (ui/equip/slot_line.h, realm/forge.h):
//
//   inline const SlotTable slain{{.name = "KillDragonCfg", .slots = "SlotList"}};
#pragma once
#include <functional>
#include <vector>

#include "core/require.h"

class SlotTable {
 public:
  struct Config {
    Name name;        // {desc = lines, suitList = {{title, posList = {0, 1}, allLev = {{props}...}}...}}
    Name slots = {};  // its list {{nPos, minLev, allLev = {{props, consume}...}}...}
    // Instead of that list:
    std::function<Value(int slot, int level)> level = nullptr;  // {props, consume}; nil above the top
    std::function<int(int slot)> stage = nullptr;  // lowest grade of a piece for which levels count
    // Item for a slot without a good piece, or a pair by sex; default: any of that grade.
    std::function<Value(int slot, int profession)> first = nullptr;
    bool has_one_price = false;  // only the first entry of `consume` counts
  };
  explicit SlotTable(Config config) : config_(std::move(config)) { All().push_back(this); }
  SlotTable(const SlotTable&) = delete;

  static const SlotTable& Of(Name name) {
    for (const SlotTable* table : All())
      if (table->config_.name == name) return *table;
    static const SlotTable none{{}};
    return none;
  }

  Value GetLevel(int slot, int level) const {
    return config_.level ? config_.level(slot, level) : GetSlot(slot)["allLev"][level];
  }
  Value GetPrice(int slot, int level) const {  // nil above the top
    const Value price = GetLevel(slot, level)["consume"];
    return price && config_.has_one_price ? Value::List({price[1]}) : price;
  }
  int GetStage(int slot) const {
    return config_.stage ? config_.stage(slot) : int(GetSlot(slot)["minLev"].Int());
  }
  Value GetFirst(int slot, int profession) const {
    return config_.first ? config_.first(slot, profession) : Value();
  }

 private:
  static std::vector<const SlotTable*>& All() {
    static std::vector<const SlotTable*> all;
    return all;
  }
  Value GetSlot(int slot) const {
    for (const Value& row : Cfg(config_.name)[config_.slots])
      if (row["nPos"].Int() == slot) return row;
    return {};
  }

  Config config_;
};
