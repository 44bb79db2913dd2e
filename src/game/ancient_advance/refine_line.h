// Refining gives levels to a worn piece. Each level adds a row of random attributes, which can be remade. There is a line for the equipment
// of gods and one for supreme equipment; this describes their differences and reads their tables.
#pragma once
#include "core/value.h"
#include "game/ancient_advance/commands.h"

struct RefineLine {
  using Row = ItemDataWrapper::Star;
  struct Group {
    const char* name;
    const char* slots;           // table field with the slots that open it
    FromServer<> opened;         // sent with the first such piece
    const char* news = nullptr;  // key of special_sys_open; null: the other group announces both
  };

  std::string name;  // of its window
  Name table;
  std::string levels;  // path of each slot's table, without its number
  int first;           // the number of the first slot in requests
  RefineCommands cmds;
  bool is_supreme;  // slots 1 to 10 are supreme equipment
  std::vector<Group> groups;

  static const std::vector<RefineLine>& GetAll();
  static const RefineLine* OfType(int item_type);  // the line that refines such pieces; null: none

  Value GetCfg() const;
  int GetPlace(int slot) const;  // among those that can be refined, from 1; 0: it can't be
  int GetSlot(int place) const { return int(GetCfg()["psychicSlot"][place].Int()); }
  int GetNeed(int slot) const;  // the grade that a piece must have
  std::vector<int> GetSlots(const Group& group) const;
  bool IsDragon(int slot) const;  // that of a dragon slayer
  bool IsSupreme(int slot) const { return is_supreme && slot <= 10; }
  Value GetLevelCfg(int slot, int level) const;  // {props, consume}; nil above the top
  Value GetLevelCost(int slot, int level, int sex) const;
  Value GetEntry(const Row& row) const;  // {type, value, star, secStar, npos}
  int GetRating(const Row& row, int level) const;
  std::string GetRowName(const Value& entry) const {
    return GetCfg()["slotInfo"][entry["npos"]]["name"].Str();
  }
  int CountRows(int level) const;                            // rows of a piece of that level
  Value GetQuenchCost(int slot, int rows, int locks) const;  // nil: no rows yet

 private:
  Value GetSlotCfg(int slot) const;
};
