// What other features ask of the line that devours items.
#pragma once
#include "core/port.h"

namespace TaoTie {
inline Port<bool(int item_type)> IsEatItemType{"TaoTieCtrl.IsEatItemType"};
}
