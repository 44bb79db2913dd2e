// Awakening lines: chapter after chapter, each with tasks that have awards of their own, and an award of the chapter. Some chapters need a
// number of finished quests. All lines are one class: their differences are records in wake_cc.cpp, their chapters are tables.
#pragma once
#include "core/listed.h"
#include "feature.h"
#include "game/wake/commands.h"

class WakeLine : public Listed<WakeLine, BaseProtocol> {
 public:
  struct Kind {
    const char* view;   // its window, which also names its texts and its reminder
    const char* table;  // AllChapter, Link, noticeStart, skillName
    const char* suit;   // the window that shows the skill to be awakened
    WakeCommands cmd;
    int shine;               // the effect on its name, in the notice
    const char* popup = "";  // announces what a chapter has awakened
    int most_tabs = 100;
    bool shows_awards = false;       // tabs show the award of their chapter
    const char* skill_of = nullptr;  // the table with the `skillName` of the line; default: the same
  };
  static WakeLine* Find(const ViewDef* window);
  const Kind& GetKind() const { return kind_; }

  void SendGetAward(int task) { SendProto(kind_.cmd.claim, task); }  // 0: that of the chapter

  // --- chapters count from 1 ---
  int GetChapter() const { return std::max(lastChapter_, 0) + 1; }  // the current one
  Value GetTable() const { return Cfg(kind_.table); }
  Value GetChapterCfg(int chapter) const { return GetTable()["AllChapter"][chapter]; }
  Value GetTabs() const;
  bool IsChapterOpen(int chapter) const;               // enough quests are finished for it
  bool IsChapterDone() const { return chapterDone_; }  // all its tasks were claimed
  bool IsOpen() const { return isOpen_; }

  struct Task {
    Value cfg;
    int64_t done = 0, goal = 0;
    bool got = false;
    bool IsEnough() const { return done >= goal; }
  };
  std::vector<Task> GetTasks() const;  // of the current chapter
  std::string GetDesc(const Task& task) const;
  Value GetLink(const Task& task) const { return GetTable()["Link"][task.cfg["nId"]]; }

  // A task may ask for a formation of bosses, one after the other.
  struct Formation {
    int number = 0;  // 0: the current chapter has none
    int64_t done = 0;
  };
  Formation GetCurrFormation() const;
  Value GetFormationCfg(int number) const { return GetTable()["allLaws"][number - 1]; }
  std::string GetFormationName(int number) const {
    return GetFormationCfg(number)["name"].Str(L("Wake.Formation", {GlobalFunc::GetChinese(number)}));
  }
  void SendChallenge() { SendProto(WakeCmd::kChallenge); }

  struct Progress {
    int64_t now = 0, all = 0;
    bool in_tasks = false;  // false: in quests, until the chapter opens
  };
  Progress GetProgress() const;
  bool CheckWakeOpen() const;  // for its notice at the left side

  static inline const Event<> EventList{"WakeLine.EventList"};  // of the line: its tasks have changed

 protected:
  explicit WakeLine(const Kind& k) : kind_(k) {}
  void Init() override;
  void RegisterAllProtocols() override;

 private:
  Value GetType(const Task& task) const { return Cfg("WakeTaskCfg")[kind_.view][task.cfg["nId"]]; }
  void OnInfo(const WakeTasks& news);
  void OnOpen(bool is_open);
  void OnChange();
  void Announce();
  bool CheckRemind() const;

  const Kind& kind_;
  bool isOpen_ = false, chapterDone_ = false;
  int lastChapter_ = -1;  // -1: not known yet
  std::vector<WakeTasks::Task> list_;
};
