// A wheel that is turned with tickets, each prize once a day, and awards for recharging beside it.
#include "core/bit.h"
#include "game/wing_act/commands.h"
#include "game/wing_act/wing_act.h"
#include "ui/cost/cost.h"
#include "ui/handlers.h"
#include "ui/reward/reward_row.h"
#include "ui/wheel/lottery_box.h"

using enum REWARD_STATE;

// A turn goes kDraw, kDrawn, OnResult, and once the wheel stops kClaimPrize, which makes the realm
// hand over the prize. The wheel and the recharge awards share a view but have separate messages,
// state and red dots.
class WingActTurntableCC : public BaseProtocol {
  SINGLETON(WingActTurntableCC)
  void Init() override {
    BaseProtocol::Init();
    // The draws value is 1 or 0, not the number of turns the tickets would pay for, because the
    // price can rise after each turn.
    wheel_ =
        New<Lottery>(Lottery::Config{.prizes = &GetCfg,
                                     .won = [this](int cell) { return HasBit(flags_, cell); },
                                     .draws = [this] { return int(Cost(GetLotteryCfg()).IsEnough()); },
                                     .refusal = ON(GetRefusal),
                                     .room = 11,
                                     .draw = [] { SendProto(WingActCmd::kDraw); },
                                     .stopped = [](int, const Value&) { SendProto(WingActCmd::kClaimPrize); },
                                     .desc = ON(GetDesc),
                                     .ends = &WingAct::GetLeftTime,
                                     .views = {"WingAct#Turntable"},
                                     .remind = "WingActTurntableRemind"});
    rewards_ = New<Offer>(Offer::Config{
        .rows = [] { return WingCfg("ShenYiActHongYunZhuanPanCfg")["recharge"]; },
        .state =
            [this](int row) {
              const Value reward = GetReward(row);
              // Claimed rows are tested first, since their sum stays reached and they would
              // otherwise look ABLE again. The bit is chosen by the row's "index", as the realm
              // does it.
              return HasBit(rewardFlags_, int(reward["index"].Int())) ? GOT
                     : charge_ >= reward["nNeedZs"].Int()             ? ABLE
                                                                      : NOT;
            },
        .claim = [this](int row) { SendProto(WingActCmd::kClaimTickets, GetReward(row)["index"].Int()); },
        .title =
            [](int row) {
              return L("WingAct.Tip7", {GlobalFunc::GetRmbValue(GetReward(row)["nNeedZs"].Int())});
            },
        .button = [this](int row) { return rewards_->State(row) == NOT ? "前往充值" : ""; },
        .views = {"WingAct#Turntable"},
        .remind = "WingActTurntableRewardRemind"});
    const int ticket = int(WingCfg("ShenYiActHongYunZhuanPanCfg")["nItemId"].Int());
    // Whether a turn is affordable depends on the bag, and tickets can arrive without any message
    // of the wheel, so the red dot is tied to the item.
    CommonCtrl::Instance->AddRelatedId({ticket}, "WingActTurntableRemind");
  }

  Value GetLotteryCfg() const {  // price of the next draw; nil: none is left
    // Must pick the same entry as the realm's Draw: after two turns both read entry 3. If they
    // differed, the page would show a price that isn't the one taken.
    return WingCfg("ShenYiActHongYunZhuanPanCfg")["perDrawlist"][draws_done_ + 1]["consume"][1];
  }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(WingActCmd::kTickets, rewards_, [this](int64_t paid, int64_t claimed) {
      charge_ = paid;
      rewardFlags_ = uint32_t(claimed);
    });
    RegisterProtocol(WingActCmd::kDrawn, [this](int cell) { wheel_->OnResult(cell); });
    // Arrives right after kDrawn, while the prize is still only owed. The mask has cell i at bit i
    // - 1.
    RegisterProtocol(WingActCmd::kWheel, wheel_, [this](int draws, int64_t won) {
      draws_done_ = draws;
      flags_ = uint32_t(won);
    });
  }

  static Value GetCfg() {
    // The same path through the table as in the realm's Draw, so that the cell number in kDrawn
    // points to the same prize here. A day without a row gives an empty wheel.
    const Value today =
        CombineRow(WingCfg("ShenYiActHongYunZhuanPanCfg")["combineTimesCfg"])["allDay"][WingAct::GetDay()];
    return today ? today["Pool"] : Value::NewTable();
  }
  // Takes the place in the table, whereas claims and flags use the "index" field of the row found
  // there.
  static Value GetReward(int row) { return WingCfg("ShenYiActHongYunZhuanPanCfg")["recharge"][row]; }
  // A missing price is checked before the tickets, so that a player who has won everything isn't
  // told to get more of them.
  std::string GetRefusal() const {
    const Value price = GetLotteryCfg();
    if (!price) return L("WingAct.Tip5");
    return Cost(price).IsEnough() ? "" : L("WingAct.Tip6");
  }
  std::string GetDesc() const {
    const std::string desc = WingCfg("ShenYiActHongYunZhuanPanCfg")["desc"].Str() + "\n";
    const Cost price(GetLotteryCfg());
    // Must come before parts[0] is read: when no turn is left there is no price and so no part.
    if (price.parts.empty()) return desc + L("WingAct.Tip5");
    const Cost::Part& tickets = price.parts[0];
    return desc + Format("消耗鸿运券：{wordcolor;f8f1df;%d}\n拥有鸿运券：{wordcolor;%s;%d}",
                         {tickets.need, GlobalFunc::GetColorStr(tickets.IsEnough()), tickets.have});
  }

  int draws_done_ = 0;
  uint32_t flags_ = 0, rewardFlags_ = 0;  // cells that were won; awards that were claimed
  int64_t charge_ = 0;
  Own<Lottery> wheel_;
  Own<Offer> rewards_;
};
static const HandlerOf<class WingActCtrl, WingActTurntableCC> turntable_handler;

class WingActTurntablePage : public LotteryPage {
  void InitSkin() override {
    LotteryPage::InitSkin();
    config_tab = {{"wing_act_skin", 1}};
  }
  void LoadCallBack(int index, int loaded_times) override {
    LotteryPage::LoadCallBack(index, loaded_times);
    rewards_ = Offer::OfView(view_def->GetKeys());
    list_ = CreateListView("phList", "phRewardCell", ClassOf<RewardRow>());
    list_->SetItemsInterval(5);
    // The description shows the tickets owned, so the page must follow the bag too.
    OnBagChange(ON(FlushPanel));
  }
  void FlushPanel() override {
    LotteryPage::FlushPanel();
    // Tells the button what a tap would cost now. When a turn raises the price from 1 to 2 the
    // meaning changes, and a quick second tap meant for the old price is not taken.
    N("btnDraw").SetMeaning(WingActTurntableCC::Instance->GetLotteryCfg()["count"].Int());
    list_->SetDataList(rewards_->GetSorted());
  }
  // Not owned: the Offer belongs to WingActTurntableCC.
  Offer* rewards_ = nullptr;
  Own<ListView> list_;
};
VIEW("WingAct#Turntable", WingActTurntablePage);
