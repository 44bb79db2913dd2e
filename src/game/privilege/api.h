// What other features ask of privileges.
#pragma once
#include "core/port.h"

namespace PrivilegeQuest {
inline Port<int()> privilegeQuestGetIndex{"PrivilegeQuestCC.privilegeQuestGetIndex"};  // the step that is reached; at 5 the free ones are done
}  // namespace PrivilegeQuest
