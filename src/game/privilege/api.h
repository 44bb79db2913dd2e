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
