/*
 * Decides which tip windows open for an item and what their buttons do. OpenWith chooses between
 * the plain tip and the equipment tip, and GetCompared finds the worn piece for the window beside
 * it. Open leaves item, origin and parameters in the window's definition, from where the view
 * reads them. ClickUse tries the special uses of an item in a fixed order, and only what none of
 * them takes is sent to the server as a normal use. Actions that wait for an answer keep the item
 * or its series until then.
 */
#include "game/tip/tip_ctrl.h"

#include "game/activity/api.h"
#include "game/ancient_advance/api.h"
#include "game/bag/api.h"
#include "game/bag/bag_ctrl.h"
#include "game/celebration/api.h"
#include "game/role/api.h"
#include "game/setting/api.h"
#include "game/shop/api.h"
#include "game/tip/api.h"
#include "ui/api.h"
#include "ui/equip/equip_line.h"
#include "ui/runtime/other_ctrl.h"

MODULE(TipCtrl);

using namespace EquipTip;

void TipCtrl::Init() {
  BaseController::Init();
  illusions_ = New<IllusionItems>();
}

// The data has to be in place before the window opens. It stays readable through the definition,
// which is how CloseFrom learns where a tip came from.
void TipCtrl::Open(const char* window, const ItemPtr& item, FromView from, const Value& param) {
  GetDefByStr(window)->view_data = {{"item", item}, {"from", from}, {"param", param}};
  OpenViewByDef(window);
}

void TipCtrl::OpenWith(const ItemPtr& item, FromView from, const Value& param) {
  if (!item || !item->item_id) return;
  // The changed origin is the one that gets stored, so GetPrice, which looks for FROM_BAG, offers
  // nothing for sale while the storage page is open.
  if (from == FROM_BAG && IsOpenByDef("Bag#Storage")) from = FROM_BAG_ON_BAG_STORAGE;
  const EquipLine* line = EquipLine::Of(item);
  if (!line) return Open("ItemTip", item, from, param);
  Open("EquipTip", item, from, param);
  // If there is nothing to compare, the second window is closed, as it may still show the piece
  // for the item before.
  if (const auto slot = GetCompared(item, from))
    Open("CompareEquipTip", line->GetWorn(*slot), FROM_EQUIP_COMPARE, {{"slot", *slot}});
  else
    CloseViewByDef("CompareEquipTip");
}

void TipCtrl::CloseFrom(FromView from) {
  for (const char* window : {"ItemTip", "EquipTip"})
    if (GetDefByStr(window)->view_data["from"] == from) CloseViewByDef(window);
}

void TipCtrl::OpenWorn(const ItemPtr& item, int slot) {
  Open("EquipTip", item, FROM_BAG_EQUIP, {{"slot", slot}});
  CloseViewByDef("CompareEquipTip");
}

ItemPtr TipCtrl::GetWorn(const ItemPtr& item, FromView from) {
  const EquipLine* line = EquipLine::Of(item);
  const auto slot = line ? GetCompared(item, from) : std::nullopt;
  return slot ? line->GetWorn(*slot) : nullptr;
}

// The slot of the worn piece that `item` would replace; none while a slot is free. Awards and goods aren't compared.
std::optional<int> TipCtrl::GetCompared(const ItemPtr& item, FromView from) {
  for (FromView alone :
       {FROM_CHAT_ROLE, FROM_BROWSE_BEAUTY, FROM_LUCKCARD, FROM_BAG_EQUIP, FROM_EQUIP_COMPARE})
    if (from == alone) return {};
  if (!item->Exists()) return {};
  const EquipLine* line = EquipLine::Of(item);
  const ItemCfgPtr cfg = ItemData::GetItemConfig(item->item_id);
  std::optional<int> filled;
  bool has_room = false;
  for (int slot : line->GetSlots(*cfg)) {
    const ItemPtr worn = line->GetWorn(slot);
    // Series 0 is left out, so two items without a series don't pass for the same piece.
    if (worn && item->series && worn->series == item->series) return {};  // it is the same piece
    if (worn && !filled) filled = slot;
    // A free slot counts only if nothing is lacking for wearing the piece there.
    has_room |= !worn && line->GetLack(slot, *cfg).empty();
  }
  // The slot named by Better goes first, and if that one is empty there is no comparison.
  // Otherwise the first filled slot is taken: with two slots, both worn and neither named, it is
  // the first in the order of GetSlots.
  if (const auto better = line->Better(item)) return line->GetWorn(*better) ? better : std::nullopt;
  return has_room ? std::nullopt : filled;
}

Value TipCtrl::GetAttrs(const TipItem& tip) {
  // The argument of value_or is computed even if TipBase has an answer, so the static attributes
  // are looked up each time.
  return TipBase::Get(tip).value_or(ItemData::GetStaitcAttrs(tip.cfg, tip.GetJob()));
}

// --- buttons ---

Value TipCtrl::GetPrice(const TipItem& tip) {
  const bool is_sold = tip.cfg->shopId && (tip.from == FROM_BAG || tip.from == FROM_BUY);
  return is_sold ? ShopApi::GetGoodsById(tip.cfg->shopId)["price"][1] : Value();
}

void TipCtrl::AskDelete(const ItemPtr& item) {
  const ItemCfgPtr cfg = ItemData::GetItemConfig(item->item_id);
  ShowCommon(
      destroyAlert_,
      L(item->is_bind ? "Tip.AskDestroy" : "Tip.AskDiscard",
        {cfg->color, ItemData::GetItemShowName(item, cfg)}),
      [item] {
        // The illusion is cancelled before the item is deleted, while the item is still there to
        // be named.
        if (IllusionItems::Works(item)) IllusionItems::Instance->Cancel(item);
        BagCtrl::SendDeleteItem(item->series);
      },
      Alert::DestroyDrop);
}

void TipCtrl::Split(const ItemPtr& item) {
  if (!BagData::Instance->GetEmptyNum()) return ErrorRemind(L("Tip.BagFull"));
  if (!keypad_) keypad_ = New<NumKeypad>();
  // Only the series is kept, and the number is read again on the answer. If 8 were asked for and 5
  // are left, 5 are sent; a single item isn't split.
  keypad_->Ask(1, item->num, [series = item->series](int64_t count) {
    const int64_t held = BagData::Instance->GetItemNumInBagBySeries(series);  // it may have become less
    if (held > 1) BagCtrl::SendSplitItem(series, int(std::min(count, held)));
  });
}

// Items that the celebration takes while it is open.
static bool IsOffering(int item_id) {
  constexpr const char* kOfferings[] = {"san_guo_qi_zhi", "gong_gui_mu_cai", "yong_zhe_zheng_ming"};
  return std::ranges::any_of(kOfferings, [item_id](const char* offering) {
    return Cfg("CLIENT_GAME_GLOBAL_CFG")[offering] == item_id;
  });
}

// Some items belong to an activity: while it is open, they lead to its window instead of being used up. True
// even if the window stays closed.
bool TipCtrl::OpenActivity(int item_id) {
  const Value row = Cfg("CLIENT_GAME_GLOBAL_CFG")["SysActivityItem"][item_id];
  if (IsOffering(item_id) && Celebration::isOpen()) {
    OpenViewByDef("Celebration#Sacrifice");
    return true;
  }
  if (!row) return false;
  // Reached only by items with the canCross flag, as ClickUse turns the others away earlier. True
  // keeps such an item from being used up here.
  if (IS_ON_CROSSSERVER) return ErrorRemind(L("Common.OnCrossServerTip")), true;
  if (!Activity::GetSysActivityIsOpen(int(row["aId"].Int()))) return false;
  OpenViewByDef(row["viewLink"].Str());
  return true;
}

// The equipment of gods and that of dragon slayers share the window for refining, each with its own materials.
static bool CanRefineWith(int item_id) {
  // A material in this list depends on the opening of the dragon slayers' part, any other on that
  // of the gods' part.
  for (const Value& of_dragons : Cfg("RefineGodEquipCfg")["resolveItem"])
    if (of_dragons == item_id) return AncientAdvance::IsAdvanceTLOpen();
  return AncientAdvance::IsAdvanceGodOpen();
}

// False if the item is to be used instead, also while the condition for the window fails.
static bool OpenWindow(const ItemCfg& cfg) {
  constexpr std::string_view kMoveTo = "moveto#";
  if (cfg.openUi.empty()) return false;
  const Value cond = Cfg("CLIENT_GAME_GLOBAL_CFG")["ItemOpenUiToCond"][cfg.openUi];
  if (cond && !GameCondMgr::Instance->GetValue(cond.Str())) return false;
  // The page of a window that isn't open yet would take the material, but its gains don't count.
  for (ViewDef* def = GetDefByStr(cfg.openUi); def; def = def->parent_def)
    if (!ViewManager::CanOpen(def)) return ViewManager::Instance->OpenViewByDef(def), true;  // tells why
  if (cfg.openUi == "AncientAdvance#Quench" && !CanRefineWith(cfg.id))
    return SysMsgApi::ErrorRemind(L("Common.FunOpenTip")), true;
  // The rest after the prefix is a number: "moveto#12" calls TransferTo(12) and opens no window.
  if (cfg.openUi.starts_with(kMoveTo))
    GlobalFunc::TransferTo(int(Value(cfg.openUi.substr(kMoveTo.size())).Int()));
  else
    Feature::OpenFlushByDef(cfg.openUi, 0, "select", {{"id", cfg.id}});
  return true;
}

void TipCtrl::ClickUse(const ItemPtr& item, bool whole_stack) {
  const ItemCfgPtr cfg = ItemData::GetItemConfig(item->item_id);
  if (IS_ON_CROSSSERVER && !cfg->flags["canCross"]) return ErrorRemind(L("Common.OnCrossServerTip"));
  const bool is_ticket = ItemData::GetIsBossTicket(cfg->id);
  if (OpenActivity(cfg->id)) return;
  if (Cfg("CLIENT_GAME_GLOBAL_CFG")["change_name_card"] == cfg->id)
    return OtherCtrl::Instance->OpenChangeRoleName(*item);
  // The order matters: an item that leads elsewhere must not reach SendUseItem below. Tickets and
  // offerings skip OpenWindow, so they are used even if they have an openUi.
  if (TipUse::Run(item) || (!is_ticket && !IsOffering(cfg->id) && OpenWindow(*cfg))) return;
  if (!is_ticket && cfg->id != SettingApi::DELIVERY_T[0])
    return BagCtrl::SendUseItem(item->series, int(whole_stack ? item->num : 1));
  // Boss tickets and the delivery item are used one at a time, whatever whole_stack says, and
  // through GoElsewhere. A ticket asks first, so `go` holds its own copy of the series.
  auto go = [series = item->series] { Activity::GoElsewhere([series] { BagCtrl::SendUseItem(series, 1); }); };
  is_ticket ? void(ShowCommon(ticketAlert_, L("Tip.AskTicket", {cfg->desc}), go)) : go();
}

PROVIDE(TipApi::OpenItem, TipCtrl::OpenItem);
PROVIDE(TipApi::OpenWith, TipCtrl::OpenWith);
PROVIDE(TipApi::CloseFrom, TipCtrl::CloseFrom);
PROVIDE(TipApi::OpenWorn, TipCtrl::OpenWorn);
PROVIDE(TipApi::ClickUse, TipCtrl::ClickUse);
