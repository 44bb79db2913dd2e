// What lines of equipment have in common at the server.
#pragma once
#include "realm/bag.h"

// What a line adds to the role: {type, value} as configuration has them. The sum of all lines becomes its life, attack,
// defence and power, with which it fights.
void Gives(Player& player, const std::string& line, const Value& attrs);
void AddAttrs(Value& sum, const Value& attrs);  // of one more thing that the line has
double GetGiven(Player& player, int type);      // by all lines, of one attribute

// Lines whose slots have levels, which rise for a price: `up` asks for line, slot and the level that is wanted, `wear` puts an
// item into an empty slot, and makes that its first level. The answers are line, slot and level.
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
