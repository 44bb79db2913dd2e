// What other features ask of digging.
#pragma once
#include "core/port.h"

namespace Dig {
// Opens its panel where there is something to dig.
inline Port<void(int scene_id)> CanOpenOpt{"DigCtrl.CanOpenOpt"};
}  // namespace Dig
