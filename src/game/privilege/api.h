// What other features ask of privileges.
#pragma once
#include "core/port.h"

namespace PrivilegeQuest {
enum Step { Boss1 = 1, Boss2, Boss3, Boss4, ClickFree, Finish };

// The step that is reached; at 5 the free ones are done.
inline Port<int()> privilegeQuestGetIndex{"PrivilegeQuestCC.privilegeQuestGetIndex"};
inline Port<bool()> CanGetPrivilege{"PrivilegeQuestCC.CanGetPrivilege"};  // the trial of nobility waits
inline Port<void(Step step)> SendPrivilegeQuest{"PrivilegeQuestCC.SendPrivilegeQuest"};
}  // namespace PrivilegeQuest

class Player;
bool IsOnTrial(Player& player);  // of the first tier of nobility, at the local server

// Amounts of diamonds that are sold for money, with what comes on top the first time: {index, nRmb, nZuanShi...}.
namespace PCharge {
inline Port<Value()> GetCfg{"PChargeCC.GetCfg"};  // those that this client may show
inline Port<bool(int index)> HasCharge{"PChargeCC.HasCharge"};
inline const Event<> EventPCharge{"EventPCharge"};  // one was bought
}  // namespace PCharge
