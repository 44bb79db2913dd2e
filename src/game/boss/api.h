// What other features ask of bosses.
#pragma once
#include "core/port.h"

namespace BossGuaJi {
inline Port<bool()> isOpen{"BossGuaJiCC.isOpen"};
}  // namespace BossGuaJi
