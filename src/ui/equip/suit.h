// A suit: when all its pieces have reached a stage, it gives attributes or a skill. Descriptions keep no state; a line names its suits, and
// suit windows, skill windows and tips show them.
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
    std::string place = {};  // shorter words for its plate; default: the name
  };
  struct Skill {
    std::string name, desc, icon;
    int level = 0;
    explicit operator bool() const { return !name.empty(); }
    static Skill Of(int type, int stage);  // from GlobalFunc::GetSuitSkillCfgByType
  };
  int stage = 0;
  std::string title;
  std::vector<Member> members;
  int needed = 0;  // number of members; 0: all
  std::string attrs_title;
  Value attrs;
  Skill skill;

  int CountReached() const;
  int GetNeeded() const { return needed ? needed : int(members.size()); }
  bool IsDone() const { return CountReached() >= GetNeeded(); }
  // Texts with marks: the title, with the number of pieces that have reached the stage; the names of the
  // pieces, `per_line` in a line; the attributes.
  std::string GetTitle() const { return title + GetCount(); }
  std::string GetCount() const;
  std::string GetMembers(int per_line) const;
  std::string GetAttrs() const;
  void JoinAttrs();  // adds the attributes to the description of the skill, for suits with both
};

struct Suit {
  // Of its table; a row's stage is `needLev` or `needUpgrade`, else its place. It needs all pieces, or as many as `needPieces`.
  std::function<Value()> rows;
  std::vector<int> slots;
  std::function<int(int slot)> level;
  std::function<std::string(int slot, int stage)> name;
  // The piece for a slot, which gives it its name. Default: the row's `itemList` is in the order of the slots.
  std::function<int(const Value& row, int slot)> item;
  std::function<std::string(int stage)> title;
  std::function<Value(const Value& row)> attrs;                      // default: its `props`
  std::function<SuitRow::Skill(const Value& row, int stage)> skill;  // default: attributes only

  // The pieces of the suit that count in the tip of a piece.
  enum Members {
    OfItsStage,  // those with at least the stage of this one
    AndItself,   // the same, and this one, also in the bag
    Itself,      // only this one, until it is worn
    Worn         // all worn ones
  } counted_in_tips = OfItsStage;
  bool hides_early = false;  // from tips of pieces below its first stage
  bool greys = true;         // attributes are grey until the suit is complete

  int GetStage() const;  // the lowest level of its slots
  // The stage reached and the next one; or more, up to `least` stages.
  std::vector<SuitRow> GetShown(size_t least = 1) const;
  // The stage for a piece of that level, at least the first one; none if the suit hides early.
  std::optional<SuitRow> GetOfLevel(int level) const;

 private:
  std::vector<std::pair<int, Value>> GetRows() const;  // with their stages
  SuitRow Make(int stage, const Value& row) const;
};
