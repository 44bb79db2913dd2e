// Quests that go on by themselves: those of a low level all the time, others whenever one was added or is done.
#pragma once
#include "game/quest/quest_cc.h"

class QuestCtrl : public BaseController {
  SINGLETON(QuestCtrl)
  void Init() override;

  void CheckAutoQuest();                // the main quest goes on in a moment
  void GoonQuest();                     // a large window has closed
  void RunExt(const TaskPtr& quest);    // what quest_ext says of it, once for each of its states
  void TransferSoon(double delay = 1);  // takes the role to where the main quest goes on
  void CheckOtherNotice();              // which one shows at the left side
  bool HasLeftNotice() const { return has_left_notice_; }
  void ShowPlot(int plot, Fn<void()> end);

 private:
  void CheckNeedAuto();
  void AutoQuestUpdate();
  static bool HasToStay();
  void GuideToBoss() const;
  bool HasLeft() const;
  bool IsAtQuestBeside() const;
  void Go();
  void GoBack();
  void GoOn(const TaskPtr& quest);
  bool IsCalm(bool is_busy = false);  // for a second
  bool IsShowing(const TaskPtr& quest) const;

  static constexpr double kAgain = 0.1;  // it looks whether it can go on
  static constexpr double kShown = 2.5;  // what the player has gained

  Own<QuestCC> cc_;
  Own<QuestDailyCC> daily_;
  int autoTimer_ = 0, timer_ = 0, transfer_timer_ = 0, guide_timer_ = 0;
  int begun_at_ = 0;       // the scene where the quest wanted to go on; 0: a dungeon, which ends by itself
  bool has_news_ = false;  // else it only asks again
  double calm_from_ = 0;   // on the game clock: nothing keeps the role any more
  double shown_until_ = 0, worn_at_ = -kShown;
  bool has_left_notice_ = false;
  // For which quest, and in which state of it.
  std::pair<int, QuestState> ext_done_{0, QuestState::Accept}, led_to_window_{0, QuestState::Accept};
};
