// What other features ask of quests.
#pragma once
#include "core/port.h"

namespace Quest {
// Whether the server has told about the award for following the public account.
inline Port<bool()> HasWeChatAwardFlag{"QuestCC.weChatAwardFlag"};
inline Port<int()> finishCount{"QuestCC.finishCount"};
}  // namespace Quest
