/*
 * Keeps the state of the player's demons and of a browsed player's, and works out from it what can
 * be woken, worn, raised and refined. Requests change nothing here: the server's answers go to the
 * handlers, which write list_ and then call OnChange to refresh the lines, the open page and the
 * reminders. Wearing and raising are left to an EquipLine and an UpgradeLine, which Init
 * configures with callbacks into this class. Demons and positions count from 1, so element 0 of
 * the arrays stays unused.
 */
#include "game/xin_mo/xin_mo_cc.h"

#include "game/bag/bag_data.h"
#include "game/ling_ti/api.h"
#include "game/pet_illusion/api.h"
#include "game/popup/api.h"
#include "game/role/api.h"
#include "game/xin_mo/api.h"
#include "ui/equip/slot_line.h"

using enum ItemKinds::ItemType;
using namespace CommonDataManagerApi;

namespace {

bool IsSlot(int slot) { return slot >= 1 && slot <= XinMoCC::SlotCount; }
bool IsPos(int pos) { return pos >= 1 && pos <= XinMoCC::EquipCount; }
// Place 203 gives 3: the names of the positions are the same for each demon.
std::string PlaceName(int place) { return Language("GoldenEquip")["Name"][place % 100].Str(); }

// Essence travels in two general fields of an item: fuseLv holds the number of stones, durability
// the rate they have added. Item id 0 means an empty place and gives null.
ItemPtr MakePiece(int item_id, int stones, int rate) {
  if (!item_id) return nullptr;
  ItemPtr piece = ItemData::CreateItemBaseVo(ItemData::GetItemConfig(item_id));
  piece->fuseLv = stones;
  piece->durability = rate;
  return piece;
}

}  // namespace

void XinMoCC::RegisterAllProtocols() {
  RegisterProtocol(XinMoCmd::kWorn, ON(OnDress));
  RegisterProtocol(XinMoCmd::kRaised, ON(OnUp));
  RegisterProtocol(XinMoCmd::kRefined, ON(OnJingHua));
  RegisterProtocol(XinMoCmd::kAll, ON(OnInfo));
  RegisterProtocol(XinMoCmd::kAwoken, ON(OnActive));
  RegisterProtocol(XinMoCmd::kOpened, [] { PopupApi::DelayShowSpecial("XinMo"); });
  RegisterProtocol(XinMoCmd::kBrowsed, ON(OnOther));
}

// Positions that the message doesn't name stay null, so the result replaces a demon completely
// instead of adding to it.
XinMoCC::Demon XinMoCC::MakeDemon(bool is_awake, const XinMoCmd::Seen& told) {
  Demon demon{.is_active = is_awake};
  demon.lv = told.level;
  for (const auto& [pos, item_id, stones, rate] : told.pieces)
    if (IsPos(pos)) demon.equips[size_t(pos)] = MakePiece(item_id, stones, rate);
  return demon;
}

void XinMoCC::Init() {
  BaseProtocol::Init();
  EquipLine::Config pieces{
      .kinds = ItemKinds::GetIsXinMo,
      .slots =
          [](const ItemCfg& cfg) {
            // The item type tells the demon and suitId the position: a piece of demon 3 with
            // suitId 4 belongs to place 304. With a suitId out of range it fits no place.
            const int place = PlaceOf(GetSlotByItemType(cfg.type), cfg.suitId);
            return IsPos(cfg.suitId) ? std::vector{place} : std::vector<int>();
          },
      .bonus = [](const ItemPtr& piece) { return GetAttrSetScore(GetJingHuaAttr(piece, 0), 0); },
      .name = &PlaceName};
  // Copied before the callbacks of the player's own line are set. The browsed line thus has no
  // wear callback, which is how DemonPage knows to show no reminders for it.
  EquipLine::Config theirs = pieces;
  pieces.worn = [this](int place) { return GetVo(place / 100).equips[size_t(place % 100)]; };
  // With GetEquipIndex() at 2, a piece for demon 4 is refused with the name of demon 3, the one
  // before it.
  pieces.lack = [this](int place, const ItemCfg&) {
    const int slot = place / 100;
    return slot > GetEquipIndex() ? L("XinMo.NotYet", {GetName(slot - 1)}) : "";
  };
  pieces.rank = [](const ItemPtr& piece) { return int64_t(EquipLine::GetStage(piece)); };
  pieces.wear = [this](int place, const Series& item) { SendDress(place / 100, item); };
  pieces.page = "Role#XinMo";
  pieces.choose = "XinMoChoose";
  pieces.remind = "XinMoDress";
  pieces.cond = "CondId335";
  line_ = New<EquipLine>(std::move(pieces));
  theirs.worn = [this](int place) { return GetOther(place / 100).equips[size_t(place % 100)]; };
  theirs.page = "Browse#XinMo";
  seen_ = New<EquipLine>(std::move(theirs));

  ups_ = New<UpgradeLine>(
      UpgradeLine::Config{.count = SlotCount,
                          .next = ON(GetUpgrade),
                          .send = [this](const Upgrade& up, bool diamonds) { SendUp(up.slot, diamonds); },
                          .name = &GetName,
                          .views = {"XinMo#XinMo", "TrainingRoom#XMTower", "XMTowerOpt"},
                          .remind = "XinMoUp",
                          .cond = "CondId335",
                          .raises = true});
  RegisterCheckRemind(
      [this] {
        // Goes by the number that can be woken, not by IsDue: after enough merges this reminder
        // covers all six at once.
        for (int slot = 1; slot <= GetCountByCombine(); ++slot)
          if (!GetVo(slot).is_active) return true;
        return false;
      },
      "XinMoActive");
  RegisterCheckRemind(
      [this] {
        for (int slot = 1; slot <= SlotCount; ++slot)
          if (CanJingHua(slot)) return true;
        return false;
      },
      "XinMoJingHua");
  OnBagChange([this] { DoRemindDelayTime("XinMoJingHua"); });
  // A new day or merge changes how many can be woken without any message about the demons, so the
  // reminder is checked here too.
  Bind({OtherEventType::COMBINED_DAY_CHANGE, OtherEventType::COMBINED_COUNT_CHANGE},
       [this] { DoRemindDelayTime("XinMoActive"); });
}

// --- messages of the server ---

void XinMoCC::OnDress(int slot, const XinMoCmd::Piece& told) {
  // Both numbers index arrays directly, so a message with one out of range is dropped first.
  if (!IsSlot(slot) || !IsPos(told.pos)) return;
  list_[size_t(slot)].equips[size_t(told.pos)] = MakePiece(told.item_id, told.stones, told.rate);
  OnChange();
}

void XinMoCC::OnUp(int slot, int level) {
  if (!IsSlot(slot)) return;
  list_[size_t(slot)].lv = level;
  PlayEffectOnceNew(33);
  OnChange();
}

void XinMoCC::OnJingHua(int slot, int pos, int stones, int rate) {
  if (!IsSlot(slot) || !IsPos(pos)) return;
  // The message carries no item id, so it is taken from the piece that is worn; for an empty place
  // there is nothing to update. A new object replaces the old one, which stays unchanged for
  // whoever still holds it.
  ItemPtr& piece = list_[size_t(slot)].equips[size_t(pos)];
  if (!piece) return;
  piece = MakePiece(piece->item_id, stones, rate);
  OnChange();
}

void XinMoCC::OnInfo(const List<XinMoCmd::Demon>& all) {
  // Demons past the end of the message keep their old state, and entries beyond SlotCount are
  // ignored.
  for (int slot = 1; slot <= int(all.Count()); ++slot)
    if (IsSlot(slot)) list_[size_t(slot)] = MakeDemon(all[slot].is_awake, all[slot].all);
  OnChange();
}

void XinMoCC::OnActive(int slot) {
  if (!IsSlot(slot)) return;
  list_[size_t(slot)].is_active = true;
  // The slot reaches XinMoActiveView::OnFlush as active.slot and tells it which demon to show.
  OpenFlushByDef("XinMoActive", 0, "active", {{"slot", slot}, {"flushTime", 0.01}});
  OnChange();
}

void XinMoCC::OnOther(int64_t role_id, const List<XinMoCmd::Seen>& all) {
  // Starts from empty demons, so nothing of a player browsed earlier remains. The message has no
  // flag for being awake: a level or at least one piece counts as awake. The page is refreshed
  // only if Answer accepts the role.
  Demons demons;
  for (int slot = 1; slot <= int(all.Count()); ++slot)
    if (IsSlot(slot))
      demons[size_t(slot)] = MakeDemon(all[slot].level || all[slot].pieces.Count(), all[slot]);
  if (others_.Answer(role_id, std::move(demons))) seen_->OnChange();
}

void XinMoCC::OnChange() {
  line_->OnChange();
  ups_->OnChange();
  FlushOpenByDef("XinMo#JingHua");
  for (const char* remind : {"XinMoActive", "XinMoJingHua"}) DoRemindDelayTime(remind);
}

// --- tables ---

int XinMoCC::GetSlotByItemType(int item_type) {
  const auto found = std::ranges::find(XinMoCmd::kTypes, item_type);
  // The place in kTypes plus one, held at SlotCount: the fourth type belongs to demon 4.
  return std::min(int(found - XinMoCmd::kTypes) + 1, SlotCount);
}

Value XinMoCC::GetStoneCfg(int item_id) {
  for (const Value& stone : Cfg("DemonsCfg")["addRateLists"])
    if (stone["nItemId"].Int() == item_id) return stone;
  return {};
}

// A share of the piece's own attributes: a durability of half kWholeRate adds half of them again,
// and 0 adds nothing.
Value XinMoCC::GetJingHuaAttr(const ItemPtr& piece, int job) {
  return MulAtt(ItemData::GetStaitcAttrs(ItemData::GetItemConfig(piece->item_id), job),
                double(piece->durability) / XinMoCmd::kWholeRate);
}

// --- the demons ---

int XinMoCC::GetFirstActive() const {
  for (int slot = 1; slot <= SlotCount; ++slot)
    if (GetVo(slot).is_active) return slot;
  return 0;
}

int XinMoCC::GetTotalLv() const {
  int sum = 0;
  for (const Demon& demon : list_) sum += demon.lv;
  return sum;
}

int XinMoCC::GetEquipIndex() const {
  int index = 1;
  // Exactly one null means that all ten positions are filled; with nine pieces there are two nulls
  // and the count stops. A gap in demon 2 gives 2, whatever later demons wear. The result stays
  // within 1 and SlotCount.
  while (index < SlotCount && std::ranges::count(GetVo(index).equips, nullptr) == 1)
    ++index;  // equips[0] is always null
  return index;
}

int XinMoCC::GetCountByCombine() { return CountDemons(GetCombindCount(), GetCombineDays()); }

// One more demon each day, even if all of them can be woken already.
bool XinMoCC::IsDue(int slot) const { return !GetVo(slot).is_active && slot <= GetCombineDays(); }

// First finds the item ids of this demon's stones in the table, then the bag items with those ids.
// Each stack in the bag is an entry of its own.
std::vector<ItemPtr> XinMoCC::GetAllStone(int slot) const {
  std::vector<int64_t> kinds;
  for (const Value& stone : Cfg("DemonsCfg")["addRateLists"])
    if (stone["nType"].Int() == slot) kinds.push_back(stone["nItemId"].Int());
  std::vector<ItemPtr> stones;
  for (const ItemPtr& item : BagData::Instance->GetItemDataList())
    if (std::ranges::count(kinds, item->item_id)) stones.push_back(item);
  return stones;
}

bool XinMoCC::CanJingHua(int slot, int pos) const {
  const ItemPtr& piece = GetVo(slot).equips[size_t(pos)];
  // Needs a piece, room under its cap and a stone of this demon in the bag.
  return piece && piece->fuseLv < GetCap(piece) && !GetAllStone(slot).empty();
}

bool XinMoCC::CanJingHua(int slot) const {
  for (int pos = 1; pos <= EquipCount; ++pos)
    if (CanJingHua(slot, pos)) return true;
  return false;
}

std::vector<Upgrade> XinMoCC::GetUpgrade(int slot) const {
  const Value cfg = Cfg("DemonsCfg"), material = cfg["upNeedItem"][slot];
  // The level table is shared by all demons, while the material and its price are the demon's own.
  Upgrade up = Upgrade::OfLevel(
      {{"allLev", cfg["allLev"]}, {"nItemId", material["nItemId"]}, {"needZs", material["needZuanShi"]}},
      GetVo(slot).lv);
  up.slot = slot;
  up.name = GetName(slot);
  up.way = Value::List({87 + slot, 117, 35});
  up.merges = 4;
  // A sleeping demon is still listed, but with the reason why it can't be raised.
  if (!GetVo(slot).is_active) up.lack = L("XinMo.Tip10");
  return {up};
}

// The sum for all levels and pieces, only of the attributes in defaultProp.
Value XinMoCC::GetTotalAttr() const {
  const Value cfg = Cfg("DemonsCfg"), kinds = cfg["defaultProp"];
  const int job = RoleApi::GetRoleJob();
  // Starting from defaultProp gives the sum an entry for each attribute that is to be shown.
  Value sum = kinds;
  for (int slot = 1; slot <= SlotCount; ++slot) {
    const Demon& demon = GetVo(slot);
    // Level 0 has no gain. The rate of PetIllusion raises only the gain of the level: 0.2
    // multiplies it by 1.2, and the pieces added below are not affected.
    if (const Value level = cfg["allLev"][demon.lv]; demon.lv && level)
      sum = AddAttr(sum, MulAtt(level["props"], 1 + PetIllusion::GetXinMoAddRate(slot)), job);
    for (const ItemPtr& piece : demon.equips) {
      if (!piece) continue;
      sum = AddAttr(sum, ItemData::GetStaitcAttrs(ItemData::GetItemConfig(piece->item_id), job), job);
      sum = AddAttr(sum, GetJingHuaAttr(piece, job), job);
    }
  }
  // Rebirth and infusion of the usual equipment count for the demons, too.
  for (const char* page : {"KillDragon#Reborn", "Equipment#ZhuLing"})
    if (const SlotLine* forged = SlotLine::Find(page))
      for (int slot = 0; slot < SlotLine::kSlots; ++slot)
        if (const int level = forged->GetWornLevel(slot))
          sum = AddAttr(sum, forged->GetLevelCfg(slot, level)["props"], job);

  Value total = Value::NewTable();
  // Pieces may bring attributes outside defaultProp, which are dropped here. The outer loop runs
  // over defaultProp, so its order is kept.
  for (const Value& kind : kinds)
    for (const Value& attr : sum)
      if (attr["type"] == kind["type"]) total.Push(attr);
  // Added after the filter, so the attributes of LingTi are not limited to defaultProp.
  return AddAttr(LingTi::GetAllPosAttr(), total, job);
}

PROVIDE(XinMo::GetSlotByItemType, XinMoCC::GetSlotByItemType);
PROVIDE(XinMo::GetItemModel, XinMoCC::GetItemModel);
PROVIDE(XinMo::GetTotalLv, XinMoCC::GetTotalLv);
