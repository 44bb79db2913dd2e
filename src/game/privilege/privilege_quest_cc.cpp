#include "game/privilege/privilege_quest_cc.h"

#include "game/privilege/p_charge_cc.h"

class PrivilegeCtrl : public BaseController {
  SINGLETON(PrivilegeCtrl)
  void Init() override {
    BaseController::Init();
    charge = New<PChargeCC>();
    quest = New<PrivilegeQuestCC>();
    RegistRemind("PrivilegeQuest", {"PrivilegeQuestView"}, "CondPrivilegeQuest",
                 [this] { return quest->CanGet() || quest->CanGetFree(); });
  }

 private:
  Own<PChargeCC> charge;
  Own<PrivilegeQuestCC> quest;
};

void PrivilegeQuestCC::RegisterAllProtocols() {
  RegisterProtocol(PrivilegeCmd::kQuest, ON(DoPrivilegeQuest));
}

void PrivilegeQuestCC::DoPrivilegeQuest(int killed, int taken, int next) {
  if (IS_ON_CROSSSERVER) return;
  privilegeQuestBossIndex = killed;
  privilegeQuestGetIndex = taken;
  privilegeQuestNext = next;
  getTime = Status::NowTime;
  if (privilegeQuestGetIndex < PrivilegeQuest::Boss4) CloseViewByDef("PrivilegeQuestView");
  DispatchEvent(EventUpdate);
  CheckCondType("PrivilegeQuest");
  DoRemindDelayTime("PrivilegeQuest");
}

PROVIDE(PrivilegeQuest::privilegeQuestGetIndex, PrivilegeQuestCC::GetGetIndex);
PROVIDE(PrivilegeQuest::CanGetPrivilege, PrivilegeQuestCC::CanGetPrivilege);
PROVIDE(PrivilegeQuest::SendPrivilegeQuest, PrivilegeQuestCC::SendPrivilegeQuest);
