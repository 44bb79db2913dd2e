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
  bool HasLeftNotice() const { return has_left_notice; }
  void ShowPlot(int plot, Fn<void()> end);

 private:
  void CheckNeedAuto();
  void AutoQuestUpdate();
  bool HasLeftSomething();
  void LookAround();
  void Go();
  void GoOn(const TaskPtr& quest);
  bool IsCalm(bool in_window);  // for a second

  static constexpr double kAgain = 0.1;  // it looks whether it can go on

  Own<QuestCC> cc;
  Own<QuestDailyCC> daily;
  int autoTimer = 0, timer = 0, transfer_timer = 0;
  double calm_from = 0;  // on the game clock: nothing keeps the role any more
  double look_ends = 0;  // 0: it has nothing to look for
  bool has_left_notice = false;
  // For which quest, and in which state of it.
  std::pair<int, QuestState> ext_done{0, QuestState::Accept}, led_to_window{0, QuestState::Accept};
};
