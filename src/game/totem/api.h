#pragma once
#include "core/port.h"

namespace Totem {
inline const Event<> EventChange{"TotemCC.EventChange"};  // other totems are worn
// The item in a place, from 1, and its grade; 0: the place is empty. `other`: of the browsed player.
inline Port<int(int pos, bool other)> GetListData{"TotemCC.GetListData"},
    GetLevelByPos{"TotemCC.GetLevelByPos"};
}  // namespace Totem
