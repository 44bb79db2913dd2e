// Packs for money that help with the treasure hunt. Their contents depend on the number of merges.
#include "feature.h"
#include "game/dream_purchase/api.h"
#include "game/dream_purchase/commands.h"
#include "game/dream_purchase/types.h"
#include "ui/handlers.h"
#include "ui/reward/reward_row.h"

// Ties the pack table, the marks from the server and the view together through one Offer. Its
// callbacks work out rows, states and prices from the current tables and marks when they are
// called, so nothing here has to be rebuilt after a merge.
class DreamPurchaseCC : public BaseProtocol {
  SINGLETON(DreamPurchaseCC)

  void Init() override {
    BaseProtocol::Init();
    // A pack's number is its place in GetCfg, after rows without awards are dropped: if rows 1 and
    // 3 remain, row 3 is pack 2. Marks and claims carry this number, so both sides must build the
    // same list.
    packs_ = New<Offer>(Offer::Config{
        .rows = &GetCfg,
        .state = [this](int pack) { return marks_.GetState(pack); },
        .claim = [this](int pack) { SendProto(DreamPurchaseCmd::kClaim, pack); },
        .price =
            [](int pack) {
              // The type goes along with the money because the realm finds the table by the type
              // and then the pack by the money.
              return Offer::Price{GetCfg()[pack]["Recharge"].Int(), int(GetTrueCfg()["RechargeType"].Int())};
            },
        .awards = [](int pack) { return GetCfg()[pack]["award"]; },
        .title =
            [](int pack) { return L("DreamPurchase.Tip1", {GetCfg()[pack]["award"][1]["count"].Int()}); },
        .views = {"DreamPurchase"},
        .remind = "DreamPurchase",
        .done = "DreamPurchaseDone"});
  }

  // Prices and the recharge type must come from the same table, so both are read through this
  // choice.
  static Value GetTrueCfg() {
    return Cfg(CHARGE_SHOW_TYPE == 2 ? "IosTreasureHuntDirectPurchaseCfg" : "TreasureHuntDirectPurchaseCfg");
  }
  static Value GetCfg() { return GetDreamPacks(GetTrueCfg(), GetCombindCount(), GetCombineDays()); }
  bool IsDone() const { return packs_->IsDone(); }

 private:
  void RegisterAllProtocols() override {
    // A message has the marks of the whole list, so it replaces the old ones.
    RegisterProtocol(DreamPurchaseCmd::kPacks, packs_, [this](const RewardMarks& now) { marks_ = now; });
  }

  RewardMarks marks_;
  Own<Offer> packs_;
};
PROVIDE(DreamPurchase::IsDone, DreamPurchaseCC::IsDone);

class DreamPurchaseCtrl : public HandlersCtrl<DreamPurchaseCtrl, DreamPurchaseCC> {
  SINGLETON(DreamPurchaseCtrl)
};
MODULE(DreamPurchaseCtrl);

class DreamPurchaseView : public ActWindow4 {
  struct Cell : RewardRow {
    void OnFlush() override {
      RewardRow::OnFlush();
      // Adds OriPrice to the common row, converted by GetRmbValue before it is put into the text.
      const int full = GlobalFunc::GetRmbValue(GetCfg()["OriPrice"].Int());
      N("labOld").SetText(XUI::GetRechargeTest(full, L("DreamPurchase.Tip3"), L("DreamPurchase.Tip4")));
    }
  };
  void InitSkin() override {
    ActWindow4::InitSkin();
    InsertSkinTo({"dream_purchase_skin", 1});
  }
  void LoadCallBack(int, int) override {
    grid_ = CreateGridScroll("phList", "phCell", ClassOf<Cell>(), 3, kLine);
    CountToMidnight(this, "richTime", L("Common.DayLeft"));
  }
  // Scrolls by half a card, as a cut card shows that there are more.
  void ShowIndexCallBack(int) override {
    // Fills the grid first, as the position depends on its count: 7 packs start at 129, 6 packs at
    // 0.
    FlushPanel();
    constexpr int kRoom = 6;
    grid_->MoveToPos(grid_->GetCount() > kRoom ? kLine / 2 : 0);
  }
  void FlushPanel() override { grid_->SetDataList(Offer::OfView("DreamPurchase")->GetInOrder()); }
  static constexpr float kLine = 258;
  Own<GridScroll> grid_;
};
VIEW("DreamPurchase", DreamPurchaseView);
