// Quests for experience, which an NPC gives several times a day.
#include "game/activity/api.h"
#include "game/exp_quest/commands.h"
#include "game/exp_quest/types.h"
#include "game/guaji/guaji_ctrl.h"
#include "game/quest/api.h"
#include "game/scene/api.h"
#include "ui/cost/cost.h"
#include "ui/window/scene_npc_view.h"

// Holds the state of the quest as the server last sent it and leads the role to the monsters. The
// quest list and the NPC's window below read it through the getters, send their orders through it
// and are redrawn by its events.
class ActivityExpQuestCC : public BaseProtocol {
  SINGLETON(ActivityExpQuestCC)
  static inline const Event<> EventUpdate{"ActivityExpQuestCC.EventUpdate"};
  static Value GetCfg() { return Cfg("ExpQuestCfg"); }

  int questID = 0;     // the one that was accepted; 0: none
  int finishTime = 0;  // quests handed in today
  int progress = 0;

  void Init() override {
    BaseProtocol::Init();
    ViewClass::PutOnRecords(__FILE__);
    Bind(SceneEventType::SCENE_CHANGE_COMPLETE, ON(OnArrival));
  }
  int GetLastTime() const { return int(GetCfg()["maxTimes"].Int()) - finishTime; }  // quests left today
  bool IsAccept() const { return questID > 0; }
  Value GetCurQuest() const { return GetCfg()["questList"][questID]; }
  int64_t GetGoal() const { return GetCurQuest()["needNum"].Int(); }
  // The row is tested first, so that nothing counts as finished while no quest is accepted.
  bool IsFinish() const { return GetCurQuest() && progress >= GetGoal(); }
  bool CanShowQuest() const {
    return RoleData::Instance->GetRoleLevel() >= GetCfg()["openLev"].Int() && GetLastTime() > 0;
  }

  void SendAcceptOrFinish(ExpQuestCmd::Step step) { SendProto(ExpQuestCmd::kAcceptOrFinish, step); }
  void SendOneKey() { SendProto(ExpQuestCmd::kFinishAtOnce); }
  // Takes the role to the monsters. The main quest doesn't lead it away before they are killed.
  void SendTransfer() {
    const Value quest = GetCurQuest();
    // A known place lets the client fly there and hunt at once. Otherwise the order to hunt has to
    // wait for OnArrival, and the deadline gives the server 20 seconds to move the role.
    if (const Value at = quest["at"]) {
      GuajiCtrl& guaji = *GuajiCtrl::Instance;
      guaji.FlyToSceneMonsters(int(at["scene"].Int()), int(at["x"].Int()), int(at["y"].Int()),
                               int(quest["monster"].Int()));
      guaji.ResumeQuestWhen(ON(IsFinish), [] {});
    } else {
      constexpr double kTeleports = 20;
      arrives_by_ = Status::NowTime + kTeleports;
    }
    SendProto(ExpQuestCmd::kGo, quest["nId"].Int(1));
  }

 private:
  // If only the server knows the place, the role gets its order there: the teleport would drop it.
  void OnArrival() {
    // The exchange clears the deadline, so only the first change of scene after the request can
    // start the hunt. For a request at 100, an arrival at 103 hunts and one at 125 doesn't;
    // without a request the deadline is 0 and has always passed.
    if (Status::NowTime > std::exchange(arrives_by_, 0)) return;
    GuajiCtrl::Instance->Hunt(int(GetCurQuest()["monster"].Int()));
    GuajiCtrl::Instance->ResumeQuestWhen(ON(IsFinish), [] {});
  }

  void RegisterAllProtocols() override {
    // The message replaces the whole state, so the fields are set before either event is sent. The
    // first event redraws the NPC's window, the second tells those who listen to quests in
    // general.
    RegisterProtocol(ExpQuestCmd::kState, [this](int finished, int quest, int done) {
      finishTime = finished;
      questID = quest;
      progress = done;
      DispatchEvent(EventUpdate);
      Fire(Quest::EventUpdate);
    });
  }

  double arrives_by_ = 0;  // on the way to an unknown place; 0: not on the way
};
MODULE(ActivityExpQuestCC);

// The list of quests may ask before the instance exists, hence the test for null.
static bool CanShow() { return ActivityExpQuestCC::Instance && ActivityExpQuestCC::Instance->CanShowQuest(); }
static const QuestWay way{"isExpQuest", [](const Value&, const Value&) { return CanShow(); }};
static const QuestOffer exp_quest{{
    .type = QuestType::Exp,
    .can_show = &CanShow,
    .title = [] { return L("Task.Offer", {"经验任务"}); },
    .target =
        [] {
          // Before a quest is accepted the line tells how many are left today; afterwards it shows
          // the target with its progress, such as 3 of 10.
          const auto& cc = *ActivityExpQuestCC::Instance;
          if (!cc.IsAccept()) return L("Task.Tip9", {cc.GetLastTime()});
          return L("Task.Target.Monster",
                   {cc.GetCurQuest()["descTargetS"].Str(), GlobalFunc::GetColorStr(cc.IsFinish()),
                    cc.progress, cc.GetGoal()});
        },
    .go =
        [] {
          const auto& cc = *ActivityExpQuestCC::Instance;
          // Only an unfinished quest leads to the monsters. With none accepted, or one to hand in,
          // the role goes to the configured point instead.
          if (cc.IsAccept() && !cc.IsFinish()) return ActivityExpQuestCC::Instance->SendTransfer();
          GlobalFunc::TransferTo(int(Cfg("CLIENT_GAME_GLOBAL_CFG")["expQuestPointIndex"].Int()));
        },
    .place = [] { return ActivityExpQuestCC::Instance->IsAccept() ? QuestType::ExpTemp : QuestType::Exp; },
}};

// One window serves the whole course of a quest. `btnDo` accepts it and later hands it in; in
// between, `btnGo` and `btnKey` take its place. FlushPanel chooses among them by the state in
// ActivityExpQuestCC, and OnDo by the same state decides which step to send.
class ActivityExpQuestNpcView : public ActivityNpcView<NPC_DIALOG_TYPE::EXP_QUEST> {
  void InitSkin() override { config_tab = {{"exp_quest_ui_cfg", 1}}; }
  void LoadCallBack(int, int) override {
    Bind(ActivityExpQuestCC::EventUpdate, ON(FlushPanel));
    Bind(Quest::EventUpdate, [this] {  // a complete main quest closes the window
      // Only a main quest that becomes complete while the window is open closes it. One that was
      // complete at the opening leaves it open, or the window could not be used at all until that
      // quest was handed in.
      if (!was_complete_ && Quest::GetFirstMainQuestIsComplete()) CloseHelper();
    });
    Click("btnGo", [this] {
      Activity::GoElsewhere([] {
        ActivityExpQuestCC::Instance->SendTransfer();
        CloseViewByDef("ActExpQuestNpc");
      });
    });
    Click("btnKey", [this] {
      // The player confirms first, and the order to finish is handed to the cost as its action, so
      // it isn't sent from here directly.
      ShowCommon(
          alert_, L("Task.Tip17", {cc_->GetCfg()["needZs"]}),
          [this] { Cost::OfDiamonds(cc_->GetCfg()["needZs"]).Send([this] { cc_->SendOneKey(); }); },
          Alert::ActExpQuestNpc);
    });
  }
  void ShowIndexCallBack(int) override {
    // This is noted at each opening, as the handler of Quest::EventUpdate compares with it.
    was_complete_ = Quest::GetFirstMainQuestIsComplete();
    FlushPanel();
  }

  void FlushPanel() override {
    ShowAwards();  // handing in may have raised the level
    const bool is_open = cc_->IsAccept() && !cc_->IsFinish();
    const int left = cc_->GetLastTime();
    for (const char* button : {"btnGo", "btnKey"}) N(button).SetVisible(is_open);
    N("btnDo").SetVisible(!is_open);
    // An accepted quest still counts as left until it is handed in. With 5 a day and 4 handed in,
    // the fifth has left = 1, so its reward can be taken; after that 0 disables the button.
    SetBtn("btnDo", L(cc_->IsFinish() ? "Task.Tip5" : "Task.Tip4"), left > 0);
    const std::string no = L("Common.No");
    N("richCond")
        .ParseRichText(cc_->IsAccept() ? L("Task.Tip6", {cc_->GetCurQuest()["descTargetL"].Str(),
                                                         Format("%d/%d", {cc_->progress, cc_->GetGoal()})})
                                       : L("Task.Tip6", {no, no}),
                       20, COLOR3B::GREEN);
    N("richCount")
        .ParseRichText(L("Task.Tip7", {GlobalFunc::GetColorStr(left > 0), left, cc_->GetCfg()["maxTimes"]}),
                       20);
  }
  Value GetShowAward() override { return GetExpQuestAwards(RoleData::Instance->GetRoleLevel()); }
  std::string GetDesc() override { return L("Task.Tip8"); }
  std::string GetCond() override { return ""; }

  void OnDo() override {
    constexpr int kAccepted = 41;
    // Handing in is tried first, since the same button serves both steps. It needs no check of the
    // level, which matters only for accepting.
    if (cc_->IsFinish()) return cc_->SendAcceptOrFinish(ExpQuestCmd::HandIn);
    const Value level = cc_->GetCfg()["openLev"];
    // The server refuses a low level without giving a reason, so the player is told here.
    if (RoleData::Instance->GetRoleLevel() < level.Int()) return ErrorRemind(L("Task.Tip10", {level}));
    cc_->SendAcceptOrFinish(ExpQuestCmd::Accept);
    PlayEffectOnceNew(kAccepted);
  }

  ActivityExpQuestCC* cc_ = ActivityExpQuestCC::Instance;
  bool was_complete_ = false;  // the main quest, when this opened
  Own<Alert> alert_;
};
VIEW("ActExpQuestNpc", ActivityExpQuestNpcView);
