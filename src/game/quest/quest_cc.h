// The quests that the server has sent: accepted and available ones, and daily tasks.
//
//   const TaskPtr quest = QuestCC::Instance->GetFirstMainQuest();
//   if (quest && quest->task_state == QuestState::Complete) ...
#pragma once
#include "feature.h"
#include "game/quest/api.h"
#include "game/quest/commands.h"

using TaskPtr = std::shared_ptr<TaskInfo>;
inline Value QuestCfg(const char* key) { return Cfg("CLIENT_GAME_GLOBAL_CFG")[key]; }

enum class QuestTarget {  // what a quest asks for; kinds not listed here are monsters
  KillMonster = 0,
  Collect = 1,
  ActorLevel = 2,
  EnterGuild = 3,
  KillBoss = 4,
  UpLevel = 17,  // level up what the target's id names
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

inline bool IsSideQuest(const TaskInfo& quest) { return QuestType(int(quest.task_type)) == QuestType::Sub; }

class QuestCC : public BaseProtocol {
  SINGLETON(QuestCC)
  void SendFinishQuest(const TaskPtr& quest);
  void SendConmitSubQuest(int task_id) { SendProto(QuestCmd::kFinishSide, task_id); }
  void SendQuestFB() { SendProto(QuestCmd::kEnterDungeon); }
  void SendEnterBossFB(int index);  // `index` of GetBossFuBen
  void SendLearnSkillConnect() { SendProto(QuestCmd::kLearnSkill); }

  TaskPtr GetQuestInfo(int task_id) const;  // accepted or available
  TaskPtr GetFirstMainQuest() const;
  bool GetFirstMainQuestIsComplete() const;
  static Value GetQuestExtById(int task_id);  // its row of quest_ext
  Value GetCurQuestExt() const;               // that of the main quest
  int GetBossQuest() const;                   // the main quest's id if its bosses are in this scene, else 0
  int GetFinishCount() const { return finishCount_; }
  std::vector<Value> GetShowQuest() const;
  const std::map<int, TaskPtr>& GetQuests() const { return quests_; }  // accepted ones, by id

  struct BossFuBen {
    int index = 0;  // 0: the quest has no dungeon
    Value row;
  };
  static BossFuBen GetBossFuBen(int task_id);
  static bool IsQuestBossFuBen(int fuben_id);

  int sent_to_npc = 0;  // NPC to whom a quest has sent the role, so his next dialog belongs to it; 0: none
  // The player has answered the quest's NPC. Until the server confirms that, the role doesn't speak to him again, as he would open another
  // dialog.
  void OnAnswer(const TaskPtr& quest);
  bool IsAnswered(const TaskInfo& quest) const;
  // The player has handed in the quest, its reward may not fit into the bag, and no cells were freed since.
  bool LacksRoom(const TaskInfo& quest) const;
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
  int room_ = 0;  // free cells in the bag at the last answer
};

// Daily tasks: rows of EveryDayTaskConfig with the player's progress.
class QuestDailyCC : public BaseProtocol {
  SINGLETON(QuestDailyCC)
  void SendGetAward(int id) { SendProto(DailyTaskCmd::kClaim, id); }
  std::vector<Value> GetQuestDailyList() const;  // today's, with their progress in `value`
  static bool IsDone(const Value& task) { return task["value"].Int() >= task["count"].Int(); }

 protected:
  void RegisterAllProtocols() override;

 private:
  std::map<int, int64_t> values_;  // progress by task id
};
