// What other features ask of escorts.
#pragma once
#include "core/port.h"

namespace Escort {
inline Port<bool()> GetIsEscorting{"EscortCC.GetIsEscorting"};
}
