// Seven daily tasks, joined like stars, and two awards for finishing enough of them.
#include "game/activity/api.h"
#include "game/combine_server/cards/commands.h"
#include "game/combine_server/cards/task_path.h"
#include "game/cross_server/api.h"
#include "net/sys_activity_type.h"
#include "ui/handlers.h"
#include "ui/reward/event_time.h"

using enum REWARD_STATE;

// Takes the player to where a task is done. Tasks go by their place in the day's list, so the
// cases must follow the order of the config. A number without a case does nothing.
static void GoToTask(int task) {
  constexpr int kPigs = 14;  // the transfer point
  switch (task) {
    case 1: return CrossServer::SendEnter(CrossServer::LH);
    case 2: return GlobalFunc::TransferTo(kPigs, true);
    case 3: return void(Feature::OpenViewByDef("Shop#Mystical"));
    case 4: return CrossServer::SendEnter(CrossServer::Tower);
    case 5: return void(Feature::OpenViewByDef("GodEquipComing#Dominion"));
    case 6: return void(Feature::OpenViewByDef("ChargeEveryDay#CombineSuccession"));
    case 7: return void(Feature::OpenViewByDef("CrossMatch#Match1V1"));
  }
}

// Joins two offers on one page: the daily tasks, which TaskPath describes, and the totals, which
// depend on completeCount_ alone. Both claim with the same message and differ by its kind. The
// state is changed only by the three message handlers, which then refresh both offers.
class CSSevenStarCC : public BaseProtocol {
  SINGLETON(CSSevenStarCC)
  void Init() override {
    BaseProtocol::Init();
    // Looked up at each call and not stored, so the list follows the current day of the event.
    path_.rows = [] {
      return GetCfg()["allActivity"][Activity::GetSysActivityCurDay(SysActivityType::SevenStar)]["questList"];
    };
    // Must be set before Describe, which copies it into the config.
    path_.go = &GoToTask;
    Offer::Config config = path_.Describe([this](int task) { SendGetAward(OfTask, task); });
    config.title = [this](int task) {
      const Value texts = Cfg("QiXingTaskCfg")["desc1"][task];
      return texts[1].Str() + "\n" + texts[2].Str() + L("CombineServer.Tip153", path_.GetCount(task));
    };
    config.desc = [] { return L("CombineServer.Tip151"); };
    config.ends = [] { return EventTime::Of(SysActivityType::SevenStar); };
    config.views = {"CombineServer#SevenStar"};
    config.remind = "CombineServerSevenStar";
    tasks_ = New<Offer>(std::move(config));
    // Made after tasks_: TaskPathPage takes the tasks as the first offer of the view and the
    // totals as number 2.
    totals_ = New<Offer>(
        Offer::Config{.rows = [] { return GetCfg()["EndAwards"]; },
                      .state =
                          [this](int total) {
                            const Offer::Progress done = GetDone(total);
                            // The count can go past the limit, so 5 done with a limit of 4 is
                            // still ABLE.
                            return isGetAward_[total] ? GOT : done.have >= done.need ? ABLE : LATER;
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
    RegisterProtocol(CombineCardsCmd::kStarClaimed, [this](int kind, int task, int days) {
      // The reverse of the numbers sent by the claims: kind 1 marks the given task, kind 3 marks
      // total 2.
      if (kind == OfTask)
        path_.list.At(task).isGet = true;
      else
        isGetAward_.Set(kind - OfTask, true);
      completeCount_ = days;
      OnChange();
    });
    RegisterProtocol(CombineCardsCmd::kStars,
                     [this](int days, const List<CombineCardsCmd::TaskState>& all, bool first, bool second) {
                       completeCount_ = days;
                       // Without this, the new states would be added behind the old ones and the
                       // task numbers would no longer match.
                       path_.list.Clear();
                       for (const auto& task : all)
                         path_.list.Push({task.progress, task.is_claimed});  // they arrive in order
                       isGetAward_ = {first, second};
                       OnChange();
                     });
    RegisterProtocol(CombineCardsCmd::kStar, [this](int task, int progress) {
      // The message has only the progress, so the claimed mark is taken over from the old entry.
      // Otherwise each step of progress would make a claimed award look unclaimed.
      path_.list.Set(task, {progress, path_.list[task].isGet});
      OnChange();
    });
  }

  enum Kind { OfTask = 1 };  // higher ones are the totals

  static Value GetCfg() { return CombineRow(Cfg("QiXingTaskCfg")["actLists"]); }
  Offer::Progress GetDone(int total) const {
    return {completeCount_, Cfg("QiXingTaskCfg")["limitCount"][total].Int()};
  }
  void SendGetAward(int kind, int index) { SendProto(CombineCardsCmd::kClaimStar, kind, index); }
  void OnChange() {
    tasks_->OnChange();
    totals_->OnChange();
  }

  // Declared before the offers and so destroyed after them: the callbacks in the config of tasks_
  // point to it.
  TaskPath path_;
  int completeCount_ = 0;
  List<bool> isGetAward_;  // whether each total was claimed
  Own<Offer> tasks_, totals_;
};
static const HandlerOf<class CombineServerCtrl, CSSevenStarCC> seven_star_handler;

class CSSevenStarPage : public TaskPathPage {
  void InitSkin() override { config_tab = {{"combine_server_cards_ui_cfg", 1}}; }
};
VIEW("CombineServer#SevenStar", CSSevenStarPage);
