// When the main quest leads the role on by itself. Two lists in quest_ctrl.cpp say why a role stands still. On the developers'
// channel the log tells the first reason that holds, behind the quest's id, whenever it changes:
//
//   FindReasonNotToCall  The quest calls when it has news: it has begun or is done, or the role is back from a dungeon or from bosses.
//                        News end when the role is led on, or the player goes elsewhere. Up to quest_auto_level it calls without, too.
//   FindReasonToWait     What keeps the role that is called. A second after the last of that it is led on: later when the player has just
//                        put something on (kShown) or closed a window (kChooses). First it ends a side quest for those who stand
//                        there, once that is half done.
//
//   [QuestCtrl]:12 a window is open
//   [QuestCtrl]:12 the player sees what has changed, or chooses
//   [QuestCtrl]:12 leads on
//   [QuestCtrl]:12 the role is at it
#pragma once
#include "game/quest/quest_cc.h"

class QuestCtrl : public BaseController {
  SINGLETON(QuestCtrl)
  void Init() override;

  void CheckAutoQuest();                          // the main quest has news
  void GoonQuest();                               // a large window has closed
  void GoBack(const TaskPtr& quest);              // the player has pressed the main quest
  void OnClaim() { news_at_ = Status::NowTime; }  // to take a reward is no other plan
  void RunExt(const TaskPtr& quest);              // what quest_ext says of it, once for each of its states
  bool IsCalling() const;                         // the main quest is about to lead the role on
  std::function<bool()> NextNews() const;         // asks whether the main quest has changed since

  // --- what is announced at the left side of the screen: left_notice.cpp ---
  void CheckOtherNotice();
  bool HasLeftNotice() const;

 private:
  using State = std::pair<int, QuestState>;  // of which quest
  static State StateOf(const TaskPtr& quest);
  void CheckDot();
  void OnNewScene();
  void Look();
  void EndNews();

  const char* FindReasonNotToCall(const TaskPtr& quest) const;  // null: there is none
  const char* FindReasonToWait(const TaskPtr& quest) const;
  bool IsAwayForBosses() const;
  bool HasOtherPlans() const;
  void Settle(double seconds);              // so long nothing leads away
  bool LeadOn(const TaskPtr& quest);        // false: the role has to wait
  bool LeadInWindow(const TaskPtr& quest);  // true: its news are over
  void Lead(const TaskPtr& quest);
  bool EndSideQuest();
  void PointAt(const Node& button);
  void Tell(const TaskPtr& quest, const char* what);

  Own<QuestCC> cc_;
  Own<QuestDailyCC> daily_;
  int news_ = 0;                        // a timer, while it has some
  int news_in_ = 0;                     // the scene where they came
  double news_at_ = 0, calm_from_ = 0;  // on the game clock
  State ext_done_, led_to_window_;
  bool can_be_done_ = false;       // in its window, which has a red dot
  bool is_in_its_window_ = false;  // where a quest was done
  State seen_there_;               // the one that goes on in the same window
  Node pointed_;                   // the way on from there
  bool is_away_ = false;           // in a dungeon, at bosses or the like, where no quest goes on
  bool is_back_ = false;           // at his quest, though there are bosses
  std::string told_;               // to the log
};
