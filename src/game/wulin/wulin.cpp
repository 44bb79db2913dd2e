// The martial league: everybody against everybody. Whoever stays on the ground is paid again and again.
#include "game/activity/api.h"
#include "ui/window/activity_handler.h"
#include "ui/window/activity_panel.h"
#include "ui/window/scene_npc_view.h"

class ActivityWuLinCC : public ActivityHandler {
  SINGLETON(ActivityWuLinCC)
  int myRank = 0;
  Value rankList = Value::NewTable();  // {rank, name, point} each

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(39, ON(ReadUpdateInfo));
    RegisterProtocol(40, ON(ReadResultInfo));
    RegisterProtocol(48, ON(ReadTimeAward));
  }

  void ReadUpdateInfo(MsgReader& in) {
    myRank = in.Short();
    rankList = Value::NewTable();
    for (int count = in.UChar(), rank = 1; rank <= count; ++rank) {
      const std::string name = in.Str();
      rankList.Push({{"rank", rank}, {"name", name}, {"point", in.Int()}});
    }
    FlushOpenByDef("ActWuLinOpt");
  }

  void ReadResultInfo(MsgReader& in) {
    ActivityBaseResultView::Result result;
    result.ReadPlaces(in, "ActWuLin.Tip1");
    result.mine = L("ActWuLin.Tip3", {in.UShort()});
    result.awards = ReadAwards(in);
    ActivityBaseResultView::Show("ActWuLinResult", result);
    myRank = 0;
    rankList = Value::NewTable();
  }

  void ReadTimeAward(MsgReader& in) {
    const int seconds = in.UChar();
    ActivityBaseTimeAwardView::Show("ActWuLinAward", seconds, L("ActWuLin.Tip6"),
                                    seconds ? L("ActWuLin.Tip5", {in.Int()}) : "");
  }
};

static const DailyActivity league{DAILY_ACTIVITY_TYPE::WULIN_ZHENG_BA,
                                  [](MsgReader& in) { ActivityWuLinCC::Instance->ReadTime(in); },
                                  {"ActWuLinOpt"}};

VIEW("ActWuLinNpc", ActivityNpcView<NPC_DIALOG_TYPE::WU_LIN>);
VIEW("ActWuLinResult", ActivityBaseResultView);
VIEW("ActWuLinAward", ActivityBaseTimeAwardView);

class ActivityWuLinOptView : public ActivityPanel {
  void InitSkin() override { config_tab = {{"wulin_ui_cfg", 1}}; }
  void LoadCallBack(int, int) override {
    ranking = CreateListView("phRank", "phRankCell", ClassOf<RankCell>());
    Click("btnAward", [] { Activity::ShowRankAwards(L("ActWuLin.Tip2"), Cfg("wlzbCfg")["rankAwards"], ""); });
  }
  void FlushPanel() override {
    N("labMyRank").SetText(ActivityWuLinCC::Instance->myRank);
    ranking->SetDataList(ActivityWuLinCC::Instance->rankList);
  }
  double GetLastTime() override { return ActivityWuLinCC::Instance->GetLastTime(); }
  std::string GetTimeStr() override {
    if (const double left = GetLastTime(); left > 0) time = TimeUtil::FormatSecond2HMS(left);
    return time;
  }

  Own<ListView> ranking;
  std::string time;
};
VIEW("ActWuLinOpt", ActivityWuLinOptView);
