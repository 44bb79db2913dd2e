// What other features ask of the advance of supreme equipment.
#pragma once
#include "core/port.h"

namespace SupremeAdvance {
inline Port<bool()> IsAdvanceOpen{"SupremeAdvanceCC.IsAdvanceOpen"};
}  // namespace SupremeAdvance
