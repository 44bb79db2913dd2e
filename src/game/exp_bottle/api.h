// What other features ask of the bottle of experience.
#pragma once
#include "core/port.h"

namespace ExpBottle {
inline Port<double()> remindTime{"ExpBottleCC.remindTime"};  // seconds
inline Port<bool()> isOpen{"ExpBottleCC.isOpen"};
}  // namespace ExpBottle
