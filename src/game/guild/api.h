// What other features ask of guilds.
#pragma once
#include "core/port.h"

namespace Guild {
inline Port<bool()> HaveGuild{"GuildCC.HaveGuild"};
}  // namespace Guild
