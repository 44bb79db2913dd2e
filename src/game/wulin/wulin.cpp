// The martial league: all players fight each other, and are paid regularly while they stay.
#include "game/activity/api.h"
#include "game/wulin/commands.h"
#include "ui/window/activity_handler.h"
#include "ui/window/activity_panel.h"
#include "ui/window/scene_npc_view.h"

// Keeps what the league's messages tell, so that the window can read it through Instance whenever
// it flushes.
class ActivityWuLinCC : public ActivityHandler {
  SINGLETON(ActivityWuLinCC)
  int myRank = 0;
  Value rankList = Value::NewTable();  // {rank, name, point} each

 private:
  void RegisterAllProtocols() override {
    // The server sends the role's own rank apart from the list of the first ones, so a role
    // outside that list still sees its rank.
    RegisterProtocol(WulinCmd::kRanks, [this](int rank, const List<ActivityCmd::Ranked>& first) {
      myRank = rank;
      rankList = ActivityCmd::ListRanks(first);
      Fire(Activity::EventUpdateInfo);  // at once, as the result clears the ranking
    });
    // The result view gets its own Result object, so it doesn't depend on the two fields, which
    // are reset right after it is shown.
    RegisterProtocol(WulinCmd::kResult, [this](const ActivityCmd::Result& told) {
      ActivityBaseResultView::Result result;
      result.Add(told, "ActWuLin.Tip1", "ActWuLin.Tip3");
      ActivityBaseResultView::Show("ActWuLinResult", result);
      myRank = 0;
      rankList = Value::NewTable();
    });
    RegisterProtocol(WulinCmd::kNextPay, [](int seconds, int gold) {
      ActivityBaseTimeAwardView::Show("ActWuLinAward", seconds, L("ActWuLin.Tip6"),
                                      L("ActWuLin.Tip5", {gold}));
    });
  }
};
MODULE(ActivityWuLinCC);

// The seconds left are stored in the handler. The panel reads them back through GetLastTime.
static const DailyActivity league{DAILY_ACTIVITY_TYPE::WULIN_ZHENG_BA,
                                  [](UInt left) { ActivityWuLinCC::Instance->SetLastTime(left); },
                                  {"ActWuLinOpt"}};

VIEW("ActWuLinNpc", ActivityNpcView<NPC_DIALOG_TYPE::WU_LIN>);
VIEW("ActWuLinResult", ActivityBaseResultView);
VIEW("ActWuLinAward", ActivityBaseTimeAwardView);

class ActivityWuLinOptView : public ActivityPanel {
  void InitSkin() override { config_tab = {{"wulin_ui_cfg", 1}}; }
  void LoadCallBack(int, int) override {
    ranking_ = CreateListView("phRank", "phRankCell", ClassOf<RankCell>());
    Click("btnAward", [] { Activity::ShowRankAwards(L("ActWuLin.Tip2"), Cfg("wlzbCfg")["rankAwards"], ""); });
  }
  void FlushPanel() override {
    // This local name hides the DailyActivity of the same name above.
    const ActivityWuLinCC& league = *ActivityWuLinCC::Instance;
    N("labMyRank").SetText(league.myRank);
    ranking_->SetDataList(league.rankList);
  }
  double GetLastTime() override { return ActivityWuLinCC::Instance->GetLastTime(); }
  std::string GetTimeStr() override {
    // Once no time is left, time_ isn't written again, so the last text stays: after "left" falls
    // from 1 to 0, the text for 1 is still returned. Before the first positive time it is empty.
    if (const double left = GetLastTime(); left > 0) time_ = TimeUtil::FormatSecond2HMS(left);
    return time_;
  }

  Own<ListView> ranking_;
  std::string time_;
};
VIEW("ActWuLinOpt", ActivityWuLinOptView);
