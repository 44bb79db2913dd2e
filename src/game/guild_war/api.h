#pragma once
#include "core/port.h"

namespace GuildWar {
inline Port<bool()> isOpen{"GuildWarCC.isOpen"};
inline Port<bool()> CheckCanCollectKuang{"GuildWarCC.CheckCanCollectKuang"};  // the role may gather its ore
}  // namespace GuildWar
