/*
 * Keeps the client's copy of the role's quests and daily tasks up to date with the server's
 * messages and answers questions about them. Handlers change the maps first and then fire
 * EventUpdate, so that listeners read the new state. Whether an accepted quest is complete is
 * worked out here from its targets, when it is stored and again on progress, and that change can
 * set off effects, guides and auto-quest. For display, quests, daily tasks and offers are merged
 * into one sorted list.
 */
#include "game/quest/quest_cc.h"

#include "game/activity/api.h"
#include "game/bag/api.h"
#include "game/guide/api.h"
#include "game/mountain_dungeon/api.h"
#include "game/quest/quest_ctrl.h"
#include "game/scene/api.h"
#include "net/account_commands.h"

void QuestCC::RegisterAllProtocols() {
  // Makes a handler that erases from the given map. It holds a reference, so the map must live as
  // long as the handler.
  auto remove = [this](std::map<int, TaskPtr>& list) {
    return [&list](int task_id) {
      list.erase(task_id);
      Fire(Quest::EventUpdate);
    };
  };
  RegisterProtocol(QuestCmd::kAll, [this](const List<TaskInfo>& tasks) {
    for (const TaskInfo& task : tasks) Store(std::make_shared<TaskInfo>(task));
    Fire(Quest::EventUpdate);
    CheckShowGuide();
  });
  RegisterProtocol(QuestCmd::kBegun, ON(OnAdd));
  RegisterProtocol(QuestCmd::kFinished, remove(quests_));
  RegisterProtocol(QuestCmd::kGivenUp, remove(quests_));
  RegisterProtocol(QuestCmd::kOffered, ON(OnAcceptable));
  RegisterProtocol(QuestCmd::kAlsoOffered, ON(OnAcceptable));
  RegisterProtocol(QuestCmd::kNoMoreOffered, remove(acceptable_));
  RegisterProtocol(QuestCmd::kProgress, ON(OnProgress));
  RegisterProtocol(QuestCmd::kFinishedCount, [this](int count) {
    // Set before the calls below, as whatever they trigger may read the new count.
    finishCount_ = count;
    Activity::CheckOtherNotice();
    CheckCondType("QuestCount");
    Fire(Quest::EventUpdateFinishCount);
  });
  RegisterProtocol(AccountCmd::kFollowing, [this](int state) {
    weChatAwardFlag = state;
    CheckCondType("WeChatAward");
    Fire(Quest::EventFlagChange);
  });
}

// --- messages from the server ---

static QuestState FindState(const TaskInfo& quest) {
  // Without targets a quest isn't complete; all_of alone would say it is. Targets at 5 of 5 and 2
  // of 3 give NotComplete.
  const bool is_done = !quest.targets.empty() && std::ranges::all_of(quest.targets, [](const auto& target) {
    return int(target.cur_value) >= int(target.target_value);
  });
  return is_done ? QuestState::Complete : QuestState::NotComplete;
}

// Replaces the object under this id. Whoever holds the older pointer keeps the older state, and an
// answer noted for that object doesn't count for the new one.
void QuestCC::Store(const TaskPtr& quest) {
  quest->task_state = FindState(*quest);
  quests_[quest->task_id] = quest;
}

void QuestCC::CheckShowGuide() const {
  const TaskPtr quest = GetFirstMainQuest();
  const Value guide = GetCurQuestExt()["guide"];
  // A guide can only come from an existing main quest, so `quest` isn't null here.
  if (guide && quest->task_state == QuestState::NotComplete) Guide::Start(int(guide.Int()));
}

void QuestCC::OnAdd(const TaskInfo& task) {
  constexpr int kFirst = 1;  // which the player starts himself
  const TaskPtr quest = std::make_shared<TaskInfo>(task);
  Store(quest);
  // An accepted quest must leave the offers, or GetShowQuest would list it twice.
  acceptable_.erase(quest->task_id);
  Fire(Quest::EventUpdate);
  CheckShowGuide();
  const bool leads_on = quest->task_id != kFirst && !IsSideQuest(*quest);
  if (leads_on && GetQuestExtById(quest->task_id)["notAcceptAuto"].IsNil()) Quest::CheckAutoQuest();
}

void QuestCC::OnAcceptable(const List<TaskInfo>& tasks) {
  for (const TaskInfo& task : tasks) acceptable_[task.task_id] = std::make_shared<TaskInfo>(task);
  Fire(Quest::EventUpdate);
}

void QuestCC::OnProgress(int task_id, int index, int value) {
  constexpr int kDoneEffect = 22;
  constexpr float kFromTop = 180;
  if (const auto found = quests_.find(task_id); found != quests_.end()) {
    TaskInfo& quest = *found->second;
    // Progress counts as the server's reply, so IsAnswered and LacksRoom no longer hold for this
    // quest.
    if (answered_ == found->second) answered_ = nullptr;
    for (auto& target : quest.targets)
      if (target.target_index == index) target.cur_value = value;
    // Keeps the old state, so that what follows happens only on the step to Complete: going from 4
    // to 5 of 5 sets it off, a repeated 5 doesn't.
    const QuestState before = std::exchange(quest.task_state, FindState(quest));
    if (quest.task_state == QuestState::Complete && before != QuestState::Complete) {
      PlayEffectOnceNew(kDoneEffect, Point{GlobalData::screen_w / 2, GlobalData::screen_h - kFromTop});
      const Value ext = GetQuestExtById(task_id);
      if (const Value guide = ext["guide"]) Guide::Stop(int(guide.Int()));
      if (!IsSideQuest(quest) && ext["notCompleteAuto"].IsNil()) Quest::CheckAutoQuest();
      // For a main quest CheckAutoQuest may have run this already; RunExt skips a state that it
      // has just handled.
      if (ext["doExtComplete"]) QuestCtrl::Instance->RunExt(found->second);
    }
  }
  Fire(Quest::EventUpdate);
}

void QuestCC::SendFinishQuest(const TaskPtr& quest) {
  // Comes before the request, so that room_ holds the free cells from before the reward.
  OnAnswer(quest);
  SendProto(QuestCmd::kFinish, quest->task_id);
}

void QuestCC::OnAnswer(const TaskPtr& quest) {
  answered_ = quest;
  answered_at_ = Status::NowTime;
  room_ = BagApi::GetEmptyNum();
}

// Compares objects, not ids. An answer at 100 s holds until just before 103 s, unless progress
// arrives first.
bool QuestCC::IsAnswered(const TaskInfo& quest) const {
  constexpr double kHears = 3;  // seconds, then the answer counts as lost or refused
  return answered_.get() == &quest && Status::NowTime < answered_at_ + kHears;
}

// Has no time limit, unlike IsAnswered. Rewards of type 0 are the ones that take cells. With three
// of them and 2 cells free at the answer and now, this is true. Once a third cell is free it is
// false, and it would be for four such rewards as well, so that the quest can be tried again.
bool QuestCC::LacksRoom(const TaskInfo& quest) const {
  const auto is_item = [](const TaskInfo::Reward& reward) { return !int(reward.type); };
  const int room = BagApi::GetEmptyNum();
  return answered_.get() == &quest && room <= room_ &&
         room < std::ranges::count_if(quest.reward_list, is_item);
}

// --- queries ---

TaskPtr QuestCC::GetQuestInfo(int task_id) const {
  for (const auto* list : {&quests_, &acceptable_})
    if (const auto found = list->find(task_id); found != list->end()) return found->second;
  return nullptr;
}

TaskPtr QuestCC::GetFirstMainQuest() const {
  // The map is ordered by id, so this finds the accepted main quest with the lowest one.
  for (const auto& [id, quest] : quests_)
    if (QuestType(int(quest->task_type)) == QuestType::Main) return quest;
  return nullptr;
}

bool QuestCC::GetFirstMainQuestIsComplete() const {
  const TaskPtr quest = GetFirstMainQuest();
  return quest && quest->task_state == QuestState::Complete;
}

Value QuestCC::GetQuestExtById(int task_id) { return QuestCfg("quest_ext")[task_id]; }
Value QuestCC::GetCurQuestExt() const {
  const TaskPtr quest = GetFirstMainQuest();
  return quest ? GetQuestExtById(quest->task_id) : Value();
}

int QuestCC::GetBossQuest() const {
  const TaskPtr quest = GetFirstMainQuest();
  const Value ext = GetCurQuestExt();
  const bool wants = quest && quest->task_state == QuestState::NotComplete && !quest->targets.empty() &&
                     ext["seachQuality"] && IsInTable(SceneApi::GetSceneId(), ext["seachScene"]);
  return wants ? int(quest->task_id) : 0;
}

QuestCC::BossFuBen QuestCC::GetBossFuBen(int task_id) {
  int index = 0;
  for (const Value& row : Cfg("QuestFubenCfg")) {
    // Counts from 1, which leaves 0 for "none": a match in the third row gives 3, the number that
    // SendEnterBossFB expects.
    ++index;
    if (row["nQuestId"].Int() == task_id) return {index, row};
  }
  return {};
}

bool QuestCC::IsQuestBossFuBen(int fuben_id) {
  for (const Value& row : Cfg("QuestFubenCfg"))
    if (row["nFbId"].Int() == fuben_id) return true;
  return false;
}

void QuestCC::SendEnterBossFB(int index) {
  constexpr double kPause = 2;
  // Calls within two seconds of the last request are dropped, not queued.
  if (NOW_TIME < sendEnterFbNextTime_) return;
  sendEnterFbNextTime_ = NOW_TIME + kPause;
  SendProto(QuestCmd::kEnterBossDungeon, index);
}

std::vector<Value> QuestCC::GetShowQuest() const {
  if (IS_BAN_UI_SYSTEM) return {};
  std::vector<std::pair<int, Value>> list;  // with their positions
  for (const auto* tasks : {&quests_, &acceptable_})
    for (const auto& [id, quest] : *tasks)
      list.emplace_back(std::min(int(quest->task_type), int(QuestType::Sub)), quest);  // above all offers
  // Open tasks are placed by their id, while finished ones share a single position.
  for (const Value& task : QuestDailyCC::Instance->GetQuestDailyList())
    list.emplace_back(QuestDailyCC::IsDone(task) ? int(QuestType::NewDailyFinish)
                                                 : int(QuestType::NewDaily) + int(task["id"].Int()),
                      task);
  // The pointer to an offer has no owner and frees nothing, so offers must outlive the list.
  for (const QuestOffer* offer : QuestOffer::All())
    if (offer->can_show())
      list.emplace_back(int(offer->place ? offer->place() : offer->type),
                        std::shared_ptr<const QuestOffer>(std::shared_ptr<void>(), offer));
  // Stable, so entries with equal positions stay as added: accepted quests before available ones,
  // and both by id.
  std::ranges::stable_sort(list, {}, &std::pair<int, Value>::first);
  std::vector<Value> shown;
  for (auto& [place, quest] : list) shown.push_back(std::move(quest));
  return shown;
}

// --- daily tasks ---

void QuestDailyCC::RegisterAllProtocols() {
  RegisterProtocol(DailyTaskCmd::kTasks, [this](int what, const List<DailyTaskCmd::Task>& tasks) {
    // A full list replaces the old one; other messages change only the tasks they name.
    if (what == DailyTaskCmd::All) values_.clear();
    for (const auto& [id, value] : tasks) {
      if (what == DailyTaskCmd::Remove)
        values_.erase(id);
      else
        values_[id] = value;
    }
    Fire(Quest::EventUpdate);
  });
}

// The first of these fields that the row has decides.
static bool FitsMerges(const Value& row) {
  const auto& server = OtherData::Instance;
  const int count = server->GetCombindCount(), day = server->GetCombineDays();
  const int64_t least = row["combineTimes"].Int(1);
  if (row["eachCombineDay"]) return count >= least && day >= row["eachCombineDay"].Int();
  if (row["eachCombineDay2"]) return !count || day >= row["eachCombineDay2"].Int();
  // The day matters only at the lowest count. With combineTimes 2, combineTimesEnd 4 and
  // combineDay 3, the row fits from day 3 after the second merge, on any day after the third or
  // fourth, and not after a fifth.
  if (row["combineDay"])
    return count >= least && count <= row["combineTimesEnd"].Int(999) &&
           (count > least || day >= row["combineDay"].Int());
  return true;
}

std::vector<Value> QuestDailyCC::GetQuestDailyList() const {
  std::vector<Value> list;
  const int day = GetOpenServerDays();
  for (const Value& row : Cfg("EveryDayTaskConfig")) {
    const auto found = values_.find(int(row["id"].Int()));
    // Tasks for which the server has sent no value are left out. Without endServerDay the limit is
    // today itself, so the task doesn't end.
    if (found == values_.end() || !FitsMerges(row) || day < row["openServerDay"].Int() ||
        day > row["endServerDay"].Int(day) || RoleData::Instance->GetRoleCircle() < row["circle"].Int() ||
        (row["maxGrade"] && MountainDungeon::GetPassBossCount() >= row["maxGrade"].Int()))
      continue;
    // A copy, because the value would otherwise be written into the shared config row.
    Value task = row.Copy();
    task.Set("value", found->second);
    list.push_back(task);
  }
  return list;
}

static bool IsConnectSkillQuest() { return false; }  // no quest asks for it

static bool LacksRoom() {
  const TaskPtr quest = QuestCC::Instance ? QuestCC::Instance->GetFirstMainQuest() : nullptr;
  return quest && QuestCC::Instance->LacksRoom(*quest);
}

static Value GetShowList() {
  return QuestCC::Instance ? Value::ListOf(QuestCC::Instance->GetShowQuest()) : Value();
}
static Value GetBossFuBenCfg(const Value& quest) {
  // Null for entries of the shown list that aren't quests, such as daily tasks, which then yield
  // an empty value.
  const auto task = quest.As<TaskInfo>();
  return task ? QuestCC::GetBossFuBen(task->task_id).row : Value();
}

PROVIDE(Quest::weChatAwardFlag, QuestCC::weChatAwardFlag);
PROVIDE(Quest::IsConnectSkillQuest, IsConnectSkillQuest);
PROVIDE(Quest::finishCount, QuestCC::GetFinishCount);
PROVIDE(Quest::IsQuestBossFuBen, QuestCC::IsQuestBossFuBen);
PROVIDE(Quest::GetShowQuest, GetShowList);
PROVIDE(Quest::GetFirstMainQuest, QuestCC::GetFirstMainQuest);
PROVIDE(Quest::GetFirstMainQuestIsComplete, QuestCC::GetFirstMainQuestIsComplete);
PROVIDE(Quest::LacksRoom, LacksRoom);
PROVIDE(Quest::GetBossFuBenCfg, GetBossFuBenCfg);
PROVIDE(Quest::GetBossQuest, QuestCC::GetBossQuest);
PROVIDE(Quest::GetCurQuestExt, QuestCC::GetCurQuestExt);
