// Gems at the local server. They belong to the slots, and count whatever piece is worn there.
#include "core/require.h"
#include "game/stone/types.h"
#include "net/messages/system_7.h"
#include "realm/calendar.h"
#include "realm/forge.h"
#include "realm/world.h"

namespace {

using GemPlaces::kPlaces, GemPlaces::kSlots;
using GemPlace = std::pair<int, int>;  // slot and place, from 1
// Holds only places that were opened by request; those without a condition or price count as open
// without an entry.
struct Opened {
  std::set<GemPlace> places;
};

bool IsPlace(const GemPlace& at) {
  return at.first >= 1 && at.first <= kSlots && at.second >= 1 && at.second <= kPlaces;
}
// Conditions and prices depend on the place alone and are the same for each slot.
Value GetCfg(const GemPlace& at) { return Cfg("EquipInlayUnlockCondition")["allGird"][at.second]; }
bool IsOpen(Player& player, const GemPlace& at) {
  const Value cfg = GetCfg(at);
  return (!cfg["condZs"] && !cfg["consume"]) || player.Get<Opened>().places.contains(at);
}

// Adds up all set gems anew instead of applying a difference, so it has to run after the gems have
// changed.
void TellGains(Player& player) {
  Value attrs = Value::NewTable();
  for (const auto& [at, gem] : player.Get<Worn>().gems) AddAttrs(attrs, GetItemAttrs(ItemRow(gem->item_id)));
  SetLineAttrs(player, "Stone", attrs);
}

// Sends the full grid, closed and empty places included; a place without a gem keeps the message's
// default item.
void TellAll(Player& player, CSEquipInsetInfoReq&) {
  SCEquipInsetInfo info;
  info.equip_slot_count = kSlots;
  auto& gems = player.Get<Worn>().gems;
  for (int slot = 1; slot <= kSlots; ++slot) {
    SCEquipInsetInfo::Stones stones;
    for (int place = 1; place <= kPlaces; ++place) {
      SCEquipInsetInfo::Stone stone;
      stone.is_open = IsOpen(player, {slot, place});
      if (const auto gem = gems.find({slot, place}); gem != gems.end()) {
        stone.item_id = gem->second->item_id;
        stone.is_bind = gem->second->is_bind;
      }
      stones.Push(stone);
    }
    info.stone_info.Push(stones);
  }
  player.Send(info);
}

void Open(Player& player, CSEquipOpening& request) {
  const GemPlace at(request.equipSlot, request.stoneSlot);
  if (!IsPlace(at) || IsOpen(player, at)) return;
  const Value cfg = GetCfg(at);
  // The role's circle is checked before anything is paid, so a refusal costs nothing. An open
  // place was turned away above and can't be paid for twice.
  if (player.attrs[OBJ_ATTR::ACTOR_CIRCLE] < cfg["condZs"].Num()) return;
  if (cfg["consume"] && !Pay(player, cfg["consume"])) return;
  player.Get<Opened>().places.insert(at);
  SCEquipOpeningResult result;
  result.equipSlot = at.first;
  result.stoneSlot = at.second;
  result.isOpen = true;
  player.Send(result);
}

// Tells whether another place of the same slot holds a gem of this kind. A gem in slot 2, place 3
// bars its kind from slot 2, place 1, but not from slot 3. The place itself is left out, so a gem
// can be replaced by one of its own kind.
bool HasKind(Player& player, const GemPlace& at, const Value& kind) {
  return std::ranges::any_of(player.Get<Worn>().gems, [&](const auto& set) {
    return set.first.first == at.first && set.first != at &&
           ItemRow(set.second->item_id)["suitId"].Int() == kind.Int();
  });
}

void Inset(Player& player, CSEquipInsetReq& request) {
  const GemPlace at(request.equip_slot, request.stone_slot);
  const ItemPtr item = FindItem(player, request.stone_series);
  if (!item || !ItemKinds::GetIsStone(item->type) || !IsPlace(at) || !IsOpen(player, at)) return;
  if (HasKind(player, at, ItemRow(item->item_id)["suitId"])) return;
  auto& gems = player.Get<Worn>().gems;
  // The bag item may be a stack, so a single new gem is made with the same binding and one is
  // taken off the stack.
  const ItemPtr gem = MakeItem(player, item->item_id);
  gem->is_bind = item->is_bind;
  ChangeCount(player, item, item->num - 1);
  // For an empty place gems[at] creates a null entry, so before is null and nothing goes back.
  // Otherwise the replaced gem returns to the bag.
  if (const ItemPtr before = std::exchange(gems[at], gem)) PutIn(player, before);
  SCEquipInsetResult result;
  result.equip_slot = at.first;
  result.stone_slot = at.second;
  result.stone_id = gem->item_id;
  result.stone_is_blind = gem->is_bind;
  player.Send(result);
  TellGains(player);
  WorldEvents::TellDid(player, "inlay", 0, int(gems.size()));
}

void Unload(Player& player, CSEquipUnloadStoneReq& request) {
  auto& gems = player.Get<Worn>().gems;
  const auto gem = gems.find({request.equip_slot, request.stone_slot});
  if (gem == gems.end() || !HasRoom(player, {{"count", 1}})) return;
  // The gem goes to the bag before the erase, which makes the iterator invalid.
  PutIn(player, gem->second);
  gems.erase(gem);
  SCEquipUnloadStoneResult result;
  result.equip_slot = request.equip_slot;
  result.stone_slot = request.stone_slot;
  player.Send(result);
  TellGains(player);
}

void Mix(Player& player, CSStoneMixReq& request) {
  const auto& calendar = player.Get<ServerCalendar>();
  const int days = calendar.GetOpenDays();
  Value recipe;
  int place = 0;
  // topIndex counts only the groups that are open by now. With groups of day 1, 8 and 3 on day 5,
  // index 2 means the third group. The day is tested first, so closed groups don't move the count.
  for (const Value& group : Cfg("StoneCombinCfg"))
    if (group["nDay"].Int() <= days && ++place == request.topIndex)
      recipe = group["allStone"][int(request.childIndex)];
  const int64_t count = request.count;
  constexpr int64_t kMost = 9999;
  SCStonrMixResult result;
  if (recipe && count >= 1 && count <= kMost) {
    // Multiplied on a copy, as the recipe belongs to the shared table and a changed price would
    // carry over to later requests.
    Value price = recipe["consume"].Copy();
    for (Value part : price) part.Set("count", part["count"].Int() * count);
    const Value gems{{"id", recipe["nItemId"]}, {"count", count}};
    // Room is checked before paying, so a full bag costs no material. The reply is sent in any
    // case, and result is set to 1 only on success.
    if (HasRoom(player, gems) && Pay(player, price)) {
      Give(player, gems);
      result.result = 1;
    }
  }
  player.Send(result);
}

const Answers answers = Answers().On(&TellAll).On(&Open).On(&Inset).On(&Unload).On(&Mix).Sample(
    "StoneChoose", "param", {{"all", true}});

}  // namespace
