// Quests that go on by themselves: those of a low level all the time, others whenever one was added or is done.
#pragma once
#include "game/quest/quest_cc.h"

class QuestCtrl : public BaseController {
  SINGLETON(QuestCtrl)
  void Init() override;

  void CheckAutoQuest();              // the main quest goes on in a moment
  void GoonQuest();                   // a large window has closed
  void RunExt(const TaskPtr& quest);  // what quest_ext says of it, once for each of its states
  bool IsCalling() const;             // the main quest is about to lead the role on
  void GoBack() { is_back_ = true; }  // the player has pressed the main quest
  std::function<bool()> LeaveAlone() const;
  void CheckOtherNotice();            // which one shows at the left side
  bool HasLeftNotice() const { return has_left_notice_; }
  void ShowPlot(int plot, Fn<void()> end);

 private:
  using State = std::pair<int, QuestState>;  // of which quest
  static State StateOf(const TaskPtr& quest);
  bool IsAwayForBosses() const;
  void CheckNeedAuto();
  void AutoQuestUpdate();
  void CheckDot();
  // Why the main quest calls: it had news in this scene, 0 for a dungeon, which ends by itself. None: at a low level it asks every two
  // seconds, and gives way to whatever the player does.
  using News = std::optional<int>;
  static bool IsOver(News news);
  void CallSoon(News news);
  void Call(News news);  // again and again, until the role can follow
  void Lead(const TaskPtr& quest, bool flies);
  void OnNewScene();
  bool IsCalm(const TaskPtr& quest);  // for a second
  bool IsShowing(const TaskPtr& quest) const;
  bool LeadInWindow(const TaskPtr& quest);
  void PointAt(const Node& button);

  static constexpr double kShown = 2.5;  // what the player has gained

  Own<QuestCC> cc_;
  Own<QuestDailyCC> daily_;
  int autoTimer_ = 0, timer_ = 0;
  double calm_from_ = 0;      // on the game clock: nothing keeps the role any more
  bool can_be_done_ = false;  // in its window, which has a red dot
  double shown_until_ = 0, worn_at_ = -kShown;
  bool has_left_notice_ = false;
  bool is_back_ = false;           // at his quest, though there are bosses
  bool is_away_ = false;           // in a dungeon, at bosses or the like, where no quest goes on
  bool is_in_its_window_ = false;  // where a quest was done
  Node pointed_;
  State called_, ext_done_, led_to_window_;
  double called_since_ = 0;
};
