// Packs for money, others on each day since the server opened. The first of a day is free.
#include "feature.h"
#include "game/direct_purchase/api.h"
#include "game/direct_purchase/commands.h"
#include "game/direct_purchase/types.h"
#include "game/quest/api.h"
#include "ui/handlers.h"
#include "ui/reward/reward_row.h"

class DirectPurchaseCC : public BaseProtocol {
  SINGLETON(DirectPurchaseCC)

  void Init() override {
    BaseProtocol::Init();
    packs_ = New<Offer>(Offer::Config{
        .rows = [] { return GetCfg(); },
        .state = ON(GetState),
        .claim = [this](int pack) { SendProto(DirectPurchaseCmd::kClaim, GetCfg()[pack]["index"].Int()); },
        .price =
            [](int pack) {
              return Offer::Price{GetCfg()[pack]["Recharge"].Int(), int(GetTrueCfg()["RechargeType"].Int())};
            },
        .awards = [](int pack) { return GetCfg()[pack]["Reward"]; },
        .title =
            [](int pack) {
              const int64_t price = GetCfg()[pack]["Recharge"].Int();
              return price ? XUI::GetRechargeTest(GlobalFunc::GetRmbValue(price), L("DirectPurchase.Title"),
                                                  L("DirectPurchase.TokenTitle"))
                           : L("DirectPurchase.Free");
            },
        .views = {"DirectPurchase"},
        .remind = "DirectPurchase",
        .done = "DirectPurchaseDone"});
  }

  static Value GetTrueCfg() {
    return Cfg(CHARGE_SHOW_TYPE == 2 ? "IosLimitTimeDirectCfg" : "LimitTimeDirectPurchaseCfg");
  }
  static Value GetCfg() { return GetDirectPacks(GetTrueCfg(), GetOpenServerDays()); }
  REWARD_STATE GetState(int pack) const {
    const REWARD_STATE state = marks_.GetState(pack);
    return pack == 1 && state == REWARD_STATE::NOT ? REWARD_STATE::ABLE : state;
  }
  bool IsDone() const { return packs_->IsDone(); }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(DirectPurchaseCmd::kPacks, packs_, [this](const RewardMarks& now) { marks_ = now; });
  }

  RewardMarks marks_;
  Own<Offer> packs_;
};
PROVIDE(DirectPurchase::IsDone, DirectPurchaseCC::IsDone);
static const QuestWay way{"isDirectPurchase",
                          [](const Value&, const Value&) { return !DirectPurchase::IsDone(); }};

class DirectPurchaseCtrl : public HandlersCtrl<DirectPurchaseCtrl, DirectPurchaseCC> {
  SINGLETON(DirectPurchaseCtrl)
};
MODULE(DirectPurchaseCtrl);

class DirectPurchaseView : public BigWindow {
  void InitSkin() override {
    BigWindow::InitSkin();
    InsertSkinTo({"direct_purchase_skin", 1});
  }
  void LoadCallBack(int, int) override {
    slots_ = CreateCellGroup<RewardRow>(3, "phCell");
    CountToMidnight(this, "richTime", L("Common.DayLeft"));
  }
  void ShowIndexCallBack(int index) override {
    Choose();
    BigWindow::ShowIndexCallBack(index);
  }
  // The free pack until it is claimed, and those for sale; the fifth replaces the fourth once that was claimed. Only called when
  // the window opens and for the packs of a new day, so that no pack moves under the player's finger.
  void Choose() {
    const int first = IsGot(1) ? 2 : 1;
    shown_ = {first, first + 1, first + 2};
    if (shown_.back() == 4 && IsGot(4) && packs_->GetCount() > 4) shown_.back() = 5;
  }
  bool IsGot(int pack) const { return packs_->State(pack) == REWARD_STATE::GOT; }
  void FlushPanel() override {
    if (shown_.front() > 1 && !IsGot(1)) Choose();  // a new day has a new free pack
    for (size_t i = 0; i < shown_.size(); ++i) {
      const bool is_there = shown_[i] <= packs_->GetCount();
      slots_[i]->SetVisible(is_there);
      if (is_there) slots_[i]->SetData(packs_->GetData(shown_[i]));
    }
  }
  Offer* const packs_ = Offer::OfView("DirectPurchase");
  std::vector<int> shown_{1, 2, 3};  // the packs
  std::vector<Own<RewardRow>> slots_;
};
VIEW("DirectPurchase", DirectPurchaseView);
