// What lines of equipment have in common at the server.
#pragma once
#include <array>

#include "realm/bag.h"

// What a line adds to the role: {type, value} as configuration has them. The sum of all lines becomes its life, attack,
// defence and power, with which it fights.
void Gives(Player& player, const std::string& line, const Value& attrs);
void AddAttrs(Value& sum, const Value& attrs);  // of one more thing that the line has
double GetGiven(Player& player, int type);      // by all lines, of one attribute

// Lines whose slots have levels, which rise for a price: `up` asks for line, slot and the level that is wanted, else the next one;
// `wear` puts an item into an empty slot, and makes that its first level. The answers are line, slot and level.
//
//   static LevelLine formations{.sys = ProtocolIDConst::Zodiac, .name = "ZhenFa", .lines = 4, .slots = 6,
//                               .up = 11, .wear = 12, .all = 11, .one = 12, .row = &GetRow};
//   static const Answers answers = formations.Answer();
struct LevelLine {
  int sys;
  std::string name;
  int lines = 1, slots = 1;
  int up, wear = 0;  // requests
  int all, one;      // answers: everything, and one slot
  // Of a level: {consume, attr}; nothing above the top.
  std::function<Value(int line, int slot, int level)> row;
  std::function<Body(Player&)> head = nullptr;                      // what stands first in `all`
  std::function<void(Player&, int line, int slot)> done = nullptr;  // after a success

  using Levels = std::map<std::pair<int, int>, int>;
  Levels& GetLevels(Player& player) const;
  void Tell(Player& player) const;
  Answers Answer() const;

 private:
  bool Set(Player& player, int line, int slot, int level) const;
};

// Levels that the ten usual slots have, from 0, whatever is worn there. The table is that of the client's SlotLine
// (ui/equip/slot_line.h), so this is all:
//
//   const SlotLevels infusion{.name = "ZhuLing", .table = "EquipZhuLingCfg"};
struct SlotLevels {
  static constexpr int kSlots = 10;
  using Levels = std::array<int, kSlots>;
  struct All {  // player.Get<SlotLevels::All>().of_line["ZhuLing"]
    std::map<std::string, Levels> of_line;
  };

  std::string name;
  Name table;
  std::function<void(int level, Value& attrs)> more = nullptr;  // that the level of a slot gives

  Levels& Get(Player& player) const { return player.Get<All>().of_line[name]; }
  bool Takes(Player& player, int slot) const;  // a good enough piece is worn there
  bool Raise(Player& player, int slot) const;  // by one, for its price
  void TellGains(Player& player) const;        // also when something else is worn
};
ItemPtr WornIn(Player& player, int slot);  // one of the same slots
int StageOf(const ItemPtr& item);          // 0: there is none
