// Goals of a merged server: each day something to raise, with awards for several steps. Goals of earlier days stay open.
#include "feature.h"
#include "game/combine_target/api.h"
#include "game/combine_target/commands.h"
#include "ui/handlers.h"
#include "ui/reward/event_time.h"
#include "ui/reward/offer_tabs.h"
#include "ui/widget/title.h"
#include "ui/window/act_window.h"

using enum REWARD_STATE;

// Client side of the goals. It keeps the progress and the claimed goals of each day as the server
// reports them, and works out row states, the first tab and the reminder from these. Claims are
// only sent; the state changes when the server answers with kDay.
class CombineTargetCC : public BaseProtocol {
  SINGLETON(CombineTargetCC)
  void Init() override {
    BaseProtocol::Init();
    // Tabs are made for the longest event there can be, and shows hides the days that haven't come
    // yet.
    days_ = New<OfferTabs>(OfferTabs::Config{.most = CountDays(),
                                             .offer = ON(GetGoals),
                                             .name = [](int day) { return L("CombineServer.Tip3", {day}); },
                                             .shows = [](int day) { return day <= GetCombineDays(); },
                                             .start = ON(GetFirstDay),
                                             .view = "CombineTarget#Goals"});
    RegistRemind("CombineTarget", "CombineTarget", [this] {
      // Nothing is reminded of after persistDay. Before that, a day without goals of its own is
      // skipped by the limit: on day 9 with goals for 7 days, days 1 to 7 are checked. With today
      // at 0 the loop doesn't run.
      const int today = GetCombineDays();
      if (today > Cfg("CombineServerTargetCfg")["persistDay"].Int()) return false;
      for (int day = 1; day <= std::min(today, CountDays()); ++day)
        if (days_->GetOffer(day)->HasAward()) return true;
      return false;
    });
    // A new day can bring in another set of goals or end the event, without any message about
    // progress.
    Bind({OtherEventType::PASS_DAY, OtherEventType::COMBINED_DAY_CHANGE},
         [this] { DoRemindDelayTime("CombineTarget"); });
  }

  // Lists of 5 and 7 days give 7. This fixes the number of tabs at Init, so it must not depend on
  // the present number of merges.
  static int CountDays() {  // the most of any number of merges
    size_t days = 0;
    for (const Value& row : Cfg("CombineServerTargetCfg")["everyDayCfg"])
      days = std::max(days, size_t(row["everyDayTarget"].Count()));
    return int(days);
  }
  static Value GetIndexCfg(int day) {
    return CombineRow(Cfg("CombineServerTargetCfg")["everyDayCfg"])["everyDayTarget"][day];
  }
  // Gathers the fields in the form that HandleLink and the link of a row take.
  static Value GetLink(int day) {
    const Value cfg = GetIndexCfg(day);
    return {{"way", cfg["wayIndex"]}, {"wayList", cfg["wayList"]}, {"viewLink", cfg["viewLink"]}};
  }
  int64_t GetCount(int day) const { return daysInfo_[day].nowCount; }
  // A goal with showStage counts levels, which are written as stage and stars: 10 becomes "1阶10星".
  // Other values stay plain numbers.
  static std::string GetValueStr(int day, int64_t value) {
    return GetIndexCfg(day)["showStage"] ? GlobalFunc::GetStageStarStrByLv(int(value))
                                         : std::to_string(value);
  }
  void SendQuery(int day) { SendProto(CombineTargetCmd::kAsk, day); }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(CombineTargetCmd::kDay, [this](int64_t count, int64_t claimed, int day) {
      if (day < 1) return;  // the server was never merged
      // Stored before OnChange and the event below, whose listeners read these numbers.
      daysInfo_.Set(day, {count, uint32_t(claimed)});
      // Only the first message asks for the days before it: day 4 requests 1, 2 and 3. The answers
      // arrive here too, and without the flag each would send requests again.
      if (!std::exchange(isInit_, true))
        for (int earlier = 1; earlier < day; ++earlier) SendQuery(earlier);
      days_->OnChange();
      DoRemindDelayTime("CombineTarget");
      Fire(CombineTarget::EventInfo);
    });
    // Registered with an empty handler, so the message is accepted and dropped.
    RegisterProtocol(CombineTargetCmd::kRanking, [](Unread) {});
  }

  struct Day {
    int64_t nowCount = 0;
    uint32_t gotMark = 0;  // claimed goals, goal i is bit i
  };

  // The claimed bit is tested first, because the progress of a claimed goal is still high enough
  // and would make it ABLE again.
  REWARD_STATE GetState(int day, int goal) const {
    if (daysInfo_[day].gotMark >> goal & 1) return GOT;
    return GetIndexCfg(day)["condList"][goal]["count"].Int() <= GetCount(day) ? ABLE : NOT;
  }
  // Opens at the earliest day with something to claim, else at today. Once the goals have run out,
  // today is held at the last day that has them; it never goes below 0.
  int GetFirstDay() const {
    const int today = std::min(GetCombineDays(), CountDays());
    for (int day = 1; day <= today; ++day)
      if (days_->GetOffer(day)->HasAward()) return day;
    return std::max(today, 0);
  }
  // The functions capture the day and read config and progress at each call, so one Offer stays
  // right as messages arrive.
  Offer::Config GetGoals(int day) {
    return {.rows = [day] { return GetIndexCfg(day)["condList"]; },
            .state = [this, day](int goal) { return GetState(day, goal); },
            .claim = [day](int goal) { SendProto(CombineTargetCmd::kClaim, goal, day); },
            .title =
                [this, day](int goal) {
                  const Value cfg = GetIndexCfg(day);
                  const int64_t need = cfg["condList"][goal]["count"].Int(), now = GetCount(day);
                  // With 3 of 10 reached the title ends in "(3/10)". Stages show the goal alone,
                  // as in "(1阶6星)". The colour tells whether it is reached in both cases.
                  return cfg["title"].Str() +
                         Format("{wordcolor;%s;(%s%s)}",
                                {GlobalFunc::GetColorStr(now >= need),
                                 cfg["showStage"] ? "" : std::to_string(now) + "/", GetValueStr(day, need)});
                },
            .link = [day](int) { return GetLink(day); },
            .button =
                [this, day](int goal) {
                  // Just an unreached goal names a way to get further: a view to go to if there is
                  // a viewLink, else a list of ways.
                  if (GetState(day, goal) != NOT) return std::string();
                  return L(GetIndexCfg(day)["viewLink"] ? "Common.Go" : "Common.GetWay");
                },
            .desc = [] { return L("CombineTarget.Tip4"); },
            .ends = [] { return EventTime::OpenDays("CondCombineTarget"); }};
  }

  // Indexed by the day, counted from 1, and filled in the order in which the answers come.
  List<Day> daysInfo_;
  bool isInit_ = false;
  Own<OfferTabs> days_;
};
// Lets other features read the progress through the port without knowing this class.
PROVIDE(CombineTarget::GetCount, CombineTargetCC::GetCount);

class CombineTargetCtrl : public HandlersCtrl<CombineTargetCtrl, CombineTargetCC> {
  SINGLETON(CombineTargetCtrl)
};
MODULE(CombineTargetCtrl);

class CombineTargetView : public ActWindow5 {
  void LoadCallBack(int index, int loaded_times) override {
    ActWindow5::LoadCallBack(index, loaded_times);
    tabbar->GetView()->setVisible(false);  // there is only one page
  }
};
VIEW("CombineTarget", CombineTargetView);

// Page of one day's goals. Its ShowTab runs again with each change, so it has to set both the
// shown and the hidden state of every part.
class CombineTargetPage : public OfferTabsPage {
  void InitSkin() override { config_tab = {{"combine_target_ui_cfg", 1}}; }
  void LoadCallBack(int index, int loaded_times) override {
    OfferTabsPage::LoadCallBack(index, loaded_times);
    last_ = CreateItemListView("phLast");
    title_ = New<Title>();
    N("grpTitle").Add(title_->GetView(), 100).SetPosition(80, 35);
    Click("btnDo", ON(OpenBargains));
    Click("btnWay", [this] {
      // A day with a buyLink leads to that shop, and the page of bargains is then told to select
      // the same day. Without one, the button offers the ways of the goal.
      const Value shop = CombineTargetCC::GetIndexCfg(tab)["buyLink"];
      if (!shop) return GlobalFunc::HandleLink(CombineTargetCC::GetLink(tab), N("btnWay"));
      OpenViewByDef(shop.Str());
      FlushOpenByDef("CombineServer#Preferential", 0, "select", Value::List({tab}));
    });
  }
  void ShowIndexCallBack(int index) override {
    // Forgotten before the base class shows anything, so that opening the page again asks anew
    // even for the same day.
    asked_ = 0;
    OfferTabsPage::ShowIndexCallBack(index);
  }
  void OpenBargains() { OpenFlushByDef("CombineServer#Preferential", 0, "select", Value::List({tab})); }

  // Besides the list, shows the last goal of the day with its awards.
  void ShowTab(int day) override {
    // The answer changes the offer and so brings this method up again. Asking once for each
    // selected day keeps this from going round endlessly.
    if (std::exchange(asked_, day) != day) CombineTargetCC::Instance->SendQuery(day);
    const Value cfg = CombineTargetCC::GetIndexCfg(day), goals = cfg["condList"];
    // Goals are counted from 1, so the count is also the index of the last one.
    const int count = int(goals.Count());
    last_->SetData(offer->GetAwards(count));
    title_->SetTitleId(int(cfg["titleShowID"].Int()));
    N("imgBanner").SetVisible(bool(cfg["banner"]));
    // The image is set only if there is one; a day without a banner keeps the hidden node's old
    // picture.
    if (cfg["banner"]) N("imgBanner").SetImage(ResPath::GetCombineTarget(cfg["banner"].Str()));
    N("labRequire")
        .SetText(L("CombineTarget.Tip3",
                   {cfg["title"], CombineTargetCC::GetValueStr(day, goals[count]["count"].Int())}));
    N("labNow").SetText(L("CombineTarget.Now",
                          {CombineTargetCC::GetValueStr(day, CombineTargetCC::Instance->GetCount(day))}));
    // The stamp and the button exclude each other, and both follow the last goal alone, whatever
    // was claimed before it.
    const bool is_done = offer->State(count) == GOT;
    N("imgDone").SetVisible(is_done);
    N("btnWay").SetVisible(!is_done).SetText(L(cfg["buyLink"] ? "CombineTarget.Tip6" : "Common.GetWay"));
  }

  int asked_ = 0;  // the day last requested from the server
  Own<ItemListView> last_;
  Own<Title> title_;
};
VIEW("CombineTarget#Goals", CombineTargetPage);
