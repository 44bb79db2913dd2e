// Wishes cost lanterns, which tasks give.
#include "feature.h"
#include "game/combine_server/cards/commands.h"
#include "net/sys_activity_type.h"
#include "ui/cost/cost.h"
#include "ui/handlers.h"
#include "ui/reward/event_pages.h"
#include "ui/reward/event_time.h"
#include "ui/window/list_window.h"

using enum REWARD_STATE;

// Keeps the client's copy of the wishes and of the tasks behind them, and shows both. The
// controller describes each as an Offer made of callbacks, which read the config and two lists
// filled by the server's messages. A click only sends a request; the lists change when the answer
// arrives, so the server decides what was granted. The page draws the wishes and opens the task
// window, which finds its Offer by view name. Tasks and grades are numbered from 1, like the
// config rows, and so are the list entries.
class CSMakeWishCC : public BaseProtocol {
  SINGLETON(CSMakeWishCC)
  void Init() override {
    BaseProtocol::Init();
    wishes_ = New<Offer>(Offer::Config{
        .rows = [] { return GetCfg()["allGrade"]; },
        .claim = [this](int grade) { SendProto(CombineCardsCmd::kMakeWish, grade); },
        .cost = [](int grade) { return Cost::FirstOf(GetCfg()["allGrade"][grade]["consume"]); },
        .left = [this](int grade) { return Offer::Left{leftTimesList_[grade]}; },
        .awards =
            [](int grade) { return Value::List({Offer::GetBySex(GetCfg()["allGrade"][grade]["awards"])}); },
        .button = [](int) { return L("CombineServer.Wish"); },
        .desc = [] { return L("CombineServer.Tip145"); },
        .ends = [] { return EventTime::Of(SysActivityType::MakeWish); },
        .in_order = true,
        .views = {"CombineServer#MakeWish"},
        .remind = "CombineServerMakeWish"});
    // The button callback reaches tasks_ through this, so it can run only after New has returned
    // and tasks_ holds the Offer.
    tasks_ = New<Offer>(
        Offer::Config{.rows = [] { return GetCfg()["questList"]; },
                      .state =
                          [this](int task) {
                            const Offer::Progress now = GetProgress(task);
                            // The claimed flag is tested first, because a claimed task still has
                            // its full progress. With a need of 3, progress 2 gives NOT, 3 gives
                            // ABLE, and 3 with isGet set gives GOT.
                            return taskList_[task].isGet ? GOT : now.have >= now.need ? ABLE : NOT;
                          },
                      .claim = [this](int task) { SendProto(CombineCardsCmd::kClaimWishTask, task); },
                      .title = [](int task) { return GetCfg()["questList"][task]["desc"].Str(); },
                      .progress = ON(GetProgress),
                      .go =
                          [](int task) {
                            // Indexed by task number, so entry 0 is a filler and task 2 opens
                            // Supreme#ZZLand. The order must follow the rows of questList.
                            constexpr const char* kPlaces[] = {"",
                                                               "DreamPurchase",
                                                               "Supreme#ZZLand",
                                                               "Shop#Mystical",
                                                               "FourTemple#Temple",
                                                               "Boss#WildBoss#Gold",
                                                               "Activity"};
                            const bool by_token = task == 1 && ChongzhiUseToken;
                            // A task past the end of the table opens nothing.
                            if (task < int(std::size(kPlaces)))
                              OpenViewByDef(by_token ? "Token" : kPlaces[task]);
                          },
                      .button = [this](int task) { return tasks_->State(task) == NOT ? L("Common.Go") : ""; },
                      .in_order = true,
                      .views = {"CombineServer#MakeWish", "CSMakeWishTask"},
                      .remind = "CombineServerMakeWish"});
  }
  bool HasTaskAward() const { return tasks_->HasAward(); }

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(CombineCardsCmd::kWishTasks, tasks_,
                     [this](const List<CombineCardsCmd::TaskState>& all) {
                       // The message holds the full list, so the old entries go first; otherwise a
                       // second message would append behind them and every task number would point
                       // at stale data.
                       taskList_.Clear();
                       for (const auto& task : all)
                         taskList_.Push({task.progress, task.is_claimed});  // they arrive in order
                     });
    RegisterProtocol(CombineCardsCmd::kWishTask, tasks_, [this](int task, int progress) {
      // This message has no claimed flag, so the known one is carried over. The claim message
      // below does the reverse and keeps the progress.
      taskList_.Set(task, {progress, taskList_[task].isGet});
    });
    RegisterProtocol(CombineCardsCmd::kWishTaskClaimed, tasks_, [this](int task) {
      taskList_.Set(task, {taskList_[task].progress, true});
    });
    RegisterProtocol(CombineCardsCmd::kWishes, wishes_,
                     [this](const List<int>& left) { leftTimesList_ = left; });
    // The server sends the count that remains after the wish, so it is stored as it is and not
    // decremented here.
    RegisterProtocol(CombineCardsCmd::kWishGranted, wishes_,
                     [this](int grade, int left) { leftTimesList_.Set(grade, left); });
  }

  struct Task {
    int progress = 0;
    bool isGet = false;
  };
  static Value GetCfg() { return CombineRow(Cfg("XuYuanQiangActCfg")["actLists"]); }
  // The first task counts recharged yuan, but its row has diamonds.
  Offer::Progress GetProgress(int task) const {
    // The server divides the progress of task 1 by the diamond rate before sending it, so the need
    // is converted here too. Both sides must stay in yuan, or the task would turn ABLE at the
    // wrong amount.
    const int64_t value = GetCfg()["questList"][task]["value"].Int(),
                  need = task == 1 ? GlobalFunc::GetRmbValue(value) : value;
    return {taskList_[task].progress, need};
  }

  List<Task> taskList_;
  List<int> leftTimesList_;  // by grade
  Own<Offer> wishes_, tasks_;
};
static const HandlerOf<class CombineServerCtrl, CSMakeWishCC> make_wish_handler;

class CSMakeWishPage : public ExchangePage {
  void InitSkin() override { config_tab = {{"combine_server_cards_ui_cfg", 3}}; }
  void LoadCallBack(int index, int loaded_times) override {
    ExchangePage::LoadCallBack(index, loaded_times);
    Click("btnTask", [] { OpenViewByDef("CSMakeWishTask"); });
  }
  void FlushPanel() override {
    ExchangePage::FlushPanel();
    SetBtn("btnTask", L("CombineServer.WishTasks"), true, CSMakeWishCC::Instance->HasTaskAward());
  }
};
VIEW("CombineServer#MakeWish", CSMakeWishPage);

class CSMakeWishTask : public ListWindow {
  void InitSkin() override { config_tab = {{"combine_server_cards_ui_cfg", 4}}; }
  void LoadCallBack(int, int) override { list_ = CreateListView("phList", "phCell", ClassOf<RewardRow>()); }
  void FlushPanel() override {
    // The name must match an entry in the views of tasks_, since the window has no other link to
    // the controller's Offer.
    Offer* tasks = Offer::OfView("CSMakeWishTask");
    FitRows(size_t(tasks->GetCount()));
    list_->SetDataList(tasks->GetInOrder());
  }
  Own<ListView> list_;
};
VIEW("CSMakeWishTask", CSMakeWishTask);
