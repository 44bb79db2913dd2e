// What other features ask of teams.
#pragma once
#include "core/port.h"

namespace Team {
inline Port<bool()> HasTeam{"TeamCC.HasTeam"};
}
