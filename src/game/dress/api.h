#pragma once
#include "core/port.h"

namespace Dress {
constexpr int Wings = 3;  // a kind of looks
// The look shown of a kind, an id of FashionCfg or CLIENT_DRESS_CFG; 0: the equipment's own.
inline Port<int(int kind)> GetShowing{"DressCC.GetShowing"};
inline Port<void(int kind, int id)> SetSetting{"DressCC.SetSetting"};  // choosing a look again hides it
}  // namespace Dress
