// What other features ask of the war of guilds.
#pragma once
#include "core/port.h"

namespace GuildWar {
inline Port<bool()> isOpen{"GuildWarCC.isOpen"};
inline Port<bool()> CheckCanCollectKuang{"GuildWarCC.CheckCanCollectKuang"};  // its ore, which lies about
}  // namespace GuildWar
