// Four bosses, each with an award, lead to a free privilege, and that to a trial of nobility.
#pragma once
#include "feature.h"
#include "game/nobility/api.h"
#include "game/privilege/api.h"
#include "game/privilege/commands.h"

class PrivilegeQuestCC : public BaseProtocol {
  SINGLETON(PrivilegeQuestCC)
  using Step = PrivilegeQuest::Step;
  enum class State { NotKill = 1, NotGet, Finish };  // of one boss
  static inline const Event<> EventUpdate{"PrivilegeQuestCC.EventUpdate"};

  void SendPrivilegeQuest(Step step) { SendProto(PrivilegeCmd::kStep, step); }

  State GetPrivilegeQuestState(int boss) const {
    return privilegeQuestBossIndex_ < boss  ? State::NotKill
           : privilegeQuestGetIndex_ < boss ? State::NotGet
                                            : State::Finish;
  }
  int GetGetIndex() const { return privilegeQuestGetIndex_; }
  bool CanGet() const { return privilegeQuestGetIndex_ < privilegeQuestBossIndex_; }
  bool CanGetFree() const { return privilegeQuestGetIndex_ == PrivilegeQuest::Boss4; }
  // Not at the highest tier, which has nothing to try.
  bool CanGetPrivilege() const {
    return privilegeQuestGetIndex_ == PrivilegeQuest::ClickFree &&
           Nobility::GetLevel() < Nobility::GetMaxLevel();
  }
  double GetNowBossTime() const { return privilegeQuestNext_ - (Status::NowTime - getTime_); }  // seconds
  // The boss to scroll to, and the one whose time is shown; 0: an award must be claimed first.
  int GetDefaultShowIndex() const {
    return CanGet() ? privilegeQuestGetIndex_ + 1 : privilegeQuestBossIndex_ + 1;
  }
  int GetShowTimeIndex() const {
    return privilegeQuestBossIndex_ == privilegeQuestGetIndex_ ? privilegeQuestBossIndex_ + 1 : 0;
  }

 private:
  void RegisterAllProtocols() override;
  void DoPrivilegeQuest(int killed, int taken, int next);

  int privilegeQuestBossIndex_ = 0, privilegeQuestGetIndex_ = 0;  // bosses killed; last step taken
  double privilegeQuestNext_ = 0, getTime_ = 0;
};
