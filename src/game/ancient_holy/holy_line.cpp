#include "game/ancient_holy/holy_line.h"

#include <numeric>

#include "core/format.h"
#include "core/global_func.h"
#include "core/require.h"
#include "game/role/api.h"
#include "ui/res_path.h"

const std::vector<HolyLine>& HolyLine::GetAll() {
  static const std::vector<HolyLine> lines{{.name = "AncientHoly",
                                            .page = "AncientHoly#WarGod",
                                            .table = "YuanGuShengZhuangCfg",
                                            .kinds = ItemKinds::GetIsAncientHoly,
                                            .cmds = {1, 1},
                                            .cond = "CondId333"},
                                           {.name = "QiTian",
                                            .page = "AncientHoly#QiTian",
                                            .table = "QiTianSystemCfg",
                                            .kinds = ItemKinds::GetIsQiTian,
                                            .cmds = {4, 4},
                                            .cond = "CondId342",
                                            .opens = false},
                                           {.name = "AoBing",
                                            .page = "AncientHoly#AoBing",
                                            .table = "AoBingSystemCfg",
                                            .kinds = ItemKinds::GetIsAoBing,
                                            .cmds = {6, 7},
                                            .cond = "CondId540"},
                                           {.name = "Demon",
                                            .page = "AncientHoly#Demon",
                                            .table = "EmoSystemCfg",
                                            .kinds = {ItemKinds::itDemon},
                                            .cmds = {9, 10},
                                            .cond = "CondId565",
                                            .remind_end = "Remind"},
                                           {.name = "Angel",
                                            .page = "AncientHoly#Angel",
                                            .table = "TianShiSystemCfg",
                                            .kinds = {ItemKinds::itDemon},
                                            .cmds = {12, 13},
                                            .cond = "CondId591",
                                            .remind_end = "Remind",
                                            .is_angel = true}};
  return lines;
}

const HolyLine* HolyLine::Of(int item_type, int stype) {
  for (const HolyLine& line : GetAll())
    if (line.Has(item_type, stype)) return &line;
  return nullptr;
}

Value HolyLine::GetCfg() const { return Cfg(table); }

Value HolyLine::GetAttrs(const Value& first, int level) const {
  if (!first || level < 1 || level > GetCfg()["levels"].Int()) return {};
  return CommonDataManagerApi::MulAtt(first, level);
}

Value HolyLine::GetRow(const std::string& kind, int slot, int level) const {
  const Value attrs = GetAttrs(GetCfg()[kind + "Attr"][slot], level);
  if (!attrs) return {};
  Value price = GetCfg()[kind + "Consume"].Copy();
  for (Value part : price) part.Set("count", part["count"].Int() * level);
  return {{"attr", attrs}, {"consume", price}};
}

std::vector<int> HolyLine::GetSuitPos(SuitType type) const {
  std::vector<int> slots;
  if (type == All) {
    slots.resize(kSlots);
    std::iota(slots.begin(), slots.end(), 1);
  }
  for (const Value& slot : GetCfg()[type == Attack ? "attackSuitPos" : "defenseSuitPos"])
    if (type != All) slots.push_back(int(slot.Int()));
  return slots;
}

std::vector<HolyLine::SuitType> HolyLine::GetSuitTypes() const {
  return GetCfg()["equipSuitAttr"] ? std::vector{All} : std::vector{Attack, Defence};
}

Value HolyLine::GetSuitCfg(SuitType type, int stage) const {
  constexpr const char* kFields[] = {"equipSuitAttr", "attackSuitAttr", "defenseSuitAttr"};
  return GetAttrs(GetCfg()[kFields[type]], stage);
}

Value HolyLine::GetGodSuitCfg(int level) const { return GetAttrs(GetCfg()["shenHuaSuitAttr"], level); }

SuitRow::Skill HolyLine::GetSkillInfo(SuitType type, int stage) const {
  const Value info = GetCfg()["skillInfo"][int(type)],
              row = GetCfg()[type == Attack ? "attackSuitSkill" : "defenseSuitSkill"][stage];
  if (!info || !row) return {};
  Args args;
  for (const Value& arg : info["args"]) {
    Value number = row[arg["of"]];
    if (arg["buff"]) number = GlobalFunc::GetBuffCfg(int(number.Int()))[arg["buff"]];
    args.push_back(std::abs(number.Num()) * arg["by"].Num(1));
  }
  return {info["name"].Str(), Format(info["desc"].View(), args), ResPath::GetAncientHoly(info["icon"]),
          stage};
}
