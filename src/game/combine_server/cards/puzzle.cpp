// A picture in pieces. Each finished task uncovers one. The tasks and their progress are in activity/events.
#include "feature.h"
#include "game/activity/events/types.h"
#include "net/sys_activity_type.h"
#include "ui/reward/event_time.h"
#include "ui/reward/reward_row.h"
#include "ui/widget/cell_group.h"

using enum REWARD_STATE;

// Shows one picture piece for each task, a box for the chosen task and a list of further awards.
// Both sets of data come from Offers found by view name, and the page itself keeps just the chosen
// piece. Every change, whether a tap, a reopening or a flush, ends in FlushPanel, which settles
// the choice and redraws everything from the Offers.
class CSPuzzlePage : public SubActView {
  struct Piece : BaseRender {
    void OnFlush() override {
      N("imgCover").SetVisible(bool(data["covered"]));
      N("labPiece").SetText(data["covered"] ? data["title"].Str() : "");
      N("imgChosen").SetVisible(bool(data["chosen"]));
      Node(view).SetRemindFlag(bool(data["dot"]));
    }
  };
  void InitSkin() override { config_tab = {{"combine_server_cards_ui_cfg", 8}}; }
  void LoadCallBack(int, int) override {
    tasks_ = Offer::OfView("CombineServer#Puzzle");
    all_ = Offer::OfView("CombineServer#Puzzle", 2);
    // A tap passes the piece's number, which counts from 1 and equals its task number, so chosen_
    // can use 0 for no choice.
    pieces_ = CreateCellGroup<Piece>(tasks_->GetCount(), "phCell", [this](int piece) {
      chosen_ = piece;
      FlushPanel();
    });
    task_ = New<RewardBox>(this);
    more_ = CreateListView("phMore", "phMoreCell", ClassOf<RewardRow>());
    SetDesc(L("CombineServer.Tip77"));
  }
  void ShowIndexCallBack(int) override {
    chosen_ = 0;
    FlushPanel();
  }
  void OnFlush(const Value& t, int) override {
    constexpr int kClaimed = 17;  // the effect
    const int64_t claimed = t["del"]["param"].Int();
    // A number of 0 or one beyond the pieces plays no effect, and the panel is still redrawn.
    if (claimed >= 1 && claimed <= int64_t(pieces_.size())) {
      XNode* piece = pieces_[size_t(claimed) - 1]->GetView();
      const Size size = piece->getContentSize();
      PlayEffectOnceNew(kClaimed, Point{size.width / 2, size.height / 2}, piece);
    }
    FlushPanel();
  }
  // The first task with an award to claim, else the first unfinished one; 0: none.
  int GetFirst() const {
    // One pass for each state, so a claimable task wins over an earlier unfinished one: with GOT,
    // NOT, ABLE the result is 3.
    for (const REWARD_STATE state : {ABLE, NOT})
      for (int i = 1; i <= tasks_->GetCount(); ++i)
        if (tasks_->State(i) == state) return i;
    return 0;
  }
  void FlushPanel() override {
    if (tasks_->IsDone()) chosen_ = 0;
    // A choice that is already set stays, even after its award is claimed, until another tap, a
    // reopening or the end of all tasks.
    if (!chosen_) chosen_ = GetFirst();
    for (auto& piece : pieces_) {
      const int i = piece->GetIndex();
      piece->SetData({{"covered", tasks_->State(i) == NOT},
                      {"title", tasks_->Rows()[i]["title"]},
                      {"chosen", i == chosen_},
                      {"dot", tasks_->State(i) == ABLE}});
    }
    N("grpTask").SetVisible(chosen_ > 0);
    N("labDone").SetVisible(!chosen_);
    if (chosen_) task_->Show(tasks_, chosen_);
    more_->SetDataList(all_->GetInOrder());
  }
  double GetLastTime() const override {
    const double left = EventTime::Of(SysActivityType::HappPuzzle);
    // With no time left from the event itself, the countdown falls back to the days since the
    // merge.
    return left > 0 ? left : EventTime::MergedDay(kPuzzleDays);
  }

  Offer *tasks_ = nullptr, *all_ = nullptr;
  int chosen_ = 0;  // 0: none
  std::vector<Own<Piece>> pieces_;
  Own<RewardBox> task_;
  Own<ListView> more_;
};
VIEW("CombineServer#Puzzle", CSPuzzlePage);
