// What lines of equipment have in common at the server.
#pragma once
#include <array>

#include "net/piece_commands.h"
#include "realm/bag.h"
#include "realm/skills.h"

// What a line adds to the role: {type, value} as configuration has them. The sum of all lines becomes its life, attack,
// defence and power, with which it fights. One called like a window, "Role#RoleInfoList#GoldenEquip", counts once that is open.
void Gives(Player& player, const std::string& line, const Value& attrs);
// Those of one more thing that the line has, or so much of them.
void AddAttrs(Value& sum, const Value& attrs, double percent = 100);
double GetGiven(Player& player, int type);            // by all lines, of one attribute
bool HasOf(Player& player, const std::string& line);  // something that adds to the role

// How the role looks, by the attribute that says it: as what it wears there, or as the player has chosen.
void WearLook(Player& player, int key, int look);
void ChooseLook(Player& player, int key, int look);  // 0: as what it wears

// The levels of the lines below, by their names: who->Get<AllLevels>().of_line["ZhuLong"][{line, slot}].
struct AllLevels {
  std::map<std::string, std::map<std::pair<int, int>, int>> of_line;
};

// Lines whose pieces stay in their slots and are raised there for a price (src/ui/equip/piece_lines.h): `up` asks for line, slot and
// the level that is wanted, `wear` puts an item into an empty slot, and makes that its first level. The answers are line, slot and
// level. Whoever has a piece there gets another first one into the bag.
//
//   const PieceLine formations{.name = "ZhenFa", .lines = 4, .slots = 6, .cmds = ZhenFaCmd::kPieces, .cfg = &GetCfg,
//                              .tell = &TellLevels};
//   const Answers answers = formations.Answer();
struct PieceLine {
  std::string name;
  int lines = 1, slots = 1;
  PieceCommands cmds = {};
  std::function<Value(int line)> cfg = nullptr;                        // {firstEquip, AllPos, SuitProp}
  std::function<void(Player&)> tell = nullptr;                         // all levels
  std::function<bool(Player&, int line, int slot)> is_open = nullptr;  // else all are
  std::function<Passive(int line, int stage)> skill = nullptr;         // of a whole line

  using Levels = std::map<std::pair<int, int>, int>;
  Levels& GetLevels(Memory& role) const;
  Levels& GetLevels(Player& player) const { return GetLevels(*player.role); }
  int GetStage(Player& player, int line) const;  // the lowest level of its slots
  Answers Answer() const;

 private:
  void Set(Player& player, int line, int slot, int level) const;
  void Raise(Player& player, int line, int slot, int level) const;
  void Wear(Player& player, int line, int slot, const Series& series) const;
};

// Lines whose slots have levels, which rise by one for a price.
//
//   const LevelLine casting{.name = "ZhuLong", .lines = 7, .slots = 12, .cmds = ZhuLongCmd::kLevels, .row = &GetRow};
//   const Answers answers = casting.Answer();
struct LevelLine {
  std::string name;
  int lines = 1, slots = 1;
  LevelLineCommands cmds = {};
  // Of a level: {consume, attr}; nothing above the top.
  std::function<Value(int line, int slot, int level)> row;
  std::function<void(Player&, int line, int slot)> done = nullptr;  // after a success

  using Levels = std::map<std::pair<int, int>, int>;
  Levels& GetLevels(Player& player) const;
  void Tell(Player& player) const;
  Answers Answer() const;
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
