// The calendar: an award for each signed day, for missed ones at a price, and more for totals of signed days.
#include "feature.h"
#include "game/bag/api.h"
#include "game/nobility/api.h"
#include "game/tip/api.h"
#include "game/welfare/commands.h"
#include "game/welfare/types.h"
#include "ui/cost/cost.h"
#include "ui/handlers.h"
#include "ui/widget/item_mark.h"

// Runs the sign-in calendar and the awards for totals of signed days. DailySignCC holds today's
// number, the count of signed days and two bit masks, which the page reads whenever it draws or
// handles a touch. Sending a request changes nothing locally: the state moves only when kSigns,
// kSigned or kTotals arrives, and OnChange then refreshes the page and the reminder. A touched day
// goes through OnClickDay, perhaps a question about nobility, and for a missed day a question
// about the price, before SendSignIn is called.
class DailySignCC : public BaseProtocol {
  SINGLETON(DailySignCC)

  void Init() override {
    BaseProtocol::Init();
    RegistRemind("WekfareSignIn", "Welfare#SignIn", ON(GetRemind));
  }

  static Value GetDailySignAwardCfg() { return Cfg("EveryDayCheck")["rewardList"][1]["awardLists"]; }
  static Value GetTotalSignCfg() { return Cfg("EveryDayCheck")["AccumulatedDaysAward"]; }
  static Value GetPrice() { return Cfg("EveryDayCheck")["supplementConsume"]; }  // of a missed day

  int GetToday() const { return sign_day_; }
  int GetTotalDay() const { return total_day_; }
  // Days count from 1 and day i is bit i - 1 of the mask, so days 1 and 3 signed arrive as 5. The
  // 32 bits are enough for a month.
  bool GetDaySignState(int day) const { return HasBit(daily_sign_mark_, day); }
  bool GetTotalSignState(int row) const { return HasBit(total_sign_mark_, row); }
  // Today itself does not count as missed. Before the first kSigns, sign_day_ is 0 and so no day
  // is missed.
  bool IsMissed(int day) const { return day < sign_day_ && !GetDaySignState(day); }
  // A total can be claimed once it is reached and its bit is still clear; with 5 signed days a row
  // for 3 qualifies and one for 7 does not.
  bool CanGetTotal(int row) const {
    return !GetTotalSignState(row) && GetTotalSignCfg()[row]["days"].Int() <= total_day_;
  }
  // Each reached row overwrites the one before, so the rows must be sorted by rising days. With
  // rows at 3 and 7 days and progress 30 and 70, 5 signed days give 30: the bar moves in steps,
  // not between rows. Below the first row it is 0.
  int64_t GetTotalSignProgress() const {
    int64_t progress = 0;
    for (const Value& row : GetTotalSignCfg())
      if (row["days"].Int() <= total_day_) progress = row["progress"].Int();
    return progress;
  }
  bool GetRemind() const {
    // Missed days are left out on purpose of this check, as they cost something; only today's free
    // signing and the reachable totals remind.
    bool can_get = !GetDaySignState(sign_day_);
    for (int row = 1, count = int(GetTotalSignCfg().Count()); row <= count; ++row)
      can_get |= CanGetTotal(row);
    return can_get;
  }

  void SendSignIn(int day) { SendProto(WelfareCmd::kSign, day); }
  void SendGetTotalSignAwardReq(int row) { SendProto(WelfareCmd::kClaimTotal, row); }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(WelfareCmd::kSigns, [this](int64_t totals, int64_t days, int count, int today) {
      total_sign_mark_ = uint32_t(totals);
      daily_sign_mark_ = uint32_t(days);
      total_day_ = count;
      // After the first message today is at least 1, so 0 can only mean that no data has come yet.
      sign_day_ = std::max(today, 1);
      OnChange();
    });
    RegisterProtocol(WelfareCmd::kSigned, [this](int day, int count) {
      // Only the one bit is set, while the count is taken from the server instead of being raised
      // here. A repeated message thus does no harm.
      daily_sign_mark_ = bit::_setBitValue(daily_sign_mark_, day, true);
      total_day_ = count;
      OnChange();
    });
    RegisterProtocol(WelfareCmd::kTotals, [this](int64_t totals) {
      total_sign_mark_ = uint32_t(totals);
      OnChange();
    });
  }

  void OnChange() {
    FlushOpenByDef("Welfare#SignIn");
    DoRemind("WekfareSignIn");
  }

  int sign_day_ = 0, total_day_ = 0;                    // today; number of signed days
  uint32_t daily_sign_mark_ = 0, total_sign_mark_ = 0;  // bits of the signed days, and of the claimed totals
};
static const HandlerOf<class WelfareCtrl, DailySignCC> daily_sign_handler;

class WelfareSignInPage : public SubView {
  struct SignRender : BaseRender {
    void CreateChildCallBack() override { cell = CreateItemPicture("phItem"); }
    void OnFlush() override {
      const auto& cc = *DailySignCC::Instance;
      const bool is_signed = cc.GetDaySignState(index);
      cell->SetData(data["reward"]);
      N("labDay").SetText(index);
      // A tier of 0 means that the day has no doubling, and the label is emptied because the cell
      // may have shown another day before.
      const int tier = GetDoublingTier(data);
      N("labCond").SetText(tier ? L("Welfare.SignNoble", {Nobility::GetBaronName(tier)}) : "");
      ShowMark(N("imgSign"), is_signed);
      N("imgPatch").SetVisible(cc.IsMissed(index));
      // The effect marks only today while it is unsigned; a missed day gets the patch image
      // instead.
      Node(view).AddRemindEffect(index == cc.GetToday() && !is_signed, {.scale_x = 1.1f, .scale_y = 1.1f});
    }
    bool CanSelect() const override { return false; }
    Own<ItemCell> cell;
  };
  struct TotalSignCell : BaseRender {
    void CreateChildCallBack() override { cell = CreateItemPicture("phItem"); }
    void OnFlush() override {
      const auto& cc = *DailySignCC::Instance;
      cell->SetData(data["reward"][1]);
      cell->SetRemind(cc.CanGetTotal(index));
      Node(cell->GetView()).AddRemindEffect(cc.CanGetTotal(index));
      N("labDays").SetText(L("Welfare.SignTotal", {data["days"]}));
      ShowMark(N("imgGet"), cc.GetTotalSignState(index));
    }
    bool CanSelect() const override { return false; }
    Own<ItemCell> cell;
  };

  void InitSkin() override { config_tab = {{"welfare_skin", 8}}; }
  void LoadCallBack(int, int) override {
    calendar_ = CreateGridScroll("phCalendar", "phDay", ClassOf<SignRender>(), kWeek, 132, ON(OnClickDay));
    totals_ = CreateListView("phTotals", "phTotal", ClassOf<TotalSignCell>(), ON(OnClickTotal),
                             ScrollDir::Horizontal);
    totals_->SetCenter(true, 0, 20);
    bar_ = CreateProgressBar("bar_total");
  }
  void ShowIndexCallBack(int) override {
    FlushPanel();
    // Scrolls after FlushPanel, when the grid has its rows. The lower bound of 1 covers a page
    // opened before kSigns, while today is still 0.
    calendar_->JumpToVerticalIndex(std::max(cc_->GetToday(), 1));
  }
  void FlushPanel() override {
    const Value days = DailySignCC::GetDailySignAwardCfg();
    N("richDesc").ParseRichText(L("Welfare.SignIn1", {cc_->GetTotalDay(), days.Count()}), 20);
    bar_->SetPercent(float(cc_->GetTotalSignProgress()), false);
    totals_->SetDataList(DailySignCC::GetTotalSignCfg());
    calendar_->SetDataList(days);
  }

  static void ShowTip(const Value& award) {
    TipApi::OpenItem(ItemData::ToItem(award), EquipTip::FROM_NORMAL);
  }

  void OnClickDay(int day, const Value& row) {
    // Only an unsigned today or a missed day leads on to signing. Days already signed and days to
    // come just show their award.
    const bool is_today = day == cc_->GetToday() && !cc_->GetDaySignState(day);
    if (!is_today && !cc_->IsMissed(day)) return ShowTip(row["reward"]);
    // The day may end while the question is open.
    const auto sign = [this, day] { cc_->IsMissed(day) ? AskToPay(day) : cc_->SendSignIn(day); };
    const int tier = GetDoublingTier(row);
    // A role whose nobility reaches the tier signs without being asked: for tier 3, level 3 signs
    // at once and level 2 gets the question. There the confirm button leads to the nobility page,
    // and the other one signs at the present level.
    if (tier <= Nobility::GetLevel()) return sign();
    Alert* question = ShowCommon(
        alert_, L("Welfare.SignIn2", {Nobility::GetBaronName(tier)}) + L("Welfare.SignIn3"),
        [] { OpenViewByDef("Nobility#Baron"); }, {}, L("Common.Confirm"), L("Welfare.SignIn4"), sign);
    question->SetIsAnyClickClose(true);  // a touch beside it or the back key chooses neither
  }
  void AskToPay(int day) {
    const Value price = DailySignCC::GetPrice();
    // The price is captured by value, so the one that was shown is the one that is paid.
    ShowCommon(pay_alert_, L("Welfare.GoldFindBack", {price["count"], BagApi::GetConsumeName(price)}),
               [this, day, price] { Cost(price).Send([this, day] { cc_->SendSignIn(day); }); });
  }
  void OnClickTotal(int row, const Value& cfg) {
    // Totals that are not reached yet or were already claimed show their first award instead.
    cc_->CanGetTotal(row) ? cc_->SendGetTotalSignAwardReq(row) : ShowTip(cfg["reward"][1]);
  }

  // Six, despite the name; the grid gets it in LoadCallBack.
  static constexpr int kWeek = 6;
  DailySignCC* cc_ = DailySignCC::Instance;
  Own<GridScroll> calendar_;
  Own<ListView> totals_;
  Own<ProgressBar> bar_;
  // AskToPay can run from a button of alert_, so the second question has an Alert of its own.
  Own<Alert> alert_, pay_alert_;
};
VIEW("Welfare#SignIn", WelfareSignInPage);
