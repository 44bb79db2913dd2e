// The events that the server opens for some days (SysActivityType), and the puzzle of a merged server: tasks that are claimed one
// by one, and an award for all of them. Both are answered by the ports of api.h; the puzzle's page has two offers, the tasks and
// the award for all.
#pragma once
#include "core/list.h"
#include "feature.h"
#include "game/activity/events/commands.h"
#include "ui/reward/offer.h"

class SysActivityCC : public BaseProtocol {
  SINGLETON(SysActivityCC)
  void Init() override;

  bool GetSysActivityIsOpen(int id) const;
  double GetSysActivityLastTime(int id) const;  // below 0: it is over, and the server hasn't said so yet
  int GetSysActivityCurDay(int id) const;
  int GetSurplusActivityDay(int id) const;
  void ResetSysActivity() { sysActivityOpen_.clear(); }
  void OpenForTest(int id, double seconds);  // whatever the server says

  bool GetPuzzleState() const;    // every task's award was claimed
  int GetPuzzleRedIndex() const;  // the task to begin with; 0: none is left

 private:
  void RegisterAllProtocols() override;
  struct Event {
    bool open = false;
    double last_time = 0, got_at = 0;
    int day = 0;
  };
  void OnSysActivityOpen(int id, bool is_open, int left, int day);
  void OnPuzzleReward(int task);
  void OnPuzzle();

  const Event* Find(int id) const;  // an open one
  Value GetTasks() const;
  REWARD_STATE GetPuzzleTaskState(int task) const;
  REWARD_STATE GetPuzzleBigRewardState() const;

  std::map<int, Event> sysActivityOpen_;
  bool puzzle_open_ = false, has_puzzle_award_ = false;
  std::optional<List<PuzzleCmd::Task>> puzzle_;  // none: the server hasn't told of it
  Own<Offer> tasks_, all_;
};
