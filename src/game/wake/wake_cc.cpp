#include "game/wake/wake_cc.h"

#include "game/activity/api.h"
#include "game/equipment/api.h"
#include "game/quest/api.h"

static const WakeLine::Kind kPray{.view = "PrayWake",
                                  .table = "PrayerSuitConfig",
                                  .suit = "PrayEquipSuit",
                                  .cmd = WakeCmd::kPrayer,
                                  .shine = 127,
                                  .shows_awards = true},
    kEpic{.view = "EpicWake",
          .table = "BloodQuestCfg",
          .suit = "EpicSuit",
          .cmd = WakeCmd::kBlood,
          .shine = 81,
          .most_tabs = 5},
    kGodWeapon{.view = "GodWeaponWake",
               .table = "GodWeaponQuest",
               .suit = "GWSkill",
               .cmd = WakeCmd::kGodWeapon,
               .shine = 65,
               .popup = "NewGodWeapon"};

class GodWeaponWakeCtrl : public WakeLine {
  SINGLETON(GodWeaponWakeCtrl)
  GodWeaponWakeCtrl() : WakeLine(kGodWeapon) {}
};
class EpicWakeCtrl : public WakeLine {
  SINGLETON(EpicWakeCtrl)
  EpicWakeCtrl() : WakeLine(kEpic) {}
};
class PrayWakeCtrl : public WakeLine {
  SINGLETON(PrayWakeCtrl)
  PrayWakeCtrl() : WakeLine(kPray) {}
};

WakeLine* WakeLine::Find(const ViewDef* window) {
  for (WakeLine* line : All())
    if (window && window->def_str == line->kind.view) return line;
  return nullptr;
}

void WakeLine::Init() {
  Listed::Init();
  ViewClass::PutOnRecords(__FILE__);
  const std::string view = kind.view;
  RegistRemind(view, {view + "View"}, {}, [this] { return CheckRemind(); });
  Bind(Quest::EventUpdateFinishCount, ON(OnChange));
}
// --- what the server tells ---

void WakeLine::RegisterAllProtocols() {
  std::visit([this](const auto& tasks) { RegisterProtocol(tasks, ON(OnInfo)); }, kind.cmd.tasks);
  RegisterProtocol(kind.cmd.open, ON(OnOpen));
}

void WakeLine::OnInfo(const WakeTasks& news) {
  const int before = std::exchange(lastChapter, int(news.last_chapter));
  list = news.tasks;
  chapterDone = std::ranges::all_of(list, &WakeTasks::Task::got);
  OnChange();
  if (before != -1 && before != lastChapter) Announce();
}

// The end of the line finishes its last chapter.
void WakeLine::OnOpen(bool is_open) {
  const bool was_open = std::exchange(isOpen, is_open);
  const bool is_over = was_open && !isOpen && *kind.popup;
  if (is_over) ++lastChapter;
  OnChange();
  if (is_over) Announce();
}

void WakeLine::OnChange() {
  DispatchEvent(EventList);
  DoRemindDelayTime(kind.view);
  Activity::CheckOtherNotice();
}

void WakeLine::Announce() {
  if (!*kind.popup) return;
  CloseViewByDef(kind.view);
  OpenFlushByDef(kind.popup, 0, "param", {{"id", lastChapter}});
}

// --- chapters ---

// As many from the current one on as there is room for.
Value WakeLine::GetTabs() const {
  const Value all = GetTable()["AllChapter"];
  const int count = int(all.Count()), first = std::max(1, std::min(GetChapter(), count - kind.most_tabs + 1));
  Value tabs = Value::NewTable();
  for (int chapter = first; chapter <= count && chapter < first + kind.most_tabs; ++chapter)
    tabs.Push({{"chapter", chapter}, {"cfg", all[chapter]}});
  return tabs;
}

bool WakeLine::IsChapterOpen(int chapter) const {
  const Value row = GetChapterCfg(chapter);
  return row && Quest::finishCount() >= row["finishCount"].Int();
}

std::vector<WakeLine::Task> WakeLine::GetTasks() const {
  std::vector<Task> tasks;
  for (const Value& cfg : GetChapterCfg(GetChapter())["questList"]) {
    const WakeTasks::Task state = tasks.size() < list.size() ? list[tasks.size()] : WakeTasks::Task();
    Task task{cfg, state.done, cfg["count"].Int(), state.got};
    if (const Value goal = GetType(task)["goal"]) task.goal = goal.Int();
    tasks.push_back(task);
  }
  return tasks;
}

WakeLine::Formation WakeLine::GetCurrFormation() const {
  for (const Task& task : GetTasks())
    if (GetType(task)["formation"]) return {int(task.goal), task.done};
  return {};
}

// A kind of task says what its text is filled with: fields of the task, levels of strengthening among them.
std::string WakeLine::GetDesc(const Task& task) const {
  const Value type = GetType(task);
  Args args;
  for (const Value& field : type["args"]) args.push_back(task.cfg[field]);
  if (const Value level = type["level"]) args.push_back(Qianghua::FormatLevStr(int(task.cfg[level].Int())));
  if (type["formation"]) args.push_back(GetFormationCfg(int(task.goal))["name"]);
  const std::string text = L("Wake." + std::string(kind.view) + "." + task.cfg["nId"].Str(), args);
  if (type["plain"]) return text;
  return text +
         Format(" {color;%s;(%d/%d)}", {GlobalFunc::GetColorStr(task.IsEnough()), task.done, task.goal});
}

WakeLine::Progress WakeLine::GetProgress() const {
  const Value row = GetChapterCfg(GetChapter());
  if (!row) return {};
  if (!IsChapterOpen(GetChapter())) return {Quest::finishCount(), row["finishCount"].Int()};
  return {std::ranges::count(list, true, &WakeTasks::Task::got), int64_t(row["questList"].Count()), true};
}

bool WakeLine::CheckRemind() const {
  if (!isOpen || lastChapter < 0 || !IsChapterOpen(GetChapter())) return false;
  const auto tasks = GetTasks();
  return chapterDone ||
         std::ranges::any_of(tasks, [](const Task& task) { return !task.got && task.IsEnough(); });
}

bool WakeLine::CheckWakeOpen() const {
  if (IS_ON_CROSSSERVER) return false;
  if (isOpen) return true;
  const Value start = GetTable()["noticeStart"];
  return start && Quest::finishCount() >= start.Int() && GetChapterCfg(1) && !IsChapterOpen(1);
}
