// What other features ask of the pigs of experience.
#pragma once
#include "core/port.h"

namespace Pig {
inline Port<bool()> isQuestEnd{"PigCC.isQuestEnd"};
inline Port<int()> pigTimes{"PigCC.pigTimes"};  // how often the role may still go there
}  // namespace Pig
