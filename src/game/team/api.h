#pragma once
#include <memory>

#include "core/port.h"

struct ChatMsg;  // see ui/chat/chat_log.h

namespace Team {
inline Port<bool()> HasTeam{"TeamCC.HasTeam"};
inline Port<void(const std::shared_ptr<ChatMsg>& msg)> AddChatMsg{"TeamCC.AddChatMsg"};  // to the team chat
inline const Event<> EventSwornLv{"TeamCC.EventSwornLv"};
}  // namespace Team
