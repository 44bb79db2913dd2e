#pragma once
#include "core/port.h"

namespace PrivilegeQuest {
enum Step { Boss1 = 1, Boss2, Boss3, Boss4, ClickFree, Finish };

// The last Step that was taken; 0: none.
inline Port<int()> privilegeQuestGetIndex{"PrivilegeQuestCC.privilegeQuestGetIndex"};
inline Port<bool()> CanGetPrivilege{"PrivilegeQuestCC.CanGetPrivilege"};  // the trial of nobility can begin
inline Port<void(Step step)> SendPrivilegeQuest{"PrivilegeQuestCC.SendPrivilegeQuest"};
}  // namespace PrivilegeQuest

class Player;
bool IsOnTrial(Player& player);  // of the first tier of nobility, at the local server

// Packs of diamonds for money, with a bonus for the first purchase: {index, nRmb, nZuanShi...}.
namespace PCharge {
inline Port<Value()> GetCfg{"PChargeCC.GetCfg"};  // the packs for this client
inline Port<bool(int index)> HasCharge{"PChargeCC.HasCharge"};
inline const Event<> EventPCharge{"EventPCharge"};  // a pack was bought
}  // namespace PCharge
