/*
 * Works out the state of each task from its progress, its claimed mark and the day's config, and
 * shows the result on a page. Describe wraps these rules in callbacks that keep a pointer to the
 * TaskPath, which must therefore stay in place as long as the offer lives. The page owns neither
 * offer: LoadCallBack finds them by the view's keys, so they must exist before it loads, and
 * FlushPanel reads them again at each refresh.
 */
#include "game/combine_server/cards/task_path.h"

using enum REWARD_STATE;

bool TaskPath::IsReached(int task) const { return list[task].progress >= rows()[task]["value"].Int(); }

REWARD_STATE TaskPath::GetState(int task) const {
  if (list[task].isGet) return GOT;
  // Reached is not enough: with task 3 unclaimed, a finished task 4 stays LATER.
  if (IsReached(task)) return task == 1 || list[task - 1].isGet ? ABLE : LATER;
  for (int before = 1; before < task; ++before)
    if (!IsReached(before)) return LATER;  // only the first unfinished task has a link
  return go ? NOT : LATER;
}

Args TaskPath::GetCount(int task) const {
  const int64_t have = list[task].progress, need = rows()[task]["value"].Int();
  return {GlobalFunc::GetColorStr(have >= need), have, need};
}

Offer::Config TaskPath::Describe(std::function<void(int task)> claim) const {
  return {.rows =
              [this] {
                const Value today = rows();
                return today ? today : Value::NewTable();
              },
          .state = [this](int task) { return GetState(task); },
          .claim = std::move(claim),
          .go = go,
          .button =
              [this](int task) {
                // A finished task shows the claim text even while it is LATER. A press then gets
                // the refusal, which names the order.
                return IsReached(task) ? L("Common.LingQu") : GetState(task) == NOT ? L("Common.Go") : "";
              },
          .refusal = [this](int task) { return IsReached(task) ? L("CombineServer.Tip154") : ""; },
          .in_order = true};
}

void TaskPathPage::LoadCallBack(int, int) {
  tasks_ = Offer::OfView(view_def->GetKeys());
  totals_ = Offer::OfView(view_def->GetKeys(), 2);
  cells_ = CreateCellGroup<RewardRow>(tasks_->GetCount(), "phCell");
  if (HasPh("phLine")) lines_ = CreateStarLine<StarLine>(cells_, "phLine");
  more_ = CreateListView("phMore", "phMoreCell", ClassOf<RewardRow>(), {}, ScrollDir::Horizontal);
  more_->SetItemsInterval(10);
  SetDesc(tasks_->GetConfig().desc());
}

void TaskPathPage::FlushPanel() {
  for (auto& cell : cells_) cell->SetData(tasks_->GetData(cell->GetIndex()));
  for (int line = 1; line <= int(lines_.size()); ++line)
    lines_[size_t(line) - 1]->SetData(tasks_->State(line + 1) == GOT);
  more_->SetDataList(totals_->GetInOrder());
}
