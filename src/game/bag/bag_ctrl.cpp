/*
 * Keeps the bag data in step with the server and turns the player's actions into requests. A
 * handler for bag contents first writes the message into BagData, then asks for the red dot to be
 * checked again; gained, changed and lost items go on to CheckBagItemToPop, which decides on
 * popups. The senders change nothing locally: a move or a sale shows only once the server's
 * messages come back through the handlers. Other modules add item tests to the two lists that
 * GetIsBetter and GetNeedRemindInBag go through.
 */
#include "game/bag/bag_ctrl.h"

#include "core/process.h"
#include "game/bag/api.h"
#include "game/equip/api.h"
#include "game/exchange/api.h"
#include "game/mainui/api.h"
#include "game/popup/api.h"
#include "game/role/api.h"
#include "game/scene/api.h"
#include "ui/equip/equip_line.h"

MODULE(BagCtrl);

using BagApi::ITEM_CHANGE_TYPE;

namespace {

bool StandsIn(const Value& ids, int id) {
  for (const Value& each : ids)
    if (each.Int() == id) return true;
  return false;
}
Value Settings() { return Cfg("CLIENT_GAME_GLOBAL_CFG"); }

// Items that get a red dot in the bag because they can be opened or used.
bool CheckBagItemRemind(const ItemPtr& item, const ItemCfgPtr& cfg) {
  // An item on the ignore list isn't refused here. It only misses this reason and can still get
  // its dot from a test below.
  if (ItemData::GetIsFunction(cfg->type) && !EquipApi::CheckHasLimit(cfg, false) &&
      !Settings()["ignore_remind_items"][cfg->id])
    return true;
  // Counts the single stack, not all stacks of the item: with a limit of 5, two stacks of 3 give
  // no dot.
  if (ItemData::GetIsOre(cfg->type) && item->num >= Cfg("miningCfg")["bagRemindNum"].Int(1)) return true;
  const Value inner = Cfg("InnerQuestCfg");
  if (cfg->id == inner["nBookId"].Int() && item->num >= inner["changeNum"].Int()) return true;
  return ItemData::GetIsTurnBox(cfg->type) || ItemData::GetIsRedPacketNormal(cfg->type) ||
         ItemData::GetIsSelectItem(cfg->type) || ItemData::GetIsPacket(cfg->type);
}

}  // namespace

void BagCtrl::Init() {
  BaseController::Init();
  // Must exist before the handlers are registered, as those for bag and storage write straight
  // into it.
  bag_data_ = New<BagData>();
  RegisterProtocol(ON(OnRoleBagItemList));
  RegisterProtocol(ON(OnDeleteOneItem));
  RegisterProtocol(ON(OnAddOneItemToBag));
  RegisterProtocol(ON(OnItemChangeNum));
  RegisterProtocol(ON(OnUseItemResult));
  RegisterProtocol(ON(OnOneItemInfoChange));
  RegisterStorage();
  RegisterProtocol([this](SCEquipDecompResult&) { PlayEffectOnceNew(17); });
  RegistCheckBagRemindFunc(CheckBagItemRemind);
  RegisterCheckRemind(ON(GetBagRemind), "Bag");
  Bind(LoginEventType::RECV_MAIN_ROLE_INFO, [this] {  // also after a change of the server
    // The old contents have to go before new ones are requested: SetDataList skips series that are
    // already held and AddStorageList takes each pack once, so stale items would stay.
    bag_data_->Clear();
    SendGetBagListReq();
    SendStorageListReq(1);
  });
}

// --- messages from the server ---

void BagCtrl::OnRoleBagItemList(SCRoleBagItemList& msg) {
  bag_data_->SetDataList(msg.item_list);
  DoRemindDelayTime("Bag");
}

void BagCtrl::OnDeleteOneItem(SCDeleteOneItem& msg) {
  // Fetched before DelItem, which takes it out of the map. The event and the popup check below
  // still need the item.
  const ItemPtr item = bag_data_->GetOneItemBySeries(msg.series);
  if (!item) return;
  bag_data_->DelItem(msg.series);
  Fire(BagApi::KNAPSACK_ITEM_DELETE, item);
  DoRemindDelayTime("Bag");
  CheckBagItemToPop(item, ITEM_CHANGE_TYPE::DEL);
}

void BagCtrl::OnAddOneItemToBag(SCAddOneItemToBag& msg) {
  bag_data_->AddItem(msg.equip, msg.reason);
  DoRemindDelayTime("Bag");
  CheckBagItemToPop(msg.equip, ITEM_CHANGE_TYPE::ADD, msg.reason);
}

void BagCtrl::OnItemChangeNum(SCItemChangeNum& msg) {
  const ItemPtr item = bag_data_->GetOneItemBySeries(msg.series);
  if (!item) return;
  bag_data_->ChangeItemNum(msg.series, msg.num, msg.reason);
  DoRemindDelayTime("Bag");
  // NowTime is the same throughout a frame, so a repeated change of one stack gives an equal pair
  // and is skipped. Only the last stack is remembered: changes of A, A, B, A in one frame check A,
  // B and A again.
  const std::pair change(msg.series, Status::NowTime);  // a stack may change many times in a frame
  if (std::exchange(last_change_, change) != change)
    CheckBagItemToPop(item, ITEM_CHANGE_TYPE::CHANGE, msg.reason);
}

void BagCtrl::OnUseItemResult(SCUseItemResult& msg) {
  if (!msg.result) Log("Use Failed!!!!.item_id", int(msg.item_id));
  const ItemCfgPtr cfg = ItemData::GetItemConfig(msg.item_id);
  const double seconds = cfg->cdTime / 1000.;
  // Only a successful use starts the cool-down, and group 0 has none. A cdTime of 1500 ms blocks
  // the whole group for 1.5 seconds; a later use overwrites the entry.
  if (cfg->colGroup && msg.result) cool_downs_[cfg->colGroup] = {Status::NowTime + seconds, seconds};
  Fire(BagApi::KNAPSACK_ITEM_USE, int(msg.item_id), bool(msg.result));
}

void BagCtrl::OnOneItemInfoChange(SCOneItemInfoChange& msg) {
  // Worn equipment isn't part of the bag, so its changes are left out here.
  if (!EquipApi::GetEquipBySeries(msg.equip->series)) bag_data_->BagItemInfoChange(msg.equip);
  DoRemindDelayTime("Bag");
}

void BagCtrl::RegisterStorage() {
  RegisterProtocol([this](SCStorageList& msg) { bag_data_->AddStorageList(msg.pack_idx, msg.storage_list); });
  RegisterProtocol([this](SCStorageAddItem& msg) { bag_data_->AddOneStorageItem(msg.item); });
  RegisterProtocol([this](SCStorageRemoveItem& msg) { bag_data_->DelStorageItem(msg.item_series); });
  RegisterProtocol([](SCStorageDeadline&) {});
  RegisterProtocol([](SCStoragRentInfo&) {});
  // The number in the message replaces the count of the stack; it isn't added to it.
  RegisterProtocol([this](SCStoragItemNumchange& msg) {
    bag_data_->ChangeOneStorageItemNum(msg.item_series, msg.item_change_num);
  });
  RegisterProtocol(
      [this](SCStoragLockType& msg) { bag_data_->SetStorageLockType(LOCKSTATEID(int64_t(msg.lock_type))); });
}

// Runs through the configured lists in order; the fly and main UI lists end the check, so an item
// on them is never offered as equipment. CHANGE is treated like ADD, even if the count fell.
void BagCtrl::CheckBagItemToPop(const ItemPtr& item, ITEM_CHANGE_TYPE change, int reason) {
  if (IS_BAN_UI_SYSTEM) return;
  const ItemCfgPtr cfg = ItemData::GetItemConfig(item->item_id);
  const Value lists = Settings();
  const bool came = change != ITEM_CHANGE_TYPE::DEL;
  // Doesn't return: an item that can be used at once may also match a list below.
  if (!IS_ON_CROSSSERVER && StandsIn(lists["openUseItem"], cfg->id))
    came ? PopupApi::ShowNewItem(item) : PopupApi::DeleteNewItem(item);
  if (came && StandsIn(lists["flyToVipItem"], cfg->id)) return FlyToVipBtn();
  if (came && StandsIn(lists["mainuiGetItem"], cfg->id))
    return Fire(OtherEventType::MAINUI_SHOW_SPECIAL_ITEM_GET, item);

  const bool is_base = ItemData::IsBaseEquipType(cfg->type),
             is_listed = StandsIn(lists["openEquipType"], cfg->type);
  if (!is_base && !is_listed) return;
  // A lost item has to leave the popup before any test of its value, or the player could be
  // offered something that is gone.
  if (!came) return PopupApi::DeleteNewEquip(item);
  EquipLine* line = EquipLine::Of(item);
  // Equipment added with the reason EquipDrop is offered only if its type is listed, even when it
  // would be better than the worn piece.
  if ((reason == BagData::EquipDrop && !is_listed) || (line && line->IsUnwanted(item))) return;
  if (GetIsBetter(item, cfg)) PopupApi::ShowNewEquip(item);
}

// Asks exactly one source: EquipApi for base types, otherwise the item's EquipLine if it has one,
// and only then the registered tests, of which one match is enough. With no test registered the
// answer is false. The registered tests aren't told about `skip`.
bool BagCtrl::GetIsBetter(const ItemPtr& item, const ItemCfgPtr& cfg, bool skip) const {
  if (!skip && EquipApi::CanEquip.HasAnswer() && !EquipApi::CanEquip(item)) return false;
  if (ItemData::IsBaseEquipType(cfg->type)) return EquipApi::GetIsBetterEquip(item, skip);
  if (EquipLine* line = EquipLine::Of(item)) return line->Better(item, skip).has_value();
  return std::any_of(check_new_equip_func_list_.begin(), check_new_equip_func_list_.end(),
                     [&](const BagApi::ItemTest& test) { return test(item, cfg); });
}

bool BagCtrl::GetNeedRemindInBag(const ItemPtr& item, ItemCfgPtr cfg) const {
  if (!cfg) cfg = ItemData::GetItemConfig(item->item_id);
  return std::any_of(check_bag_remind_func_list_.begin(), check_bag_remind_func_list_.end(),
                     [&](const BagApi::ItemTest& test) { return test(item, cfg); });
}

// Looks only through the prop group, so items that GetItemBagType puts into another group don't
// light the bag's dot.
bool BagCtrl::GetBagRemind() const {
  return std::ranges::any_of(bag_data_->GetBagItemDataListByBagType(BagData::prop),
                             [this](const ItemPtr& item) { return GetNeedRemindInBag(item); });
}

// --- requests ---

void BagCtrl::SendGetBagListReq() { CSGetBagListReq().EncodeAndSend(); }

void BagCtrl::SendStorageListReq(int storage_id) {
  CSStorageListReq request;
  request.storage_id = storage_id;
  request.EncodeAndSend();
}

void BagCtrl::SendDeleteItem(const Series& series) {
  CSDeleteItemReq request;
  request.series = series;
  request.EncodeAndSend();
}

void BagCtrl::SendSplitItem(const Series& series, int count) {
  CSSplitItemReq request;
  request.series = series;
  request.split_num = count;
  request.EncodeAndSend();
}

void BagCtrl::SendUseItem(const Series& series, int num, int param, const std::string& target) {
  CSUseItemReq request;
  request.series = series;
  request.num = num;
  request.param = param;
  request.target_role_name = target;
  request.EncodeAndSend();
}

void BagCtrl::SendSelectItemReq(const Series& series, int index) {
  CSSelectItem request;
  request.series = series;
  request.index = index;
  request.EncodeAndSend();
}

void BagCtrl::SendMoveItemToStorageFromBag(int storage_id, const Series& series) {
  CSMoveItemToStorageFromBag request;
  request.storage_id = storage_id;
  request.item_series = series;
  request.EncodeAndSend();
}

void BagCtrl::SendMoveItemToBagFromStorage(int storage_id, const Series& series) {
  CSMoveItemToBagFromStorage request;
  request.storage_id = storage_id;
  request.item_series = series;
  request.EncodeAndSend();
}

void BagCtrl::SendBagSortReq() { CSBagSort().EncodeAndSend(); }

// Uses one piece from the first suitable stack in order of arrival. Nothing is sent if there is
// none.
void BagCtrl::UseItem(int item_id) {
  for (const ItemPtr& item : BagData::Instance->GetItemDataList())
    if (item->item_id == item_id && !ExchangeApi::IsOffered(item->series)) return SendUseItem(item->series);
}

// Takes a stack of the same item out of the storage first. The server merges both in the bag, so that one
// stack is stored.
void BagCtrl::Store(const ItemPtr& item) {
  // Both stacks must fit into one. With a limit of 99, a bag stack of 50 fetches a stored 40 (90
  // together) but not a stored 60 (110). At most one stack is fetched, and its request has to go
  // out before the one that stores.
  const int most = ItemData::GetItemConfig(item->item_id)->dup;
  for (const ItemPtr& stored : BagData::Instance->GetStorageList())
    if (stored->item_id == item->item_id && stored->is_bind == item->is_bind &&
        stored->num + item->num <= most) {
      TakeOut(stored);
      break;
    }
  SendMoveItemToStorageFromBag(BagData::GetOneEmptyStorage(), item->series);
}

void BagCtrl::TakeOut(const ItemPtr& item) { SendMoveItemToBagFromStorage(item->storage_id, item->series); }

// Expired entries stay in the map, so the difference is cut off at 0. Items without a group find
// no entry, as group 0 is never stored.
double BagCtrl::GetCoolDown(const ItemCfg& cfg) const {
  const auto found = cool_downs_.find(cfg.colGroup);
  return found == cool_downs_.end() ? 0 : std::max(found->second.end - Status::NowTime, 0.);
}

double BagCtrl::GetWholeCoolDown(const ItemCfg& cfg) const {
  const auto found = cool_downs_.find(cfg.colGroup);
  return found == cool_downs_.end() ? 0 : found->second.seconds;
}

// --- places ---

bool BagCtrl::MayGo(const char* place, bool open) {
  const bool is_storage = place == std::string_view("Storage");
  const Value cfg = Cfg("VipConfig");
  // `place` completes the config keys, such as "PosStorage" or "LevelRecycle", so it must match
  // their spelling exactly.
  auto of = [&](const char* what) { return cfg[std::string(what) + place]; };
  const Value from = of("Pos")[1], to = of("Pos")[2];
  const SceneApi::Place at = SceneApi::GetMainRolePlace();
  // The two corners are inclusive, with the smaller coordinates first: from 10,20 to 30,40 the
  // point 30,40 is inside and 31,40 is not. Without a configured scene any scene will do; without
  // a first corner the role never counts as there.
  const bool is_there = from && SceneApi::GetSceneId() == cfg["scene"].Int(SceneApi::GetSceneId()) &&
                        at.x >= from["x"].Int() && at.x <= to["x"].Int() && at.y >= from["y"].Int() &&
                        at.y <= to["y"].Int();
  const int level = int(of("Level").Int());
  // Standing in the area or having the VIP level is enough; only a role with neither gets the
  // offer to teleport.
  if (!is_there && RoleData::Instance->GetVipLevel() < level) {
    ShowSpecialTransfer(alert_, L(is_storage ? "Vip.Tip4" : "Vip.Tip5", {level}), int(of("ChuanSong").Int()),
                        level);
    return false;
  }
  if (open) OpenViewByDef(is_storage ? "Bag#Storage" : "Bag#Recycle");
  return true;
}
bool BagCtrl::GotoStorage(bool open) { return MayGo("Storage", open); }
bool BagCtrl::GotoRecycle(bool open) { return MayGo("Recycle", open); }

// Other modules may ask while no controller exists; then nothing counts as better.
static bool GetIsBetter(const ItemPtr& item, const ItemCfgPtr& cfg, bool early) {
  return BagCtrl::Instance && BagCtrl::Instance->GetIsBetter(item, cfg, early);
}
PROVIDE(BagApi::GetIsBetter, GetIsBetter);
PROVIDE(BagApi::GotoRecycle, BagCtrl::GotoRecycle);
PROVIDE(BagApi::UseItem, BagCtrl::UseItem);
PROVIDE(BagApi::RegistCheckNewEquipFunc, BagCtrl::RegistCheckNewEquipFunc);
PROVIDE(BagApi::RegistCheckBagRemindFunc, BagCtrl::RegistCheckBagRemindFunc);
