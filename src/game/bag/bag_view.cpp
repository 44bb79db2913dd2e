// The window of the bag, and of the storage beside it. A click on an item shows its tip, a double click uses, wears or moves it.
#include "core/game_math.h"
#include "core/process.h"
#include "engine/widgets/bars.h"
#include "game/bag/api.h"
#include "game/bag/bag_ctrl.h"
#include "game/chongzhi/api.h"
#include "game/exchange/api.h"
#include "game/role/api.h"
#include "game/tip/api.h"
#include "ui/equip/equip_line.h"
#include "ui/item/kind_grid.h"

using namespace tagAwardType;
using enum OBJ_ATTR::Key;

class BagView : public BigWindow {
  void InitTabbarData() override {
    close_mode = CloseMode::CloseVisible;
    showMoneyBar = false;  // its first page has the purses
    InitPagesDef();
  }
  // Outside of town, storage and recycling need a VIP level.
  void InitTabbar() override {
    BigWindow::InitTabbar();
    // The filter needs the tab bar, so it is set after the call of the base class. GotoStorage and
    // GotoRecycle decide for their pages; other pages pass.
    tabbar->SetClickItemValidFunc([this](int index) {
      // Tabs count from 1 and the vector from 0: tab 1 is tabbar_group[0].
      const std::string& page = tabbar_group[size_t(index) - 1]->def_str;
      if (page == "Storage") return BagCtrl::Instance->GotoStorage(false);
      return page != "Recycle" || BagCtrl::Instance->GotoRecycle(false);
    });
  }
};
VIEW("Bag", BagView);

namespace {

// --- cells ---

// Pieces that a double click puts on; that of others opens their tip. Totems must be better than the worn one.
bool IsPutOn(const ItemPtr& item, const ItemCfg& cfg, const EquipLine& line) {
  using Kinds = ItemKinds;
  // Each entry is a test on the type, and one match is enough. A kind left out here is not worn by
  // a double click.
  constexpr Kinds::Set kKinds[] = {
      Kinds::IsBaseEquipType,       Kinds::GetIsRingType,    Kinds::GetIsWingEquipType,
      Kinds::GetIsDestinyEquipType, Kinds::GetIsAncientType, Kinds::GetIsSupreme,
      Kinds::GetIsHolyEquip,        Kinds::GetIsHolyTiger,   Kinds::GetIsHolyBird,
      Kinds::GetIsHolyTurtle,       Kinds::GetIsMemoryEquip, Kinds::GetIsPrayEquip,
      Kinds::GetIsEpicEquip,        Kinds::GetIsBeautyEquip, Kinds::GetIsSamsara,
      Kinds::GetIsGoldenEquip,      Kinds::GetIsGodGrain,    Kinds::GetIsFriendship,
      Kinds::GetIsFriendshipRing,   Kinds::GetIsYuanShen,    Kinds::GetIsXinMo,
      Kinds::GetIsTianMo,           Kinds::GetIsRune};
  // Totems are settled before the table, as their type alone doesn't decide: Better must return a
  // value for this piece.
  if (Kinds::GetIsTotem(cfg.type)) return line.Better(item).has_value();
  return std::ranges::any_of(kKinds, [&cfg](const Kinds::Set& kinds) { return kinds(cfg.type); });
}

// A cell of the bag page. Flushing it also renews the reminder and the cooldown shade, since the
// same cell may show another item afterwards.
struct BagCell : OwnCell {
  BagCell() : OwnCell(GRID_TYPE_BAG, EquipTip::FROM_BAG) {}
  void OnFlush() override {
    OwnCell::OnFlush();
    const ItemPtr item = GetItem();
    SetRemind(item && BagCtrl::Instance->GetNeedRemindInBag(item, GetItemCfg()));
    ShowCoolDown();
  }
  // The order of the checks matters: an empty or cooling cell does nothing, an offered item only
  // opens its tip, then wearing goes before using. What fits none of these acts like a single
  // click.
  void DoDoubleClick() override {
    const ItemPtr item = GetItem();
    if (!item || BagCtrl::Instance->GetCoolDown(*GetItemCfg()) > 0) return;
    // Comes before wearing and using, so that a piece offered in an exchange isn't put on or used
    // up by a double click.
    if (ExchangeApi::IsOffered(item->series)) return DoSingleClick();
    // Does the first Wear or Raise among the acts of the line and stops there. If the line offers
    // neither, the item may still be used below.
    if (EquipLine* line = EquipLine::Of(item); line && IsPutOn(item, *GetItemCfg(), *line))
      for (auto act : line->GetActs(item, {}))
        if (act == EquipLine::Act::Wear || act == EquipLine::Act::Raise) return line->Do(act, item, {});
    if (ItemData::CheckItemCanUse(item)) return TipApi::ClickUse(item, false);
    DoSingleClick();
  }

 private:
  // A shade on the icon that shows the rest of the cooldown.
  void ShowCoolDown() {
    // The old countdown has to go first. It would otherwise keep drawing the time of the former
    // item over the new one.
    CountDown::Instance->RemoveCountDown(count_down_);
    const double left = GetItem() ? BagCtrl::Instance->GetCoolDown(*GetItemCfg()) : 0;
    shade_.SetVisible(left > 0);
    if (left <= 0) return;
    // The shade is made at the first cooldown and then reused, so cells that never cool down don't
    // carry one.
    if (!shade_) {
      auto clock = XRadialProgress::create(ResPath::GetCommon1("ty_frame_icon"));
      clock->setReverse(true);
      shade_ = Node(view).Add(clock, 300).SetPosition(SIZE / 2, SIZE / 2).SetOpacity(165);
    }
    // The percentage refers to the whole cooldown, not to the rest at the time of the flush. With
    // 3 of 10 seconds left the shade starts at 30, stands at 15 after 1.5 seconds and is hidden
    // after 3.
    const double total = BagCtrl::Instance->GetWholeCoolDown(*GetItemCfg());
    auto show = [this, left, total](double elapsed, double) {
      shade_.SetPercent(float((left - elapsed) / total * 100)).SetVisible(elapsed < left);
    };
    // Draws the first state at once; the countdown is given an interval of 0.05 seconds.
    show(0, 0);
    count_down_ = CountDown::Instance->AddCountDown(left, 0.05, Tie(show));
  }

  Node shade_;
  // Handle of the countdown, needed to remove it at the next flush; 0 until the first cooldown.
  int count_down_ = 0;
};

// Counterpart of StorageBagCell: a double click here takes the item out, one there stores it.
struct StorageCell : OwnCell {
  StorageCell() : OwnCell(GRID_TYPE_STORAGE, EquipTip::FROM_STORAGE_ON_BAG_STORAGE) {}
  void DoDoubleClick() override {
    if (GetItem()) BagCtrl::TakeOut(GetItem());
  }
};

// Shows the bag beside the storage. Its double click moves the item instead of wearing or using
// it, which is why the page doesn't take BagCell.
struct StorageBagCell : OwnCell {
  StorageBagCell() : OwnCell(GRID_TYPE_BAG, EquipTip::FROM_BAG_ON_BAG_STORAGE) {}
  void DoDoubleClick() override {
    if (GetItem()) BagCtrl::Store(GetItem());
  }
};

// Both pages build their bag grid here and differ in cell, columns and direction. Items and free
// cells are passed as functions, so the grid can ask BagData for the present state.
Own<KindGrid> BagGrid(BaseView* page, const char* tabs, RenderClass cell, int columns, bool vertical) {
  return page->New<KindGrid>(
      page, KindGrid::Config{.tabs = tabs,
                             .grid = "phBagGrid",
                             .cell = cell,
                             .columns = columns,
                             .vertical = vertical,
                             .items = [](int kind) { return BagData::Instance->CopyBagListByType(kind); },
                             .free = [] { return BagData::Instance->GetEmptyNum(); }});
}

// --- pages ---

void GetMore(int money) {
  // One kind of money leads to the recharge window. The others open the tip on ways to get the
  // item that stands for them, so they need an entry in the table of GetVirtualItemId.
  if (money == qatZS) return Chongzhi::GoToRechargeView(true, "", false);
  TipApi::OpenWayTipById(ItemData::GetVirtualItemId(money));
}

class BagPage : public SubView {
  void InitSkin() override { config_tab = {{"bag_ui_cfg", 1}}; }
  void LoadCallBack(int, int) override {
    items_ = BagGrid(this, "phBagTab", ClassOf<CellIn<BagCell>>(), 9, true);
    room_ = CreateProgressBar("barCount");
    Click("btnSort", [] { BagCtrl::SendBagSortReq(); });
    // The handler captures a copy of the kind of money, because the list of pairs lives only as
    // long as the loop.
    for (const auto& [button, money] : {std::pair("btn1", qatCoin), {"btn2", qatGold}, {"btn3", qatZS}}) {
      Click(button, [money = money] { GetMore(money); });
      N(button).SetVisible(!IS_AUDIT_VERSION);
    }
    OnBagChange([this] { Flush(0, "bag", {{"flushTime", 0}}); });        // once for all changes of a frame
    Bind(BagApi::KNAPSACK_ITEM_USE, [this](int) { items_->Redraw(); });  // shows the cooldown of its group
    OnRoleAttr({ACTOR_VIP_GRADE}, ON(FlushPanel));                       // gives more cells
    OnRoleAttr({ACTOR_DIAMOND, ACTOR_BIND_DIAMOND, ACTOR_GOLD, ACTOR_BIND_GOLD, ACTOR_COIN_L, ACTOR_COIN_H,
                ACTOR_BIND_COIN_L, ACTOR_BIND_COIN_H},
               ON(FlushMoney));
  }
  void ShowIndexCallBack(int) override {
    FlushPanel();
    items_->JumpToTop();
  }
  void OnFlush(const Value& t, int) override {
    // The data may ask for a kind of items, as {tab: {kind: 3}}. Without it the grid isn't told to
    // change its kind.
    if (const Value kind = t["tab"]["kind"]) items_->Show(int(kind.Int()));
    FlushPanel();
  }
  void FlushPanel() override {
    const BagData& bag = *BagData::Instance;
    items_->Flush();
    N("richCount").ParseRichText(L("Bag.BagStr", {bag.GetBagItemCount(), bag.GetBagGridNum()}), 18);
    // The lower bound of 1 avoids a division by zero when the bag has no cells. With 45 of 90
    // cells filled the bar stands at 50.
    room_->SetPercent(float(bag.GetBagItemCount()) * 100 / float(std::max(bag.GetBagGridNum(), 1)));
    FlushMoney();
  }
  // Apart from FlushPanel, so that a change of money renews three labels and not the whole grid.
  void FlushMoney() {
    for (const auto& [label, money] :
         {std::pair("lab1", qatBindZS), {"lab2", qatBindGold}, {"lab3", qatBindCoin}})
      N(label).SetText(GameMath::FormatNum(std::to_string(RoleApi::GetManMoneyByAwardType(money, false))));
  }

  Own<KindGrid> items_;
  Own<ProgressBar> room_;
};
VIEW("Bag#Bag", BagPage);

// Shows bag and storage as two grids with cells of their own, between which double clicks move
// items. Either side's changes refresh both grids and both counts.
class StoragePage : public SubView {
  void InitSkin() override { config_tab = {{"bag_ui_cfg", 2}}; }
  void LoadCallBack(int, int) override {
    items_ = BagGrid(this, "phBagTab", ClassOf<CellIn<StorageBagCell>>(), 5, false);
    stored_ = New<KindGrid>(
        this, KindGrid::Config{
                  .tabs = "phStorageTab",
                  .grid = "phStorageGrid",
                  .cell = ClassOf<CellIn<StorageCell>>(),
                  .columns = 5,
                  .items = [this](int kind) { return bag_->GetStorageListByType(kind); },
                  .free = [this] { return bag_->GetStorageTotal() - int(bag_->GetStorageList().size()); }});
    // The bag is sorted by a request, and its grid follows through OnBagChange. The storage is
    // sorted right here in BagData, so its grid is flushed directly.
    Click("btnSort", [this] {
      BagCtrl::SendBagSortReq();
      bag_->SortStorage();
      stored_->Flush();
    });
    OnBagChange(ON(FlushPanel));
    Bind({BagApi::STORAGE_ITEM_CHANGE, BagApi::STORAGE_ITEM_NUM_CHANGE}, [this] { Flush(); });
    OnRoleAttr({ACTOR_STALL_GRID_COUNT, ACTOR_VIP_GRADE}, ON(FlushPanel));
  }
  void ShowIndexCallBack(int) override {
    // Sorting comes before the grids are filled, so the page opens with the storage in order.
    bag_->SortStorage();
    items_->ShowAll();
    stored_->ShowAll();
    FlushPanel();
  }
  void FlushPanel() override {
    items_->Flush();
    stored_->Flush();
    N("richBag").ParseRichText(L("Bag.BagStr", {bag_->GetBagItemCount(), bag_->GetBagGridNum()}), 20);
    N("richStorage")
        .ParseRichText(L("Bag.StorageStr", {bag_->GetStorageList().size(), bag_->GetStorageTotal()}), 20);
  }

  // Not owned: it points to the singleton, and the functions given to stored_ read through it.
  BagData* bag_ = BagData::Instance;
  Own<KindGrid> items_, stored_;
};
VIEW("Bag#Storage", StoragePage);

}  // namespace
