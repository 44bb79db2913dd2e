// Popups for new items that can be used at once, and for equipment better than the worn one.
#include "engine/engine.h"
#include "engine/scene/on_screen.h"
#include "feature.h"
#include "game/active/api.h"
#include "game/bag/api.h"
#include "game/dig/api.h"
#include "game/exchange/api.h"
#include "game/popup/api.h"
#include "game/scene/api.h"
#include "game/tip/api.h"
#include "ui/busy.h"
#include "ui/equip/equip_line.h"
#include "ui/equip/tip_section.h"
#include "ui/notice/announce_view.h"
#include "ui/view_manager.h"

namespace {

struct EquipCard {
  double seen_at = -10;  // when NewEquipView was last visible, on the game clock
};

// Hidden while a large window or the menu is open, or while it would lie over a corpse to dig up. It always stands between the icons below
// the map and the skills.
class ItemNewsView : public AnnounceView {
 protected:
  void LoadCallBack(int, int) override {
    cell = CreateItemCell<BaseCell>("ph_cell");
    Click("btn_do", [this] {
      is_pressed = true;
      Do();
      is_pressed = false;
    });
  }
  void ShowIndexCallBack(int index) override {
    constexpr double kEachFrame = 0;  // so that what the player opens there takes his next press
    AnnounceView::ShowIndexCallBack(index);
    if (!yields) yields = AddRunQuest(ON(Yield), kEachFrame);
    Yield();
  }
  void CloseCallBack() override {
    CancelQuest(yields);
    AnnounceView::CloseCallBack();
  }
  virtual bool IsOfWindow() const { return false; }
  virtual void Yield() {
    const bool covers_corpse = Dig::GetOffered() && Dig::HasBoardIn(OnScreen(*root_node));
    root_node->setVisible(IsOfWindow() || (!IsInWindow(this) && !IsInMenu() && !covers_corpse));
    Recheck();
  }
  bool IsSame(const Value& a, const Value& b) override {
    const ItemPtr one = a.As<ItemDataWrapper>(), other = b.As<ItemDataWrapper>();
    return one && other && one->series == other->series;
  }
  bool IsValid(const Value& news) override {
    const ItemPtr item = news.As<ItemDataWrapper>();
    return !item || !ExchangeApi::IsOffered(item->series);
  }

  void ShowData(const Value& news) override {
    const ItemPtr item = news.As<ItemDataWrapper>();
    const Series before = std::exchange(series, item ? item->series : Series());
    // Presses may still be for the item before. One press after another may use several items.
    if (!is_pressed && !(series == before)) N("btn_do").SetMeaning(++changes);
    SetRootNodeOffPos({-200, 0}, true, {1, 0.5f});
    cell->SetData(news);
    ItemData::SetItemColorNameByData(N("lab_name"), ItemData::ToItem(news));
  }
  Own<BaseCell> cell;
  Series series;            // of the shown item
  bool is_pressed = false;  // while the press on the button is handled
  int yields = 0, changes = 0;
};

// God weapons are offered only until they are awake.
class NewItemView : public ItemNewsView {
  void InitSkin() override { config_tab = {{"popup_ui_cfg", 1}}; }
  // Both cards have their button in the same place, where the player's finger may still be.
  void Yield() override {
    constexpr double kPause = 1;
    ItemNewsView::Yield();
    if (NOW_TIME < Engine::Get<EquipCard>().seen_at + kPause) root_node->setVisible(false);
  }
  bool IsValid(const Value& news) override {
    const ItemCfgPtr cfg = ItemData::GetItemConfig(ItemData::ToItem(news)->item_id);
    const bool is_useless = ItemKinds::GetIsMagical(cfg->type) &&
                            (Active::GetActive(cfg->suitId) || !ViewManager::CanOpen("Active"));
    return ItemNewsView::IsValid(news) && !is_useless;
  }
  bool IsTimely() const override {  // not in the 3v3 battle
    return SceneApi::GetSceneId() != Cfg("Cross3V3BattleCfg")["nSceneId"].Int();
  }
  void OnDo(const Value& news) override { TipApi::ClickUse(ItemData::ToItem(news), true); }
};
VIEW("NewItemView", NewItemView);

// Items that a feature has just made aren't in the bag: they are only shown (ShowMade).
class NewEquipView : public ItemNewsView {
  void InitSkin() override { config_tab = {{"popup_ui_cfg", 2}}; }
  void Yield() override {
    ItemNewsView::Yield();
    if (root_node->isVisible()) Engine::Get<EquipCard>().seen_at = NOW_TIME;
  }
  double GetSeconds(const Value&) override { return 5; }

  bool IsValid(const Value& news) override {
    const ItemPtr item = news.As<ItemDataWrapper>();
    if (item && item->series == replaced_ && wearing_.IsOpen()) return false;
    return !item || (ItemNewsView::IsValid(news) && !CostsPower(item) &&
                     BagApi::GetIsBetter(item, ItemData::GetItemConfig(item->item_id), false));
  }
  // The worn piece is stronger by its own levels or stars. The player decides then, as offered pieces are worn automatically.
  static bool CostsPower(const ItemPtr& item) {
    const EquipLine* line = EquipLine::Of(item);
    const auto slot = line ? line->Better(item) : std::nullopt;
    const ItemPtr worn = slot ? line->GetWorn(*slot) : nullptr;
    const auto power = [](const ItemPtr& piece) { return TipItem(piece, EquipTip::FROM_NORMAL).GetPower(); };
    return worn && power(worn) > power(item);
  }
  bool Supersedes(const Value& a, const Value& b) override {
    const ItemPtr one = a.As<ItemDataWrapper>(), other = b.As<ItemDataWrapper>();
    EquipLine* line = one && other ? EquipLine::Of(one) : nullptr;
    return line && line->IsAtLeastAsGood(one, other);
  }

  void ShowData(const Value& news) override {
    const ItemPtr item = news.As<ItemDataWrapper>();
    is_made_ = !item;
    is_dress_ = item && !EquipLine::Of(item) &&
                ItemKinds::GetIsDressPart(ItemData::GetItemConfig(item->item_id)->type);
    ItemNewsView::ShowData(news);
  }
  void ShowSeconds(int left) override {
    N("btn_do").SetText(L(is_made_    ? "Common.AutoConfirm"
                          : is_dress_ ? "Common.AutoSee"
                                      : "Common.AutoEquip",
                          {left}));
  }

  // Usual equipment is worn at once, unless it completes a pair, and so are most pieces of gods. Others are shown in their window after a
  // press. If the time is up the player may be in a fight: then a better piece is worn without its window.
  void OnDo(const Value& news) override {
    const ItemPtr item = news.As<ItemDataWrapper>();
    if (!item) return;
    const ItemCfgPtr cfg = ItemData::GetItemConfig(item->item_id);
    EquipLine* line = EquipLine::Of(item);
    if (!line) {
      if (!IsTimeUp() && ItemKinds::GetIsDressPart(cfg->type))
        OpenFlushByDef(cfg->stype == 1 ? "Dress#Weapon" : "Dress#Fashion", 0, "select", {{"id", cfg->id}});
      return;
    }
    const auto& completes = line->GetConfig().glows;
    const auto slot = line->Better(item);
    const bool is_usual = (ItemData::IsBaseEquipType(cfg->type) && !(completes && completes(item))) ||
                          ItemKinds::GetIsAncientBaseType(cfg->type) ||
                          ItemKinds::GetIsAncientRareType(cfg->type);
    if (!slot || (!is_usual && !IsTimeUp())) return line->Fly(item);
    const ItemPtr worn = line->GetWorn(*slot);
    replaced_ = worn ? worn->series : Series();
    wearing_.Watch([&] { line->Wear(*slot, item->series); });
  }

  bool IsOfWindow() const override { return is_made_; }

  bool is_made_ = false, is_dress_ = false;  // `is_dress_`: the button opens the wardrobe
  GameNet::Request wearing_;
  Series replaced_;  // the server may take this piece off before it puts the better one on
};
VIEW("NewEquipView", NewEquipView);

void ShowNewItem(const ItemPtr& item) { AnnounceView::Add("NewItemView", item); }
void DeleteNewItem(const ItemPtr& item) { AnnounceView::Remove("NewItemView", item); }
void ShowNewEquip(const ItemPtr& item) { AnnounceView::Add("NewEquipView", item); }
void DeleteNewEquip(const ItemPtr& item) { AnnounceView::Remove("NewEquipView", item); }
void ShowMade(int item_id) { AnnounceView::Add("NewEquipView", {{"item_id", item_id}}); }

}  // namespace

PROVIDE(PopupApi::ShowNewItem, ShowNewItem);
PROVIDE(PopupApi::DeleteNewItem, DeleteNewItem);
PROVIDE(PopupApi::ShowNewEquip, ShowNewEquip);
PROVIDE(PopupApi::DeleteNewEquip, DeleteNewEquip);
PROVIDE(PopupApi::ShowMade, ShowMade);
