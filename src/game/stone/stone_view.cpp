// The pages of gems in the forging window: the gems of each slot, and making higher ones.
#include "game/bag/api.h"
#include "game/equip/api.h"
#include "game/stone/stone_ctrl.h"
#include "game/tip/api.h"
#include "ui/api.h"
#include "ui/cost/cost.h"
#include "ui/equip/choose_equip_view.h"
#include "ui/equip/upgrade_panel.h"
#include "ui/item/studded_cell.h"
#include "ui/view_manager.h"

namespace {

constexpr int kEssence = 683;  // to make gems

std::string NameOf(int slot) { return Language("Role")["EquipName"][slot].Str(); }
int SlotOf(const Value& data) { return int(data["slot"].Int()); }

}  // namespace

// A slot of the list, with its gems. Any press chooses it.
struct StoneSlotCell : StuddedCell {
  void CreateChildCallBack() override {
    StuddedCell::CreateChildCallBack();
    // With its events on, the inner cell could take the press for itself and the row would not be
    // chosen.
    cell->SetEventEnabled(false);
  }
  void OnFlush() override {
    const StoneCtrl& cc = *StoneCtrl::Instance;
    const int slot = SlotOf(data);
    cell->SetSlot(NameOf(slot));
    // The equipment data counts slots from 0 and the gems count them from 1, so gem slot 1 asks
    // for piece 0.
    cell->SetData(EquipApi::GetEquipDataBySolt(slot - 1));
    N("labName").SetText(NameOf(slot));
    for (int place = 1; place <= StoneCtrl::kPlaces; ++place) {
      const auto& stone = cc.GetInfoBySlot(slot)[place];
      // The cells lie in a vector from 0 while places start at 1.
      ItemCell& gem = *stones[size_t(place) - 1];
      gem.SetData(stone.item_id > 0 ? Value(int(stone.item_id)) : Value());
      gem.SetLockIconVisible(!stone.is_open);
    }
    Node(view).SetRemindFlag(cc.isEquipBestStone(slot) || cc.CanOpenSlot4(slot));
  }
};

// A place of the chosen slot.
struct StonePlaceCell : BaseRender {
  Own<BaseCell> cell;

  void CreateChildCallBack() override { cell = CreateItemPicture<BaseCell>("phItem"); }
  // A press on a place is acted on at once by OnClickPlace, so no place stays selected.
  bool CanSelect() const override { return false; }

  void OnFlush() override {
    const StoneCtrl& stones = *StoneCtrl::Instance;
    const int slot = SlotOf(data);
    // The index of the cell in its group is the number of the place, both from 1; the data carries
    // only the slot.
    const auto& stone = stones.GetInfoBySlot(slot)[index];
    // has_gem is about the slot as a whole, so all of its open empty places show the same text and
    // the same flag.
    const bool is_set = stone.item_id > 0, has_gem = stones.isEquipBestStone(slot, true);
    cell->SetSlot(stone.is_open ? "宝石" : "");
    cell->SetData(is_set ? Value(int(stone.item_id)) : Value());
    cell->SetLockIconVisible(!stone.is_open);
    // Two reasons why nothing fits: the bag has no usable gem at all, or only gems of kinds that
    // the slot already has.
    const char* lack = StoneCtrl::GetBagStoneCfgList().empty() ? "Stone.LacksGem" : "Stone.LacksKind";
    const std::string empty = has_gem ? L("Stone.Empty") : WordColor(COLORSTR::GRAY, L(lack));
    N("richName")
        .ParseRichText(!stone.is_open ? GetLock()
                       : is_set       ? ItemData::GetItemNameRich(stone.item_id)
                                      : empty);
    // Tested in the order locked, set, empty. The lock has to come first, because hasBestStone
    // gives true for a place without a gem, locked or not. Among locked places only the fourth can
    // raise the flag.
    Node(view).SetRemindFlag(!stone.is_open ? index == 4 && stones.CanOpenSlot4(slot)
                             : is_set       ? stones.hasBestStone(slot, index)
                                            : has_gem);
  }
  // The condition to open the place, green once it is met and that is free.
  std::string GetLock() const {
    // The circle comes before the price, and the first condition that applies gives the text. For
    // a place that needs circle 2 and has no price, a role of circle 1 sees it in red and one of
    // circle 2 sees the same words in green. A price is shown in red whatever the player owns;
    // OpenPlace is what compares it with the purse.
    const Value cfg = StoneCtrl::GetPlaceCfg(index), price = cfg["consume"][1];
    const int64_t circle = cfg["condZs"].Int();
    if (RoleData::Instance->GetRoleCircle() < circle)
      return WordColor(COLORSTR::RED, L("Stone.NeedCircle", {circle}));
    if (price)
      return WordColor(COLORSTR::RED, L("Stone.NeedMoney", {GlobalFunc::ConverMoney(price["count"].Int(), 4),
                                                            BagApi::GetConsumeName(price)}));
    return WordColor(COLORSTR::GREEN, circle ? L("Stone.NeedCircle", {circle}) : L("Stone.Free"));
  }
};

// slot_ and place_ hold the current choice, and the rest is read anew from StoneCtrl on each
// flush. FlushPanel repaints the list and the mixing button and ends in FlushSlot, which repaints
// the places and the attributes. The chooser, the tips and the server's answers all report back
// through OnFlush, each under its own key.
class StoneView : public SubView {
  void InitSkin() override { config_tab = {{"stone_ui_cfg", 1}}; }
  void LoadCallBack(int, int) override {
    places_ = CreateCellGroup<StonePlaceCell>(StoneCtrl::kPlaces, "phPlace", ON(OnClickPlace));
    attr_ = CreateAttrView("phAttr");
    attr_->SetDefTitleText(L("Stone.None"));
    std::vector<Value> rows;
    for (int s = 1; s <= StoneCtrl::kSlots; ++s) rows.push_back({{"slot", s}});
    // Choosing a slot changes only the right side, so FlushSlot is enough and the list itself is
    // left alone.
    list_ = CreateListView("phList", "phCell", ClassOf<StoneSlotCell>(), [this](int index) {
      slot_ = index;
      FlushSlot();
    });
    list_->SetDataList(rows);
    Click("btnBag", [] { OpenFlushByDef("StoneChoose", 0, "param", {{"all", true}}); });
    Click("btnMix", [] { OpenViewByDef("Equipment#StoneMix"); });
    Click("btnHelp", [] { RuleDescTipApi::Show({L("Stone.Rules"), "", 520, 15}); });
    Click("richWay", [] { TipApi::OpenWayTipById(kEssence); });
    OnBagChange(ON(FlushPanel));
    OnRoleAttr({OBJ_ATTR::ACTOR_CIRCLE}, ON(FlushPanel));  // opens places
    // Only the condition of the mixing page matters here, as it decides the text and state of
    // btnMix.
    Bind(OtherEventType::GAME_COND_CHANGE, [this](Name cond) {
      if (cond == ViewKey("Equipment#StoneMix")->v_open_cond) FlushPanel();
    });
  }
  void ShowIndexCallBack(int) override {
    // Forgets an exchange whose answer never came, so that a later unload does not open the
    // chooser unasked.
    changes_ = false;
    list_->ChangeToIndex(slot_ = FindSlot());
    list_->SetSelectItemToTop(slot_);
    FlushPanel();
  }
  void OnFlush(const Value& t, int) override {
    FlushPanel();
    // Called for both keys on each flush. The range test drops a key that t does not hold, along
    // with places that have no cell.
    auto play = [&](const char* news, int effect) {
      const int place = int(t[news]["place"].Int());
      if (place >= 1 && place <= StoneCtrl::kPlaces)
        PlayEffectOnceNew(effect, {}, places_[size_t(place) - 1]->cell->GetView());
    };
    play("opened", 61);
    play("inlaid", 30);
    if (t["fly"]) Fly(t["fly"]["gem"].As<ItemDataWrapper>());
    // The tip's button sends "change" before its request, so the wish is noted when "unloaded"
    // comes with a later flush. The exchange uses it up, and the chooser opens once for one press.
    if (const Value change = t["change"]) changes_ = bool(change["on"]);
    // The chooser can open at once: the old gem arrives in the bag soon.
    if (t["unloaded"] && std::exchange(changes_, false))
      OpenFlushByDef("StoneChoose", 0, "param", {{"slot", slot_}});
  }
  void FlushPanel() override {
    list_->RefreshCurItems();
    const ViewDef& mix = *ViewKey("Equipment#StoneMix");
    const bool can_mix = ViewManager::CanOpen("Equipment#StoneMix");
    // While mixing is locked, the button shows the condition in place of its name, is disabled,
    // and CanDo is not asked.
    SetBtn("btnMix",
           can_mix ? mix.name : L("Stone.MixLater", {GameCondMgr::Instance->GetTip(mix.v_open_cond)}),
           can_mix, can_mix && StoneCtrl::Instance->mix->CanDo());
    FlushSlot();
  }
  void FlushSlot() {
    N("labSlot").SetText(NameOf(slot_));
    for (auto& cell : places_) cell->SetData({{"slot", slot_}});
    attr_->SetData(StoneCtrl::Instance->GetSlotAttrs(slot_));
  }
  Node OnGetUiNode(const std::string& name) override {
    const Value index = GlobalFunc::GetViewTabIndex(name);
    // Only 1 up to the number of places gives a cell. A negative index becomes a huge size_t and
    // fails the same test, so it goes to the base class like other names.
    const size_t place = size_t(index.Int());
    return place >= 1 && place <= places_.size() ? places_[place - 1]->cell->GetView()
                                                 : SubView::OnGetUiNode(name);
  }

  // The first slot with a place to open, or else with a better gem in the bag.
  int FindSlot() const {
    // Two passes, so that a place to open in slot 9 comes before a better gem for slot 1. Slot 1
    // is also the answer when there is nothing to do.
    const StoneCtrl& stones = *StoneCtrl::Instance;
    for (int s = 1; s <= StoneCtrl::kSlots; ++s)
      if (stones.CanOpenSlot4(s)) return s;
    for (int s = 1; s <= StoneCtrl::kSlots; ++s)
      if (stones.isEquipBestStone(s)) return s;
    return 1;
  }

  void OnClickPlace(int index) {
    // Kept because the chooser answers later with only a gem; Fly takes the place from here. The
    // press itself opens a locked place, chooses for an empty one, and shows the tip for a set
    // gem.
    place_ = index;
    const auto& stone = StoneCtrl::Instance->GetInfoBySlot(slot_)[place_];
    if (!stone.is_open) return OpenPlace();
    if (stone.item_id <= 0) return Choose();
    const ItemPtr gem = ItemData::CreateItemBaseVo(ItemData::GetItemConfig(stone.item_id));
    // The item is built from its config, which knows nothing of this particular gem, so the bind
    // state is copied over.
    gem->is_bind = stone.is_bind;
    // The buttons in the tip read these two numbers to know which place to empty.
    TipApi::OpenWith(gem, EquipTip::FROM_EQUIP_STONE, {{"equip_slot", slot_}, {"stone_slot", place_}});
  }

  void OpenPlace() {
    // The circle is checked before money, so a role below it gets that notice and no offer to pay.
    // A place without a price is requested at once. If the money is short, the price's type
    // decides between the charge window and the tip on where to get it.
    const Value cfg = StoneCtrl::GetPlaceCfg(place_), price = cfg["consume"][1];
    if (const int64_t circle = cfg["condZs"].Int(); RoleData::Instance->GetRoleCircle() < circle)
      return ErrorRemind(L("Stone.NeedCircle", {circle}));
    if (!price) return StoneCtrl::EquipOpeningReq(slot_, place_);
    if (Cost(price).IsEnough()) {
      StoneCtrl::EquipOpeningReq(slot_, place_);
    } else if (price["type"].Int() == tagAwardType::qatBindZS) {
      ShowCharge(chargeAlert_);
    } else {
      TipApi::OpenWayTipById(ItemData::GetVirtualItemId(int(price["type"].Int())));
    }
  }

  void Choose() {
    // An empty list needs a reason: no usable gem in the bag, or only kinds that this slot already
    // has.
    if (StoneCtrl::Instance->GetBagListByEquipSlot(slot_).empty())
      return ErrorRemind(L(StoneCtrl::GetBagStoneCfgList().empty() ? "Stone.NoGem" : "Stone.SameKind"));
    OpenFlushByDef("StoneChoose", 0, "param", {{"slot", slot_}});
  }
  void Fly(const ItemPtr& gem) {
    if (gem)
      RenderUnit::flyAndExplore(places_[size_t(place_) - 1]->cell, gem,
                                StoneCtrl::Instance->Tie([slot = slot_, place = place_, gem] {
                                  StoneCtrl::SendEquipInlayGemReq(slot, place, gem->series);
                                }));
  }

  int slot_ = 1, place_ = 1;
  bool changes_ = false;  // the gem that is taken out is to be replaced
  Own<ListView> list_;
  std::vector<Own<StonePlaceCell>> places_;
  Own<AttrAlignView> attr_;
  Own<Alert> chargeAlert_;
};
VIEW("Equipment#Stone", StoneView);

// The gems in the bag: for the chosen slot, or all.
class StoneChooseView : public ChooseEquipView {
  void InitSkin() override { config_tab = {{"stone_ui_cfg", 3}}; }
  std::vector<ItemPtr> GetList(const Value& param) const override {
    // Without "all" the param must carry the slot whose kinds are to be left out.
    return param["all"] ? StoneCtrl::GetBagStoneCfgList()
                        : StoneCtrl::Instance->GetBagListByEquipSlot(SlotOf(param));
  }
  // For a slot, the gem goes back to the page under "fly", and the page sends the request for its
  // own slot_ and place_. In the list of all gems no place is known, so a press just shows the
  // tip.
  void DoSend(const ItemPtr& gem) override {
    if (param["all"])
      TipApi::OpenWith(gem, EquipTip::FROM_BAG_STONE, {});
    else
      FlushOpenByDef("Equipment#Stone", 0, "fly", {{"gem", gem}, {"flushTime", 0.01}});
    shows_tip_ = bool(param["all"]);
  }
  // The list of all gems stays open behind their tips.
  void CloseHelper() override {
    // After a press in the list of all gems one close is skipped and the flag is reset, so the
    // next close works as usual.
    if (!std::exchange(shows_tip_, false)) ChooseEquipView::CloseHelper();
  }
  bool shows_tip_ = false;  // of the gem that was just pressed
};
VIEW("StoneChoose", StoneChooseView);

class StoneMixView : public CompoundSubPage {
  void InitSkin() override { config_tab = {{"stone_ui_cfg", 2}}; }
  void LoadCallBack(int index, int loaded_times) override {
    CompoundSubPage::LoadCallBack(index, loaded_times);
    Click("btnStone", [] { OpenViewByDef("Equipment#Stone"); });
    Click("btnBuy", [this] {
      // Nothing is bought while no recipe is chosen. The second entry of the price is the item on
      // offer; the first is the gem used as material.
      if (const Upgrade* up = ups->GetChosen()) TipApi::OpenQuickBuyItem({{"item", up->price[2]["id"]}});
    });
  }
  void OnChoose(const Upgrade&) override {
    const StoneCtrl& stones = *StoneCtrl::Instance;
    // The chosen recipe plays no part: the flag tells whether any slot could use a gem that is in
    // the bag now.
    bool better = false;
    for (int slot = 1; slot <= StoneCtrl::kSlots; ++slot) better |= stones.isEquipBestStone(slot);
    N("btnStone").SetRemindFlag(better);
  }
};
VIEW("Equipment#StoneMix", StoneMixView);
