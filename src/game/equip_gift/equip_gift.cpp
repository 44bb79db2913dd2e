// Packs of equipment for diamonds, each sold once. Ways to progress open the window with one of them (SetShowIndex).
#include "core/list.h"
#include "core/set_first.h"
#include "feature.h"
#include "game/equip_gift/api.h"
#include "game/equip_gift/commands.h"
#include "game/quest/api.h"
#include "game/shop/api.h"
#include "ui/cost/cost.h"
#include "ui/handlers.h"

class EquipGiftCC : public BaseProtocol {
  SINGLETON(EquipGiftCC)
  void SendBuy(int gift) { SendProto(EquipGiftCmd::kBuy, gift); }
  // Gifts count from 1, as in EquipGiftCfg. Only the state 1 means bought.
  bool IsBuy(int gift) const { return buyState_[gift] == 1; }
  bool IsBuyAny() const {
    return std::ranges::any_of(buyState_, [](int state) { return state == 1; });
  }
  void SetShowIndex(int gift) { showIndex = gift; }
  static Value GetCfgByIndex(int gift) { return Cfg("EquipGiftCfg")[gift]; }

  // The window reads this whenever it is flushed, so SetShowIndex has to come before the window
  // opens.
  int showIndex = 1;

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(EquipGiftCmd::kBought, [this](const List<int>& bought) {
      // A shorter list changes only its leading entries; gifts beyond it keep their state.
      SetFirst(buyState_, bought);
      // The new states must be stored by now: an open window reads them in OnFlush and closes if
      // its gift was bought.
      FlushOpenByDef("EquipGift");
      Fire(EquipGift::EventBought);
    });
  }

  List<int> buyState_;
};
PROVIDE(EquipGift::IsBuy, EquipGiftCC::IsBuy);
// Once its gift is bought, this way to progress is no longer offered.
static const QuestWay way{"equipGift", [](const Value& row, const Value&) {
                            return !EquipGift::IsBuy(int(row["equipGift"].Int()));
                          }};
PROVIDE(EquipGift::IsBuyAny, EquipGiftCC::IsBuyAny);
PROVIDE(EquipGift::SetShowIndex, EquipGiftCC::SetShowIndex);

class EquipGiftCtrl : public HandlersCtrl<EquipGiftCtrl, EquipGiftCC> {
  SINGLETON(EquipGiftCtrl)
};
MODULE(EquipGiftCtrl);

class EquipGiftView : public PopupView {
  void InitSkin() override { config_tab = {{"equip_gift_ui_cfg", 1}}; }
  void LoadCallBack(int, int) override {
    awards_ = CreateGridScroll("phList", {}, ClassOf<ItemCell>(), 3, 90);
    Click("btnDo", ON(OnBuy));
  }
  void OnFlush(const Value&, int) override {
    // Buying sends no direct answer to the window. The list of bought gifts flushes it, and it
    // closes here.
    if (cc_->IsBuy(cc_->showIndex)) return CloseHelper();
    FlushPanel();
  }
  void FlushPanel() override {
    const Value gift = EquipGiftCC::GetCfgByIndex(cc_->showIndex), price = gift["consume"][1];
    const std::string money = ShopApi::GetAwardTypeName(int(price["type"].Int()));
    N("labTitle").SetText(Language("EquipGift")["Names"][cc_->showIndex].Str(view_def->name));
    // `pirce` is the key of the former price and has to be spelled as in the table; `count` is
    // what the role pays now.
    N("labOld").SetText(L("EquipGift.Old", {price["pirce"].Int(), money}));
    N("labPrice").SetText(L("EquipGift.Price", {price["count"].Int(), money}));
    awards_->SetDataList(ItemData::GetJobAwards(gift["awards"]));
    SetBtn("btnDo", L(cc_->IsBuy(cc_->showIndex) ? "EquipGift.Bought" : "Common.CanPurchase"),
           !cc_->IsBuy(cc_->showIndex));
  }
  void OnBuy() {
    if (cc_->IsBuy(cc_->showIndex)) return;
    // The request goes out only from this callback, after Cost has dealt with the price. The
    // server checks and takes the payment itself.
    Cost(EquipGiftCC::GetCfgByIndex(cc_->showIndex)["consume"][1]).Send([this] {
      cc_->SendBuy(cc_->showIndex);
    });
  }

  // Taken when the view is made, so the protocol object must exist before that.
  EquipGiftCC* cc_ = EquipGiftCC::Instance;
  Own<GridScroll> awards_;
};
VIEW("EquipGift", EquipGiftView);
