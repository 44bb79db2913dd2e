// A wheel that runs for some days: each task of the day brings a turn, and each turn one of the day's eight prizes.
#include "core/bit.h"
#include "core/global_events.h"
#include "game/bag/item_data.h"
#include "game/role/api.h"
#include "game/turntable/commands.h"
#include "game/turntable/types.h"
#include "ui/api.h"
#include "ui/common/links.h"
#include "ui/handlers.h"
#include "ui/reward/event_time.h"
#include "ui/wheel/lottery_box.h"
#include "ui/widget/cell_group.h"
#include "ui/window/act_window.h"

// Keeps what the server last told of the wheel: turns left, prizes won and progress by task. The
// wheel reads this through callbacks and sends the requests, and the view reads the tasks. Nothing
// is counted here in advance: a draw changes the turns only when the server's message arrives.
class TurntableCC : public BaseProtocol {
  SINGLETON(TurntableCC)
  void Init() override {
    BaseProtocol::Init();
    // A draw takes two requests. kTurn asks for a result, kTurned brings it to the wheel, and
    // kTake follows once the wheel has stopped. Cells count from 0 but prizes from 1, so cell 0
    // asks for bit 1 of gotList_.
    wheel = New<Lottery>(Lottery::Config{
        .prizes = &GetItemList,
        .won = [this](int cell) { return HasBit(gotList_, cell + 1); },
        .draws = [this] { return turnTimes_; },
        .refusal = [this] { return turnTimes_ ? "" : L("Turntable.NoTurns"); },
        .draw = [] { SendProto(TurntableCmd::kTurn); },
        .stopped = [](int, const Value&) { SendProto(TurntableCmd::kTake); },
        .desc =
            [this] {
              return L("Turntable.Turns", {GlobalFunc::GetColorStr(turnTimes_ > 0), turnTimes_});
            },
        .go_name = "去完成",
        .go = [this] { OpenViewByDef(GetNextTask()["link"].Str()); },
        .views = {"Turntable"}});
    // Reminds until the window has been opened once, even without a turn, and afterwards only
    // while a draw is possible.
    RegistRemind("Turntable", "Turntable", [this] { return !opened_ || wheel->CanDraw(); });
  }

  static Value GetTasks() {
    // A day without a list of its own uses the tasks of day 1.
    const Value days = Cfg("LimitTimeTurntableCfg")["TaskList"], today = days[GetDay()];
    return today ? today : days[1];
  }
  static Value GetTarget(const Value& task) { return Cfg("LimitTimeTurntableCfg")["Target"][task["nId"]]; }
  static std::string GetDesc(const Value& task);
  int64_t GetCurrValue(int task) const { return taskList_[task]; }
  Value GetNextTask() const;  // the first unfinished task with a link; nil: none
  // The flag is part of the reminder's condition, so the reminder has to be checked again after it
  // changes.
  void SetOpened() {
    opened_ = true;
    DoRemindDelayTime("Turntable");
  }
  Own<Lottery> wheel;

 private:
  void RegisterAllProtocols() override {
    RegisterProtocol(TurntableCmd::kTurns, [this](int left, int won) {
      // Both values are whole states, not changes, so they replace the old ones.
      turnTimes_ = left;
      gotList_ = uint32_t(won);
      OnChange();
    });
    RegisterProtocol(TurntableCmd::kTurned, [this](int prize) { wheel->OnResult(prize); });
    RegisterProtocol(TurntableCmd::kTasks, [this](const List<TurntableCmd::Task>& tasks, int) {
      // Cleared first, or a shorter message would leave progress of tasks it no longer names.
      taskList_.Clear();
      for (const TurntableCmd::Task& task : tasks) taskList_.Set(task.index, task.done);
      OnChange();
    });
  }

  // The wheel's own day, counted from 1: if it starts on open day 6, open day 7 is its day 2.
  static int64_t GetDay() { return GetTurntableDay(GetOpenServerDays()); }
  static Value GetItemList() {
    const Value today = Cfg("LimitTimeTurntableCfg")["RewardList"][GetDay()];
    Value prizes = Value::NewTable();
    for (const Value& row : today) {
      // A copy, because the id may be replaced below and the configuration must keep its ids for
      // both sexes.
      Value prize = row["award"].Copy();
      // A table of ids has one for each sex: sex 0 takes entry 1, sex 1 entry 2.
      if (const Value ids = prize["id"]; ids.IsTable()) prize.Set("id", ids[RoleApi::GetRoleSex() + 1]);
      prizes.Push(prize);
    }
    return prizes;
  }
  void OnChange() {
    wheel->OnChange();
    DoRemindDelayTime("Turntable");
  }

  int turnTimes_ = 0;
  uint32_t gotList_ = 0;    // prize i is bit i
  List<int64_t> taskList_;  // progress by task
  bool opened_ = false;
};

// Fills the format of the task's kind, whose placeholders must match the branch taken. An item
// task gets the item's name and the count, a rune task the count and "stype", and a task with an
// equipment type the count, the grade with its unit, and the type's name. The others get just the
// count, shortened by ConverMoney. The order matters, as the first field found decides.
std::string TurntableCC::GetDesc(const Value& task) {
  constexpr int kDressRune = 4;
  const std::string format = GetTarget(task)["desc"].Str();
  const Value count = task["value"];
  if (const Value item = task["itemId"])
    return Format(format, {ItemData::GetItemName(int(item.Int())), count});
  if (task["nId"] == kDressRune) return Format(format, {count, task["stype"]});
  if (const Value type = task["type"])
    return Format(format, {count, task["stype"].Str() + task["aux"].Str(L("Common.Jie")),
                           Language("Tip")["EquipTypeName"][type].Str()});
  return Format(format, {GlobalFunc::ConverMoney(count.Int())});
}

Value TurntableCC::GetNextTask() const {
  // Progress is kept by the task's place in the list, from 1. The number therefore has to rise for
  // finished tasks and those without a link too.
  int number = 0;
  for (const Value& task : GetTasks())
    if (GetCurrValue(++number) < task["value"].Int() && task["link"]) return task;
  return {};
}

class TurntableCtrl : public HandlersCtrl<TurntableCtrl, TurntableCC> {
  SINGLETON(TurntableCtrl)
};
MODULE(TurntableCtrl);

class TurntableView : public ActWindow5 {
  struct TaskCell : BaseRender {
    void CreateChildCallBack() override {
      Click("btnDo", [this] { GlobalFunc::HandleLink({{"way", data["way"]}}, N("btnDo")); });
    }
    void OnFlush() override {
      const int64_t done = TurntableCC::Instance->GetCurrValue(index);
      // More than the needed value also counts as done, and the cell then shows the mark in place
      // of the button.
      const bool is_done = done >= data["value"].Int();
      N("labName").SetText(TurntableCC::GetDesc(data));
      N("richCount")
          .ParseRichText(Format(TurntableCC::GetTarget(data)["curr"].Str(),
                                {is_done ? COLORSTR::GREEN : COLORSTR::WHITE_1, done}),
                         18, is_done ? COLOR3B::GREEN : COLOR3B::TU1);
      N("btnDo").SetVisible(!is_done);
      N("imgDone").SetVisible(is_done);
    }
    bool CanSelect() const override { return false; }
  };

  void InitSkin() override {
    ActWindow5::InitSkin();
    InsertSkinTo({"turntable_ui_cfg", 1});
  }
  void LoadCallBack(int, int) override {
    box_ = New<LotteryBox>(this, cc_->wheel.get());
    // Emptied first, so that loading again does not add a second set of cells.
    tasks_.clear();
    for (int task = 1; task <= kTasks; ++task)
      tasks_.push_back(CreateCell<TaskCell>({"phTask", task}, "phTaskCell", task));
    Click("btnHelp", [] { RuleDescTipApi::Show(Cfg("LimitTimeTurntableCfg")["desc"]); });
  }
  void ShowIndexCallBack(int) override {
    FlushPanel();
    // Showing the page ends the reminder, unless a draw is left.
    cc_->SetOpened();
  }
  void FlushPanel() override {
    box_->Show();
    const Value today = TurntableCC::GetTasks();
    // A day with fewer than eight tasks has no row for the last cells, and these get no data.
    for (const auto& task : tasks_)
      if (const Value row = today[task->GetIndex()]) task->SetData(row);
    // The button opens the link of this same task, so it is hidden when there is none.
    N("btnGo").SetVisible(bool(cc_->GetNextTask()));
  }
  void CloseCallBack() override {
    // The box exists only after LoadCallBack, and closing may come before that.
    if (box_) box_->Close();
  }

  static constexpr int kTasks = 8;
  TurntableCC* cc_ = TurntableCC::Instance;
  Own<LotteryBox> box_;
  std::vector<Own<TaskCell>> tasks_;
};
VIEW("Turntable", TurntableView);
