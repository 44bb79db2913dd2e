// What other features ask of the battles of five against five.
#pragma once
#include "core/port.h"

namespace Cross5V5 {
inline Port<bool()> GetIsOpen{"Cross5V5CC.GetIsOpen"};
}  // namespace Cross5V5
