/*
 * Keeps the role's worn pieces by slot as the server reports them, and sets up the equipment lines
 * that judge items against them. A message goes through Put into the map, then OnChange tells the
 * lines, the listeners and the reminder. The lines read the map back through GetSlotData, so they
 * hold no copy to keep in step. Two lines serve the role itself and two a browsed player, whose
 * pieces come from BrowseApi. Requests to wear or take off change nothing here until the server
 * answers.
 */
#include "game/ancient/ancient_cc.h"

#include "game/ancient/api.h"
#include "game/browse/api.h"
#include "game/popup/api.h"
#include "game/role/api.h"
#include "game/vip/api.h"

MODULE(AncientCC);

using enum ItemKinds::ItemType;

void AncientCC::RegisterAllProtocols() {
  RegisterProtocol(AncientCmd::kOne, [this](const RefinedPiece& piece) {
    Put(piece);
    OnChange();
  });
  RegisterProtocol(AncientCmd::kAll, [this](const List<RefinedPiece>& pieces) {
    // Reads and resets the flag in one step, so further lists are merged into this one. An empty
    // first list still clears the old pieces.
    if (std::exchange(is_new_, false)) equip_list_.clear();
    for (const RefinedPiece& piece : pieces) Put(piece);
    OnChange();
  });
  RegisterProtocol(AncientCmd::kMixed, [this](int mix, bool has_worked, int item_id) {
    // A Dragon mix shows neither effect nor item. OnChange follows even after a failed mix, so
    // that open pages refresh.
    if (has_worked && mix != Dragon) {
      PlayEffectOnceNew(23);
      PopupApi::ShowMade(item_id);
    }
    OnChange();
  });
}

// The tables list the pieces of gods by sex, and seals by profession.
using AttrOf = int64_t (*)(int key);
// Gives the suits a lookup from slot to item id. The attribute is read at lookup time, so the same
// code serves the role and whoever is being browsed. Up to the shoes the position in the list
// follows the slot: sex 0 and slot 0 read lists[1][1]. Later slots are searched by item type, in
// the list of the profession up to seal6 and in list 1 after it.
static std::vector<Suit> WithItems(std::vector<Suit> suits, AttrOf get_attr) {
  using enum OBJ_ATTR::Key;
  for (Suit& suit : suits)
    suit.item = [get_attr](const Value& row, int slot) {
      const Value lists = row["itemList"];
      if (slot <= AncientCC::Shoes) return int(lists[get_attr(ACTOR_SEX) + 1][slot + 1].Int());
      const int job = RoleData::GetRoleBaseProf(int(get_attr(ACTOR_PROF)));
      return AncientCC::FindFor(lists[slot <= AncientCC::seal6 ? job : 1], slot);
    };
  return suits;
}

void AncientCC::Init() {
  BaseProtocol::Init();
  // kAll only adds to the list, so the first one of another server clears it.
  Bind(LoginEventType::RECV_MAIN_ROLE_INFO, [this] { is_new_ = true; });
  // A cloak waits for the first merge. A drum can be worn before, but isn't offered.
  const auto offers = [](int slot) { return slot != drum || GetCombineDays() > 0; };
  // What both lines of the role share. It is copied into them, and its name function is used again
  // for the browsed player, so it must not be moved from.
  EquipLine::Config common{.slots = [this](const ItemCfg& cfg) { return GetSlotsFor(cfg.type); },
                           .worn = ON(GetSlotData),
                           .lack =
                               [](int slot, const ItemCfg&) {
                                 const bool waits = slot == cloak && !GetCombineDays();
                                 return waits ? L("Ancient.NotYet") : "";
                               },
                           .rank = &EquipLine::GetStage,  // refinement belongs to the slot
                           .wear = [this](int slot, const Series& item) { SendDressReq(slot, item); },
                           .off = ON(SendOffReq),
                           .offers = offers,
                           .name = [](int slot) { return Language("Ancient")["SlotName"][slot + 1].Str(); },
                           .choose = "AncientChoose",
                           .dots = offers,
                           .no_dots_abroad = true};
  const GradeOf mine = [this](int slot) { return EquipLine::GetStage(GetSlotData(slot)); },
                theirs = [](int slot) { return EquipLine::GetStage(BrowseApi::GetSlotData(slot)); };
  // These lambdas must stay without captures, or they no longer convert to the plain function
  // pointer AttrOf.
  const AttrOf my_attr = [](int key) { return RoleApi::GetAttr(key); },
               their_attr = [](int key) { return BrowseApi::GetAttr(key); };
  EquipLine::Config gods = common, others = common;
  gods.kinds = {{itGodWeapon, itMedal}, {itGodHuangGuan, itGodDrum}};
  gods.page = "Role#RoleInfoList#ChuanShi";
  gods.suit = "AncientSuit";
  gods.suits = WithItems(MakeSuits(mine), my_attr);
  gods.remind = "AncientDress";
  gods.cond = "CondId12";
  others.kinds = ItemKinds::GetIsAncientSealType;
  others.page = "Role#RoleInfoList";
  others.remind = "AncientSealDress";
  others.suits = WithItems({MakeSealSuit(mine)}, my_attr);
  line_ = New<EquipLine>(std::move(gods));
  seals_ = New<EquipLine>(std::move(others));

  // For looking only: there are no functions to wear or take off. The first line gets a copy, then
  // page and suits are replaced for the seals; the move has to come last.
  EquipLine::Config seen{.worn = [](int slot) { return BrowseApi::GetSlotData(slot); }, .name = common.name};
  seen.page = "Browse#Equip#God";
  seen.suits = WithItems(MakeSuits(theirs), their_attr);
  seen_line_ = New<EquipLine>(seen);
  seen.page = "Browse#Equip";
  seen.suits = WithItems({MakeSealSuit(theirs)}, their_attr);
  seen_seals_ = New<EquipLine>(std::move(seen));
}

// Replaces what the slot held, so there is at most one piece for a slot.
void AncientCC::Put(const RefinedPiece& piece) { equip_list_[piece.slot] = piece.MakeItem(ItemData::ToItem); }

// The map must be up to date before this is called. The lines come before the event, so that its
// listeners find them refreshed.
void AncientCC::OnChange() {
  line_->OnChange();
  seals_->OnChange();
  Fire(Ancient::EventEquip);
  DoRemindDelayTime("GodEquipCross");
}

// --- slots ---

ItemPtr AncientCC::GetSlotData(int slot) const {
  const auto found = equip_list_.find(slot);
  return found == equip_list_.end() ? nullptr : found->second;
}

// Higher grades count as well: pieces of grade 3, 5 and 6 give 2 for grade 5.
int AncientCC::GetCountByLevel(int grade) const {
  int count = 0;
  for (int slot = Weapon; slot <= Shoes; ++slot) count += EquipLine::GetStage(GetSlotData(slot)) >= grade;
  return count;
}

std::vector<int> AncientCC::GetSlotsFor(int item_type) const {
  std::vector<int> slots;
  for (int slot = 0; slot < kSlots; ++slot)
    if (AncientCmd::kTypes[slot] == item_type) slots.push_back(slot);
  // A type found at two slots is worn on both hands, and GetHands puts these in order by what is
  // worn. A single slot, or none for an unknown type, is returned as it is.
  return slots.size() == 2 ? EquipLine::GetHands(slots[0], slots[1], ON(GetSlotData)) : slots;
}

bool AncientCC::CanShow(int slot) {
  constexpr int kDays = 7;
  // These three appear on day 7 itself, not the day after. Slots not named in this function can
  // always be shown.
  if (slot == huangGuan || slot == jinZan || slot == drum) return GetOpenServerDays() >= kDays;
  return slot != cloak || GetCombineDays() > 0;
}

bool AncientCC::IsOpen(const Value& part) {
  return AncientParts::IsOpen(part, GetOpenServerDays(), GetCombindCount(), GetCombineDays());
}

std::string AncientCC::GetBigImage(int slot) {
  // The slots from tuLongWeapon on repeat the order of the first ones, so subtracting it finds the
  // matching hand there too.
  const int of_ten = slot < tuLongWeapon ? slot : slot - tuLongWeapon;
  // Right hands use the picture of the left, which relies on the left slot coming directly before
  // the right. The slot itself is lowered, not `of_ten`, so the second set keeps its own pictures.
  if (of_ten == BraceletRight || of_ten == RingRight) --slot;
  return ResPath::GetAncientIcon(std::to_string(slot));
}

// The first item whose type belongs to the slot wins; 0 means that the list has none. The ids must
// be in the item table, as their row is read directly.
int AncientCC::FindFor(const Value& items, int slot) {
  for (const Value& item : items)
    if (ItemData::GetItemConfig(int(item.Int()))->type == AncientCmd::kTypes[slot]) return int(item.Int());
  return 0;
}

PROVIDE(Ancient::FindFor, AncientCC::FindFor);
PROVIDE(Ancient::GetBigImage, AncientCC::GetBigImage);
PROVIDE(Ancient::GetSlotsFor, AncientCC::GetSlotsFor);
PROVIDE(Ancient::GetCountByLevel, AncientCC::GetCountByLevel);
PROVIDE(Ancient::GetSlotData, AncientCC::GetSlotData);
PROVIDE(Ancient::SendDressReq, AncientCC::SendDressReq);
PROVIDE(Ancient::SendOffReq, AncientCC::SendOffReq);

// Pieces between these slots that reach the grade.
static int64_t CountFrom(int first, int last, const Value& grade) {
  int64_t count = 0;
  // Both ends are included, so the slots of a group must stay consecutive in AncientSlot.
  for (int slot = first; slot <= last; ++slot)
    count += EquipLine::GetStage(AncientCC::Instance->GetSlotData(slot)) >= grade.Int();
  return count;
}
// The first value of a quest is the least grade: with 4, seals of grade 4 and 6 both count. The
// pieces are looked up when progress is asked for, not when this table is built.
static const VipQuest vip_quests[] = {
    {VipQuest::Seal, [](const Value& t) { return CountFrom(AncientCC::seal1, AncientCC::seal6, t[1]); }},
    {VipQuest::GodEquip,
     [](const Value& t) { return CountFrom(AncientCC::Weapon, AncientCC::Shoes, t[1]); }}};
