#pragma once
#include "core/port.h"

namespace ExpBottle {
inline Port<int()> remindTime{"ExpBottleCC.remindTime"};  // bottles that are left today; -1: not told yet
inline Port<bool()> isOpen{"ExpBottleCC.isOpen"};
}  // namespace ExpBottle
