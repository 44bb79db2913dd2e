// What other features ask of the chat.
#pragma once
#include "core/port.h"

namespace CHANNEL_TYPE {
enum : int { GUILD = 3 };
}

namespace Chat {
inline Port<bool(const std::string& text, bool is_name)> IsIllegal{"ChatFilter.IsIllegal"};
// To a player who called for help, with what the call said; asks first.
inline Port<void(const Value& call)> ClickHelpTran{"ChatCtrl.ClickHelpTran"};
// Of all channels, as the strip on the main interface shows them: texts with marks, the newest last.
inline Port<std::vector<std::string>(int most)> GetLastLines{"ChatCC.GetChannel"};
}  // namespace Chat
