// What other features ask of the bosses of demons on cross servers.
#pragma once
#include "core/port.h"

namespace CrossServerZZQL {
inline Port<void(int level)> AutoRemind{
    "CrossServerZZQLCC.AutoRemind"};  // of all heart demons, which may open one
}
