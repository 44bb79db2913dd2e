// Seven tasks a day, joined like stars, and two awards for how many of them are done.
#include "game/activity/api.h"
#include "game/combine_server/cards/task_path.h"
#include "net/sys_activity_type.h"
#include "ui/handlers.h"
#include "ui/reward/event_time.h"

using enum REWARD_STATE;

class CSSevenStarCC : public BaseProtocol {
  SINGLETON(CSSevenStarCC)
  void Init() override {
    BaseProtocol::Init();
    path.rows = [] {
      return GetCfg()["allActivity"][Activity::GetSysActivityCurDay(SysActivityType::SevenStar)]["questList"];
    };
    Offer::Config config = path.Describe([this](int task) { SendGetAward(OfTask, task); });
    config.desc = [] { return L("CombineServer.Tip151"); };
    config.ends = [] { return EventTime::Of(SysActivityType::SevenStar); };
    config.views = {"CombineServer#SevenStar"};
    config.remind = "CombineServerSevenStar";
    tasks = New<Offer>(std::move(config));
    totals = New<Offer>(
        Offer::Config{.rows = [] { return GetCfg()["EndAwards"]; },
                      .state =
                          [this](int total) {
                            const Offer::Progress done = GetDone(total);
                            return isGetAward[total] ? GOT : done.have >= done.need ? ABLE : LATER;
                          },
                      .claim = [this](int total) { SendGetAward(OfTask + total, 0); },
                      .awards = [](int total) { return GetCfg()["EndAwards"][total]["award"]; },
                      .title = [this](int total) { return L("CombineServer.Tip150", {GetDone(total).need}); },
                      .progress = ON(GetDone),
                      .in_order = true,
                      .views = {"CombineServer#SevenStar"},
                      .remind = "CombineServerSevenStar"});
  }

 private:
  void RegisterAllProtocols() override {
    sys_id = ProtocolIDConst::Activity2;
    RegisterProtocol(230, [this](MsgReader& in) {
      const int kind = in.Char(), task = in.Char();
      if (kind == OfTask)
        path.list.At(task).isGet = true;
      else
        isGetAward.Set(kind - OfTask, 1);
      completeCount = in.Char();
      OnChange();
    });
    RegisterProtocol(231, [this](MsgReader& in) {
      completeCount = in.Char();
      path.list.Clear();
      for (int count = in.Char(); count > 0; --count) {
        in.Char();  // they come in their order
        const int progress = in.Int();
        path.list.Push({progress, in.Char() == 1});
      }
      for (int total : {1, 2}) isGetAward.Set(total, in.Char());
      OnChange();
    });
    RegisterProtocol(232, [this](MsgReader& in) {
      const int task = in.Char();
      path.list.Set(task, {in.Int(), path.list[task].isGet});
      OnChange();
    });
  }

  enum Kind { OfTask = 1 };  // those above are the totals

  static Value GetCfg() { return CombineRow(Cfg("QiXingTaskCfg")["actLists"]); }
  Offer::Progress GetDone(int total) const {
    return {completeCount, Cfg("QiXingTaskCfg")["limitCount"][total].Int()};
  }
  void SendGetAward(int kind, int index) { SendProto(164, Char(kind), Char(index)); }
  void OnChange() {
    tasks->OnChange();
    totals->OnChange();
  }

  TaskPath path;
  int completeCount = 0;
  List<int> isGetAward;  // of the totals; 1: claimed
  Own<Offer> tasks, totals;
};
static const HandlerOf<class CombineServerCtrl, CSSevenStarCC> seven_star_handler;

class CSSevenStarPage : public TaskPathPage {
  void InitSkin() override { config_tab = {{"combine_server_cards_ui_cfg", 1}}; }
};
VIEW("CombineServer#SevenStar", CSSevenStarPage);
