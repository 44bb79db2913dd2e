// A picture in pieces, one for each task; who has finished a task uncovers its piece. What the tasks are and how far the player is
// stands in activity/events.
#include "feature.h"
#include "ui/reward/event_time.h"
#include "ui/reward/reward_row.h"
#include "ui/widget/cell_group.h"

using enum REWARD_STATE;

class CSPuzzlePage : public SubActView {
  struct Piece : BaseRender {
    void OnFlush() override {
      N("imgCover").SetVisible(bool(data["covered"]));
      N("labPiece").SetText(data["covered"] ? data["title"].Str() : "");
      N("imgChosen").SetVisible(bool(data["chosen"]));
      N("imgChosen").SetRemindFlag(bool(data["dot"]));
    }
  };
  void InitSkin() override { config_tab = {{"combine_server_cards_ui_cfg", 8}}; }
  void LoadCallBack(int, int) override {
    tasks = Offer::OfView("CombineServer#Puzzle");
    all = Offer::OfView("CombineServer#Puzzle", 2);
    pieces = CreateCellGroup<Piece>(tasks->GetCount(), "phCell", [this](int piece) {
      chosen = piece;
      FlushPanel();
    });
    task = New<RewardBox>(this);
    more = CreateListView("phMore", "phMoreCell", ClassOf<RewardRow>());
    SetDesc(L("CombineServer.Tip77"));
  }
  void ShowIndexCallBack(int) override {
    chosen = 0;
    FlushPanel();
  }
  void OnFlush(const Value& t, int) override {
    constexpr int kClaimed = 17;  // the effect
    const int64_t claimed = t["del"]["param"].Int();
    if (claimed >= 1 && claimed <= int64_t(pieces.size())) {
      XNode* piece = pieces[size_t(claimed) - 1]->GetView();
      const Size size = piece->getContentSize();
      PlayEffectOnceNew(kClaimed, Point{size.width / 2, size.height / 2}, piece);
    }
    FlushPanel();
  }
  // The first that can be claimed, or else that is open.
  int GetFirst() const {
    for (const REWARD_STATE state : {ABLE, NOT})
      for (int i = 1; i <= tasks->GetCount(); ++i)
        if (tasks->State(i) == state) return i;
    return 0;
  }
  void FlushPanel() override {
    if (tasks->IsDone()) chosen = 0;
    if (!chosen) chosen = GetFirst();
    for (auto& piece : pieces) {
      const int i = piece->GetIndex();
      piece->SetData({{"covered", tasks->State(i) == NOT},
                      {"title", tasks->Rows()[i]["title"]},
                      {"chosen", i == chosen},
                      {"dot", tasks->State(i) == ABLE}});
    }
    N("grpTask").SetVisible(chosen > 0);
    N("labDone").SetVisible(!chosen);
    if (chosen) task->Show(tasks, chosen);
    more->SetDataList(all->GetInOrder());
  }
  double GetLastTime() const override { return EventTime::MergedDay(7); }

  Offer *tasks = nullptr, *all = nullptr;
  int chosen = 0;  // 0: none
  std::vector<Own<Piece>> pieces;
  Own<RewardBox> task;
  Own<ListView> more;
};
VIEW("CombineServer#Puzzle", CSPuzzlePage);
