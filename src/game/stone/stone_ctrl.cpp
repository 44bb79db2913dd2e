/*
 * Keeps the client's copy of the gems set in each equipment slot, sends the player's requests
 * about them, and works out which gems in the bag would be an improvement. A request changes
 * nothing here: the copy changes only when the server's message arrives, and the handlers for
 * places then go through OnChange, which fires the event, flushes the page and runs the reminders
 * again. The queries read this copy together with the bag. Making gems goes through an UpgradeLine
 * that gets its recipes from StoneCombinCfg. The first full list is requested once the main role's
 * info has been received.
 */
#include "game/stone/stone_ctrl.h"

#include "game/bag/api.h"
#include "game/equip/api.h"
#include "game/role/api.h"
#include "game/shen_wei/api.h"

MODULE(StoneCtrl);

void StoneCtrl::Init() {
  BaseController::Init();
  RegisterProtocol(ON(OnInfo));
  RegisterProtocol(ON(OnInset));
  RegisterProtocol(ON(OnUnload));
  RegisterProtocol(ON(OnOpening));
  RegisterProtocol(ON(OnMix));
  // The line asks for its data through these callbacks. The slot and row that GetRecipes writes
  // into an Upgrade come back in send as the group and recipe numbers, so both sides must agree on
  // their meaning.
  mix = New<UpgradeLine>(
      UpgradeLine::Config{.count = int(Cfg("StoneCombinCfg").Count()),
                          .next = [](int group) { return GetRecipes(group); },
                          .send = [](const Upgrade& up, bool) { SendMixGemReq(up.slot, up.row, up.count); },
                          .name = [](int group) { return Cfg("StoneCombinCfg")[group]["name"].Str(); },
                          .views = {"Equipment#StoneMix"},
                          .remind = "EquipStoneMix"});
  RegistRemind("EquipStoneMix", {"EquipmentView", "StoneTabbar"});
  // Bounded by the received list instead of kSlots, so a reminder that is evaluated before the
  // list has arrived reads no slot.
  auto any = [this](auto holds) {
    for (int slot = 1; slot <= int(equip_inset_info_.Count()); ++slot)
      if (holds(slot)) return true;
    return false;
  };
  RegistRemind("EquipInlayStone", {"EquipmentView", "StoneTabbar"}, {},
               [=, this] { return any([this](int slot) { return isEquipBestStone(slot); }); });
  RegistRemind("EquipStoneOpen", {"EquipmentView", "StoneTabbar"}, {},
               [=, this] { return any([this](int slot) { return CanOpenSlot4(slot); }); });
  // Gems coming or going in the bag can change which slots could be improved, without any gem
  // message that would run the reminder.
  OnBagChange([this] { DoRemindDelayTime("EquipInlayStone"); });
  Bind(LoginEventType::RECV_MAIN_ROLE_INFO, [] { CSEquipInsetInfoReq().EncodeAndSend(); });
  OnRoleAttr({OBJ_ATTR::ACTOR_CIRCLE}, [this] { DoRemindDelayTime("EquipStoneOpen"); });
}

// --- requests ---

void StoneCtrl::SendEquipInlayGemReq(int slot, int place, const Series& gem) {
  // The gem is named by the series of the item in the bag, not by its item id. Kinds and open
  // places are not checked here.
  CSEquipInsetReq request;
  request.equip_slot = slot;
  request.stone_slot = place;
  request.stone_series = gem;
  request.EncodeAndSend();
}

void StoneCtrl::SendEquipUnloadStoneReq(int slot, int place) {
  CSEquipUnloadStoneReq request;
  request.equip_slot = slot;
  request.stone_slot = place;
  request.EncodeAndSend();
}

void StoneCtrl::EquipOpeningReq(int slot, int place) {
  CSEquipOpening request;
  request.equipSlot = slot;
  request.stoneSlot = place;
  request.EncodeAndSend();
}

// --- messages of the server ---

void StoneCtrl::OnInfo(SCEquipInsetInfo& msg) {
  // Replaces the whole copy, so a reference from GetInfoBySlot must not be kept across messages.
  // Slot 0 in the event stands for no single slot.
  equip_inset_info_ = msg.stone_info;
  OnChange(0, "info", {});
}

// The message may also leave the place empty. Then the page gets plain "info" instead of "inlaid"
// and plays no effect.
void StoneCtrl::OnInset(SCEquipInsetResult& msg) {
  auto* stone = Find(msg.equip_slot, msg.stone_slot);
  if (!stone) return;
  stone->item_id = msg.stone_id;
  stone->is_bind = msg.stone_is_blind;
  OnChange(msg.equip_slot, stone->item_id > 0 ? "inlaid" : "info", {{"place", msg.stone_slot}});
}

void StoneCtrl::OnUnload(SCEquipUnloadStoneResult& msg) {
  auto* stone = Find(msg.equip_slot, msg.stone_slot);
  if (!stone) return;
  stone->item_id = 0;
  stone->is_bind = 0;
  OnChange(msg.equip_slot, "unloaded", {});
}

void StoneCtrl::OnOpening(SCEquipOpeningResult& msg) {
  auto* stone = Find(msg.equipSlot, msg.stoneSlot);
  if (!stone) return;
  stone->is_open = msg.isOpen;
  OnChange(msg.equipSlot, msg.isOpen ? "opened" : "info", {{"place", msg.stoneSlot}});
}

// The effect is only for result 1, but the line is refreshed whatever the result was.
void StoneCtrl::OnMix(SCStonrMixResult& msg) {
  if (msg.result == 1) PlayEffectOnceNew(18);
  mix->OnChange();
}

// Both numbers are checked against what was received. With ten slots, slot 0 or 11 gives null, and
// so does any slot before the first list; the handlers then drop the message.
SCEquipInsetInfo::Stone* StoneCtrl::Find(int slot, int place) {
  const bool has = slot >= 1 && slot <= int(equip_inset_info_.Count()) && place >= 1 &&
                   place <= int(equip_inset_info_[slot].Count());
  return has ? &equip_inset_info_.At(slot).At(place) : nullptr;
}

// The page finds the news under the key: "inlaid" with place 2 is read there as
// t["inlaid"]["place"]. All three reminders run because one change can touch several: opening a
// place settles the one for opening and at the same time makes room for a gem.
void StoneCtrl::OnChange(int slot, Name key, const Value& news) {
  Fire(EquipApi::EQUIP_INFO_CHANGE, slot);
  FlushOpenByDef("Equipment#Stone", 0, key, news);
  for (Name remind : {"EquipStoneOpen", "EquipInlayStone", "EquipStoneMix"}) DoRemindDelayTime(remind);
}

// --- gems that are set ---

Value StoneCtrl::GetSlotAttrs(int slot) const {
  // Folds the gems into one table, with the role's base profession given to each step. A slot
  // without gems gives an empty table.
  Value sum = Value::NewTable();
  for (const auto& stone : GetInfoBySlot(slot))
    if (stone.item_id > 0)
      sum =
          CommonDataManagerApi::AddAttr(sum, ItemData::GetStaitcAttrs(ItemData::GetItemConfig(stone.item_id)),
                                        RoleData::Instance->GetRoleBaseProf());
  return sum;
}

int StoneCtrl::GetAllStoneLevel() const {
  // The level of a gem is its stype, so gems of levels 1 and 2 give 3, in whatever slots they are.
  int sum = 0;
  for (const Stones& stones : equip_inset_info_)
    for (const auto& stone : stones)
      if (stone.item_id > 0) sum += ItemData::GetItemConfig(stone.item_id)->stype;
  return sum;
}

// --- gems in the bag ---

std::vector<ItemPtr> StoneCtrl::GetBagStoneCfgList() {
  // Each gem is paired with its level so that the sort needs no lookups. The sort is stable:
  // levels 1, 3, 1 become 3, 1, 1, and the two of level 1 keep their order from the bag.
  std::vector<std::pair<int, ItemPtr>> gems;
  const auto* bag = BagApi::GetItemDataList();
  for (const ItemPtr& item : bag ? *bag : std::vector<ItemPtr>()) {
    const ItemCfgPtr cfg = ItemData::GetItemConfig(item->item_id);
    // Stones with stype 0 and those for which CheckHasLimit reports a limit are left out here, and
    // thereby from the chooser and the reminders too.
    if (ItemKinds::GetIsStone(cfg->type) && cfg->stype && !EquipApi::CheckHasLimit(cfg, true))
      gems.emplace_back(cfg->stype, item);
  }
  std::ranges::stable_sort(gems, std::greater(), [](const auto& gem) { return gem.first; });
  std::vector<ItemPtr> list;
  for (const auto& [level, item] : gems) list.push_back(item);
  return list;
}

// The levels of a slot's gems, by their kinds.
static std::map<int, int> GetKinds(const StoneCtrl::Stones& stones) {
  // The key is the kind, so the map has one entry for each; if a kind were set twice, the later
  // place would win.
  std::map<int, int> kinds;
  for (const auto& stone : stones)
    if (stone.item_id > 0) {
      const ItemCfgPtr cfg = ItemData::GetItemConfig(stone.item_id);
      kinds[cfg->suitId] = cfg->stype;
    }
  return kinds;
}

std::vector<ItemPtr> StoneCtrl::GetBagListByEquipSlot(int slot) const {
  const std::map<int, int> kinds = GetKinds(GetInfoBySlot(slot));
  std::vector<ItemPtr> list = GetBagStoneCfgList();
  // Drops every gem of a kind that is already set, even a higher one. To replace a gem by a better
  // one of its kind, the old one has to come out first.
  std::erase_if(list, [&](const ItemPtr& gem) {
    return kinds.contains(ItemData::GetItemConfig(gem->item_id)->suitId);
  });
  return list;
}

bool StoneCtrl::isEquipBestStone(int slot, bool only_empty) const {
  const Stones& stones = GetInfoBySlot(slot);
  const std::map<int, int> kinds = GetKinds(stones);
  // Only an open place without a gem is room; a locked one does not count.
  const bool has_room =
      std::ranges::any_of(stones, [](const auto& stone) { return stone.is_open && stone.item_id <= 0; });
  return std::ranges::any_of(GetBagStoneCfgList(), [&](const ItemPtr& gem) {
    const ItemCfgPtr cfg = ItemData::GetItemConfig(gem->item_id);
    const auto same = kinds.find(cfg->suitId);
    // A kind that the slot lacks needs room, while a kind that is set needs a higher level and no
    // room. With a red gem of level 1 and no empty place, a red one of level 2 gives true and a
    // blue one false. With only_empty the red one does not count either, since it could not go
    // into another place.
    return same == kinds.end() ? has_room : !only_empty && cfg->stype > same->second;
  });
}

bool StoneCtrl::hasBestStone(int slot, int place) const {
  const int id = GetInfoBySlot(slot)[place].item_id;
  // A locked place without a gem also ends here with true, so callers test is_open first.
  if (id <= 0) return true;
  const ItemCfgPtr set = ItemData::GetItemConfig(id);
  return std::ranges::any_of(GetBagStoneCfgList(), [&](const ItemPtr& gem) {
    const ItemCfgPtr cfg = ItemData::GetItemConfig(gem->item_id);
    return cfg->suitId == set->suitId && cfg->stype > set->stype;
  });
}

bool StoneCtrl::CanOpenSlot4(int slot) const {
  constexpr int kPlace = 4;
  const Stones& stones = GetInfoBySlot(slot);
  // The count is tested first so that a slot with fewer than four places is not read past its end.
  return int(stones.Count()) >= kPlace && !stones[kPlace].is_open &&
         RoleData::Instance->GetRoleCircle() >= GetPlaceCfg(kPlace)["condZs"].Int();
}

// --- making gems ---

bool StoneCtrl::IsOffered(int group) {
  return Cfg("StoneCombinCfg")[group]["nDay"].Int() <= GetOpenServerDays();
}

// A group that is not offered yet gives an empty list. No recipe may be skipped in the loop,
// because row is the recipe's position from 1 and is sent back to the server as childIndex.
std::vector<Upgrade> StoneCtrl::GetRecipes(int group) {
  std::vector<Upgrade> list;
  if (!IsOffered(group)) return list;
  for (const Value& recipe : Cfg("StoneCombinCfg")[group]["allStone"]) {
    // The first entry of consume is the gem used as material; the whole of consume becomes the
    // price.
    const ItemCfgPtr gem = ItemData::GetItemConfig(int(recipe["nItemId"].Int())),
                     material = ItemData::GetItemConfig(int(recipe["consume"][1]["id"].Int()));
    Upgrade up{.slot = group, .level = gem->stype, .name = gem->name, .row = int(list.size()) + 1};
    up.from = ItemData::CreateItemBaseVo(material);
    up.to = ItemData::CreateItemBaseVo(gem);
    up.attrs = ItemData::GetStaitcAttrs(material);
    up.next_attrs = ItemData::GetStaitcAttrs(gem);
    up.price = recipe["consume"];
    list.push_back(std::move(up));
  }
  return list;
}

// In the request, topIndex counts only the groups that are offered today.
void StoneCtrl::SendMixGemReq(int group, int recipe, int count) {
  CSStoneMixReq request;
  int place = 0;
  // If groups 1, 2 and 4 are offered and 3 is not, group 4 is sent as 1 + 1 + 0 + 1 = 3.
  for (int other = 1; other <= group; ++other) place += IsOffered(other);
  request.topIndex = place;
  request.childIndex = recipe;
  request.count = count;
  request.EncodeAndSend();
}

// The function reads Instance only when it is called, so this static object can be built before
// the controller exists.
static const ShenWeiQuest prestige{ShenWeiQuest::Stones,
                                   [](int64_t) { return StoneCtrl::Instance->GetAllStoneLevel(); }};
