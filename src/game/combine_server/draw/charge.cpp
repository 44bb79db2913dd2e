// Each day with enough recharging gives a turn of the wheel. Winning all its prizes gives the great one.
#include "core/bit.h"
#include "feature.h"
#include "game/chongzhi/api.h"
#include "game/combine_server/draw/commands.h"
#include "net/sys_activity_type.h"
#include "ui/handlers.h"
#include "ui/reward/event_time.h"
#include "ui/reward/reward_row.h"
#include "ui/wheel/lottery_box.h"

using enum REWARD_STATE;

// Runs a wheel whose turns are earned by days of recharging, and one great award for emptying it.
// One server message fills the counters, the mask of won prizes and the claimed flag, which the
// callbacks of wheel_ and great_ read. A turn is a chain: the request goes out, the server names
// the cell, the wheel runs to it, and only when it stops is the prize claimed. The page below
// shows both parts.
class CSChargeCC : public BaseProtocol {
  SINGLETON(CSChargeCC)
  void Init() override {
    BaseProtocol::Init();
    // Turns left are the days earned less the turns used: 5 days and 3 turns leave 2.
    wheel_ = New<Lottery>(
        Lottery::Config{.prizes = [] { return GetCombineCfg()["Pool"]; },
                        .won = [this](int cell) { return HasBit(stateSign_, cell); },
                        .draws = [this] { return day_ - gets_; },
                        .room = 11,
                        .draw = [this] { SendProto(CombineDrawCmd::kTurnCharge); },
                        .stopped = [this](int, const Value&) { SendProto(CombineDrawCmd::kClaimCharge); },
                        .desc = ON(GetDesc),
                        .ends = [] { return EventTime::Of(SysActivityType::CSCharge); },
                        .views = {"CombineServer#Charge"},
                        .remind = "CombineServerCharge"});
    // The great award is a single row. State and button text test the claimed flag first and the
    // full wheel second, and they must keep the same order, or the text would not fit what a press
    // does.
    great_ = New<Offer>(Offer::Config{
        .rows =
            [] {
              return Value::List({{{"awards", GetCombineCfg()["bigAwards"]}}});
            },
        .state = [this](int) { return isReceive_    ? GOT
                                      : HasWonAll() ? ABLE
                                                    : NOT; },
        .claim = [this](int) { SendProto(CombineDrawCmd::kClaimLast); },
        .go = [](int) { Chongzhi::GoToRechargeView(false, "DreamPurchase", false); },
        .button = [this](int) { return isReceive_    ? ""
                                       : HasWonAll() ? "领取大奖"
                                                     : "前往充值"; },
        .views = {"CombineServer#Charge"}});
    // The description shows today's recharging, which comes from outside this class, so its change
    // has to refresh the parts too.
    Bind(OtherEventType::TODAY_CHARGE_GOLD_CHANGE, ON(OnChange));
  }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(CombineDrawCmd::kChargeWheel, [this](int days, int turns, bool is_claimed, int64_t won) {
      day_ = days;
      gets_ = turns;
      isReceive_ = is_claimed;
      stateSign_ = uint32_t(won);
      OnChange();
    });
    // Only the animation starts here. The turns used and the won mask stay as they are until the
    // next kChargeWheel message.
    RegisterProtocol(CombineDrawCmd::kChargeTurned, [this](int cell) { wheel_->OnResult(cell); });
    RegisterProtocol(CombineDrawCmd::kLast, [this](bool is_claimed) {
      isReceive_ = is_claimed;
      OnChange();
    });
  }

  static Value GetCombineCfg() { return CombineRow(Cfg("CombineContiLuckDraw")["awardLists"]); }
  // The cell count is tested first so that a wheel without prizes can't make the great award
  // claimable.
  bool HasWonAll() const { return wheel_->GetCells() && wheel_->IsAllWon(); }
  void OnChange() {
    wheel_->OnChange();
    great_->OnChange();
  }
  std::string GetDesc() const {
    const Value cfg = Cfg("CombineContiLuckDraw");
    // Both amounts go through GetRmbValue, so they are compared in one unit. Today's amount is
    // capped at the need: 250 of 100 is shown as 100 of 100.
    const int64_t days = cfg["maxCount"].Int(), need = GlobalFunc::GetRmbValue(cfg["drawZs"].Int()),
                  today = std::min<int64_t>(GlobalFunc::GetRmbValue(Chongzhi::GetTodayCharge()), need);
    // Once today's need is met the second line of the text gets 0, and until then 1.
    const bool has_today = today >= need;
    return L("CombineServer.Tip142", {GlobalFunc::GetColorStr(has_today), today, need}) + "\n" +
           L("CombineServer.Tip144", {GlobalFunc::GetColorStr(!has_today), has_today ? 0 : 1}) + "\n" +
           L("CombineServer.Tip143", {GlobalFunc::GetColorStr(day_ >= days), day_, days}) + "\n" +
           L("CombineServer.Tip134", {GlobalFunc::GetColorStr(day_ > gets_), day_ - gets_});
  }

  int day_ = 0, gets_ = 0;  // days with recharging; turns used
  uint32_t stateSign_ = 0;  // won prizes, prize i is bit i - 1
  bool isReceive_ = false;
  Own<Lottery> wheel_;
  Own<Offer> great_;
};
static const HandlerOf<class CombineServerCtrl, CSChargeCC> charge_handler;

class CSChargePage : public LotteryPage {
  void InitSkin() override {
    LotteryPage::InitSkin();
    config_tab = {{"combine_server_draw_ui_cfg", 1}};
  }
  void LoadCallBack(int index, int loaded_times) override {
    LotteryPage::LoadCallBack(index, loaded_times);
    great_ = New<RewardBox>(this);
  }
  void FlushPanel() override {
    LotteryPage::FlushPanel();
    // The offer is found by the page's own key, so great_ in the handler has to list this view's
    // name. Row 1 is its only row.
    great_->Show(Offer::OfView(view_def->GetKeys()), 1);
  }
  Own<RewardBox> great_;
};
VIEW("CombineServer#Charge", CSChargePage);
