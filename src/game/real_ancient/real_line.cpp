/*
 * Answers questions about a line of equipment from its config tables, both for the windows of the
 * client and for the local server. One number per slot, its level, carries the state: 0 is an
 * empty slot, and stage and stars are derived from it. Callers pass their levels as a function of
 * the slot, so the same code serves whoever owns them. Sets are built as bundles of callbacks that
 * read tables and levels when they are called, and the sum of attributes is built on top of these
 * sets.
 */
#include "game/real_ancient/real_line.h"

#include "core/format.h"
#include "core/global_func.h"
#include "game/bag/api.h"
#include "game/role/api.h"
#include "net/common_reader.h"

// The vector is built on first use and doesn't change afterwards, so `this` and the references
// that suits and message handlers capture stay valid. Real-ancient equipment must stay first, as
// GetLook takes its table from index 0.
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
                                            .way = 20,
                                            .model = ResPath::GetRealAncientAnimPath,
                                            .decompose = "DecomAncientCfg",
                                            .levels = "ancient",
                                            .skill_icon = "real_ancient_skill",
                                            .melts_offers = true},
                                           {.name = "AthleticsEquip",
                                            .table = "CombatEquipCfg",
                                            .kinds = ItemKinds::GetIsAthleticsEquip,
                                            .up = "KillDragon#AthleticsEquip",
                                            .role = "Role#RoleInfoList#AthleticsEquip",
                                            .browse = "Browse#Equip#AthleticsEquip",
                                            .remind_up = "AthleticsEquipMix",
                                            .cmds = {17, 20},
                                            .way = Value::List({121, 122}),
                                            .model = ResPath::GetAthleticsEquipAnimPath,
                                            .decompose = "DecomCombatCfg",
                                            .levels = "combat",
                                            .skill_icon = "athletics_equip_skill"}};
  return lines;
}

bool RealLine::IsListed(int slot) const {
  for (const char* part : {"mixShowPos", "mixShowPos2"})
    for (const Value& listed : GetCfg()[part])
      if (listed.Int() == slot) return true;
  return false;
}

int RealLine::GetLevel(const Piece& piece) {
  // The inverse of GetStage and GetStar: stage 2 with 3 stars is (2 - 1) * 6 + 1 + 3 = 10. A piece
  // without stage and stars counts as level 1, so that it differs from an empty slot.
  return piece ? (piece->stage.value_or(1) - 1) * kLevels + 1 + piece->star.value_or(0) : 0;
}

RealLine::Piece RealLine::MakePiece(int slot, int level) const {
  const Value item = GetCfg()["itemList"][slot];
  if (level <= 0 || !item) return nullptr;
  const Piece piece = ItemApi::ToItem(item);
  // Level 18 becomes stage (18 + 5) / 6 = 3 with 17 % 6 = 5 stars.
  piece->stage = GetStage(level);
  piece->star = GetStar(level);
  return piece;
}

Value RealLine::GetLevelCfg(int slot, int level) const {
  if (slot < 1 || slot > CountSlots()) return {};
  const std::string path =
      "scripts/config/server/config/SubSystem/AncientSystem/" + levels + "/pos" + std::to_string(slot);
  // A level above the top has no row, and this nil is what ends the raising in Raise.
  return HasModule(path) ? Require(path)[1]["allLev"][level] : Value();
}

Value RealLine::GetExchangeCfg(int merges, int days) const {
  Value offered = Value::NewTable();
  // After a second merge the days no longer matter. With one merge, a row with combineDay 20 is
  // offered from day 20 on.
  for (const Value& row : Cfg(decompose)["ExchangeList"])
    if (merges > 1 || row["combineDay"].Int() <= days) offered.Push(row);
  return offered;
}

Value RealLine::GetGains(int item_id) const {
  // The first matching row counts. Its awards are for a single piece and belong to the table, so
  // Melt copies them before it multiplies the counts.
  for (const Value& row : Cfg(decompose)["resolveList"])
    if (row["nItemId"].Int() == item_id) return row["awards"];
  return {};
}

// --- sets ---

Value RealLine::GetSuitCfg(SuitType type) const {
  // Mixed must leave here, as kFields has entries for the first three types only and is indexed in
  // the order of SuitType.
  if (type == Mixed) return Cfg("ChuanShiSuitCfg");
  constexpr const char* kFields[] = {"skillLists", "attackSuitProps", "defenseSuitProps"};
  return GetCfg()[kFields[type]];
}

Suit RealLine::MakeSuit(SuitType type, const LevelOf& level) const {
  // In the order of SuitType, too, here with an entry for Mixed.
  constexpr const char* kSlots[] = {"showSuitPos", "attackPos", "defensePos", "mixShowPos2"};
  Suit suit{.rows = [this, type] { return GetSuitCfg(type); },
            .level = [level](int slot) { return GetStage(level(slot)); },
            .name = [this](int slot, int) { return GetSlotName(slot); },
            .title =
                [this, type](int stage) {
                  // Slot kBase + 1 stands for the merged slots, so their stage 1 gets the title of
                  // stage 5. The names in the language table count from 1, hence type + 1.
                  return L("RealAncient.Suit", {GetShownStage(type == Mixed ? kBase + 1 : 1, stage),
                                                Language(name)["SuitName"][int(type) + 1]});
                }};
  for (const Value& slot : GetCfg()[kSlots[type]]) suit.slots.push_back(int(slot.Int()));
  return suit;
}

std::vector<Suit> RealLine::GetSuits(const LevelOf& level) const {
  std::vector<Suit> suits{MakeSuit(Attack, level), MakeSuit(Defence, level)};
  // Thus the third suit exists just for lines with merged slots; code that takes suits[2] depends
  // on it.
  if (!GetCfg()["mixShowPos2"]) return suits;
  suits.push_back(MakeSuit(Mixed, level));
  suits.back().skill = [this](const Value& row, int stage) {
    std::string desc;
    // The shares are in 1/10000, so 500 is shown as 5 percent.
    for (int slot = 1; slot <= int(row["addition"].Count()); ++slot)
      desc += L("RealAncient.Addition", {GetSlotName(slot), row["addition"][slot].Num() / 100}) + "  ";
    return SuitRow::Skill{L("RealAncient.MixedSkill"), desc, ResPath::GetCommon2("real_ancient_suit_skill"),
                          stage};
  };
  return suits;
}

Suit RealLine::GetSkill(const LevelOf& level) const {
  Suit suit = MakeSuit(Whole, level);
  suit.skill = [this](const Value& row, int stage) {
    const Value cfg = GetCfg(), buff = row["nBuffId"];
    // The two sources have different scales: a buff value of 0.2 gives 20, and an nValue of 12000
    // gives 120.
    const double value =
        buff ? GlobalFunc::GetBuffCfg(int(buff.Int()))["value"].Num() * 100 : row["nValue"].Num() / 100;
    return SuitRow::Skill{cfg["skillName"].Str(),
                          Format(cfg["skillDesc"].Str(), {row["nRate"].Num() / 100, value}),
                          ResPath::GetCommon2(skill_icon), stage};
  };
  return suit;
}

Value RealLine::GetSum(const LevelOf& level) const {
  Value sum = Value::NewTable(), addition;
  auto add = [&sum](const Value& attrs) {
    for (const Value& attr : attrs) sum.Push(attr);
  };
  // Sets come before slots, because a set's row can hold the shares by which the slots' own
  // attributes grow further down.
  for (const Suit& suit : GetSuits(level)) {
    const Value row = suit.rows()[suit.GetStage()];
    add(row["props"]);
    if (row["addition"]) addition = row["addition"];
  }
  for (int slot = 1; slot <= CountSlots(); ++slot) {
    const Value props = GetLevelCfg(slot, level(slot))["props"];
    // Entries are appended, not merged, so an attribute can occur several times in the sum. With a
    // share of 500, a slot adds its attributes once in full and then 5 percent of them again.
    add(props);
    if (const double share = addition[slot].Num())  // in 1/10000
      add(CommonDataManagerApi::MulAtt(props, share / 10000));
  }
  return sum;
}
