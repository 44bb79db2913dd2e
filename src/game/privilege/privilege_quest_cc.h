// Four bosses, each with an award, lead to a free privilege, and that to a trial of nobility.
#pragma once
#include "feature.h"
#include "game/privilege/api.h"
#include "game/privilege/commands.h"

class PrivilegeQuestCC : public BaseProtocol {
  SINGLETON(PrivilegeQuestCC)
  using Step = PrivilegeQuest::Step;
  enum class State { NotKill = 1, NotGet, Finish };  // of one boss
  static inline const Event<> EventUpdate{"PrivilegeQuestCC.EventUpdate"};

  void SendPrivilegeQuest(Step step) { SendProto(PrivilegeCmd::kStep, step); }

  State GetPrivilegeQuestState(int boss) const {
    return privilegeQuestBossIndex < boss  ? State::NotKill
           : privilegeQuestGetIndex < boss ? State::NotGet
                                           : State::Finish;
  }
  int GetGetIndex() const { return privilegeQuestGetIndex; }
  bool CanGet() const { return privilegeQuestGetIndex < privilegeQuestBossIndex; }
  bool CanGetFree() const { return privilegeQuestGetIndex == PrivilegeQuest::Boss4; }
  bool CanGetPrivilege() const { return privilegeQuestGetIndex == PrivilegeQuest::ClickFree; }
  double GetNowBossTime() const { return privilegeQuestNext - (Status::NowTime - getTime); }  // seconds
  // The boss that needs attention, and the one that is yet to come; 0: an award waits first.
  int GetDefaultShowIndex() const {
    return CanGet() ? privilegeQuestGetIndex + 1 : privilegeQuestBossIndex + 1;
  }
  int GetShowTimeIndex() const {
    return privilegeQuestBossIndex == privilegeQuestGetIndex ? privilegeQuestBossIndex + 1 : 0;
  }

 private:
  void RegisterAllProtocols() override;
  void DoPrivilegeQuest(int killed, int taken, int next);

  int privilegeQuestBossIndex = 0, privilegeQuestGetIndex = 0;  // killed; the last step that was taken
  double privilegeQuestNext = 0, getTime = 0;
};
