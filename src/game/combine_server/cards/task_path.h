// Daily tasks in a row: an award can be claimed after that of the task before. A second offer of the same page has the awards for all
// tasks.
#pragma once
#include "core/list.h"
#include "feature.h"
#include "ui/reward/reward_row.h"
#include "ui/widget/cell_group.h"

struct TaskPath {
  struct Task {
    int64_t progress = 0;
    bool isGet = false;  // its award was claimed
  };
  List<Task> list;
  std::function<Value()> rows;         // today's: {value, awards}
  std::function<void(int task)> go{};  // to where it is done; optional

  bool IsReached(int task) const;  // finished, whether or not its award can be claimed yet
  REWARD_STATE GetState(int task) const;
  Args GetCount(int task) const;  // {colour, progress, value}, for texts
  // The tasks as an offer, without its texts.
  Offer::Config Describe(std::function<void(int task)> claim) const;
};

// The layout has phPos1 and so on with phCell, and phMore with phMoreCell for the awards of all tasks. With a phLine, lines join the tasks,
// and light up as far as the awards of these are claimed.
class TaskPathPage : public SubActView {
 protected:
  void LoadCallBack(int index, int loaded_times) override;
  void FlushPanel() override;
  double GetLastTime() const override { return tasks_ ? tasks_->GetConfig().ends() : 0; }

 private:
  Offer *tasks_ = nullptr, *totals_ = nullptr;
  std::vector<Own<RewardRow>> cells_;
  std::vector<Own<StarLine>> lines_;
  Own<ListView> more_;
};
