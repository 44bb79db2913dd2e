// What other features ask of the war of guilds.
#pragma once
#include "core/port.h"

namespace GuildWar {
inline Port<bool()> isOpen{"GuildWarCC.isOpen"};
}  // namespace GuildWar
