// What other features ask of totems.
#pragma once
#include "core/port.h"

namespace Totem {
inline const Event<> EventChange{"TotemCC.EventChange"};  // the role has others, or higher ones
// The item in a place, from 1, and its grade; 0: the place is empty. `other`: of whom the player looks at.
inline Port<int(int pos, bool other)> GetListData{"TotemCC.GetListData"},
    GetLevelByPos{"TotemCC.GetLevelByPos"};
}  // namespace Totem
