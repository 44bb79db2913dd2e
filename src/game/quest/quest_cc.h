// What the server wants the player to do: the quests that were begun, those that could be, and the tasks of the day.
//
//   const TaskPtr quest = QuestCC::Instance->GetFirstMainQuest();
//   if (quest && quest->task_state == QuestState::Complete) ...
#pragma once
#include "feature.h"
#include "game/quest/api.h"
#include "game/quest/commands.h"

using TaskPtr = std::shared_ptr<TaskInfo>;
inline Value QuestCfg(const char* key) { return Cfg("CLIENT_GAME_GLOBAL_CFG")[key]; }

enum class QuestTarget {  // what a quest asks for; the others are monsters
  KillMonster = 0,
  Collect = 1,
  ActorLevel = 2,
  EnterGuild = 3,
  KillBoss = 4,
  UpLevel = 17,  // of something that the id names
  Operation = 18,
  Achieve = 19,
  Complete = 20,
  ShopBuy = 21,
  UserItem = 22,
  FinishMCopy = 23,
  GetLevelAward = 24,
  KillGradeMonster = 25,
  LevelSkill = 26,
  ConnectSkill = 27,
  TrainingRoom = 28,
  ConnectSkillUse = 29,
  qtKillPersonBoss = 31,
  WeaponWake = 32,
  qtWakeAwardQuest = 33,
  qtLearnConSkill = 34,
  PutOnEquip = 35,
  qtPriReaward = 36
};

inline QuestTarget GetKind(const TaskInfo::Target& target) { return QuestTarget(int(target.target_type)); }

// Beside the main ones.
inline bool IsSideQuest(const TaskInfo& quest) { return QuestType(int(quest.task_type)) == QuestType::Sub; }

class QuestCC : public BaseProtocol {
  SINGLETON(QuestCC)
  void SendFinishQuest(int task_id) { SendProto(QuestCmd::kFinish, task_id); }
  void SendConmitSubQuest(int task_id) { SendProto(QuestCmd::kFinishSide, task_id); }
  void SendQuestFB() { SendProto(QuestCmd::kEnterDungeon); }
  void SendEnterBossFB(int index);  // of GetBossFuBen
  void SendLearnSkillConnect() { SendProto(QuestCmd::kLearnSkill); }

  TaskPtr GetQuestInfo(int task_id) const;  // also one that can be accepted
  TaskPtr GetFirstMainQuest() const;
  bool GetFirstMainQuestIsComplete() const;
  static Value GetQuestExtById(int task_id);  // what the quest changes elsewhere
  Value GetCurQuestExt() const;               // the same of the main quest
  int GetBossQuest() const;  // the main quest, if it wants bosses of the wilds where the role is; else 0
  int GetFinishCount() const { return finishCount_; }
  std::vector<Value> GetShowQuest() const;
  const std::map<int, TaskPtr>& GetQuests() const { return quests_; }  // that were begun, by id

  struct BossFuBen {
    int index = 0;  // 0: the quest leads into no dungeon
    Value row;
  };
  static BossFuBen GetBossFuBen(int task_id);
  static bool IsQuestBossFuBen(int fuben_id);

  int sent_to_npc = 0;  // to whom the role went for a quest: what he says belongs to that; 0: to nobody
  // The player has answered whom it led to. Until the server has heard that, nobody talks to him again: he would speak of other things.
  void OnAnswer(const TaskPtr& quest);
  bool IsAnswered(const TaskInfo& quest) const;
  int weChatAwardFlag = -1;

 protected:
  void RegisterAllProtocols() override;

 private:
  void Store(const TaskPtr& quest);
  void OnAdd(const TaskInfo& task);
  void OnAcceptable(const List<TaskInfo>& tasks);
  void OnProgress(int task_id, int index, int value);
  void CheckShowGuide() const;

  std::map<int, TaskPtr> quests_, acceptable_;  // by id
  int finishCount_ = 0;
  double sendEnterFbNextTime_ = 0;
  TaskPtr answered_;
  double answered_at_ = 0;
};

// The tasks of the day: rows of EveryDayTaskConfig, each with how far the player has come with it.
class QuestDailyCC : public BaseProtocol {
  SINGLETON(QuestDailyCC)
  void SendGetAward(int id) { SendProto(DailyTaskCmd::kClaim, id); }
  std::vector<Value> GetQuestDailyList() const;  // that count today, with `value`
  static bool IsDone(const Value& task) { return task["value"].Int() >= task["count"].Int(); }

 protected:
  void RegisterAllProtocols() override;

 private:
  std::map<int, int64_t> values_;  // by id
};
