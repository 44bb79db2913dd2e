/*
 * Holds the worn pieces by slot and judges which pieces the role can wear and which would improve
 * on the worn ones. The server's changes enter through SetDataList, PutOnEquip, TakeOff and
 * Change, which update the worn pieces and then notify `line`. In turn `line` calls back for
 * slots, ranks and bonuses. GetIsBetterEquip and GetBestEquipList both rest on Beats, which weighs
 * rank and total power. Strengthening and similar levels belong to the slot, so Refresh copies
 * them to the piece in it. Other modules reach all this through the ports at the end.
 */
#include "game/equip/equip_data.h"

#include "core/config_manager.h"
#include "game/bag/bag_data.h"
#include "game/destiny/api.h"
#include "game/dragon_equip/api.h"
#include "game/epic/api.h"
#include "game/equip/equip_ctrl.h"
#include "game/equipment/api.h"
#include "game/friendship/api.h"
#include "game/fuse/api.h"
#include "game/kill_dragon/api.h"
#include "game/role/api.h"
#include "game/samsara/api.h"
#include "game/shen_wei/api.h"
#include "game/tian_mo/api.h"
#include "game/vip/api.h"
#include "game/yuanshen/api.h"
#include "ui/render_unit.h"

using enum OBJ_ATTR::Key;
using enum ItemKinds::ItemType;

namespace {

struct TypeSlots {
  int type, left, right;  // slots; right -1: only one
};
// The types of the base slots 0 to 9 must stay in front: GetBestEquipList stops at the first type
// whose left slot is above 9.
constexpr TypeSlots kSlots[] = {{itWeapon, 0, -1},
                                {itDress, 1, -1},
                                {itHelmet, 2, -1},
                                {itNecklace, 3, -1},
                                {itBracelet, 4, 5},
                                {itRing, 6, 7},
                                {itGirdle, 8, -1},
                                {itShoes, 9, -1},
                                {itWarmBloodDivinesword, 10, -1},
                                {itWarmBloodGodNail, 11, -1},
                                {itWarmBloodElbowPads, 12, -1},
                                {itWarmBloodShoulderPads, 13, -1},
                                {itWarmBloodHats, 14, -1},
                                {itWarmBloodWarDrum, 15, -1},
                                {itWarmBloodPendant, 16, -1},
                                {itWarmBloodKneecap, 17, -1}};

// Null if the type has no row; GetEquipSlotByType turns that into -1 and GetSlotsFor into an empty
// list.
const TypeSlots* FindType(int item_type) {
  for (const TypeSlots& slots : kSlots)
    if (slots.type == item_type) return &slots;
  return nullptr;
}

struct BaseLine : EquipLine {
  using EquipLine::EquipLine;
  // A higher piece, or one with a better mark, may soon surpass a worn one that is only stronger because it was raised. Only the best are
  // kept, one for each such slot: all of them would fill the bag.
  bool IsSpare(const ItemPtr& item) const override {
    if (!EquipLine::IsSpare(item)) return false;
    const auto score = [](const ItemPtr& piece) { return ItemData::GetItemScoreByData(piece); };
    // The series number breaks ties between equal scores. Of two equal pieces exactly one outranks
    // the other, so one is kept and not both or neither.
    const std::pair own(score(item), item->series.Number());
    EquipData::Skip levels;  // that the role has still to reach
    // A piece that still waits for a level competes with others that wait too; one that can be
    // worn now competes only with pieces that can be worn now.
    if (!EquipData::CanEquip(item)) levels = {ItemKinds::ucLevel, ItemKinds::ucMinCircle};
    const auto slots = GetSlots(*ItemData::GetItemConfig(item->item_id));
    // `kept` is the number of places for which this piece is worth keeping, and each better piece
    // in the bag takes one away. A ring of score 50 over worn rings of 40 and 60 starts with 1; a
    // ring of 55 in the bag lowers it to 0, and the ring of 50 is spare. The piece never counts
    // against itself, as the comparison is strict.
    auto kept = std::ranges::count_if(slots, [&](int slot) { return score(GetWorn(slot)) < own.first; });
    for (const ItemPtr& other : BagData::Instance->GetItemDataList()) {
      if (kept <= 0) return true;
      if (other->type == item->type && std::pair(score(other), other->series.Number()) > own &&
          EquipData::CanEquip(other, levels))
        --kept;
    }
    return kept <= 0;
  }
  // A single better ring or bracelet gives a red dot only to the hand with the weaker one.
  bool HasDot(int slot) const override {
    const std::vector<ItemPtr> fitting = GetFitting(slot);
    const auto better =
        std::ranges::count_if(fitting, [&](const ItemPtr& item) { return IsBetter(item, slot); });
    // None gives no dot, and two or more are enough for both hands. Only a single better piece
    // needs the choice below.
    if (better != 1) return better > 0;
    // GetSlots puts the hand to fill first at index 0. If rings in slots 6 and 7 rank 30 and 40
    // and one ring of rank 50 improves both, only slot 6 gets the dot. Slot 7 gets it only if
    // nothing is better for slot 6, for instance because a change there would break a pair. For a
    // type with one slot, `weaker` is `slot` itself.
    const int weaker = GetSlots(*ItemData::GetItemConfig(fitting[0]->item_id))[0];
    return slot == weaker || !HasBetter(weaker);
  }
};

// Tests one condition against the role's present state. The item's config is needed as well
// because ucYuanShen looks up its level by `suitId`. A job of 0 suits every profession. Kinds
// without a case count as fulfilled, among them ucEpicSoulLv, which CheckHasLimit tests itself.
bool Holds(const ItemCfg::Cond& cond, const ItemCfg& cfg) {
  const RoleData& role = *RoleData::Instance;
  switch (cond.cond) {
    case ItemKinds::ucLevel: return role.GetRoleLevel() >= cond.value;
    case ItemKinds::ucMinCircle: return role.GetRoleCircle() >= cond.value;
    case ItemKinds::ucGender: return role.GetRoleSex() == cond.value;
    case ItemKinds::ucJob: return !cond.value || role.GetRoleBaseProf() == cond.value;
    case ItemKinds::ucFengShenLevel: return role.GetAttr(ACTOR_FENGSHEN_LEVEL) >= cond.value;
    case ItemKinds::ucSamsaraLevel: return SamsaraApi::GetLv() >= cond.value;
    case ItemKinds::ucFriendshipLevel: return Friendship::GetShipLv() >= cond.value;
    case ItemKinds::ucYuanShen: return YuanShen::GetSlotLv(cfg.suitId) >= cond.value;
    case ItemKinds::ucTianMo: return TianMo::GetLayer() >= cond.value;
    default: return true;
  }
}

}  // namespace

void EquipData::Init() {
  BaseData::Init();
  // These callbacks are how `line` sees the worn pieces. `off` reads the series of the piece in
  // the slot, so it may only be called for a filled slot. `name` adds 1 because the language table
  // counts slots from 1.
  line = New<BaseLine>(EquipLine::Config{
      .kinds = ItemKinds::IsBaseEquipType,
      .slots = [this](const ItemCfg& cfg) { return GetSlotsFor(cfg.type); },
      .worn = ON(GetEquipDataBySolt),
      .rank = &GetRank,
      .bonus = &GetBonus,
      .beats = &Beats,
      .glows = [this](const ItemPtr& item) { return CheckActiveSuit(item) > 0; },
      .wear = [](int slot, const Series& item) { EquipCtrl::SendFitOutEquip(item, GetEquipHandPos(slot)); },
      .off = [this](int slot) { EquipCtrl::SendTakeOffEquip(GetEquipDataBySolt(slot)->series); },
      .name = [](int slot) { return Language("Role")["EquipName"][slot + 1].Str(); },
      .page = "Role#RoleInfoList#Intro",
      .choose = "RoleEquipChange",
      .suit = "RoleSuit",
      .remind = "RoleEquipBetter",
      .no_dots_abroad = true});
  Bind(EquipApi::EQUIP_INFO_CHANGE, ON(OnEquipInfoChange));
}

// --- slots ---

int EquipData::GetEquipSlotByType(int item_type, int hand) {
  const TypeSlots* slots = FindType(item_type);
  if (!slots) return -1;
  // The right hand matters only for types with two slots: a ring for RIGHT gives 7, a helmet for
  // RIGHT still gives 2.
  return hand == RIGHT && slots->right >= 0 ? slots->right : slots->left;
}

EquipData::EQUIP_HAND_POS EquipData::GetEquipHandPos(int slot) {
  // 5 and 7 are the right bracelet and ring. The handed-down slots start at 18, so 23 and 25 are
  // the same two positions there.
  return slot == 5 || slot == 7 || slot == 23 || slot == 25 ? RIGHT : LEFT;
}

int EquipData::GetExample(int slot, int stage) {
  const Value item = Cfg("EquipExamples")[stage][slot + 1];
  // An entry is split by profession, split by sex, or is the item id itself. The key for the sex
  // is shifted by 1, the one for the profession is not.
  if (item["prof"]) return int(item["prof"][RoleData::Instance->GetRoleBaseProf()].Int());
  return int((item["sex"] ? item["sex"][RoleData::Instance->GetRoleSex() + 1] : item).Int());
}

// For pieces that fit on both hands an empty slot comes first, then the one with the weaker piece.
std::vector<int> EquipData::GetSlotsFor(int item_type) const {
  const TypeSlots* slots = FindType(item_type);
  if (!slots) return {};
  if (slots->right < 0) return {slots->left};
  const ItemPtr left = GetEquipDataBySolt(slots->left), right = GetEquipDataBySolt(slots->right);
  // If only the right slot is empty, or if both pieces rank equal, the right slot comes first.
  // Ranks of 30 on the left and 40 on the right put the left one first.
  const bool left_first = !left || (right && GetRank(left) < GetRank(right));
  return left_first ? std::vector{slots->left, slots->right} : std::vector{slots->right, slots->left};
}

// --- worn pieces ---

ItemPtr EquipData::GetEquipDataBySolt(int slot) const {
  const auto found = equip_list_.find(slot);
  return found == equip_list_.end() ? nullptr : found->second;
}

ItemPtr EquipData::GetEquipBySeries(const Series& series) const {
  for (const auto& [slot, item] : equip_list_)
    if (item->series == series) return item;
  return nullptr;
}

int EquipData::GetAllBaseEquipMinJie(int stage) const {
  return int(std::count_if(equip_list_.begin(), equip_list_.end(), [stage](const auto& worn) {
    // The map also holds slots 10 to 17, which must not count towards the base pieces.
    return worn.first <= itBaseEquipMaxPos && ItemData::GetItemConfig(worn.second->item_id)->stype >= stage;
  }));
}

static int SlotOf(const ItemPtr& item) {
  // The slot isn't stored in the item; it follows from the type and the hand that the item
  // carries.
  return EquipData::GetEquipSlotByType(ItemData::GetItemConfig(item->item_id)->type, item->hand_pos);
}

void EquipData::SetDataList(const std::vector<ItemPtr>& list) {
  for (const ItemPtr& item : list) {
    const int slot = SlotOf(item);
    // Types without a row in `kSlots` have no place in the map.
    if (slot < 0) continue;
    equip_list_[slot] = item;
    // Refresh finds the piece through the map, so it has to follow the assignment. Listeners are
    // told once, after the whole list is in place.
    Refresh(slot);
  }
  DispatchEvent(EquipApi::EQUIP_LIST);
  line->OnChange();
}

void EquipData::PutOnEquip(const ItemPtr& item) {
  const int slot = SlotOf(item);
  if (slot < 0) return;
  const bool completes = CheckActiveSuit(item);
  equip_list_[slot] = item;
  // The new piece takes over the levels of its slot before Tell lets others read it; 0 refreshes
  // all ten base slots.
  OnEquipInfoChange(0);
  Tell(PUT_ON, slot);
  // The effect plays only if the partner was already worn when this piece arrived.
  if (!completes) return;
  constexpr float kFrameTime = 0.14f;
  const Point at{GlobalData::screen_w / 2, GlobalData::screen_h / 2 - 60};
  RenderUnit::PlayEffectOnceNew(70, at, {}, nullptr, 200, kFrameTime);
}

void EquipData::TakeOff(const Series& series, CHANGE_EQUIP_REASON reason) {
  for (const auto& [slot, item] : equip_list_) {
    if (!(item->series == series)) continue;
    // `slot` and `item` refer into the map node that erase destroys, so both are copied first.
    // Returning right after the erase also keeps the loop from advancing an invalid iterator. If
    // no worn piece has the series, nothing changes and no event is sent.
    const ItemPtr last = item;
    const int at = slot;
    // The item is shared, so whoever still holds it sees that its count is now 0.
    last->num = 0;
    equip_list_.erase(at);
    return Tell(reason, at, last);
  }
}

// Sets only the values that are present, on the shared item itself. An empty slot is ignored.
void EquipData::Change(int slot, const EquipApi::EquipForged& forged) {
  const ItemPtr item = GetEquipDataBySolt(slot);
  if (!item) return;
  if (forged.fuse) item->fuseLv = *forged.fuse;
  if (forged.kill_dragon) item->killDragon = *forged.kill_dragon;
  if (forged.dragon_reborn) item->dragonReborn = *forged.dragon_reborn;
  // Unlike the other values, a star count of 0 is treated as unset and leaves the old one.
  if (forged.stars.value_or(0) > 0) item->lucky_value = *forged.stars;
  if (forged.devoured) item->durability = *forged.devoured;
  // Fusing and the two flags are announced like newly worn equipment, so listeners of
  // CHANGE_ONE_EQUIP see them. Stars and `devoured` alone only make `line` update.
  if (forged.fuse || forged.kill_dragon || forged.dragon_reborn)
    Tell(PUT_ON, slot);
  else
    line->OnChange();  // a piece in the bag may no longer be better
}

// Callers change the map or the piece first, so listeners and `line` already see the new state.
// `last` is set only when a piece leaves its slot.
void EquipData::Tell(CHANGE_EQUIP_REASON reason, int slot, const ItemPtr& last) {
  DispatchEvent(EquipApi::CHANGE_ONE_EQUIP, int(reason), slot, last);
  line->OnChange();
}

// Copies the levels of the slot to the piece in it.
void EquipData::Refresh(int slot) {
  const ItemPtr item = GetEquipDataBySolt(slot);
  if (!item) return;
  // The strengthening levels count slots from 1, the two flags from 0.
  item->strengthen_level = Qianghua::GetLevel(slot + 1);
  item->killDragon = KillDragon::GetFlag(slot);
  item->dragonReborn = DragonEquip::GetFlag(slot);
}

void EquipData::OnEquipInfoChange(int index) {
  // The event counts slots from 1 and uses 0 for all of them: index 3 refreshes slot 2.
  if (index) return Refresh(index - 1);
  for (int slot = 0; slot < EquipCount; ++slot) Refresh(slot);
}

// --- what the role can wear ---

bool EquipData::CanEquip(const ItemPtr& item, const Skip& skip) {
  // No item can't be worn, while an item without conditions always can. Conditions in `skip` count
  // as fulfilled, which lets callers ask about pieces that only wait for a level.
  if (!item) return false;
  const ItemCfgPtr cfg = ItemData::GetItemConfig(item->item_id);
  return std::all_of(cfg->conds.begin(), cfg->conds.end(), [&](const ItemCfg::Cond& cond) {
    return skip.contains(cond.cond) || Holds(cond, *cfg);
  });
}

// True means that the item is forbidden. It is narrower than CanEquip: of the usual conditions
// only level, circle, sex and job count here, and `skip_level` drops the first two. The epic soul
// condition and the item's own use limit apply in either case.
bool EquipData::CheckHasLimit(const ItemCfgPtr& cfg, bool skip_level) {
  if (IS_BAN_UI_SYSTEM) return false;
  auto above = [&](int level) {
    // Destiny and wing pieces are held to the stage reached in their own system: a piece of stage
    // 5 is refused while the level there gives stage 4, and allowed from stage 5 on.
    return !skip_level && cfg->stype > GlobalFunc::GetStageStar(level, true).stage;
  };
  if (ItemData::GetIsDestinyEquipType(cfg->type)) {
    if (above(Destiny::GetLvByItemType(cfg->type))) return true;
  } else if (ItemData::GetIsWingEquipType(cfg->type)) {
    if (above(RoleData::Instance->GetAttr<int>(ACTOR_SWING_LEVEL))) return true;
  }
  for (const ItemCfg::Cond& cond : cfg->conds) {
    const bool is_level = cond.cond == ItemKinds::ucLevel || cond.cond == ItemKinds::ucMinCircle;
    const bool counts =
        is_level ? !skip_level : cond.cond == ItemKinds::ucGender || cond.cond == ItemKinds::ucJob;
    if (counts && !Holds(cond, *cfg)) return true;
    if (cond.cond == ItemKinds::ucEpicSoulLv && cond.value > Epic::GetSoulStage()) return true;
  }
  return ItemData::GetItemUseLimit(cfg->id);
}

// The score of the pair that the item makes with a worn piece.
static int64_t GetPairScore(const ItemPtr& item) {
  const int suit = ItemData::GetItemConfig(item->item_id)->suitId;
  const auto pair = suit > 0 ? EquipData::GetEquipSuitOther(suit, int(item->item_id)) : EquipData::SuitPair();
  int partners = 0, others = 0;  // each of the others has one partner
  for (const auto& [slot, worn] : EquipData::Instance->GetEquipData()) {
    // If the item has no partner, `pair.partner` is 0 and nothing is counted, so the result is 0.
    // Comparing the series keeps the item from counting as its own rival when it is already worn.
    partners += pair.partner && worn->item_id == pair.partner;
    others += worn->item_id == item->item_id && worn->series != item->series;
  }
  // Another one stays worn only if there is a slot for each hand.
  const bool has_two = FindType(ItemData::GetItemConfig(item->item_id)->type)->right >= 0;
  // The pair counts only if a partner is left over for this piece. For a type with two slots, one
  // worn partner and another worn copy give 1 > 1, so no score; two partners give 2 > 1, the full
  // score. For a type with one slot the other copy would be replaced, so one partner is enough: 1
  // > 0.
  return partners > std::min(others, int(has_two))
             ? CommonDataManagerApi::GetAttrSetScore(pair.level["props"],
                                                     RoleData::Instance->GetRoleBaseProf())
             : 0;
}

// The score of all that goes with the piece: the beast of its mark, fusing, enchanting, and its pair.
int64_t EquipData::GetBonus(const ItemPtr& item) {
  // The rate is a percentage of the piece's score, rounded down: a score of 333 at 10 percent adds
  // 33. An item without a mark skips the lookup.
  const int64_t percent = item->destiny ? Destiny::GetSlotAddRate(item->destiny) : 0;
  return ItemData::GetItemScoreByData(item, true) * percent / 100 + Fuse::GetScore(item) + GetPairScore(item);
}

// Of two pieces with equal scores the one with the mark of the role's own destiny is better.
int64_t EquipData::GetRank(const ItemPtr& item) {
  const int destiny = Destiny::destiny_type();
  // Doubling leaves the last bit free for the mark. Two scores of 100 become 201 with the own mark
  // and 200 without it, while a score of 101 without the mark still wins with 202. The test for
  // `destiny > 0` keeps unmarked pieces from matching a role that has no destiny.
  return (ItemData::GetItemScoreByData(item) + Fuse::GetScore(item)) * 2 +
         (destiny > 0 && item->destiny == destiny);
}

// A piece that would cost power isn't better: it may break a pair, and better pieces are worn automatically.
bool EquipData::Beats(const ItemPtr& item, const ItemPtr& worn) {
  const auto power = [](const ItemPtr& piece) {
    return ItemData::GetItemScoreByData(piece) + GetBonus(piece);
  };
  // The rank must be strictly higher, so equal pieces never replace each other in turn. With
  // scores of 105 against 100 the new piece ranks higher, but if the worn one also has a pair
  // score of 20, its power of 120 exceeds 105 and it stays.
  return !worn || (GetRank(worn) < GetRank(item) && power(worn) <= power(item));
}

std::optional<EquipData::Better> EquipData::GetIsBetterEquip(const ItemPtr& item, const Skip& skip) const {
  if (IS_BAN_UI_SYSTEM || !item || !ItemData::GetIsEquip(item->item_id) || !CanEquip(item, skip)) return {};
  // The slots come in order of need, so the result names an empty or the weaker hand if the item
  // beats what is there, and otherwise tries the other hand.
  for (int slot : GetSlotsFor(ItemData::GetItemConfig(item->item_id)->type)) {
    const ItemPtr worn = GetEquipDataBySolt(slot);
    if (Beats(item, worn)) return Better{slot, GetEquipHandPos(slot)};
  }
  return {};
}

std::map<int, ItemPtr> EquipData::GetBestEquipList() const {
  std::map<int, ItemPtr> best;
  for (const TypeSlots& type : kSlots) {
    // Only base slots are filled automatically; this relies on the order of `kSlots`.
    if (type.left > itBaseEquipMaxPos) break;
    std::vector<ItemPtr> fitting = line->GetFitting(type.left);
    size_t next = 0;
    for (int slot : GetSlotsFor(type.type)) {
      // `next` advances only when a piece is assigned, so one ring is never given to both hands. A
      // ring that doesn't beat the first slot is tried again on the second. Slots without an
      // improvement are left out of the map.
      if (next < fitting.size() && Beats(fitting[next], GetEquipDataBySolt(slot)))
        best[slot] = fitting[next++];
    }
  }
  return best;
}

// --- pairs ---

Value EquipData::GetEquipSuitCfg(int suit_id) {
  return ConfigManager::Instance->GetServerConfig("SubSystem/EquipSuit/suit/suit" +
                                                  std::to_string(suit_id))[1];
}

EquipData::Wearer EquipData::Wearer::Me() {
  return {RoleData::Instance->GetRoleSex(), RoleData::Instance->GetRoleBaseProf()};
}

std::vector<Value> EquipData::GetSuitLevels(int suit_id, const Wearer& who) {
  const auto is_for = [&who](const Value& item) {
    const int job = ItemData::GetItemJob(int(item.Int()));
    return !job || job == who.job;
  };
  std::vector<Value> levels;
  // A level without a sex takes the wearer's own as its default and so suits both. Both items must
  // suit the job, and an item job of 0 suits all.
  for (const Value& level : GetEquipSuitCfg(suit_id)["allLev"])
    if (level["sex"].Int(who.sex) == who.sex && is_for(level["needItem"][1]) && is_for(level["needItem"][2]))
      levels.push_back(level);
  return levels;
}

// Looks for the item at either place of each level, and the first match wins. For a level that
// needs 101 and 102, item 102 gives partner 101 with places 2 and 1. Without a match the partner
// is 0.
EquipData::SuitPair EquipData::GetEquipSuitOther(int suit_id, int item_id, const Wearer& who) {
  for (const Value& level : GetSuitLevels(suit_id, who)) {
    const int first = int(level["needItem"][1].Int()), second = int(level["needItem"][2].Int());
    if (first == item_id) return {second, 1, 2, level};
    if (second == item_id) return {first, 2, 1, level};
  }
  return {};
}

static int GetSuitPartnerOf(const ItemPtr& item, int sex, int job) {
  // Neither a missing item nor one without a suit has a partner, so CheckActiveSuit can be called
  // with null.
  const int suit = item ? ItemData::GetItemConfig(item->item_id)->suitId : 0;
  return suit > 0 ? EquipData::GetEquipSuitOther(suit, item->item_id, {sex, job}).partner : 0;
}
static int GetSuitPartner(const ItemPtr& item) {
  const auto [sex, job] = EquipData::Wearer::Me();
  return GetSuitPartnerOf(item, sex, job);
}

int EquipData::CheckActiveSuit(const ItemPtr& item) const {
  const int partner = GetSuitPartner(item);
  for (const auto& [slot, worn] : equip_list_)
    if (partner && worn->item_id == partner) return partner;
  return 0;
}

static bool CanEquip(const ItemPtr& item) { return EquipData::CanEquip(item); }
static bool IsBetter(const ItemPtr& item, bool early) {
  // `early` lifts only the level and circle conditions; sex, job and the rest must still hold.
  const EquipData::Skip levels{ItemKinds::ucLevel, ItemKinds::ucMinCircle};
  // The port can be called before the data exists; then nothing is better.
  return EquipData::Instance &&
         EquipData::Instance->GetIsBetterEquip(item, early ? levels : EquipData::Skip()).has_value();
}
static bool IsBetterKind(const ItemCfgPtr& cfg) {
  const EquipData* data = EquipData::Instance;
  // A drop has no item yet, so a plain one is made from its config just to test the conditions.
  if (IS_BAN_UI_SYSTEM || !data || !EquipData::CanEquip(ItemData::CreateItemBaseVo(cfg))) return false;
  // It is enough that the kind's score exceeds that of the piece on one of the hands. Beats isn't
  // used, as it needs a real item with its mark and fusing.
  return std::ranges::any_of(data->line->GetSlots(*cfg), [&](int slot) {
    const ItemPtr worn = data->GetEquipDataBySolt(slot);
    return ItemData::GetItemScoreByData(worn, true) < ItemData::GetItemScoreById(cfg->id);
  });
}
PROVIDE(EquipApi::GetEquipSlotByType, EquipData::GetEquipSlotByType);
PROVIDE(EquipApi::GetExample, EquipData::GetExample);
PROVIDE(EquipApi::GetSuitPartner, GetSuitPartner);
PROVIDE(EquipApi::GetSuitPartnerOf, GetSuitPartnerOf);
// This is the local wrapper, not the member: the port passes only the item, so no condition is
// skipped.
PROVIDE(EquipApi::CanEquip, CanEquip);
PROVIDE(EquipApi::CheckHasLimit, EquipData::CheckHasLimit);
PROVIDE(EquipApi::GetIsBetterEquip, IsBetter);
PROVIDE(EquipApi::GetIsBetterKind, IsBetterKind);
PROVIDE(EquipApi::GetEquipBySeries, EquipData::GetEquipBySeries);
PROVIDE(EquipApi::GetEquipDataBySolt, EquipData::GetEquipDataBySolt);
PROVIDE(EquipApi::Change, EquipData::Change);
// Both quests count worn base pieces from the given stage upwards, so a piece of stage 8 also
// counts towards a target of stage 7.
static const VipQuest vip_quest{VipQuest::Equip, [](const Value& target) {
                                  return EquipData::Instance->GetAllBaseEquipMinJie(int(target[1].Int()));
                                }};
static const ShenWeiQuest prestige{ShenWeiQuest::BaseEquip, [](int64_t grade) {
                                     return EquipData::Instance->GetAllBaseEquipMinJie(int(grade));
                                   }};
