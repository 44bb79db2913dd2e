/*
 * Keeps the client's state of each awakening line and answers the windows' questions about it. The
 * server's two messages, the tasks and whether the line is open, are stored first; OnChange then
 * tells the windows and the reminder, and Announce may open a popup for a finished chapter. Texts,
 * goals and tabs are not stored but worked out from the tables at each call. The number of
 * finished quests comes from the quest module, so a change of it runs through OnChange too.
 */
#include "game/wake/wake_cc.h"

#include "game/activity/api.h"
#include "game/equipment/api.h"
#include "game/quest/api.h"

// WakeLine keeps a reference to its record, so these must live as long as the controllers. A line
// without `popup` announces nothing.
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
          .most_tabs = 5,
          .shows_awards = true,
          .skill_of = "BloodEquipCfg"},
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
MODULE(GodWeaponWakeCtrl);
class EpicWakeCtrl : public WakeLine {
  SINGLETON(EpicWakeCtrl)
  EpicWakeCtrl() : WakeLine(kEpic) {}
};
MODULE(EpicWakeCtrl);
class PrayWakeCtrl : public WakeLine {
  SINGLETON(PrayWakeCtrl)
  PrayWakeCtrl() : WakeLine(kPray) {}
};
MODULE(PrayWakeCtrl);

// Gives null for a null window or one that belongs to no line.
WakeLine* WakeLine::Find(const ViewDef* window) {
  for (WakeLine* line : All())
    if (window && window->def_str == line->kind_.view) return line;
  return nullptr;
}

void WakeLine::Init() {
  Listed::Init();
  ViewClass::PutOnRecords(__FILE__);
  const std::string view = kind_.view;
  RegistRemind(view, {view + "View"}, {}, [this] { return CheckRemind(); });
  // Finished quests can open a chapter without a message for this line.
  Bind(Quest::EventUpdateFinishCount, ON(OnChange));
}
// --- messages of the server ---

void WakeLine::RegisterAllProtocols() {
  // The three formats share the base WakeTasks, so one handler serves whichever the line uses.
  std::visit([this](const auto& tasks) { RegisterProtocol(tasks, ON(OnInfo)); }, kind_.cmd.tasks);
  RegisterProtocol(kind_.cmd.open, ON(OnOpen));
}

// A chapter is announced when its number changes, but not with the first message: from -1 to 3 is
// only news of an old state, from 0 to 1 is a chapter just finished.
void WakeLine::OnInfo(const WakeTasks& news) {
  const int before = std::exchange(lastChapter_, int(news.last_chapter));
  list_ = news.tasks;
  // Also true for an empty list, so users of chapterDone_ check first that the chapter exists and
  // is open.
  chapterDone_ = std::ranges::all_of(list_, &WakeTasks::Task::got);
  OnChange();
  if (before != -1 && before != lastChapter_) Announce();
}

// The line closes with the end of a chapter, unless the next one is open already.
void WakeLine::OnOpen(bool is_open) {
  const bool was_open = std::exchange(isOpen_, is_open);
  const bool is_over = was_open && !isOpen_ && *kind_.popup;
  // Runs ahead of the task message, so that the popup gets the number of the finished chapter.
  // OnInfo then sees no change and doesn't announce it again.
  if (is_over) ++lastChapter_;
  OnChange();
  if (is_over) Announce();
}

// Call it after the state is stored, since listeners read it back from the line.
void WakeLine::OnChange() {
  DispatchEvent(EventList);
  DoRemindDelayTime(kind_.view);
  Activity::CheckOtherNotice();
}

void WakeLine::Announce() {
  if (!*kind_.popup) return;
  CloseViewByDef(kind_.view);
  OpenFlushByDef(kind_.popup, 0, "param", {{"id", lastChapter_}});
}

// --- chapters ---

// The chapters from the current one on, as many as there is room for.
Value WakeLine::GetTabs() const {
  const Value all = GetTable()["AllChapter"];
  const int count = int(all.Count()),
            first = std::max(1, std::min(GetChapter(), count - kind_.most_tabs + 1));
  Value tabs = Value::NewTable();
  for (int chapter = first; chapter <= count && chapter < first + kind_.most_tabs; ++chapter)
    tabs.Push({{"chapter", chapter}, {"cfg", all[chapter]}});
  return tabs;
}

bool WakeLine::IsChapterOpen(int chapter) const {
  const Value row = GetChapterCfg(chapter);
  return row && Quest::finishCount() >= row["finishCount"].Int();
}

// Joins table rows and server state by position. Before the first message, rows have no state and
// count as not begun.
std::vector<WakeLine::Task> WakeLine::GetTasks() const {
  std::vector<Task> tasks;
  for (const Value& cfg : GetChapterCfg(GetChapter())["questList"]) {
    const WakeTasks::Task state = tasks.size() < list_.size() ? list_[tasks.size()] : WakeTasks::Task();
    Task task{cfg, state.done, cfg["count"].Int(), state.got};
    // The kind's goal replaces the row's count, by the same rule as at the realm.
    if (const Value goal = GetType(task)["goal"]) task.goal = goal.Int();
    tasks.push_back(task);
  }
  return tasks;
}

// For a formation the goal is its number, not only a count.
WakeLine::Formation WakeLine::GetCurrFormation() const {
  for (const Task& task : GetTasks())
    if (GetType(task)["formation"]) return {int(task.goal), task.done};
  return {};
}

// The kind of a task names the fields for its text: `args`, and `level` for a level of strengthening. Kinds without a row name the count.
std::string WakeLine::GetDesc(const Task& task) const {
  const Value type = GetType(task);
  Args args;
  if (!type) args.push_back(task.cfg["count"]);
  // The order is fixed by the texts: the named fields, then the level, then the formation.
  for (const Value& field : type["args"]) args.push_back(task.cfg[field]);
  if (const Value level = type["level"]) args.push_back(Qianghua::FormatLevStr(int(task.cfg[level].Int())));
  if (type["formation"]) args.push_back(GetFormationName(int(task.goal)));
  const std::string text = L("Wake." + std::string(kind_.view) + "." + task.cfg["nId"].Str(), args);
  if (type["plain"]) return text;
  // Adds the count in a colour that tells if it is enough, as in (1/2).
  return text +
         Format(" {color;%s;(%d/%d)}", {GlobalFunc::GetColorStr(task.IsEnough()), task.done, task.goal});
}

// While the chapter is closed this counts quests, such as 0 of 3, and afterwards the claimed
// tasks. Past the last chapter both numbers are 0.
WakeLine::Progress WakeLine::GetProgress() const {
  const Value row = GetChapterCfg(GetChapter());
  if (!row) return {};
  if (!IsChapterOpen(GetChapter())) return {Quest::finishCount(), row["finishCount"].Int()};
  return {std::ranges::count(list_, true, &WakeTasks::Task::got), int64_t(row["questList"].Count()), true};
}

bool WakeLine::CheckRemind() const {
  if (!isOpen_ || lastChapter_ < 0 || !IsChapterOpen(GetChapter())) return false;
  const auto tasks = GetTasks();
  // A chapter that is done still has its award to claim, since claiming it brings the next
  // chapter.
  return chapterDone_ ||
         std::ranges::any_of(tasks, [](const Task& task) { return !task.got && task.IsEnough(); });
}

bool WakeLine::CheckWakeOpen() const {
  if (IS_ON_CROSSSERVER) return false;
  if (isOpen_) return true;
  // Before the line opens, the notice needs a noticeStart in the table and ends once the quests
  // suffice for chapter 1.
  const Value start = GetTable()["noticeStart"];
  return start && Quest::finishCount() >= start.Int() && GetChapterCfg(1) && !IsChapterOpen(1);
}
