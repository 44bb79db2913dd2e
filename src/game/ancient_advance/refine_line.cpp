/*
 * Describes the two refining lines and answers questions about slots, levels, rows and prices from
 * their config tables. A slot is first turned into its place in psychicSlot; the place completes
 * the path of the slot's own module, which holds the level entries and the quench prices. A slot
 * without a place ends in a nil Value, which the functions built on it pass on.
 */
#include "game/ancient_advance/refine_line.h"

#include "core/require.h"
#include "net/item_type.h"

const std::vector<RefineLine>& RefineLine::GetAll() {
  constexpr int kSys = RefineCommands::kSys;
  static const std::vector<RefineLine> lines{
      {.name = "AncientAdvance",
       .table = "RefineGodEquipCfg",
       .levels = "GodEquip/Refine/Refine",
       .first = 0,
       .cmds = {11, 14, 15, 19},
       .is_supreme = false,
       .groups = {{"神装", "godSlot", {kSys, 12}, "AncientAdvance"},
                  {"屠龙", "tlSlot", {kSys, 20}, "TuLongAdvance"}}},
      {.name = "SupremeAdvance",
       .table = "RefineSupremeGodEquipCfg",
       .levels = "AncientSystem/Refine/Refine",
       .first = 1,
       .cmds = {30, 31, 32, 33},
       .is_supreme = true,
       .groups = {{"稀有神装", "ancientSlot", {kSys, 31}, "SupremeAdvance"},
                  {"至尊神装", "supremeSlot", {kSys, 31}}}}};
  return lines;
}

// The supreme kinds are tested first, so a type that both tests accept belongs to the supreme
// line. The pointer stays valid because the list is static.
const RefineLine* RefineLine::OfType(int item_type) {
  using Kinds = ItemKinds;
  if (Kinds::GetIsSupreme(item_type) || Kinds::GetIsGodHatShield(item_type) ||
      Kinds::GetIsDragonSoulHeart(item_type))
    return &GetAll()[1];
  return Kinds::GetIsAncientType(item_type) ? &GetAll()[0] : nullptr;
}

Value RefineLine::GetCfg() const { return Cfg(table); }

int RefineLine::GetPlace(int slot) const {
  int place = 0;
  // The counter grows before the comparison, so places start at 1: in a list of 5, 8, 9 slot 9 has
  // place 3.
  for (const Value& refined : GetCfg()["psychicSlot"])
    if (++place; refined.Int() == slot) return place;
  return 0;
}

bool RefineLine::IsDragon(int slot) const {
  const Value range = GetCfg()["godEquilPos"];
  // Both ends belong to the range. A table without it has no dragon slots.
  return range && slot >= range[1].Int() && slot <= range[2].Int();
}

int RefineLine::GetNeed(int slot) const {
  return int(GetCfg()[IsDragon(slot) ? "godNeedLev" : "needLevel"].Int());
}

// Each supreme group has a list of its own. The equipment of gods has one list, in which the dragon slayers are a range of slots.
std::vector<int> RefineLine::GetSlots(const Group& group) const {
  std::vector<int> slots;
  for (const Value& slot : GetCfg()[is_supreme ? group.slots : "psychicSlot"])
    if (is_supreme || IsDragon(int(slot.Int())) == (&group != &groups[0])) slots.push_back(int(slot.Int()));
  return slots;
}

Value RefineLine::GetSlotCfg(int slot) const {
  const int place = GetPlace(slot);
  if (!place) return {};
  // Place 3 of the first line gives a path that ends in GodEquip/Refine/Refine3.
  const std::string path = "scripts/config/server/config/SubSystem/" + levels + std::to_string(place);
  return HasModule(path) ? Require(path)[1] : Value();
}

Value RefineLine::GetLevelCfg(int slot, int level) const { return GetSlotCfg(slot)["allLev"][level]; }

// The first entry for the role's sex.
Value RefineLine::GetLevelCost(int slot, int level, int sex) const {
  // The role's own sex is the default, so a part without the field suits everyone.
  for (const Value& part : GetLevelCfg(slot, level)["consume"])
    if (part["sex"].Int(sex) == sex) return part;
  return {};
}

Value RefineLine::GetEntry(const Row& row) const {
  return GetCfg()["propLibs"][row.index]["propList"][row.star];
}

int RefineLine::GetRating(const Row& row, int level) const {
  // From level nTimes on, the same row is rated by secStar.
  return int(GetEntry(row)[level < GetCfg()["nTimes"].Int() ? "star" : "secStar"].Int());
}

int RefineLine::CountRows(int level) const {
  int count = 0;
  for (const Value& brings : GetCfg()["psychicsTimes"]) count += brings.Int() <= level;
  return count;
}

// Each locked row adds to the price. Equal materials are summed up.
Value RefineLine::GetQuenchCost(int slot, int rows, int locks) const {
  const Value cfg = GetSlotCfg(slot);
  // A copy, because the counts below are changed in place and would otherwise raise the price in
  // the shared table.
  Value price = cfg["RandConsume"][rows]["consume"].Copy();
  if (!price || !locks) return price;
  for (const Value& each : cfg["consume"]) {
    // If four rows cost 6 and a lock costs 2 of the same material, two locks make it 6 + 4 = 10.
    const int64_t count = each["count"].Int() * locks;
    bool is_new = true;
    for (Value part : price) {
      if (part["type"].Int() != each["type"].Int() || part["id"].Int() != each["id"].Int()) continue;
      part.Set("count", part["count"].Int() + count);
      is_new = false;
    }
    if (!is_new) continue;
    Value part = each.Copy();
    part.Set("count", count);
    price.Push(part);
  }
  return price;
}
