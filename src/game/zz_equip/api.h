#pragma once
#include "core/port.h"

namespace ZZDragon {
inline Port<std::string(int line, int suit, int level)> GetShowName{"ZZDragonCC.GetShowName"};
inline Port<int(int line)> GetSuitStage{"ZZDragonCC.GetSuitStage"};                // that all its pieces have
inline Port<int(int line)> GetEquipCountByslot{"ZZDragonCC.GetEquipCountByslot"};  // worn pieces of that line
}  // namespace ZZDragon
