// The activity that the role takes part in, and which ones are open. Each activity has its own folder, see DailyActivity.
#pragma once
#include "feature.h"
#include "game/activity/api.h"
#include "game/activity/commands.h"

class ActivityCC : public BaseProtocol {
  SINGLETON(ActivityCC)
  int curAct = 0;              // a DAILY_ACTIVITY_TYPE
  int moneyTreeBo = 0;         // how often the money tree was shaken
  std::string invitationCode;  // for a friend of the player; "": none yet
  int invitationCount = 0;     // codes left today

  void ResetMoneyTree() { moneyTreeBo = 0; }

  void SendQuit() { SendProto(ActivityCmd::kQuit, curAct); }
  void DoQuit();
  void AskToLeave(const std::function<void()>& go);
  bool GetActivityIsOpen(DAILY_ACTIVITY_TYPE type) { return curOpenActList_[int(type)]; }
  Value GetBossRank(int64_t boss_id) const;

 private:
  void RegisterAllProtocols() override;
  void DoInfo(int64_t type, ActivityCmd::Details details);
  void OpenPanels();
  void DoActivityOpen(bool is_open, int type);
  void Announce(int type);
  void TellCrossPlayers(bool is_open, DAILY_ACTIVITY_TYPE type);
  void CheckLevel();
  void OnMoneyTree(int times);

  const DailyActivity* cur_panels_ = nullptr;  // its panels are open
  bool has_agreed_ = false;                    // the player has just confirmed that he leaves
  std::map<int, bool> curOpenActList_;
  std::map<int64_t, Value> bossRankList_;
  Value toCfg_;  // record of an open activity that the role's level is too low for
};
