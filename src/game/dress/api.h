// What other features ask of the wardrobe.
#pragma once
#include "core/port.h"

namespace Dress {
constexpr int Wings = 3;  // a kind of looks
// What the role shows of a kind, by the numbers of CLIENT_DRESS_CFG; 0: what it wears.
inline Port<int(int kind)> GetShowing{"DressCC.GetShowing"};
inline Port<void(int kind, int id)> SetSetting{
    "DressCC.SetSetting"};  // chosen once more it is no longer shown
}  // namespace Dress
