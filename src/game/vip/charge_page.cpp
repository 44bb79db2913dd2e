// Sells diamonds for money, with a bonus for the first purchase of each amount.
#include "engine/engine.h"
#include "engine/scene/presses.h"
#include "game/chongzhi/api.h"
#include "game/privilege/api.h"

// A grid with a cell for each amount on sale. A press either goes straight to the recharge or, if
// tokens are in use, first asks whether to spend them.
class ChargePage : public SubView {
  struct Cell : BaseRender {
    void CreateChildCallBack() override {
      Click("btnDo", [this] { OnClick(); });
    }

    // The bonus on the amount: in percent, and in diamonds.
    struct Bonus {
      int64_t percent = 0, count = 0;
      bool first = false;
    };
    // The bonus for the first purchase goes before the lasting one. If 1000 diamonds have a first
    // rate of 50, the first purchase shows 50 percent and 500. Later, with 100 in the first award,
    // it shows 10 percent and 100. "bDouble" goes before the rate and gives 100 percent.
    Bonus GetBonus() const {
      const int64_t bought = data["nZuanShi"].Int();
      if (!PCharge::HasCharge(index_of(data))) {
        if (data["bDouble"].Int() == 1) return {100, bought, true};
        if (const int64_t rate = data["bFirstRate"].Int()) return {rate, bought * rate / 100, true};
      }
      const int64_t more = data["awards"][1]["count"].Int();
      // The divisor is at least 1, so a row without diamonds does not divide by zero.
      return {more * 100 / std::max<int64_t>(bought, 1), more};
    }
    static int index_of(const Value& row) { return int(row["index"].Int()); }

    void OnFlush() override {
      constexpr int kPictures = 8;
      const Bonus bonus = GetBonus();
      N("labCount").SetText("x " + data["nZuanShi"].Str());
      // There are eight pictures, and any later row uses the eighth.
      N("imgIcon").SetImage(
          ResPath::GetVipResPath("c_chzh_icon" + std::to_string(std::min(index_of(data), kPictures))));
      N("grpMore").SetVisible(bonus.count > 0);
      N("labRebate").SetText((bonus.first ? "首充 +" : "返利 +") + std::to_string(bonus.percent) + "%");
      N("labMore").SetText("额外送" + std::to_string(bonus.count));
      XUI::SetRechargeBtnShow(N("btnDo"), int(data["nRmb"].Int()));
    }
    Node CreateSelectEffect() override { return {}; }

    void OnClick() {
      if (!Engine::Get<Presses>().HasNoticedWindow()) return;
      const int money = int(data["nRmb"].Int());
      // Without tokens there is no question here, and the amount is passed on directly.
      if (!ChongzhiUseToken) return Chongzhi::Recharge(money, 0, {});
      ShowCommon(use_alert, Format("是否花费%d灵符兑换%d钻石！", {money, money * COMMON_CONSTS::RMB_DIAMOND}),
                 [this, money] {
                   // The tokens are counted when the player agrees, as they may have changed while
                   // the question was open.
                   if (RoleData::Instance->GetAllToken() < money)
                     ShowTokenCharge(lack_alert);
                   else
                     Chongzhi::TokenRecharge(money, 0);
                 });
    }
    // Owned by the cell, since the questions stay open after OnClick has returned.
    Own<Alert> use_alert, lack_alert;
  };

  void InitSkin() override { config_tab = {{"vip_ui_cfg", 2}}; }
  void LoadCallBack(int, int) override {
    // Used for the grid and for the moves of btnNext, so that both keep to the same row height.
    constexpr float kRow = 267;
    list_ = CreateGridScroll("phList", "phCell", ClassOf<Cell>(), 4, kRow);
    list_->SetDataList(PCharge::GetCfg());
    list_->JumpToTop();
    list_->ListMove(N("btnNext"), {}, kRow);
    RenderUnit::CreateEffectNew(213, N("btnNext"));
    if (view_def->inShop) N("btnNext").SetPosition(N("btnNext").GetPosition() + Point{0, 30}).SetScale(0.8f);
    // A purchase uses up the first bonus of its amount, so the visible cells have to work theirs
    // out again.
    Bind(PCharge::EventPCharge, [this] { list_->RefreshCurItems(); });
  }

  Own<GridScroll> list_;
};
VIEW("Vip#Charge", ChargePage);
