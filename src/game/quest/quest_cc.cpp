#include "game/quest/quest_cc.h"

#include "game/activity/api.h"
#include "game/guide/api.h"
#include "game/mountain_dungeon/api.h"
#include "game/quest/quest_ctrl.h"

void QuestCC::RegisterAllProtocols() {
  sys_id = ProtocolIDConst::Quest;
  auto remove = [this](std::map<int, TaskPtr>& list) {
    return [&list](MsgReader& in) {
      list.erase(in.UShort());
      Fire(Quest::EventUpdate);
    };
  };
  RegisterProtocol(1, ON(OnList));
  RegisterProtocol(2, ON(OnAdd));
  RegisterProtocol(3, remove(quests));
  RegisterProtocol(4, remove(quests));
  RegisterProtocol(5, ON(OnAcceptable));
  RegisterProtocol(8, ON(OnProgress));
  RegisterProtocol(9, ON(OnAcceptable));
  RegisterProtocol(20, remove(acceptable));
  RegisterProtocol(26, ON(OnFinishCount));
  RegisterProtocol(28, [this](MsgReader& in) {
    weChatAwardFlag = in.UChar();
    CheckCondType("WeChatAward");
    Fire(Quest::EventFlagChange);
  });
}

// --- what the server tells ---

static QuestState FindState(const TaskInfo& quest) {
  const bool is_done = !quest.targets.empty() && std::ranges::all_of(quest.targets, [](const auto& target) {
    return int(target.cur_value) >= int(target.target_value);
  });
  return is_done ? QuestState::Complete : QuestState::NotComplete;
}

void QuestCC::Store(const TaskPtr& quest) {
  quest->task_state = FindState(*quest);
  quests[quest->task_id] = quest;
}

void QuestCC::OnList(MsgReader& in) {
  for (int count = in.UShort(); count > 0; --count) Store(ReadTaskInfo(in));
  Fire(Quest::EventUpdate);
  CheckShowGuide();
}

void QuestCC::CheckShowGuide() const {
  const TaskPtr quest = GetFirstMainQuest();
  const Value guide = GetCurQuestExt()["guide"];
  if (guide && quest->task_state == QuestState::NotComplete) Guide::Start(int(guide.Int()));
}

void QuestCC::OnAdd(MsgReader& in) {
  constexpr int kFirst = 1;  // the player begins it
  const TaskPtr quest = ReadTaskInfo(in);
  Store(quest);
  acceptable.erase(quest->task_id);
  Fire(Quest::EventUpdate);
  CheckShowGuide();
  if (quest->task_id != kFirst && GetQuestExtById(quest->task_id)["notAcceptAuto"].IsNil())
    Quest::CheckAutoQuest();
}

void QuestCC::OnAcceptable(MsgReader& in) {
  for (int count = in.UShort(); count > 0; --count) {
    const TaskPtr quest = ReadTaskInfo(in);
    acceptable[quest->task_id] = quest;
  }
  Fire(Quest::EventUpdate);
}

void QuestCC::OnProgress(MsgReader& in) {
  constexpr int kDoneEffect = 22;
  constexpr float kFromTop = 180;
  const int task_id = in.UShort(), index = in.UChar(), value = in.Int();
  if (const auto found = quests.find(task_id); found != quests.end()) {
    TaskInfo& quest = *found->second;
    for (auto& target : quest.targets)
      if (target.target_index == index) target.cur_value = value;
    const QuestState before = std::exchange(quest.task_state, FindState(quest));
    if (quest.task_state == QuestState::Complete && before != QuestState::Complete) {
      PlayEffectOnceNew(kDoneEffect, Point{GlobalData::screen_w / 2, GlobalData::screen_h - kFromTop});
      const Value ext = GetQuestExtById(task_id);
      if (const Value guide = ext["guide"]) Guide::Stop(int(guide.Int()));
      if (ext["notCompleteAuto"].IsNil()) Quest::CheckAutoQuest();
      if (ext["doExtComplete"]) QuestCtrl::Instance->RunExt(found->second);
    }
  }
  Fire(Quest::EventUpdate);
}

void QuestCC::OnFinishCount(MsgReader& in) {
  finishCount = in.UShort();
  Activity::CheckOtherNotice();
  CheckCondType("QuestCount");
  Fire(Quest::EventUpdateFinishCount);
}

// --- what others ask ---

TaskPtr QuestCC::GetQuestInfo(int task_id) const {
  for (const auto* list : {&quests, &acceptable})
    if (const auto found = list->find(task_id); found != list->end()) return found->second;
  return nullptr;
}

TaskPtr QuestCC::GetFirstMainQuest() const {
  for (const auto& [id, quest] : quests)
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

QuestCC::BossFuBen QuestCC::GetBossFuBen(int task_id) {
  int index = 0;
  for (const Value& row : Cfg("QuestFubenCfg")) {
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
  if (NOW_TIME < sendEnterFbNextTime) return;
  sendEnterFbNextTime = NOW_TIME + kPause;
  SendProto(21, UChar(index));
}

std::vector<Value> QuestCC::GetShowQuest() const {
  if (IS_BAN_UI_SYSTEM) return {};
  std::vector<std::pair<int, Value>> list;  // with their places
  for (const auto* tasks : {&quests, &acceptable})
    for (const auto& [id, quest] : *tasks) list.emplace_back(quest->task_type, quest);
  for (const Value& task : QuestDailyCC::Instance->GetQuestDailyList())
    list.emplace_back(QuestDailyCC::IsDone(task) ? int(QuestType::NewDailyFinish)
                                                 : int(QuestType::NewDaily) + int(task["id"].Int()),
                      task);
  for (const QuestOffer* offer : QuestOffer::All())
    if (offer->can_show())
      list.emplace_back(int(offer->place ? offer->place() : offer->type),
                        std::shared_ptr<const QuestOffer>(std::shared_ptr<void>(), offer));
  std::ranges::stable_sort(list, {}, &std::pair<int, Value>::first);
  std::vector<Value> shown;
  for (auto& [place, quest] : list) shown.push_back(std::move(quest));
  return shown;
}

// --- the tasks of the day ---

void QuestDailyCC::RegisterAllProtocols() {
  sys_id = ProtocolIDConst::Misc;
  RegisterProtocol(241, [this](MsgReader& in) {
    enum { All, Change, Remove };
    const int what = in.UChar();
    if (what == All) values.clear();
    for (int count = in.UChar(); count > 0; --count) {
      const int id = in.UChar();
      const int64_t value = in.UInt();
      if (what == Remove)
        values.erase(id);
      else
        values[id] = value;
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
  if (row["combineDay"])
    return count >= least && count <= row["combineTimesEnd"].Int(999) &&
           (count > least || day >= row["combineDay"].Int());
  return true;
}

std::vector<Value> QuestDailyCC::GetQuestDailyList() const {
  std::vector<Value> list;
  const int day = GetOpenServerDays();
  for (const Value& row : Cfg("EveryDayTaskConfig")) {
    const auto found = values.find(int(row["id"].Int()));
    if (found == values.end() || !FitsMerges(row) || day < row["openServerDay"].Int() ||
        day > row["endServerDay"].Int(day) || RoleData::Instance->GetRoleCircle() < row["circle"].Int() ||
        (row["maxGrade"] && MountainDungeon::GetPassBossCount() >= row["maxGrade"].Int()))
      continue;
    Value task = row.Copy();
    task.Set("value", found->second);
    list.push_back(task);
  }
  return list;
}

static bool IsConnectSkillQuest() { return false; }  // no quest does

static Value GetShowList() {
  return QuestCC::Instance ? Value::ListOf(QuestCC::Instance->GetShowQuest()) : Value();
}
static Value GetBossFuBenCfg(const Value& quest) {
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
PROVIDE(Quest::GetBossFuBenCfg, GetBossFuBenCfg);
PROVIDE(Quest::GetCurQuestExt, QuestCC::GetCurQuestExt);
