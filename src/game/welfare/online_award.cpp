// Awards for the time online today. The server sends that time now and then, and the client counts on by its own clock: the server's may
// not be known yet.
#include "feature.h"
#include "game/welfare/api.h"
#include "game/welfare/commands.h"
#include "ui/handlers.h"
#include "ui/reward/reward_row.h"

using enum REWARD_STATE;

// Holds the seconds online from the last message and the client's time when it came, and adds the
// time since then to get the present total. From that total follow the state of each award, a
// timer for the next award to be reached, and the times on the page. OnInfo takes in a message,
// and OnChange sets the timer and updates the Offer. The page reads the total anew each second
// without asking the server.
class OnlineAwardCC : public BaseProtocol {
  SINGLETON(OnlineAwardCC)

  void Init() override {
    BaseProtocol::Init();
    awards_ = New<Offer>(Offer::Config{
        .rows = [] { return GetOnlineAwardCfg(); },
        .state = [this](int row) { return GetState(GetOnlineAwardCfg()[row]); },
        .claim =
            [this](int row) { SendProto(WelfareCmd::kClaimOnline, GetOnlineAwardCfg()[row]["index"].Int()); },
        .title =
            [](int row) {
              // Whole minutes, with the rest cut off: 90 seconds are shown as 1.
              const int64_t seconds = GetOnlineAwardCfg()[row]["online"].Int();
              return L("Welfare.OnlineNeed", {seconds / 60});
            },
        .desc = [] { return L("Welfare.OnlineDesc"); },
        .views = {"Welfare#Online"},
        .remind = "OnlineReward"});
    Bind({OtherEventType::PASS_DAY, OtherEventType::OPEN_DAY_CHANGE}, ON(RecvMainInfoCallBack));
  }

  static Value GetOnlineAwardCfg() { return Cfg("OnlineTimeAward")["allAwards"]; }
  int64_t GetOnlineTime() const {
    // Before the first message the time is 0. Afterwards parts of a second are dropped: 100
    // seconds in the message and 30.9 since then give 130.
    return start_time_ ? online_today_ + int64_t(Status::NowTime - *start_time_) : 0;
  }
  bool GetOnlineRewardMark(int index) const { return award_mark_[index] == 1; }
  REWARD_STATE GetState(const Value& row) const {
    // Marks go by the index in the config row, not by the row's place. A claimed award is got
    // whatever the time says.
    if (GetOnlineRewardMark(int(row["index"].Int()))) return GOT;
    return row["online"].Int() <= GetOnlineTime() ? ABLE : LATER;
  }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(WelfareCmd::kOnline, ON(OnInfo));
    RegisterProtocol(WelfareCmd::kWeeklyExchange, [](Unread) {});
  }

  void OnInfo(const WelfareCmd::Online& online) {
    // The seconds and their start belong together: with only one of them replaced, the time
    // between two messages would count twice or be lost.
    online_today_ = online.seconds;
    start_time_ = Status::NowTime;
    award_mark_ = online.claimed;
    OnChange();
    Fire(OnlineAward::ONLINE_AWARD_DATA);
  }
  // On a new day the time since the last message doesn't count any more.
  void RecvMainInfoCallBack() {
    // Without a message start_time_ has to stay empty, because that is what makes GetOnlineTime
    // return 0.
    if (start_time_) start_time_ = Status::NowTime;
    SendProto(WelfareCmd::kAskOnline);
  }

  // Updates the awards, and again once the next one is reached.
  void OnChange() {
    // The shortest time to an award not yet reached. At 250 seconds, awards at 60, 300 and 600
    // leave -190, 50 and 350, so it becomes 50. It stays 0 when all are reached, and then no timer
    // is set.
    int64_t wait = 0;
    for (const Value& row : GetOnlineAwardCfg())
      if (const int64_t left = row["online"].Int() - GetOnlineTime(); left > 0 && (!wait || left < wait))
        wait = left;
    // Messages lead here as well as the timer, so the earlier timer goes first; otherwise several
    // would run side by side.
    CancelQuest(next_award_);
    if (wait) next_award_ = AddDelayTimer(ON(OnChange), double(wait));
    awards_->OnChange();
  }

  int64_t online_today_ = 0;  // seconds, at start_time_
  std::optional<double> start_time_;
  List<int> award_mark_;  // by the index of the award, 1: claimed
  int next_award_ = 0;
  Own<Offer> awards_;
};
static const HandlerOf<class WelfareCtrl, OnlineAwardCC> online_award_handler;
PROVIDE(OnlineAward::GetOnlineTime, OnlineAwardCC::GetOnlineTime);

class WelfareOnlinePage : public RewardPage {
  struct Cell : RewardRow {
    void OnFlush() override {
      RewardRow::OnFlush();
      if (data) ShowTime();
    }
    // Apart from OnFlush, so that the tick each second changes just the text and the bar.
    void ShowTime() {
      const auto& cc = *OnlineAwardCC::Instance;
      const int64_t need = GetCfg()["online"].Int(), now = cc.GetOnlineTime();
      // Able and got both count as done. Otherwise need is above now: 600 against 450 shows 150
      // seconds left and a bar of 75 percent.
      const bool is_done = cc.GetState(GetCfg()) != LATER;
      N("labBar").SetText(is_done ? L("Welfare.DoneStr") : TimeUtil::FormatSecond2HMS(double(need - now)));
      N("barTime").SetPercent(is_done ? 100 : float(now) * 100 / float(need));
    }
  };

  void InitSkin() override { config_tab = {{"welfare_skin", 3}}; }
  void LoadCallBack(int index, int loaded_times) override {
    RewardPage::LoadCallBack(index, loaded_times);
    AddRunQuest(ON(ShowTime), 1);
  }
  RenderClass GetRender() const override { return ClassOf<Cell>(); }
  std::string GetTimeStr() const override {
    return L("Welfare.OnlineToday", {TimeUtil::FormatSecond2HMS(double(OnlineAward::GetOnlineTime()))});
  }

  void ShowTime() {
    if (!IsOpen()) return;
    // GetRender makes each item a Cell, and the cast relies on it. Rows without nodes or data are
    // passed over, as ShowTime uses both.
    for (const auto& row : list->GetAllItems())
      if (auto* cell = dynamic_cast<Cell*>(row.get()); cell->IsUiCreated() && cell->GetData())
        cell->ShowTime();
  }
};
VIEW("Welfare#Online", WelfareOnlinePage);
