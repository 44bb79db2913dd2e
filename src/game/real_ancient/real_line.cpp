#include "game/real_ancient/real_line.h"

#include "core/format.h"
#include "core/global_func.h"
#include "core/growth.h"
#include "game/bag/api.h"
#include "game/role/api.h"
#include "net/common_reader.h"

const std::vector<RealLine>& RealLine::GetAll() {
  static const std::vector<RealLine> lines{{.name = "RealAncient",
                                            .table = "AncientCfg",
                                            .kinds = ItemKinds::GetIsRealAncient,
                                            .up = "AncientUp#Ancient",
                                            .role = "Role#RoleInfoList#RealAncient",
                                            .browse = "Browse#Equip#Ancient",
                                            .suit = "RealAncientSuit",
                                            .remind_up = "RealAncientUp",
                                            .cmds = {8, 10},
                                            .way = 9961,
                                            .model = ResPath::GetRealAncientAnimPath,
                                            .melts_offers = true},
                                           {.name = "AthleticsEquip",
                                            .table = "CombatEquipCfg",
                                            .kinds = ItemKinds::GetIsAthleticsEquip,
                                            .up = "KillDragon#AthleticsEquip",
                                            .role = "Role#RoleInfoList#AthleticsEquip",
                                            .browse = "Browse#Equip#AthleticsEquip",
                                            .remind_up = "AthleticsEquipMix",
                                            .cmds = {17, 20},
                                            .way = 2601,
                                            .model = ResPath::GetAthleticsEquipAnimPath}};
  return lines;
}

int RealLine::GetLevel(const Piece& piece) {
  return piece ? (piece->stage.value_or(1) - 1) * kLevels + 1 + piece->star.value_or(0) : 0;
}

RealLine::Piece RealLine::MakePiece(int slot, int level) const {
  const Value item = GetCfg()["items"][slot];
  if (level <= 0 || !item) return nullptr;
  const Piece piece = ItemApi::ToItem(item);
  piece->stage = GetStage(level);
  piece->star = GetStar(level);
  return piece;
}

// The first level of a stage costs pieces of the slot, its stars cost the material from melted pieces.
Value RealLine::GetLevelCfg(int slot, int level) const {
  Value row = GrownLevel(GetCfg(), slot, level);
  if (row && !GetStar(level))
    row.Set("consume",
            Value::List({{{"type", 0}, {"id", GetCfg()["items"][slot]}, {"count", GetStage(level)}}}));
  return row;
}

Value RealLine::GetExchangeCfg(int merges, int days) const {
  Value offered = Value::NewTable();
  for (const Value& row : GetCfg()["exchange"])
    if (merges > 1 || row["combineDay"].Int() <= days) offered.Push(row);
  return offered;
}

Value RealLine::GetGains(int item_id) const {
  for (const Value& row : GetCfg()["resolve"])
    if (row["nItemId"].Int() == item_id) return row["awards"];
  return {};
}

// --- sets ---

Suit RealLine::MakeSuit(const Value& cfg, const LevelOf& level) const {
  Suit suit{
      .rows = [cfg] { return GrownLevels(cfg); },
      .level = [level](int slot) { return GetStage(level(slot)); },
      .name = [this](int slot, int) { return GetSlotName(slot); },
      .title =
          [cfg](int stage) {
            return L("RealAncient.Suit", {GetShownStage(int(cfg["posList"][1].Int()), stage), cfg["title"]});
          }};
  for (const Value& slot : cfg["posList"]) suit.slots.push_back(int(slot.Int()));
  if (cfg["addition"])  // adds to the attributes of the slots, in 1/10000
    suit.skill = [this, cfg](const Value&, int stage) {
      std::string desc;
      for (int slot = 1; slot <= int(cfg["addition"].Count()); ++slot)
        desc +=
            L("RealAncient.Addition", {GetSlotName(slot), cfg["addition"][slot].Int() * stage / 100}) + "  ";
      return SuitRow::Skill{cfg["skillName"].Str(), desc, ResPath::GetCommon2(cfg["skillIcon"].Str()), stage};
    };
  return suit;
}

std::vector<Suit> RealLine::GetSuits(const LevelOf& level) const {
  std::vector<Suit> suits;
  for (const Value& cfg : GetCfg()["suits"]) suits.push_back(MakeSuit(cfg, level));
  return suits;
}

Suit RealLine::GetSkill(const LevelOf& level) const {
  const Value cfg = GetCfg()["skill"];
  Suit suit = MakeSuit(cfg, level);
  suit.skill = [cfg](const Value&, int stage) {
    const Value row = cfg["skillLists"][stage], buff = row["nBuffId"];
    const double value =
        buff ? GlobalFunc::GetBuffCfg(int(buff.Int()))["value"].Num() * 100 : row["nValue"].Num() / 100;
    return SuitRow::Skill{cfg["skillName"].Str(),
                          Format(cfg["skillDesc"].Str(), {row["nRate"].Num() / 100, value}),
                          ResPath::GetCommon2(cfg["skillIcon"].Str()), stage};
  };
  return suit;
}

Value RealLine::GetSum(const LevelOf& level) const {
  Value sum = Value::NewTable(), addition;
  auto add = [&sum](const Value& attrs) {
    for (const Value& attr : attrs) sum.Push(attr);
  };
  int mixed = 0;
  for (const Value& cfg : GetCfg()["suits"]) {
    const int stage = MakeSuit(cfg, level).GetStage();
    add(GrownLevel(cfg, stage)["props"]);
    if (cfg["addition"]) addition = cfg["addition"], mixed = stage;
  }
  for (int slot = 1; slot <= CountSlots(); ++slot) {
    const Value props = GetLevelCfg(slot, level(slot))["props"];
    add(props);
    if (mixed) add(CommonDataManagerApi::MulAtt(props, double(addition[slot].Int() * mixed) / 10000));
  }
  return sum;
}
