/*
 * Works out how far a suit is complete and prepares rows for display. GetRows pairs each table row
 * with the level it needs, and Make turns such a pair into a SuitRow, which formats its own text.
 * GetShown picks rows by the lowest level of the slots, GetOfLevel a single row by a given level.
 * A Suit must have its rows, level and name callbacks set; title, attrs, item and skill may be
 * empty.
 */
#include "ui/equip/suit.h"

#include "core/color_def.h"
#include "core/format.h"
#include "core/global_func.h"
#include "game/bag/api.h"
#include "game/role/api.h"
#include "ui/res_path.h"

SuitRow::Skill SuitRow::Skill::Of(int type, int stage) {
  const Value skill = GlobalFunc::GetSuitSkillCfgByType(type), level = skill["levelList"][stage];
  // A stage without an entry gives an empty skill.
  if (!level) return {};
  Args numbers;
  for (const Value& number : level["data"]) numbers.push_back(number);
  return {skill["name"].Str(), Format(skill["descTemp"].Str(), numbers),
          ResPath::GetCommon2("suit_skill_" + skill["icon"].Str()), stage};
}

int SuitRow::CountReached() const {
  return int(std::count_if(members.begin(), members.end(), std::mem_fn(&Member::reached)));
}

std::string SuitRow::GetCount() const {
  return WordColor(GlobalFunc::GetColorStr(IsDone()),
                   "（" + std::to_string(CountReached()) + "/" + std::to_string(GetNeeded()) + "）");
}

std::string SuitRow::GetMembers(int per_line) const {
  std::string text;
  for (size_t i = 0; i < members.size(); ++i) {
    // With per_line 3, line breaks come before members 3 and 6, counted from 0. per_line must not
    // be 0.
    if (i) text += i % size_t(per_line) ? "    " : "\n";
    text += WordColor(members[i].reached ? COLORSTR::GREEN : COLORSTR::GRAY2, members[i].name);
  }
  return text;
}

std::string SuitRow::GetAttrs() const {
  std::string text =
      attrs_title.empty() ? "" : WordColor(IsDone() ? COLORSTR::TU1 : COLORSTR::GRAY2, attrs_title);
  // The check for empty text avoids a leading line break when there is no title.
  for (const Value& line : RoleApi::FormatRoleAttrStr(attrs, false))
    text += (text.empty() ? "" : "\n") +
            WordColor(IsDone() ? COLORSTR::TU1 : COLORSTR::GRAY2, line["type_str"].Str() + "：") +
            WordColor(IsDone() ? COLORSTR::WHITE_1 : COLORSTR::GRAY2, line["value_str"].Str());
  return text;
}

void SuitRow::JoinAttrs() {
  if (!skill) return;
  // Works on a copy with the line breaks turned into spaces, so the attributes take one line under
  // the skill's description and `attrs` stays as it was.
  std::string list = GetAttrs();
  std::ranges::replace(list, '\n', ' ');
  skill.desc += "\n" + list;
}

int Suit::GetStage() const {
  // Starts from the first slot, since a start at 0 could never rise. Levels 5, 3 and 7 give 3; a
  // suit without slots gives 0.
  int lowest = slots.empty() ? 0 : level(slots[0]);
  for (int slot : slots) lowest = std::min(lowest, level(slot));
  return lowest;
}

std::vector<std::pair<int, Value>> Suit::GetRows() const {
  std::vector<std::pair<int, Value>> list;
  for (const Value& row : rows()) {
    const int64_t place = int64_t(list.size()) + 1;
    // needLev comes first, then needUpgrade, then the position: a third row with neither needs
    // level 3.
    list.emplace_back(int(row["needLev"].Int(row["needUpgrade"].Int(place))), row);
  }
  return list;
}

SuitRow Suit::Make(int stage, const Value& row) const {
  SuitRow shown{.stage = stage,
                .title = title ? title(stage) : "",
                .needed = int(row["needPieces"].Int()),
                .attrs = attrs ? attrs(row) : row["props"]};
  for (int slot : slots) {
    // itemList counts from 1, and the members added so far give the position. 0 means that no
    // particular piece is asked for, so the name of the place is shown.
    const int piece = item ? item(row, slot) : int(row["itemList"][int(shown.members.size()) + 1].Int());
    const std::string place = name(slot, stage);
    shown.members.push_back(
        {piece ? ItemApi::GetItemConfig(piece)->name : place, level(slot) >= stage, place});
  }
  if (skill) shown.skill = skill(row, stage);
  return shown;
}

std::vector<SuitRow> Suit::GetShown(size_t least) const {
  const auto stages = GetRows();
  // Relies on rows in rising order of their needed level; the row before the first unreached one
  // is then the current stage.
  auto next = std::ranges::find_if(stages, [reached = GetStage()](auto& row) { return row.first > reached; });
  std::vector<SuitRow> list;
  if (next != stages.begin()) list.push_back(Make(next[-1].first, next[-1].second));
  // Leaves room for at least one stage to come. With stages 10, 20, 30 and 20 reached, a `least`
  // of 1 shows 20 and 30; with 30 reached, only 30 is left to show.
  const size_t most = std::max(least, list.size() + 1);
  for (; next != stages.end() && list.size() < most; ++next) list.push_back(Make(next->first, next->second));
  return list;
}

std::optional<SuitRow> Suit::GetOfLevel(int of_level) const {
  const auto stages = GetRows();
  // With hides_early a level below the first stage gives no row; otherwise the first stage is
  // returned although it isn't reached.
  if (stages.empty() || (hides_early && of_level < stages[0].first)) return {};
  // Ends at the last stage not above the level: of 10, 20 and 30, level 25 gives 20.
  size_t at = 0;
  while (at + 1 < stages.size() && stages[at + 1].first <= of_level) ++at;
  return Make(stages[at].first, stages[at].second);
}
