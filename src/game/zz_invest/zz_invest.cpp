// Supreme investments: several plans side by side. Each gives an award a day, and can be bought again after its last one.
#include <map>

#include "feature.h"
#include "game/zz_invest/api.h"
#include "game/zz_invest/commands.h"
#include "ui/handlers.h"
#include "ui/reward/reward_row.h"

// Mirrors the plans that the server reports. An absent entry in list_ means that the plan is for
// sale, so buying adds one and the last claim removes it. The Offer reads this state through
// GetFlag and supplies the rows and the button's action.
class ZZInvestCC : public BaseProtocol {
  SINGLETON(ZZInvestCC)

  void Init() override {
    BaseProtocol::Init();
    plans_ = New<Offer>(Offer::Config{
        .rows = &GetCfg,
        .state = ON(GetFlag),
        .claim = [](int plan) { SendProto(ZZInvestCmd::kClaim, plan); },
        .price =
            [](int plan) {
              const Value cfg = GetCfg()[plan];
              return Offer::Price{cfg["needZs"].Int(), int(cfg["drawType"].Int())};
            },
        .awards = [](int plan) { return GetAwardList(plan)[2]["awards"]; },
        .title =
            [](int plan) {
              const Value cfg = GetCfg()[plan];
              return CombineRow(cfg["allAwards"])["name"].Str(cfg["name"].Str());
            },
        .button = [this](int plan) { return GetFlag(plan) == REWARD_STATE::NOT ? "投资%dRMB" : ""; },
        .views = {"ZZInvest"}});
    RegisterCheckRemind([] { return 1; }, "ZZInvest");  // until the player has seen it
  }

  static Value GetCfg() { return Cfg("ZhizunInvestConfig")["investLists"]; }
  static Value GetAwardList(int plan) { return CombineRow(GetCfg()[plan]["allAwards"])["awardLists"]; }
  static int GetLength(int plan) { return int(GetAwardList(plan).Count()); }

  REWARD_STATE GetFlag(int plan) const {
    const auto vo = list_.find(plan);
    // Not bought gives NOT, today's award still waiting gives ABLE, and a claimed one gives GOT.
    return vo == list_.end() ? REWARD_STATE::NOT : vo->second.flag ? REWARD_STATE::GOT : REWARD_STATE::ABLE;
  }
  int GetLeftDay(int plan) const {
    const auto vo = list_.find(plan);
    // Today counts while its award is unclaimed. With five awards on day 2 that makes 5 - 2 + 1 =
    // 4, and 3 after the claim. The result is kept from going below 0.
    return vo == list_.end() ? 0 : std::max(GetLength(plan) - vo->second.day + !vo->second.flag, 0);
  }
  bool HasAward() const { return plans_->HasAward(); }

  // True while a plan can be bought, or still has awards.
  bool IsIng() const {
    const int count = int(GetCfg().Count());
    // A closed sale ends the loop before its first step, so the answer is false even if a bought
    // plan has awards left. A plan not yet bought is enough for true.
    for (int plan = 1; state_ && plan <= count; ++plan)
      if (GetFlag(plan) != REWARD_STATE::GOT || GetLeftDay(plan) > 0) return true;
    return false;
  }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(ZZInvestCmd::kBought, [this](int plan, int day) {
      // Overwrites what was stored for the plan, so a new purchase starts with an unclaimed award.
      list_[plan] = {day, false};
      OnChange();
    });
    RegisterProtocol(ZZInvestCmd::kClaimed, [this](int plan, int day) {
      const auto vo = list_.find(plan);
      // A claim for a plan that isn't known here changes nothing.
      if (vo == list_.end()) return;
      // The realm drops the plan on the same day. Without its entry, GetFlag returns NOT and the
      // button offers it for sale again.
      if (day == GetLength(plan))
        list_.erase(vo);
      else
        vo->second.flag = true;
      OnChange();
    });
    RegisterProtocol(ZZInvestCmd::kPlans, [this](const List<ZZInvestCmd::Plan>& all) {
      for (const auto& [plan, day, is_claimed] : all) list_[plan] = {day, is_claimed};
      OnChange(true);
    });
    RegisterProtocol(ZZInvestCmd::kState, [this](int closed) {
      // The message carries 0 while plans are sold, the reverse of state_.
      state_ = closed == 0;
      CheckCondType("ZZInvestOpen");
    });
  }

  // With `invites` (the list at each login) the red dot stays until the player has opened the window.
  void OnChange(bool invites = false) {
    // Comes first, so that the offer has been told of the new state before HasAward asks it.
    plans_->OnChange();
    // An award brings the dot back at any time. Without one, a purchase or claim puts it out, but
    // the login list leaves it alone.
    if (HasAward() || !invites) SetHasReminded("ZZInvest", !HasAward());
    DoRemindDelayTime("ZZInvest");
    CheckCondType("ZZInvestOpen");
  }

  struct Vo {
    int day = 0;
    bool flag = false;  // the award of that day was claimed
  };
  std::map<int, Vo> list_;  // plans that were bought
  bool state_ = true;       // the server sells them
  Own<Offer> plans_;
};
PROVIDE(ZZInvest::IsIng, ZZInvestCC::IsIng);

class ZZInvestCtrl : public HandlersCtrl<ZZInvestCtrl, ZZInvestCC> {
  SINGLETON(ZZInvestCtrl)
};
MODULE(ZZInvestCtrl);

class ZZInvestView : public ActWindow4 {
  struct Cell : RewardRow {
    void OnFlush() override {
      RewardRow::OnFlush();
      // 0 stands for a plan not bought as well as for one without days left, and both show no
      // text.
      const int left = ZZInvestCC::Instance->GetLeftDay(GetRow());
      N("labLeft").SetText(left ? L("ZZInvest.DaysLeft", {left}) : "");
    }
  };
  void InitSkin() override {
    ActWindow4::InitSkin();
    InsertSkinTo({"zz_invest_skin", 1});
  }
  void LoadCallBack(int, int) override {
    list_ = CreateListView("phList", "phCell", ClassOf<Cell>(), {}, ScrollDir::Horizontal);
    list_->SetItemsInterval(16);
  }
  void ShowIndexCallBack(int) override {
    // Opening the window puts out the inviting dot. While an award waits, it isn't marked as seen,
    // so the dot can stay.
    if (!ZZInvestCC::Instance->HasAward()) SetHasReminded("ZZInvest");
    FlushPanel();
  }
  // Takes the rows from the Offer registered for this view, in the order that it decides.
  void FlushPanel() override { list_->SetDataList(Offer::OfView("ZZInvest")->GetInOrder()); }
  Own<ListView> list_;
};
VIEW("ZZInvest", ZZInvestView);
