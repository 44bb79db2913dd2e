// What other features ask of the ancient equipment event.
#pragma once
#include "core/port.h"

namespace AncientAct {
inline Port<bool()> IsDone{"AncientActCC.IsDone"};
}  // namespace AncientAct
