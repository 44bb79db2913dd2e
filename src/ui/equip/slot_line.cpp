/*
 * Keeps a level for each slot and combines it with the worn piece and the table into upgrades,
 * suits and tip texts. A stored level counts only while the worn piece has the needed grade, so
 * changes of equipment are reported to the upgrade line just like new levels. Slots count from 0
 * here but from 1 in the upgrade line and in levels_, and the code shifts by one wherever the two
 * meet.
 */
#include "ui/equip/slot_line.h"

#include "core/format.h"
#include "core/global_func.h"
#include "core/language.h"
#include "core/slot_table.h"
#include "game/bag/api.h"
#include "game/browse/api.h"
#include "game/equip/api.h"
#include "game/role/api.h"
#include "ui/equip/tip_section.h"

// An example of the lowest piece for which levels count.
static int GetFirst(Name table, int slot) {
  const SlotTable& levels = SlotTable::Of(table);
  // The table can name the piece for the role's profession; otherwise an example of the needed
  // stage is used.
  const Value item = levels.GetFirst(slot, RoleApi::GetRoleBaseProf());
  if (!item) return EquipApi::GetExample(slot, levels.GetStage(slot));
  // A table holds one item per sex, counted from 1: sex 0 reads entry 1, sex 1 entry 2.
  return int((item.IsTable() ? item[RoleApi::GetRoleSex() + 1] : item).Int());
}

void SlotLine::Init() {
  Listed::Init();
  // Place 1 is slot 0, and `send` shifts back the same way. Its level is the one to reach, not the
  // current one.
  ups_ = New<UpgradeLine>(
      UpgradeLine::Config{.count = kSlots,
                          .next = [this](int place) { return std::vector{GetUpgrade(place - 1)}; },
                          .send = [this](const Upgrade& up, bool) { config_.send(up.slot - 1, up.level); },
                          .views = {config_.page},
                          .remind = config_.remind,
                          .raises = true});
  Bind(EquipApi::EQUIP_LIST, [this] { OnChange(); });
  Bind(EquipApi::CHANGE_ONE_EQUIP, [this] { OnChange(); });
}

// --- levels ---

int SlotLine::GetWornLevel(int slot) const {
  // The stored level isn't lost: with 7 stored, a piece of too low a grade gives 0 here, and a
  // good one gives 7 again.
  return IsGood(slot, EquipApi::GetEquipDataBySolt(slot)) ? GetLevel(slot) : 0;
}

void SlotLine::Set(int slot, int level) {
  // Stored first, because GetWornLevel reads it for `show`. That callback gets the level that
  // counts, which may be 0.
  levels_.Set(slot + 1, level);
  if (config_.show) config_.show(slot, GetWornLevel(slot));
}

// Without a piece of the needed grade it shows an example, and the condition instead of the price.
Upgrade SlotLine::GetUpgrade(int slot) const {
  const ItemPtr worn = EquipApi::GetEquipDataBySolt(slot);
  const bool good = IsGood(slot, worn);
  // Without a good piece the upgrade starts over at level 1, whatever level is stored.
  const int level = good ? GetLevel(slot) : 0;
  const Value next = GetLevelCfg(slot, level + 1);
  Upgrade up{.slot = slot + 1, .level = level + 1, .from = good ? worn : nullptr};
  // A copy, because its level is raised below and the worn piece must keep its own.
  up.to = good ? std::make_shared<ItemDataWrapper>(*worn) : ItemApi::ToItem(GetFirst(config_.table, slot));
  // At level 0 there is no row to read, so the next attributes times 0 stand in.
  up.attrs = level ? GetLevelCfg(slot, level)["props"] : CommonDataManagerApi::MulAtt(next["props"], 0);
  up.next_attrs = next["props"];
  up.price = SlotTable::Of(config_.table).GetPrice(slot, level + 1);
  // At the top there is no next level to show, so the copy keeps the level of the worn piece.
  if (config_.level && !up.IsTop()) (*up.to).*config_.level = up.level;
  up.way = config_.way;
  if (!good) {
    up.lack = L("Equip.NeedStage",
                {GlobalFunc::GetChinese(GetNeedStage(slot)), Language("Role")["EquipNameRole2"][slot + 1]});
    up.price = {};
  }
  // Runs last, so it sees the finished upgrade and can replace any of it, including lack and
  // price.
  if (config_.refine) config_.refine(up);
  return up;
}

// --- what its table says ---

Value SlotLine::GetCfg() const { return Cfg(config_.table); }
Value SlotLine::GetLevelCfg(int slot, int level) const {
  return SlotTable::Of(config_.table).GetLevel(slot, level);
}
int SlotLine::GetNeedStage(int slot) const { return SlotTable::Of(config_.table).GetStage(slot); }

bool SlotLine::IsGood(int slot, const ItemPtr& worn) const {
  // A higher grade than needed counts, too.
  return worn && ItemApi::GetItemConfig(worn->item_id)->stype >= GetNeedStage(slot);
}

// The callbacks run after this returns, so they hold copies of cfg and the level field. `name`
// also holds this line, so a suit must not outlive it. Lines with suits need config_.level, which
// is null by default.
Suit SlotLine::MakeSuit(const Value& cfg, bool of_other) const {
  auto worn = [of_other](int slot) {
    return of_other ? BrowseApi::GetEquip(slot) : EquipApi::GetEquipDataBySolt(slot);
  };
  Suit suit{.rows = [cfg] { return cfg["allLev"]; }};
  for (const Value& slot : cfg["posList"]) suit.slots.push_back(int(slot.Int()));
  suit.level = [worn, level = config_.level](int slot) {
    const ItemPtr item = worn(slot);
    // An empty slot counts as level 0, which holds back the whole suit, since its stage is the
    // lowest level.
    return item ? (*item).*level : 0;
  };
  // A piece that has reached the stage is named with its own level, a slot without a good piece by the example.
  suit.name = [this, worn](int slot, int stage) {
    const ItemPtr item = worn(slot);
    // A new item, so that the level written below doesn't touch the worn one. For stage 3 a worn
    // piece at level 5 is named with 5, one at level 2 or an empty slot with 3.
    const ItemPtr piece =
        ItemApi::ToItem(IsGood(slot, item) ? int(item->item_id) : GetFirst(config_.table, slot));
    if (item) piece->killDragon = item->killDragon;  // names of reborn pieces have it, too
    (*piece).*config_.level = std::max(stage, item ? (*item).*config_.level : 0);
    return ItemApi::GetItemShowName(piece, nullptr);
  };
  suit.title = [title = cfg["title"].Str()](int) { return title; };
  if (cfg["skillName"])
    suit.skill = [cfg](const Value&, int stage) {
      // The rate grows with the stage: 5 at stage 3 puts 15 into the text.
      return SuitRow::Skill{cfg["skillName"].Str(),
                            Format(cfg["skillDesc"].Str(), {cfg["skillRate"].Int() * stage}),
                            ResPath::GetCommon2(cfg["skillIcon"].Str()), stage};
    };
  return suit;
}

std::vector<Suit> SlotLine::GetSuits() const {
  std::vector<Suit> suits;
  for (const Value& cfg : GetCfg()["suitList"]) suits.push_back(MakeSuit(cfg, false));
  return suits;
}

void SlotLine::AddSuitToTip(TipText& tip, int slot, int level) const {
  // A slot in several suits draws a row for each. For another role's tip the suit is counted from
  // that role's equipment.
  for (const Value& cfg : GetCfg()["suitList"])
    for (const Value& place : cfg["posList"])
      if (place.Int() == slot)
        if (const auto row = MakeSuit(cfg, tip.IsOther()).GetOfLevel(level)) tip.Draw(*row);
}

void SlotLine::AddToTip(TipText& tip, const std::string& title) const {
  const int level = (*tip.item).*config_.level;
  // The tip's own slot takes precedence; otherwise type and hand_pos decide, which tells apart
  // pieces worn on either hand.
  const int slot = tip.GetSlot().value_or(EquipApi::GetEquipSlotByType(tip.cfg->type, tip.item->hand_pos));
  // Level 0 has no attributes to add, and a negative slot has no row in the table.
  if (!level || slot < 0) return;
  tip.Title(title).Attrs(GetLevelCfg(slot, level)["props"]);
  AddSuitToTip(tip, slot, level);
}
