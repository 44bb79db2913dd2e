// Tasks of a day that stand in a row: the award of each can be claimed once that of the one before was. A second offer of the same page
// holds what all of them bring.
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
  std::function<Value()> rows;  // of today: {desc, value, awards, link}, the last as HandleLink takes it

  REWARD_STATE GetState(int task) const;
  // What tasks are as an offer, without its texts.
  Offer::Config Describe(std::function<void(int task)> claim) const;
};

// Its layout has phPos1 and so on with phCell, and phMore with phMoreCell for what all tasks bring. With a phLine the tasks are joined,
// and the lines shine as far as the player has come.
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
