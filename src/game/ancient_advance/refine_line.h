// Refining: what is worn in a slot gets levels, each of which brings a row of attributes, and these can be made anew. There are two
// lines, for the equipment of gods and for supreme equipment; here stands what differs between them, and what their tables say.
#pragma once
#include "core/value.h"
#include "game/ancient_advance/commands.h"

struct RefineLine {
  using Row = ItemDataWrapper::Star;
  struct Group {
    const char* name;
    int first, last;             // slots
    const char* grade;           // the field that says which one a piece must have
    FromServer<> opened;         // it has one
    const char* news = nullptr;  // its row of SysOpenCfg; none: another group's tells of both
  };

  std::string name;  // of its window
  Name table;
  std::string levels;  // the modules with what each slot costs
  int first;           // the number of the first slot in requests
  RefineCommands cmds;
  bool is_supreme;  // its slots up to the tenth are those of supreme equipment
  std::vector<Group> groups;

  static const std::vector<RefineLine>& GetAll();
  static const RefineLine* OfType(int item_type);  // which refines such pieces; none: nothing does

  Value GetCfg() const;
  int GetPlace(int slot) const;  // among those that can be refined, from 1; 0: it can't be
  int GetSlot(int place) const { return int(GetCfg()["psychicSlot"][place].Int()); }
  int GetNeed(int slot) const;  // the grade that a piece must have
  bool IsSupreme(int slot) const { return is_supreme && slot <= 10; }
  Value GetLevelCfg(int slot, int level) const;  // {props, consume}; nothing above the top
  Value GetEntry(const Row& row) const;          // {type, value, star, secStar, npos}
  int GetRating(const Row& row, int level) const;
  int CountRows(int level) const;                            // that the levels up to there have brought
  Value GetQuenchCost(int slot, int rows, int locks) const;  // nothing: there are no rows yet

 private:
  Value GetSlotCfg(int slot) const;
};
