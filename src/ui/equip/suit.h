// What a whole set gives: once every piece has reached a stage, its attributes or its skill count. Descriptions keep no
// state; a line names its suits, and suit windows, skill windows and tips show them.
#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "core/value.h"
#include "ui/rich_text/write_marks.h"

// One stage of a suit, as it is shown.
struct SuitRow {
  struct Member {
    std::string name;
    bool reached = false;
  };
  struct Skill {
    std::string name, desc, icon;
    int level = 0;
    explicit operator bool() const { return !name.empty(); }
    static Skill Of(int type, int stage);  // as GlobalFunc::GetSuitSkillCfgByType has it
  };
  int stage = 0;
  std::string title;
  std::vector<Member> members;
  Value attrs;
  Skill skill;

  int CountReached() const;
  bool IsDone() const { return CountReached() == int(members.size()); }
  // With marks: the title with how many have reached it, their names with so many a line, and what it gives.
  std::string GetTitle() const { return title + GetCount(); }
  std::string GetCount() const;
  std::string GetMembers(int per_line) const;
  std::string GetAttrs() const;
  void JoinAttrs();  // of a suit that gives both: they stand behind what its skill does
};

struct Suit {
  std::function<Value()>
      rows;  // of its table, read when first asked; each counts from its `needLev`, else from its place
  std::vector<int> slots;
  std::function<int(int slot)> level;
  std::function<std::string(int slot, int stage)> name;
  std::function<std::string(int stage)> title;
  std::function<Value(const Value& row)> attrs;                      // that it gives; else its `props`
  std::function<SuitRow::Skill(const Value& row, int stage)> skill;  // none: it gives attributes, `props`

  // In the tips of its pieces: which of them count.
  enum Members {
    OfItsStage,  // all that have come as far as this one
    Itself,      // only this one, until it is worn
    Worn         // all that are worn
  } tells = OfItsStage;
  bool greys = true;  // its attributes too, until it is whole

  int GetStage() const;  // the lowest level of its slots
  // What counts now, and what comes next: at least so many stages, where a page has room for them.
  std::vector<SuitRow> GetShown(size_t least = 1) const;
  // What a piece of that level belongs to; before the first stage it is the first one.
  std::optional<SuitRow> GetOfLevel(int level) const;

 private:
  std::vector<std::pair<int, Value>> GetRows() const;  // with their stages
  SuitRow Make(int stage, const Value& row) const;
};
