/*
 * Holds the client's progress in the privilege quest and connects it with the rest of the game. A
 * kQuest message replaces the stored numbers, then the open window, the conditions and the
 * reminder are told to look at them again.
 */
#include "game/privilege/privilege_quest_cc.h"

#include "game/privilege/p_charge_cc.h"

class PrivilegeCtrl : public BaseController {
  SINGLETON(PrivilegeCtrl)
  void Init() override {
    BaseController::Init();
    charge_ = New<PChargeCC>();
    quest_ = New<PrivilegeQuestCC>();
    RegistRemind("PrivilegeQuest", {"PrivilegeQuestView"}, "CondPrivilegeQuest",
                 [this] { return quest_->CanGet() || quest_->CanGetFree(); });
  }

 private:
  Own<PChargeCC> charge_;
  Own<PrivilegeQuestCC> quest_;
};
MODULE(PrivilegeCtrl);

void PrivilegeQuestCC::RegisterAllProtocols() {
  RegisterProtocol(PrivilegeCmd::kQuest, ON(DoPrivilegeQuest));
}

void PrivilegeQuestCC::DoPrivilegeQuest(int killed, int taken, int next) {
  // On a cross server the message is dropped and the earlier progress stays.
  if (IS_ON_CROSSSERVER) return;
  privilegeQuestBossIndex_ = killed;
  privilegeQuestGetIndex_ = taken;
  privilegeQuestNext_ = next;
  // The countdown starts from the arrival: 30 seconds received at time 100 leave 18 at time 112.
  // The fields must be set before the event, as its listeners read them.
  getTime_ = Status::NowTime;
  // Until the fourth award is taken, any update closes the window. After it the window stays,
  // since its button now offers the free privilege.
  if (privilegeQuestGetIndex_ < PrivilegeQuest::Boss4) CloseViewByDef("PrivilegeQuestView");
  DispatchEvent(EventUpdate);
  CheckCondType("PrivilegeQuest");
  DoRemindDelayTime("PrivilegeQuest");
}

PROVIDE(PrivilegeQuest::privilegeQuestGetIndex, PrivilegeQuestCC::GetGetIndex);
PROVIDE(PrivilegeQuest::CanGetPrivilege, PrivilegeQuestCC::CanGetPrivilege);
PROVIDE(PrivilegeQuest::SendPrivilegeQuest, PrivilegeQuestCC::SendPrivilegeQuest);
