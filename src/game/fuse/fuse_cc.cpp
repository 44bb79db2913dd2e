/*
 * Applies the server's answers about fusing and enchanting to the worn pieces and works out what
 * can be done next. Fusing runs through the UpgradeLine in ups: GetUpgrade describes the next step
 * of a slot, Fuse picks the copies and sends them, and the answer changes the piece and refreshes
 * the line. Enchanting has its rules here, while its page chooses the food. Slots count from 0 in
 * messages and in most methods, but from 1 in Upgrade, in the line's places and in the red index.
 */
#include "game/fuse/fuse_cc.h"

#include "game/bag/bag_data.h"
#include "game/equip/api.h"
#include "game/fuse/api.h"
#include "game/fuse/devour.h"
#include "game/popup/api.h"
#include "game/role/api.h"
#include "ui/cost/cost.h"
#include "ui/view_manager.h"

void FuseCC::RegisterAllProtocols() {
  RegisterProtocol(FuseCmd::kPiece, [this](int slot, int level, int64_t devoured) {
    // The piece is changed first, because the line and the reminder read its new values from the
    // worn equipment.
    EquipApi::Change(slot, {.fuse = level, .devoured = int(devoured)});
    ups->OnChange();
    DoRemindDelayTime("EquipEnchantment");
    Fire(EventResult, slot);
  });
  RegisterProtocol(FuseCmd::kOpened, [](bool is_new) {
    if (is_new) PopupApi::DelayShowSpecial("Fuse");
  });
  RegisterProtocol(FuseCmd::kStar, [this](int slot, int stars, int64_t devoured) {
    EquipApi::Change(slot, {.stars = stars, .devoured = int(devoured)});
    DoRemindDelayTime("EquipEnchantment");
    FlushOpenByDef("Equipment#Fuse#Enchantment");
  });
  RegisterProtocol(FuseCmd::kStarsOpened, [] { PopupApi::DelayShowSpecial("Enchantment"); });
}

void FuseCC::Init() {
  BaseProtocol::Init();
  // A piece at the top has no price any more but still counts, as its fused level is above 0.
  const auto can_fuse = [](const Upgrade& up) { return up.from && (up.price || up.from->fuseLv); };
  ups = New<UpgradeLine>(
      UpgradeLine::Config{.count = kSlots,
                          .next = [this](int place) { return std::vector{GetUpgrade(place - 1)}; },
                          .send = [this](const Upgrade& up, bool) { Fuse(up); },
                          .name = [](int place) { return Language("Role")["EquipNameRole2"][place].Str(); },
                          .views = {"Equipment#Fuse#Base"},
                          .remind = "EquipFuse",
                          .opens_on = {&Upgrade::HasDot, can_fuse}});
  const auto on_equip = [this] {
    ups->OnChange();
    DoRemindDelayTime("EquipEnchantment", 2);
  };
  Bind(EquipApi::EQUIP_LIST, on_equip);
  Bind(EquipApi::CHANGE_ONE_EQUIP, on_equip);
  RegisterCheckRemind([this] { return GetEnchantmentRedIndex() > 0; }, "EquipEnchantment");
}

bool FuseCC::IsRaised(const ItemPtr& item) {
  return item->fuseLv > 0 || item->lucky_value > 0 || item->durability > 0;
}

// Fusing adds a percentage of the item's own score: 15 percent of 1000 gives 150. The score of the
// stars comes on top; a piece without stars returns before that.
int64_t FuseCC::GetScore(const ItemPtr& item) {
  const int level = item->fuseLv, stars = item->lucky_value;
  int64_t score =
      level > 0 ? ItemData::GetItemScoreById(int(item->item_id)) * GetFuseAttr()[level].Int() / 100 : 0;
  if (stars <= 0) return score;
  const auto [found, is_new] = star_scores_.emplace(stars, 0);
  if (is_new)
    found->second =
        CommonDataManagerApi::GetAttrSetScore(GetEnchantmentAttribute(item)["props"], RoleApi::GetRoleJob());
  return score + found->second;
}

// --- fusing ---

Value FuseCC::GetCfg(int item_id, int level) { return Cfg("EquipFusionCfg")["FusionList"][item_id][level]; }

// A piece that can't be fused counts as complete.
Upgrade FuseCC::GetUpgrade(int slot) const {
  const ItemPtr worn = EquipApi::GetEquipDataBySolt(slot);
  // An empty slot is described by the lowest piece that can be enchanted there. Its `from` stays
  // null, so it can be looked at but not fused.
  const ItemPtr piece = worn ? worn : GetLowest(slot);
  if (!piece) return {.slot = slot + 1, .lack = L("Fuse.Tip4")};  // the role isn't known yet
  const ItemCfgPtr cfg = ItemData::GetItemConfig(piece->item_id);
  const int level = piece->fuseLv;
  auto attrs_of = [&](int fused) {
    // A rate of 20 percent becomes the factor 1.2.
    return CommonDataManagerApi::MulAtt(ItemData::GetStaitcAttrs(cfg), 1 + GetFuseAttr()[fused].Num() / 100);
  };
  Upgrade up{.slot = slot + 1, .level = level + 1, .from = worn, .to = piece, .attrs = attrs_of(level)};
  if (!worn) {
    up.lack = L("Fuse.Tip4");
  } else if (const Value next = GetCfg(cfg->id, level + 1)) {
    // A copy, since the raised level must not show on the worn piece before the server has agreed.
    up.to = std::make_shared<ItemDataWrapper>(*worn);
    up.to->fuseLv = level + 1;
    up.next_attrs = attrs_of(level + 1);
    up.price = Cost::FirstOf(next["consume"]);
  } else {
    // No next row means the top for a fused piece, and for an unfused one that it can't be fused
    // at all.
    up.lack = L(level ? "Fuse.Top" : "Fuse.Tip5");
  }
  return up;
}

// Of many plain copies only those that came first, as far as the worn pieces still take them.
bool FuseCC::IsMaterial(const ItemPtr& item) {
  const int64_t id = item->item_id;
  if (!GetCfg(int(id)) || !ViewManager::CanOpen("Equipment#Fuse#Base")) return false;
  // Adds up the copies for all levels that are still to come, over all slots. A piece whose next
  // two levels take 2 and 3 copies needs 5.
  int64_t need = 0;
  for (int slot = 0; slot < kSlots; ++slot) {
    const ItemPtr worn = EquipApi::GetEquipDataBySolt(slot);
    if (!worn) continue;
    for (int level = worn->fuseLv + 1; const Value row = GetCfg(int(worn->item_id), level); ++level)
      if (const Value price = row["consume"][1]; price["id"].Int() == id) need += price["count"].Int();
  }
  if (!need) return false;
  if (IsRaised(item)) return true;  // melting would lose what it has devoured
  // Copies that come earlier in the bag are served first, and the walk stops at the item itself.
  // With a need of 2 and two plain copies before it, nothing is left and the item is no material.
  for (const ItemPtr& copy : BagData::Instance->GetItemDataList()) {
    if (need <= 0 || copy->series == item->series) break;
    if (copy->item_id == id && !IsRaised(copy)) need -= copy->num;
  }
  return need > 0;
}

// Takes plain copies first, and well fused ones last. Asks before it uses up raised ones.
void FuseCC::Fuse(const Upgrade& up) {
  const Value need = up.price[1];
  std::vector<ItemPtr> copies, taken;
  for (const ItemPtr& item : BagData::Instance->GetItemDataList())
    if (item->item_id == need["id"].Int()) copies.push_back(item);
  constexpr int kWell = 3;
  // false sorts before true: plain copies first, then raised ones below level 3, then those fused
  // to 3 or more. Equal ones keep the order of the bag.
  std::ranges::stable_sort(
      copies, {}, [](const ItemPtr& item) { return std::pair(int(item->fuseLv) >= kWell, IsRaised(item)); });
  int64_t count = 0;
  // Whole stacks are taken until the number is reached, so the last one can bring more than is
  // needed.
  for (size_t i = 0; i < copies.size() && count < need["count"].Int(); ++i)
    taken.push_back(copies[i]), count += copies[i]->num;
  const int slot = up.slot - 1;
  if (std::ranges::none_of(taken, IsRaised)) return SendFuse(slot, taken);
  // The list is held by value until the player answers, and nothing is sent without consent.
  ShowCommon(alert_, L("Fuse.Tip6"), [this, slot, taken] { SendFuse(slot, taken); });
  ups->OnChange();  // nothing was sent yet
}

// --- enchanting ---

// All pieces have as many.
int FuseCC::GetEnchantmentMaxLv() {
  // Returns within the first pass, so one row is enough; an empty table gives 0.
  for (const auto& [item, row] : Cfg("EquipSoulDevourCfg")["equipLists"].Pairs())
    return int(row["allStar"].Count());
  return 0;
}

Value FuseCC::GetEnchantmentAttribute(const ItemPtr& item) {
  return Devour::GetStar(ItemData::GetItemConfig(item->item_id)->useType, item->lucky_value);
}

ItemPtr FuseCC::GetLowest(int slot) {
  const RoleData& role = *RoleData::Instance;
  return ItemData::ToItem(
      Cfg("EquipSoulDevourCfg")["minEquip"][role.GetRoleBaseProf()][role.GetRoleSex()][slot + 1]);
}

// The lowest piece for this class, sex and slot sets the grade that a worn piece must reach. An
// empty slot or a role that isn't known yet gives false.
bool FuseCC::CanBeEnchanted(int slot, const ItemPtr& worn) {
  const ItemPtr lowest = GetLowest(slot);
  return worn && lowest &&
         ItemData::GetItemConfig(worn->item_id)->stype >= ItemData::GetItemConfig(lowest->item_id)->stype;
}

// A need of 0 means that there is no further star, so a full piece never qualifies, however much
// it has collected.
bool FuseCC::CanStarUp(const ItemPtr& worn) {
  const int64_t need = worn ? Devour::GetNeed(*worn) : 0;
  return need > 0 && worn->durability >= need;
}

int FuseCC::GetEnchantmentRedIndex() const {
  for (int slot = 0; slot < kSlots; ++slot)
    if (CanStarUp(EquipApi::GetEquipDataBySolt(slot))) return slot + 1;
  return -1;
}

PROVIDE(Fuse::GetScore, FuseCC::GetScore);
PROVIDE(Fuse::IsMaterial, FuseCC::IsMaterial);
