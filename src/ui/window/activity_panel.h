// Windows that all activities use: a panel while the role takes part, a bar until the next award, and the result.
//
//   class ActivityWuLinOptView : public ActivityPanel {
//     void InitSkin() override { config_tab = {{"wulin_ui_cfg", 1}}; }
//     double GetLastTime() override { return ActivityWuLinCC::Instance->GetLastTime(); }
//     void FlushPanel() override { N("labMyRank").SetText(ActivityWuLinCC::Instance->myRank); }
//   };
//
//   VIEW("ActWuLinAward", ActivityBaseTimeAwardView);
//   ActivityBaseTimeAwardView::Show("ActWuLinAward", seconds, L("ActWuLin.Tip6"), L("ActWuLin.Tip5", {diamonds}));
//
//   VIEW("ActWuLinResult", ActivityBaseResultView);
//   ActivityBaseResultView::Result result;
//   result.Add(told, "ActWuLin.Tip1", "ActWuLin.Tip3");
//   ActivityBaseResultView::Show("ActWuLinResult", result);
#pragma once
#include <span>

#include "net/activity_commands.h"
#include "ui/item/item_list_view.h"
#include "ui/widget/progress_bar.h"
#include "ui/window/scene_opt_view.h"

// Stays open from scene to scene until the role has left the activity. Each message about the activity calls FlushPanel.
class ActivityPanel : public SceneOptBaseView {
 public:
  ActivityPanel() {
    view_pos = {160, 360};
    confirmsExits = true;
  }
  void Init() override;

 protected:
  virtual double GetLastTime() { return 0; }  // seconds left
  std::string GetTimeStr() override;
  std::string GetExitDesc() override;
  void SureExit() override;
  bool NeedHide(int, SceneType, int) override { return false; }

  // A row of the ranking: imgPlate, imgRank, labRank, labName, labPoint. Its data is {rank, name, point}.
  struct RankCell : BaseRender {
    void OnFlush() override;
    Node CreateSelectEffect() override { return {}; }
  };

 private:
  std::string time_;
};

// The result of an activity. It closes by itself, unless it `stays`.
class ActivityBaseResultView : public BaseView {
 public:
  struct Result {
    std::vector<std::string> lines = {};  // rich text, four at most; an empty one leaves its line blank
    std::string mine = "";                // the player's own result
    Value awards = {};
    bool stays = false;

    // A line for each of the first three: L(text, {name, place}).
    void AddPlaces(std::span<const std::string, 3> names, const char* text);
    // From the server's message: the first three, the player's rank as L(own, {rank}), and the awards.
    void Add(const ActivityCmd::Result& told, const char* text, const char* own);
  };
  static void Show(ViewKey window, const Result& result);
  void Init() override;

 protected:
  void LoadCallBack(int index, int loaded_times) override;
  void OnFlush(const Value& t, int index) override;

 private:
  void OnSecond();

  int left_ = 0, timer_ = 0;
  Own<ItemListView> list_;
};

// A bar that fills until the next award, for activities that pay at intervals.
class ActivityBaseTimeAwardView : public BaseView {
 public:
  // 0 seconds close it. `award` is rich text.
  static void Show(ViewKey bar, int seconds, const std::string& desc = "", const std::string& award = "");
  static void SetAward(ViewKey bar, const std::string& award);  // changes the text only
  void Init() override;

 protected:
  void LoadCallBack(int index, int loaded_times) override;
  void OnFlush(const Value& t, int index) override;

 private:
  Own<ProgressBar> progress_;
};
