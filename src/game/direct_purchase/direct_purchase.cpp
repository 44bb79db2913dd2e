// Packs for money, others on each day since the server opened. The first of a day is free.
#include "feature.h"
#include "game/direct_purchase/api.h"
#include "game/direct_purchase/commands.h"
#include "game/direct_purchase/types.h"
#include "game/quest/api.h"
#include "ui/handlers.h"
#include "ui/reward/reward_row.h"

// The client's record of the packs: the server's marks land in marks_, GetState reads them for
// packs_, and the window draws from that offer. Packs count from 1 throughout.
class DirectPurchaseCC : public BaseProtocol {
  SINGLETON(DirectPurchaseCC)

  void Init() override {
    BaseProtocol::Init();
    // Rows are looked up anew at each call, so they follow the day without a rebuild. A claim
    // sends the row's index, not the pack's number in the list.
    packs_ = New<Offer>(Offer::Config{
        .rows = [] { return GetCfg(); },
        .state = ON(GetState),
        .claim = [this](int pack) { SendProto(DirectPurchaseCmd::kClaim, GetCfg()[pack]["index"].Int()); },
        .price =
            [](int pack) {
              // The type comes from the same table as the amount; the local server picks its table
              // by it.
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
  // With OpenServerDay at 1, day 3 takes row 3; a day without a row takes the first.
  static Value GetCfg() { return GetDirectPacks(GetTrueCfg(), GetOpenServerDays()); }
  // The free pack needs no payment, so until it is marked it counts as claimable, even before the
  // first message. GOT passes through, which lets the window move on.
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
  // The free pack until it is claimed, and those for sale; the fifth replaces the fourth once that was claimed.
  void FlushPanel() override {
    Offer* packs = Offer::OfView("DirectPurchase");
    const auto is_got = [&](int pack) { return packs->State(pack) == REWARD_STATE::GOT; };
    // Claiming pack 1 shifts the slots from 1, 2, 3 to 2, 3, 4.
    const int first = is_got(1) ? 2 : 1, count = packs->GetCount();
    for (int i = 0; i < 3; ++i) {
      // With packs 1 and 4 claimed, the last slot comes to 2 + 2 = 4 and so takes 5. If the day
      // has only four, the claimed fourth stays.
      const int pack = first + i == 4 && is_got(4) && count > 4 ? 5 : first + i;
      // A slot past the end is hidden and gets no data, since there is no such row.
      slots_[size_t(i)]->SetVisible(pack <= count);
      if (pack <= count) slots_[size_t(i)]->SetData(packs->GetData(pack));
    }
  }
  std::vector<Own<RewardRow>> slots_;
};
VIEW("DirectPurchase", DirectPurchaseView);
