// What other features ask of promotion bubbles.
#pragma once
#include "core/port.h"

namespace Ad {
inline Port<void()> ShowAdChargeFirst{"AdCtrl.ShowAdChargeFirst"};
}
