/*
 * Keeps how often each task was done and claimed, as the server reports it, and joins this with
 * the rows of the activity table. Each message updates list_ and ends in OnChange, which refreshes
 * the page and the remind. A claim request changes nothing here until its answer arrives.
 */
#include "game/active/active_cc.h"

void ActiveCC::RegisterAllProtocols() {
  RegisterProtocol(ActiveCmd::kAll, [this](const List<ActiveCmd::Task>& all) {
    list_.clear();
    for (const ActiveCmd::Task& task : all) list_[task.index] = {task.done, task.got};
    OnChange();
  });
  RegisterProtocol(ActiveCmd::kDone, [this](int index, int done) {
    list_[index].done = done;
    OnChange();
  });
  RegisterProtocol(ActiveCmd::kClaimed, [this](int index, int got) {
    // Makes the page fly an effect from the button of this task.
    FlushOpenByDef("Active#GodWeapon", 0, "award", {{"task", index}, {"flushTime", 0.01}});
    list_[index].got = got;
    OnChange();
  });
}

void ActiveCC::Init() {
  BaseProtocol::Init();
  RegistRemind("ActiveGettable", "Active#GodWeapon", ON(CheckAward));
}

void ActiveCC::OnChange() {
  FlushOpenByDef("Active#GodWeapon");
  DoRemindDelayTime("ActiveGettable");
}

ActiveCC::Task ActiveCC::GetVo(int task) const {
  // A task that the server hasn't reported counts as never done.
  const auto found = list_.find(task);
  return found == list_.end() ? Task() : found->second;
}

static Value GetRows() { return Cfg("ActivityAllConfig")["AllActivity"]; }

std::vector<Value> ActiveCC::GetShowList() const {
  std::vector<Value> rows;
  for (const Value& row : GetRows()) {
    const bool is_open = row["openDay"].Int() <= GetOpenServerDays();
    // A row without combineDay has no such condition.
    const Value merged = row["combineDay"];
    if (is_open && (!merged || OtherData::Instance->CheckCombineDay(int(merged.Int())))) rows.push_back(row);
  }
  // False sorts before true. With a limit of 3, done 2 and got 1 gives (false, false) and comes
  // first, done 1 and got 1 gives (false, true), and got 3 gives (true, true) and comes last. The
  // index settles ties.
  auto place = [this](const Value& row) {
    const Task task = GetVo(int(row["index"].Int()));
    return std::tuple(task.got == row["limitTimes"].Int(), task.got >= task.done, row["index"].Int());
  };
  std::ranges::sort(rows, {}, place);
  return rows;
}

bool ActiveCC::CheckAward() const {
  for (const Value& row : GetRows()) {
    const Task task = GetVo(int(row["index"].Int()));
    if (row["openDay"].Int() <= GetOpenServerDays() && task.got < task.done &&
        task.got < row["limitTimes"].Int())
      return true;
  }
  return false;
}
