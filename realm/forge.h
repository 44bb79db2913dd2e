// Common parts of equipment lines at the server.
#pragma once
#include <array>

#include "net/piece_commands.h"
#include "realm/bag.h"
#include "realm/skills.h"

// Sets the attributes that a line adds to the role: {type, value} as in the tables. The sum of all lines is added to its HP, attack,
// defence and power. A line named after a window, "Role#RoleInfoList#GoldenEquip", counts once that is open.
void SetLineAttrs(Player& player, const std::string& line, const Value& attrs);
// Appends `attrs` to the list, scaled to `percent`.
void AddAttrs(Value& sum, const Value& attrs, double percent = 100);
double GetAttrSum(Player& player, int type);  // sum of one attribute over all lines
bool HasLineAttrs(Player& player, const std::string& line);
// A line that gives nothing, but tells the bosses whether the role has such a piece: `once` in RealmDrops.
void MarkLine(Player& player, const std::string& line, bool has);
// The same for each grade that the worn piece covers: "Holy12" is the second grade of the place "Holy1".
void MarkGrades(Player& player, const std::string& place, int worn);

// The role's appearance, by attribute: that of its equipment, unless the player has chosen another one.
void WearLook(Player& player, int key, int look);
void ChooseLook(Player& player, int key, int look);  // 0: that of the equipment

// The levels of PieceLine and LevelLine, by name: who->Get<AllLevels>().of_line["ZhuLong"][{line, slot}].
struct AllLevels {
  std::map<std::string, std::map<std::pair<int, int>, int>> of_line;
};

// Lines whose pieces stay in their slots and are upgraded there (src/ui/equip/piece_lines.h). Command `raise` has line, slot and the wanted
// level; `wear` puts an item into an empty slot as level 1. The answer is line, slot and level. Level 1 for a slot that isn't empty puts
// another first piece into the bag.
//
//   const PieceLine formations{.name = "ZhenFa", .lines = 4, .slots = 6, .cmds = ZhenFaCmd::kPieces, .cfg = &GetCfg,
//                              .tell = &TellLevels};
//   const Answers answers = formations.Answer();
struct PieceLine {
  std::string name;
  int lines = 1, slots = 1;
  PieceCommands cmds = {};
  std::function<Value(int line)> cfg = nullptr;                        // {firstEquip, AllPos, SuitProp}
  std::function<void(Player&)> tell = nullptr;                         // sends all levels
  std::function<bool(Player&, int line, int slot)> is_open = nullptr;  // default: all are
  std::function<Passive(int line, int stage)> skill = nullptr;         // of a complete line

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

// Lines whose slots have levels. Each upgrade costs something and raises a level by one.
//
//   const LevelLine casting{.name = "ZhuLong", .lines = 7, .slots = 12, .cmds = ZhuLongCmd::kLevels, .row = &GetRow};
//   const Answers answers = casting.Answer();
struct LevelLine {
  std::string name;
  int lines = 1, slots = 1;
  LevelLineCommands cmds = {};
  // {consume, attr} of a level; nil above the highest.
  std::function<Value(int line, int slot, int level)> row;
  std::function<void(Player&, int line, int slot)> done = nullptr;  // after an upgrade

  using Levels = std::map<std::pair<int, int>, int>;
  Levels& GetLevels(Player& player) const;
  void Tell(Player& player) const;
  Answers Answer() const;
};

// Levels of the ten usual slots, from 0, which stay when the equipment is replaced. The table is that of the client's SlotLine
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
  std::function<void(int level, Value& attrs)> more = nullptr;  // adds attributes for a slot's level

  Levels& Get(Player& player) const { return player.Get<All>().of_line[name]; }
  bool IsGoodEnough(Player& player, int slot) const;  // the equipment there is good enough
  bool Raise(Player& player, int slot) const;         // one level, for its price
  void TellGains(Player& player) const;               // call it when equipment has changed
};
ItemPtr WornIn(Player& player, int slot);  // by the same slots
int StageOf(const ItemPtr& item);          // 0 for null
