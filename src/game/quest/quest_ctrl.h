// Auto-quest: moves the role to the next step of the main quest. When the role stands still, two functions in quest_ctrl.cpp say why. On
// the dev channel the reason is logged after the quest's id whenever it changes:
//
//   FindReasonNotToCall  Auto-quest starts when the main quest was accepted or completed, or the role returns from a dungeon or a boss
//                        field. It ends when the role sets out or the player goes elsewhere. Up to quest_auto_level it also starts alone.
//   FindReasonToWait     What blocks it, such as an open window. It continues a second after the last block, or later if the player has
//                        just changed equipment (kShown) or closed a window (kChooses). A half-done side quest is finished first.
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

  void CheckAutoQuest();                          // the main quest has changed: starts auto-quest
  void GoonQuest();                               // a large window was closed
  void GoBack(const TaskPtr& quest);              // the player has tapped the main quest
  void OnClaim() { news_at_ = Status::NowTime; }  // claiming a reward doesn't delay auto-quest
  void RunExt(const TaskPtr& quest);              // applies its row of quest_ext, once per quest state
  bool IsAboutToMove() const;                     // auto-quest is about to move the role
  std::function<bool()> NextChange() const;       // true once the main quest has changed since

  // --- notices at the left edge of the screen: left_notice.cpp ---
  void CheckOtherNotice();
  bool HasLeftNotice() const;

 private:
  using State = std::pair<int, QuestState>;  // quest id and state
  static State StateOf(const TaskPtr& quest);
  void CheckDot();
  void OnNewScene();
  void Look();
  void EndNews();

  const char* FindReasonNotToCall(const TaskPtr& quest) const;  // null if there is none
  const char* FindReasonToWait(const TaskPtr& quest) const;
  bool IsAwayForBosses() const;
  bool HasOtherPlans() const;
  void Settle(double seconds);              // no auto-quest for so many seconds
  bool LeadOn(const TaskPtr& quest);        // false: the role has to wait
  bool LeadInWindow(const TaskPtr& quest);  // true: nothing left to do
  void Lead(const TaskPtr& quest);
  bool EndSideQuest();
  void PointAt(const Node& button);
  void Tell(const TaskPtr& quest, const char* what);

  Own<QuestCC> cc_;
  Own<QuestDailyCC> daily_;
  int news_ = 0;                        // timer id while auto-quest is active, else 0
  int news_in_ = 0;                     // scene of the last change
  double news_at_ = 0, calm_from_ = 0;  // game clock
  State ext_done_, led_to_window_;
  bool can_be_done_ = false;       // its page has a red dot
  bool is_in_its_window_ = false;  // the last quest was done in a window that is still open
  State seen_there_;               // the quest that continues in that window
  Node pointed_;                   // button with the guide hand
  bool is_away_ = false;           // in a dungeon, an activity or a boss field
  bool is_back_ = false;           // the player has tapped the quest in a boss field
  std::string told_;               // last reason in the log
};
