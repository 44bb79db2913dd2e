// Events that the server opens for some days (SysActivityType), and the puzzle of merged servers: tasks with an award each, and one award
// for all of them. The puzzle's page has an Offer for each of the two.
#pragma once
#include "core/list.h"
#include "feature.h"
#include "game/activity/events/commands.h"
#include "ui/reward/offer.h"

class SysActivityCC : public BaseProtocol {
  SINGLETON(SysActivityCC)
  void Init() override;

  bool GetSysActivityIsOpen(int id) const;
  double GetSysActivityLastTime(int id) const;  // seconds; below 0: the server hasn't ended it yet
  int GetSysActivityCurDay(int id) const;
  int GetSurplusActivityDay(int id) const;
  void ResetSysActivity() { sysActivityOpen_.clear(); }
  void OpenForTest(int id, double seconds);  // without the server

  bool GetPuzzleState() const;    // every task's award was claimed
  int GetPuzzleRedIndex() const;  // first claimable task, else first open one; 0: none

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

  const Event* Find(int id) const;  // null unless it is open
  Value GetTasks() const;
  REWARD_STATE GetPuzzleTaskState(int task) const;
  REWARD_STATE GetPuzzleBigRewardState() const;

  std::map<int, Event> sysActivityOpen_;
  bool puzzle_open_ = false, has_puzzle_award_ = false;
  std::optional<List<PuzzleCmd::Task>> puzzle_;  // none: not received yet
  Own<Offer> tasks_, all_;
};
