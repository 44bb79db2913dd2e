/*
 * Describes the lines of holy equipment as data and answers questions about them from their config
 * tables. GetAll holds what differs between lines: names, messages, conditions and how the numbers
 * of their skills are read. The other methods look up rows by type of suit and stage, and
 * GetSkillInfo combines a row with those rules into a finished description.
 */
#include "game/ancient_holy/holy_line.h"

#include "core/format.h"
#include "core/global_func.h"
#include "core/require.h"
#include "ui/res_path.h"

const std::vector<HolyLine>& HolyLine::GetAll() {
  // Each entry gives a field of the skill, then optionally a field of the buff it names, a factor,
  // and whether the sign is dropped. Their order is that of the places in the skill's description.
  static const std::vector<SkillNumber> curse{
      {"rate"}, {"value", "value", 0.01, true}, {"value2", "value", 0.01, true}, {"value", "times"}, {"cd"}};
  static const std::vector<SkillNumber> frost{{"rate"}, {"value", "value", 100}, {"value", "times"}, {"cd"}};
  static const std::vector<SkillNumber> power{{"rate"}, {"value", "value", 0.01}, {"cd"}};
  static const std::vector<SkillNumber> points{{"rate"}, {"value"}, {"cd"}};
  // Static, since handlers and callers of Of keep references and pointers to its elements. The
  // answers and requests of a line start at the two numbers of cmds, and must not run into those
  // of the next line.
  static const std::vector<HolyLine> lines{
      {.name = "AncientHoly",
       .page = "AncientHoly#WarGod",
       .table = "YuanGuShengZhuangCfg",
       .kinds = ItemKinds::GetIsAncientHoly,
       .cmds = {1, 1},
       .cond = "CondId333",
       .skill_icon = "ygsz_skill_icon_",
       .attack = points,
       .defence = points},
      {.name = "QiTian",
       .page = "AncientHoly#QiTian",
       .table = "QiTianSystemCfg",
       .kinds = ItemKinds::GetIsQiTian,
       .cmds = {4, 4},
       .cond = "CondId342",
       .skill_icon = "qt_skill_icon_",
       .attack = power,
       .defence = {{"rate"}, {"value", nullptr, 0.01}, {"bounce", nullptr, 0.01}, {"cd"}},
       .opens = false},
      {.name = "AoBing",
       .page = "AncientHoly#AoBing",
       .table = "AoBingSystemCfg",
       .kinds = ItemKinds::GetIsAoBing,
       .cmds = {6, 7},
       .cond = "CondId540",
       .skill_icon = "ab_skill_",
       .attack = frost,
       .defence = frost},
      {.name = "Demon",
       .page = "AncientHoly#Demon",
       .table = "EmoSystemCfg",
       .kinds = {ItemKinds::itDemon},
       .cmds = {9, 10},
       .cond = "CondId565",
       .skill_icon = "em_skill_",
       .attack = curse,
       .defence = power,
       .remind_end = "Remind"},
      {.name = "Angel",
       .page = "AncientHoly#Angel",
       .table = "TianShiSystemCfg",
       .kinds = {ItemKinds::itDemon},
       .cmds = {12, 13},
       .cond = "CondId591",
       .skill_icon = "ts_skill_",
       .attack = curse,
       .defence = curse,
       .remind_end = "Remind",
       .is_angel = true}};
  return lines;
}

// The first match wins. Demon and Angel share an item type, so the type alone can't tell them
// apart.
const HolyLine* HolyLine::Of(int item_type, int stype) {
  for (const HolyLine& line : GetAll())
    if (line.Has(item_type, stype)) return &line;
  return nullptr;
}

Value HolyLine::GetCfg() const { return Cfg(table); }

std::vector<int> HolyLine::GetSuitPos(SuitType type) const {
  // In the order of SuitType, which is used as the index; the same holds in GetSuitCfg.
  constexpr const char* kFields[] = {"allPos", "attackSuitPos", "defenseSuitPos"};
  std::vector<int> slots;
  for (const Value& slot : GetCfg()[kFields[type]]) slots.push_back(int(slot.Int()));
  return slots;
}

std::vector<HolyLine::SuitType> HolyLine::GetSuitTypes() const {
  // A table with attributes for the whole set has one suit of all slots. Without them, the attack
  // and defence slots form separate suits.
  return GetCfg()["equipSuitAttr"] ? std::vector{All} : std::vector{Attack, Defence};
}

Value HolyLine::GetSuitCfg(SuitType type, int stage) const {
  constexpr const char* kFields[] = {"equipSuitAttr", "attackSuitAttr", "defenseSuitAttr"};
  // Null past the last stage, which helps GetSuit find the end of its rows.
  return GetCfg()[kFields[type]][stage];
}

double HolyLine::GetSkillNumber(const Value& skill, const SkillNumber& number) const {
  const Value field = skill[number.of];
  // With a buff, the field holds the id of a buff and the number comes from that buff's config. A
  // value of -2000 with factor 0.01 becomes 20 as a loss, and would be -20 otherwise.
  const Value value = number.buff ? GlobalFunc::GetBuffCfg(int(field.Int()))[number.buff] : field;
  return (number.is_loss ? std::abs(value.Num()) : value.Num()) * number.times;
}

SuitRow::Skill HolyLine::GetSkillInfo(SuitType type, int stage) const {
  const Value info = GetCfg()["skillInfo"][int(type)], row = GetSkillCfg(type, stage);
  // An empty skill when the type has no description or the stage no row, so stage 0 of an
  // incomplete suit needs care by the caller.
  if (!info || !row) return {};
  Args args;
  for (const SkillNumber& number : type == Attack ? attack : defence)
    args.push_back(GetSkillNumber(row, number));
  // The icon depends on the type but not on the stage: the attack skill of QiTian uses
  // qt_skill_icon_1 throughout.
  return {info["name"].Str(), Format(info["desc"].View(), args),
          ResPath::GetAncientHoly(skill_icon + std::to_string(int(type))), stage};
}
