#include "ui/equip/suit.h"

#include "core/color_def.h"
#include "core/global_func.h"
#include "game/role/api.h"

static std::string Word(std::string_view color, const std::string& text) {
  return "{wordcolor;" + std::string(color) + ";" + text + "}";
}

int SuitRow::CountReached() const {
  return int(std::count_if(members.begin(), members.end(), std::mem_fn(&Member::reached)));
}

std::string SuitRow::GetTitle() const {
  return title + Word(GlobalFunc::GetColorStr(IsDone()),
                      "（" + std::to_string(CountReached()) + "/" + std::to_string(members.size()) + "）");
}

std::string SuitRow::GetMembers(int per_line) const {
  std::string text;
  for (size_t i = 0; i < members.size(); ++i) {
    if (i) text += i % size_t(per_line) ? "    " : "\n";
    text += Word(members[i].reached ? COLORSTR::GREEN : COLORSTR::GRAY, members[i].name);
  }
  return text;
}

std::string SuitRow::GetAttrs() const {
  std::string text;
  for (const Value& line : RoleApi::FormatRoleAttrStr(attrs, false))
    text += (text.empty() ? "" : "\n") +
            Word(IsDone() ? COLORSTR::TU1 : COLORSTR::GRAY, line["type_str"].Str() + "：") +
            Word(IsDone() ? COLORSTR::WHITE_1 : COLORSTR::GRAY, line["value_str"].Str());
  return text;
}

int Suit::GetStage() const {
  int lowest = slots.empty() ? 0 : level(slots[0]);
  for (int slot : slots) lowest = std::min(lowest, level(slot));
  return lowest;
}

std::vector<SuitRow> Suit::GetShown() const {
  const int reached = GetStage();
  std::optional<SuitRow> now, next;
  int place = 0;
  for (const Value& row : rows()) {
    const int stage = int(row["needLev"].Int(++place));
    SuitRow shown{
        .stage = stage, .title = title ? title(stage) : "", .attrs = attrs ? attrs(row) : row["props"]};
    for (int slot : slots) shown.members.push_back({name(slot, stage), level(slot) >= stage});
    if (skill) shown.skill = skill(row, stage);
    if (stage > reached) {
      next = std::move(shown);
      break;
    }
    now = std::move(shown);
  }
  std::vector<SuitRow> list;
  if (now) list.push_back(std::move(*now));
  if (next) list.push_back(std::move(*next));
  return list;
}
