// What lines of equipment have in common at the server.
#pragma once
#include "realm/bag.h"

// What a line adds to the role: {type, value} as configuration has them. The sum of all lines becomes its life, attack,
// defence and power, with which it fights.
void Gives(Player& player, const std::string& line, const Value& attrs);
void AddAttrs(Value& sum, const Value& attrs);  // of one more thing that the line has
double GetGiven(Player& player, int type);      // by all lines, of one attribute

// Lines whose pieces stay in their slots and are raised there for a price (src/ui/equip/piece_lines.h): `up` asks for line, slot and
// the level that is wanted, `wear` puts an item into an empty slot, and makes that its first level. The answers are line, slot and
// level. Whoever has a piece there gets another first one into the bag.
//
//   const LevelLine formations{.sys = ProtocolIDConst::Zodiac, .name = "ZhenFa", .lines = 4, .slots = 6,
//                              .up = 11, .wear = 12, .all = 11, .one = 12, .done = 13, .cfg = &GetCfg};
//   const Answers answers = formations.Answer();
struct LevelLine {
  int sys;
  std::string name;
  int lines = 1, slots = 1;
  int up, wear;                                 // requests
  int all, one, done;                           // answers: everything, one slot, that it has worked
  std::function<Value(int line)> cfg;           // {firstEquip, AllPos, SuitProp}
  std::function<Body(Player&)> head = nullptr;  // what stands first in `all`
  std::function<Body(Player&, int line)> about = nullptr;              // in it, behind the number of a line
  std::function<int(Player&, int line, int slot)> of_slot = nullptr;   // in it, before the level
  std::function<bool(Player&, int line, int slot)> is_open = nullptr;  // else all are

  using Levels = std::map<std::pair<int, int>, int>;
  Levels& GetLevels(Memory& role) const;
  Levels& GetLevels(Player& player) const { return GetLevels(*player.role); }
  int GetStage(Player& player, int line) const;  // the lowest level of its slots
  void Tell(Player& player) const;
  Answers Answer() const;

 private:
  void Set(Player& player, int line, int slot, int level) const;
  void Raise(Player& player, int line, int slot, int level) const;
  void Wear(Player& player, int line, int slot, const Series& series) const;
};
